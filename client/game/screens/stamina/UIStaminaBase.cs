/*
 * Shows one kind of stamina and lets the player get more of it for Vora or for watching a video;
 * subclasses choose the kind by a state key, an ad ticket type and an item id. Refresh draws the
 * value on activation, on changes in StaminaData and on changes of the VIP data. FindMoreStamina
 * opens the popup and ties its buttons to buying, watching or the VIP shop. Buying and watching
 * both end in Take, which submits, reloads, closes the popup and shows the gain.
 */
using System.Collections;
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>What the user has of one kind of stamina, and the way to more of it.</summary>
public abstract class UIStaminaBase : UIResolver
{
    [UIOutlet("@[Text] Enery")] Label textEnergy = null!;
    [UIOutlet("@[Image] imgEnergy")] Image imageEnergy = null!;
    [UIOutlet("@[Image] imgEnergyVIP")] SceneObject imageEnergyVIP = null!;

    /// <summary>Follows every change, and shows what is new whenever it comes into sight.</summary>
    public bool AutoRefresh { get; set; } = true;

    /// <summary>
    /// Optional. OnStarted hooks it up once, so it has to be set before then.
    /// </summary>
    public Button? BtnFindMoreStamina { get; set; }

    static bool IsVip => VIPData.I.HasVipAndActive();

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    public void Refresh()
    {
        var value = GetCurrentValue();
        textEnergy.Text = LocalizationManager.I!.Get("RANK_ENERGY_CAPACITY", Utils.FormatNumber(value));
        Layout.Rebuild(Host);
        imageEnergyVIP.SetActive(IsVip);
        imageEnergy.Host.SetActive(!IsVip);
        // A value of 100 fills the image and 45 gives 0.45; dividing by a whole 100 would give 0
        // for everything below it.
        imageEnergy.FillAmount = value / 100f;
    }

    /// <param name="insufficient">The player has just tried to play without enough of it.</param>
    public void FindMoreStamina(bool insufficient)
    {
        if (IsVip) return;
        var type = GetStateKey_StaminaType();
        var price = StaminaData.I.GetStaminaPrice(type, out _);
        if (UIManager.I?.Show<FindMoreStaminaController>(UIMode.Overlay, new FindMoreStaminaController.Modal(type, price, insufficient)) is not { } popup) return;
        // Assigned, not added, so that a popup shown again calls only the display that opened it
        // last.
        popup.onClickBuy = () => OnBuyClicked().Forget();
        popup.onClickAds = () => OnWatchAdsClicked().Forget();
        popup.onClickVip = OnOpenShopVIP;
    }

    protected abstract string GetAdTicketType();

    protected abstract string GetStateKey_StaminaType();

    protected abstract int GetStamina_ItemId();

    protected virtual long GetCurrentValue() => StaminaData.I.GetStamina(GetStateKey_StaminaType());

    protected virtual AsyncAction<SubmitResult> SubmitBuy()
    {
        // The purchase itself yields only a number, which becomes UserStamina, so the gain to show
        // is taken from the price data.
        StaminaData.I.GetStaminaPrice(GetStateKey_StaminaType(), out var gain);
        return Submit(StaminaData.I.BuyStaminaByVora(GetStateKey_StaminaType()), gain);
    }

    /// <param name="ticket">Proves that a video was watched.</param>
    protected virtual AsyncAction<SubmitResult> SubmitWatchAds(string? ticket) =>
        Submit(StaminaData.I.ClaimStaminaByAds(GetStateKey_StaminaType(), ticket), VisualConst.GetStaminaAdsRewarded(GetStateKey_StaminaType()));

    protected override void OnStarted()
    {
        if (AutoRefresh) StaminaData.I.PropertyChanged += OnStaminaChanged;
        DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
        BtnFindMoreStamina?.Clicked += () => FindMoreStamina(false);
    }

    protected override void OnActivated()
    {
        // Also makes up for VIP changes, which OnFeatureDataChanged passes over while the display
        // is out of the tree.
        if (AutoRefresh) Refresh();
    }

    protected override void OnDestroyed()
    {
        // Does nothing if AutoRefresh was off and no handler was added. Without these two lines a
        // destroyed display would still be called.
        StaminaData.I.PropertyChanged -= OnStaminaChanged;
        DataManager.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    static void OnOpenShopVIP()
    {
        UIManager.I?.Hide<FindMoreStaminaController>();
        UIManager.I?.Show<SVIPController>();
    }

    void OnStaminaChanged(object? sender, PropertyChangedEventArgs change) => Refresh();

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is VIPData && Host.ActiveInTree) Refresh();
    }

    /// <summary>
    /// Turns a call that yields a number into one that yields a SubmitResult. The coroutine waits
    /// for the call and then completes the outer action either way, handing on the message and, on
    /// failure, the code.
    /// </summary>
    AsyncAction<SubmitResult> Submit(AsyncAction<long> call, long gain)
    {
        return ActionRoutine.Start<SubmitResult>(Wait);

        IEnumerator Wait(AsyncAction<SubmitResult> result)
        {
            yield return call;
            if (call.IsSuccess) result.Invoke(true, call.Message, new(call.Result, new ApiItem { id = GetStamina_ItemId(), quantity = gain }));
            else result.WithCodeStr(call.CodeStr).Invoke(false, call.Message);
        }
    }

    async Task OnBuyClicked()
    {
        // Read afresh, as the popup may have been open for a while. Exactly the price is enough;
        // with less, nothing is submitted.
        var price = StaminaData.I.GetStaminaPrice(GetStateKey_StaminaType(), out var gain);
        if (AccountData.I.Vora < price)
        {
            UIToast.I?.Show_LOC("RANK_BUY_STAMINA_NOT_ENOUGHT_VORA");
            return;
        }
        var texts = LocalizationManager.I!;
        if (await UIAlertController.ShowAlertAsync(texts.Get("RANK_BUILD_STAMINA_TITLE"), texts.Get("RANK_BUY_STAMINA_MESSAGE", gain, price), AlertButton.Ok, AlertButton.Cancel) != AlertButton.Ok) return;
        await Take(SubmitBuy, AccountData.I.RefreshMeWallet);
    }

    async Task OnWatchAdsClicked()
    {
        // The player may have become a VIP since the popup opened.
        if (IsVip)
        {
            UIToast.I?.Show_LOC("RANK_STAMINA_VIP_ALREADY");
            return;
        }
        var watching = await Busy.While(AdsData.I.ShowRewardVideo(GetAdTicketType(), checkInterval: true, checkLimited: true));
        if (!watching.IsSuccess)
        {
            await UIAlertController.TellFailure(watching.GetCodeStrFallback("FAILED_TO_SHOW_ADS"));
            return;
        }
        // Comes before the claim, so the watched video counts here even if the claim then fails.
        AdsData.I.SetNextValidIntervalForAds();
        // The video's result is the ticket that the claim hands in.
        await Take(() => SubmitWatchAds(watching.Result), AccountData.I.RefreshInventory);
    }

    /// <summary>Lets the server refill it, and the player see what that has brought.</summary>
    async Task Take(Func<AsyncAction<SubmitResult>> submit, Func<AsyncAction> reload)
    {
        // Declared outside the using block, so that the cover is gone before a failure is told or
        // the effect plays.
        AsyncAction<SubmitResult> taken;
        using (Busy.Cover())
        {
            taken = await submit();
            if (taken.IsSuccess)
            {
                // Done only after a success, and before the effect, so that the player's new
                // totals are asked for first.
                await reload();
                await World.Current.NextFrame();
            }
        }
        if (!taken.IsSuccess)
        {
            await UIAlertController.TellFailure(taken.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
            return;
        }
        UIManager.I?.Hide<FindMoreStaminaController>();
        if (taken.Result?.BoughtItem is { } item) VFXCollectAnyItems.Play([item]);
    }

    protected sealed record SubmitResult(long UserStamina, IItem? BoughtItem);
}
