/*
 * Draws one row of the daily video gifts and passes presses on. The data brings the gift, its
 * place and the screen that owns the list; Refresh turns the gift's claimed, free and locked
 * answers into the row's look, and Claim hands the data back to the screen's OnClickClaim, which
 * does the checks and the request.
 */
namespace Tolvix.Game;

/// <param name="hightlight">The best one, at the end.</param>
public sealed class UICellDailyAdsData(IDailyAdsItem item, DailyAdsRewardController parent, int index, bool hightlight) : BaseCellData
{
    public IDailyAdsItem Item => item;

    public DailyAdsRewardController Parent => parent;

    public int Index => index;

    public bool Hightlight => hightlight;
}

/// <summary>A step of the ladder.</summary>
public sealed class UICellDailyAds : UICell
{
    const string STATE_CLAIMED = "@[State] Claimed", STATE_CLAIMABLE = "@[State] Claimable", STATE_WATCH_ADS = "@[State] WatchAds";

    [UIOutlet("@[Text] Number")] Label textIndex = null!;
    [UIOutlet("@[Button] Claim")] UIButton btnClaim = null!;
    [UIOutlet("Step")] UIStateCore stateManager = null!;
    [UIOutlet("Lock")] SceneObject lockIndicator = null!;
    [UIOutlet("Best")] SceneObject hightLightIndicator = null!;

    public List<UIItemId> itemViews { get; set; } = [];

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellDailyAdsData { Item: var item } data) return;
        textIndex.Text = $"{data.Index + 1}";
        lockIndicator.SetActive(item.IsLocked());
        hightLightIndicator.SetActive(data.Hightlight);
        // Claimed goes before free, so a free gift that was taken doesn't look claimable again. A
        // lock is no state of its own: it shows the lock and hides the button.
        var state = item.IsClaimed() ? STATE_CLAIMED : item.IsFree() ? STATE_CLAIMABLE : STATE_WATCH_ADS;
        btnClaim.State = state;
        btnClaim.Interactable = !item.IsClaimed();
        btnClaim.Host.SetActive(!item.IsLocked());
        stateManager.EnableObjectsByState(state);
        ShowRewards(item.GetRewards());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        btnClaim.OnClick += Claim;
        // The row itself can be pressed as well, so a locked gift without its button still gets
        // the screen's toast.
        OnClicked += (_, _) => Claim();
    }

    void Claim()
    {
        if (DataContext is UICellDailyAdsData data) data.Parent.OnClickClaim(data).Forget();
    }

    /// <summary>A box hides what else there is.</summary>
    void ShowRewards(IItem[] rewards)
    {
        var constants = GlobalApp.Resolve<IConfigAll>().ConfigConstants;
        var boxes = rewards.Where(reward => constants.IsBoxItemId(reward.GetId())).ToArray();
        var shown = boxes.Length > 0 ? boxes : rewards;
        for (var i = 0; i < itemViews.Count; i++)
        {
            // Views left over are hidden, as rows are filled anew with other data; rewards beyond
            // the number of views don't show.
            itemViews[i].Host.SetActive(i < shown.Length);
            // A box shows as 1 whatever its quantity: gold and 3 boxes of one kind give a single
            // view with 1.
            if (i < shown.Length) itemViews[i].SetItem(shown[i].GetId(), boxes.Length > 0 ? 1 : shown[i].GetQuantity());
        }
    }
}
