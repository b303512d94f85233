/*
 * Before it appears, the popup puts the configured reward into its texts and chooses the objects
 * for VIP or other players. The ads button starts WatchAndClaim, in which a watched video gives a
 * ticket and the server exchanges the ticket for the reward. After that the inventory is refreshed
 * and the opener's callback runs. The shop button hides the popup and opens the shop's money tab.
 */
namespace Tolvix.Game;

/// <summary>More gold for those who need it: free for watching a video, or from the shop. Its data is another title.</summary>
public sealed class EarnGoldPopupController : UIController
{
    internal const string STATE_VIP = "STATE_VIP";
    const string STATE_NO_VIP = "STATE_NO_VIP";

    [UIOutlet("@[Button] Ads")] Button btnAds = null!;
    [UIOutlet("@[Button] Shop")] Button btnShop = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("Free")] Label textFree = null!;
    [UIOutlet("Gift")] Label textGift = null!;
    [UIOutlet("Vip")] UIStateCore stateManager = null!;

    public string DefaultTitleKey { get; set; } = "POPUP_EARN_MORE_GOLD_TITLE";

    /// <summary>Runs when the player has the gold. Whoever opens the popup sets it anew.</summary>
    public Action? onWatchAdCompelete { get; set; }

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    /// <summary>For who has too little for a table.</summary>
    /// <param name="needed">What a seat takes.</param>
    public static void ShowFor(long needed) =>
        UIManager.I!.Show<EarnGoldPopupController>(UIMode.Overlay, LocalizationManager.I!.Get("EARN_GOLD_MATCH_MAKING_TITLE", Utils.FormatMoneyBKM(needed)));

    public void OnButtonAdsClicked() => WatchAndClaim().Forget();

    public void OnButtonShopClicked()
    {
        HideThis();
        CurrencyController.OpenShop();
    }

    /// <summary>
    /// Keeps the callback of one opener from running for the next.
    /// </summary>
    public override void OnClosed() => onWatchAdCompelete = null;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnAds.Clicked += OnButtonAdsClicked;
        btnShop.Clicked += OnButtonShopClicked;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Without a record for the daily kit the amount is 0, and both texts show that.
        var gold = GlobalApp.Resolve<IConfigAll>().ConfigAds.Records.FirstOrDefault(static row => row.Description == AdTicketType.DailyKit)?.Amount ?? 0;
        textFree.Text = LocalizationManager.I!.Get("EARN_GOLD_WATCH", Utils.FormatMoneyBKM(gold));
        textGift.Text = LocalizationManager.I.Get("EARN_GOLD_VIP", Utils.FormatMoneyBKM(gold));
        stateManager.EnableObjectsByState(VIPData.I.HasVipAndActive() ? STATE_VIP : STATE_NO_VIP);
        // Only a non-empty string replaces the title. Null or other data gives the text of
        // DefaultTitleKey.
        textTitle.Text = DataContext is string { Length: > 0 } title ? title : LocalizationManager.I!.Get(DefaultTitleKey);
    }

    async Task WatchAndClaim()
    {
        // Taken before the first wait, because closing the popup clears the property and the popup
        // is hidden long before the callback is due.
        var done = onWatchAdCompelete;
        var watching = await Busy.While(AdsData.I.ShowRewardVideo(AdTicketType.DailyKit, checkInterval: true, checkLimited: false));
        if (!watching.IsSuccess)
        {
            // Returns before HideThis, so the popup stays open and the player can try again or go
            // to the shop.
            UIAlertController.TellFailure(watching.GetCodeStrFallback("FAILED_TO_SHOW_ADS")).Forget();
            return;
        }
        // Comes before the claim, so the wait until the next video starts even if the claim fails.
        AdsData.I.SetNextValidIntervalForAds();
        HideThis();
        // The ticket from the video is the only thing sent, so this cannot run before the video
        // has succeeded.
        var claim = await Busy.While(Api.ClaimDailyKit(new() { adTicketId = watching.Result }));
        if (!claim.TryGet(out var kit, out var code))
        {
            UIAlertController.TellFailure(code).Forget();
            // The server may have paid although its answer got lost.
            AccountData.I.RefreshMeWallet().Forget();
            return;
        }
        VFXCollectAnyItems.Play(kit?.items);
        // The callback waits for the refreshed inventory and one more frame, so what it does comes
        // after the update. A failed claim returns above and never reaches it.
        await AccountData.I.RefreshInventory();
        await World.Current.NextFrame();
        done?.Invoke();
    }
}
