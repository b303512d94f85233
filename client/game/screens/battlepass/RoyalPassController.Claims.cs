/*
 * Handles the presses that earn something in the season pass: claiming a gift, watching a video
 * for points and paying to complete the next level. Each path asks Season, reports a failure to
 * the user and refreshes the screen if it still exists. Two fields deal with overlap: counter lets
 * only the latest video go on to its claim, and isBuying turns away a second purchase while one is
 * under way.
 */
namespace Tolvix.Game;

public partial class RoyalPassController
{
    long counter;
    bool isBuying;

    /// <summary>The outfit in which the season's clothes are tried on.</summary>
    public int[] DefaultPreviewSet { get; set; } = DefaultSkins.GetDefaultSet();

    public void OnClickClaim(ItemRoyalPass.ItemRoyalPassData data) => Claim(data).Forget();

    async Task Claim(ItemRoyalPass.ItemRoyalPassData data)
    {
        if (data.level is not { } level)
        {
            await OnClickClaimSpecialReward();
            return;
        }
        if (InventoryConst.IsSkin(data.itemId) && !data.isClaimed && (!Season.HasTicket || data.isWaiting))
        {
            UIManager.I?.Show<RoyalPassSkinPreviewController>(UIMode.Overlay, new RoyalPassSkinPreviewData(Season.GetAllRewardSkins(), DefaultPreviewSet, this));
            return;
        }
        var isPremium = data.type == ItemRoyalPass.RoyalItemType.Premium;
        // The order picks the message: a premium gift whose level isn't reached is reported as not
        // claimable even when the ticket is missing too.
        if (data.isWaiting) UIToast.I?.Show_LOC("BATTLE_PASS_ITEM_NOT_CLAIMABLE");
        else if (data.isClaimed) UIToast.I?.Show_LOC("BATTLE_PASS_LEVEL_CLAIMED");
        else if (isPremium && !Season.HasTicket) UIToast.I?.Show_LOC("BATTLE_PASS_TICKET_IS_NOT_ACTIVE");
        else await Receive(() => Season.Claim(isPremium ? BattlePassType.Premium : BattlePassType.Normal, level.level));
    }

    async Task OnClickClaimSpecialReward()
    {
        // When the gift can't be claimed, code holds the key of the reason to show.
        if (Season.IsSpecialRewardClaimable(out var code)) await Receive(Season.ClaimSpecialReward);
        else UIToast.I?.Show_LOC(code);
    }

    /// <summary>Lets what was claimed fly to its counters.</summary>
    async Task Receive(Func<AsyncAction<IItem[]>> claim)
    {
        await Busy.While(async () =>
        {
            var claimed = await claim();
            if (claimed.IsSuccess)
            {
                var constants = GlobalApp.Resolve<IConfigAll>().ConfigConstants;
                // Boxes are left out of the flight, and a success without a result counts as no
                // items.
                VFXCollectAnyItems.Play([.. (claimed.Result ?? []).Where(item => !constants.IsBoxItemId(item.GetId()))]);
            }
            else
            {
                UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, claimed.GetCodeStrFallback("BATTLE_PASS_FAILED_TO_CLAIM"), AlertButton.Ok).Forget();
                // The gift may have been given although the answer got lost.
                AccountData.I.RefreshInventory().Forget();
            }
            // Runs after a failure too. The screen may have been destroyed while the claim was
            // awaited.
            if (this.Exists()) await Refresh();
        }, "BATTLE_PASS_FAILED_TO_CLAIM");
    }

    async Task OnClickWatchAds()
    {
        if (Season.State != DataState.Loaded) return;
        // If a first video takes 1 and a second takes 2, the first finds 2 in counter when it ends
        // and stops before claiming.
        var mine = ++counter;
        var video = await AdsData.I.ShowRewardVideo(AdTicketType.DailyBattlePass, checkInterval: false, checkLimited: true);
        if (!video.IsSuccess)
        {
            UIToast.I?.Show_LOC(video.GetCodeStrFallback("FAILED_TO_SHOW_ADS"));
            return;
        }
        // Of two videos at once only the last one counts.
        if (!this.Exists() || mine != counter) return;
        // The gain is the difference between the totals before and after the claim: 7,250 and then
        // 7,450 would let 200 points fly. A missing response counts as 0.
        var before = Season.Response?.total_exp ?? 0;
        var claim = await Busy.While(Season.ClaimWatchAds(video.Result));
        if (!claim.IsSuccess)
        {
            UIToast.I?.Show_LOC(claim.CodeStr ?? LangCode.UNKNOWN_ERROR);
            return;
        }
        if (Season.Response is { } season && season.total_exp > before)
            VFXCollectAnyItems.Play([new ApiItem { id = ItemIds.BattlePassPoint, quantity = season.total_exp - before }]);
        if (this.Exists()) await Refresh();
    }

    async Task OnClickQuickComplete()
    {
        Season.GetCurrentLevel(out _, out var next);
        if (next == null || isBuying) return;
        // Set before the first await, so a second press during the question or the payment returns
        // early. The finally block resets it on each way out, including the early return and
        // exceptions.
        isBuying = true;
        try
        {
            var price = Season.Response!.complete_now_vora_required;
            var canPay = price <= AccountData.I.Vora;
            var question = Texts.Get(canPay ? "BATTLE_PASS_YES_VORA_BUY_POINTS" : "BATTLE_PASS_NO_VORA_BUY_POINTS", price);
            AlertButton[] answers = canPay ? [AlertButton.Ok, AlertButton.Cancel] : [AlertButton.Ok];
            // Without enough Vora, Ok is the only button and merely closes the message, so canPay
            // has to be tested besides the answer.
            if (await UIAlertController.ShowAlertAsync(Texts.Get(LangCode.TITLE_ALERT), question, answers) != AlertButton.Ok || !canPay) return;
            // The refresh is handed to the purchase as a callback and tests for itself whether the
            // screen still exists when it is called.
            var purchase = await Busy.While(Season.CompleteNowNextTarget(() => { if (this.Exists()) Refresh().Forget(); }));
            if (!purchase.IsSuccess) await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, purchase.CodeStr ?? LangCode.UNKNOWN_ERROR, AlertButton.Ok);
        }
        finally
        {
            isBuying = false;
        }
    }
}
