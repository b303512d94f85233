namespace Tolvix.Game;

/// <summary>One day of the calendar.</summary>
/// <param name="Index">From 0.</param>
/// <param name="CurrentIndex">Today.</param>
public sealed record UICellDailyLoginData(int Index, int CurrentIndex, UserDailyState State)
{
    /// <summary>The stamp comes down the next time the day is shown.</summary>
    public bool PlayStamp { get; set; }

    /// <summary>A day that the player has missed can still be had.</summary>
    public bool IsClaimable => !State.isClaimed && CurrentIndex >= Index;

    public bool IsToday => Index == CurrentIndex;

    public bool IsLock => CurrentIndex < Index;

    public IItem? Gift => State.items?.FirstOrDefault();
}

/// <summary>A leaf of the calendar: red for what can be had or was, dark for what is to come, with a stamp once it is taken.</summary>
public sealed class UICellDailyLogin : UIResolver
{
    const string STATE_DONE = "@[State] Done";
    const string STATE_TODAY = "@[State] Today";
    const string STATE_TODAY_DONE = "@[State] Today Done";
    const string STATE_LOCK = "@[State] Lock";

    [UIOutlet("Leaf")] SceneObject ga = null!;
    [UIOutlet("Select")] Button btnSelect = null!;
    [UIOutlet("@[Text] Day")] Label textDay = null!;
    [UIOutlet("@[Text] Reward")] Label textReward = null!;
    [UIOutlet("Picture")] Image picture = null!;
    [UIOutlet("Gift")] CanvasGroup gift = null!;
    [UIOutlet("StampImage")] SceneObject stampImg = null!;
    [UIOutlet("Stamp")] SkeletonGraphic stamp = null!;

    /// <summary>How strongly a gift still shows once it was taken.</summary>
    public float TakenOpacity { get; set; } = 0.45f;

    DailyLoginController Parent => field.Exists() ? field : field = Host.GetInParent<DailyLoginController>()!;

    public void Init(UICellDailyLoginData? data)
    {
        ga.SetActive(data != null);
        if (data == null) return;
        State = data.IsClaimable ? STATE_TODAY : data.IsLock ? STATE_LOCK : data.IsToday ? STATE_TODAY_DONE : STATE_DONE;
        btnSelect.Interactable = data.IsClaimable;
        textDay.Text = data.IsToday ? GlobalApp.Resolve<ILocalizationManager>().Get("DAILY_LOGIN_TODAY") : $"{data.Index + 1}";
        textReward.Text = Utils.FormatMoneyBKM(data.Gift?.GetQuantity() ?? 0);
        picture.Sprite = data.Gift is { } item ? AssetItems.GetAnyItemFromId(item.GetId()) : null;
        gift.Opacity = data.State.isClaimed ? TakenOpacity : 1;
        ShowStamp(data);
    }

    protected override void OnStarted() => btnSelect.Clicked += () => Parent.OnClickReceive();

    void ShowStamp(UICellDailyLoginData data)
    {
        stampImg.SetActive(data.State.isClaimed && !data.PlayStamp);
        stamp.Host.SetActive(data.PlayStamp);
        if (!data.PlayStamp) return;
        data.PlayStamp = false;
        stamp.PlayOnce("animation", done: () =>
        {
            stampImg.SetActive(true);
            stamp.Host.SetActive(false);
        });
    }
}
