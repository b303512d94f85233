/*
 * Fills the referral screen with one pooled cell for each configured reward. Each appearance runs
 * Refresh, which loads the invite status, turns it into cell data and gives every cell its share.
 * A press goes through Referrals.Claim and, when that returns true, back into Refresh. OnCreated
 * has to build the pool first, because Refresh draws on it.
 */
namespace Tolvix.Game;

/// <summary>What it brings to invite friends.</summary>
public sealed class ReferralRewardController : UIController
{
    const string StateContent = "@Content";
    const string StateEmpty = "@Empty";
    const int ReadyCells = 10;

    QuickPool<UICellReferral> pool = null!;

    [UIOutlet("Gift")] UICellReferral template = null!;
    [UIOutlet("@[Text] Progress")] Label collectProgressText = null!;
    [UIOutlet("@[Button] Share")] UIButton btnShare = null!;
    [UIOutlet("States")] UIStateCore stateManager = null!;

    public async Task Refresh()
    {
        await Busy.While(InviteFriendData.I.Load(true));
        // The screen may have been destroyed during the load, and the pool and labels with it.
        if (!this.Exists()) return;
        var gifts = UICellReferralData.All(InviteFriendData.I.Response, data => OnCellClick(data).Forget());
        // Takes back the cells of the last run; otherwise a refresh after a claim would add a
        // second set.
        pool.CollectAll();
        stateManager.EnableObjectsByState(gifts.Length > 0 ? StateContent : StateEmpty);
        foreach (var gift in gifts) pool.ProvideT().Init(gift);
        collectProgressText.Text = gifts.Length > 0 ? $"{InviteFriendData.I.Response!.rewards_count} / {gifts.Length}" : "0 / 10";
    }

    protected override void OnCreated()
    {
        pool = new(template, template.Host.Parent!, ReadyCells, new SceneObject("$cache", Host, false));
        template.Host.SetActive(false);
        pool.InitializeSync();
        btnShare.OnClick += Referrals.Share;
        base.OnCreated();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        Refresh().Forget();
    }

    async Task OnCellClick(UICellReferralData data)
    {
        if (await Referrals.Claim(data) && this.Exists()) await Refresh();
    }
}
