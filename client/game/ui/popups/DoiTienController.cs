/*
 * The slider's position is an index into the configured amounts, and AmountAt turns it into gold.
 * Moving the slider only renews the two labels. The button starts Convert, which checks the
 * balance, asks the player, calls the server and stores the balances that come back.
 */
namespace Tolvix.Game;

/// <summary>Changes gold into as much silver, in a few fixed amounts.</summary>
public sealed class DoiTienController : UIController
{
    [UIOutlet("@[Text] From")] Label textFrom = null!;
    [UIOutlet("@[Text] To")] Label textTo = null!;
    [UIOutlet("@[Slider] Convert")] Slider silderConvert = null!;
    [UIOutlet("@[Button] Convert")] UIButton btnConvert = null!;

    /// <summary>Name the amounts along the slider.</summary>
    public Label[] TextRanges { get; set; } = [];

    static long[] Ranges => GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetRangeToSilverRanges();

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    public void OnConvertValueChanged(float value) => DoOnConvertValueChanged(value, true);

    /// <param name="vibrate">With the sound of a slider that reaches a mark.</param>
    public void DoOnConvertValueChanged(float value, bool vibrate)
    {
        if (vibrate) SoundManager.I?.PlaySound(AssetSounds.I?.GetSound(SoundNames.SoundSliderCheckPoint, MixerGroup.SoundEffect));
        // Both labels share one text because the rate is one to one. A position without an amount
        // leaves the old text.
        if (AmountAt(value) is { } amount) textFrom.Text = textTo.Text = Utils.FormatMoneyBKM(amount);
    }

    public void OnClickConvert() => Convert().Forget();

    protected override void OnStarted()
    {
        base.OnStarted();
        silderConvert.Changed += OnConvertValueChanged;
        btnConvert.OnClick += OnClickConvert;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Four amounts give positions up to 3. The limit is set before the value is read on the
        // next line.
        silderConvert.Max = Ranges.Length - 1;
        DoOnConvertValueChanged(silderConvert.Value, false);
        // Zip stops at the shorter list, so surplus labels keep their text.
        foreach (var (label, amount) in TextRanges.Zip(Ranges)) label.Text = Utils.FormatMoneyBKM(amount);
    }

    /// <summary>
    /// The cast drops the fraction, so 2.9 picks index 2. Null means that no amount belongs to the
    /// position, as with an empty list.
    /// </summary>
    static long? AmountAt(float value) => (int)value is var index && index >= 0 && index < Ranges.Length ? Ranges[index] : null;

    static async Task Tell(string key) => await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, key, AlertButton.Ok);

    async Task Convert()
    {
        if (AmountAt(silderConvert.Value) is not { } gold) return;
        // Compares with the balance held locally and so spares a request. Changing the whole
        // balance is allowed.
        if (gold > AccountData.I.Gold)
        {
            await Tell("ALERT_GOLD_TO_SILVER_INSUFFICIENT");
            return;
        }
        var texts = LocalizationManager.I!;
        var amount = Utils.FormatMoneyBKM(gold);
        if (!await UIAlertController.Confirm(texts.Get("ALERT_GOLD_TO_SILVER_TITLE"), texts.Get("ALERT_GOLD_TO_SILVER_CONTENT", amount, amount))) return;
        // Only once: the server may have done it although its answer got lost.
        var call = await Busy.While(Api.GoldToSilverRequest(new() { gold = gold }, retry: 1));
        // An answer without a wallet counts as a failure too, since there are no balances to
        // store.
        if (!call.TryGet(out var wallet, out var code) || wallet == null)
        {
            // Whether the server made the change is unknown here, so the balances are fetched
            // again before the player is told.
            await Busy.While(AccountData.I.RefreshMeWallet());
            await Tell(code != "" ? code : "ALERT_GOLD_TO_SILVER_FAILED");
            return;
        }
        // Takes the server's totals instead of subtracting locally, so other changes to the
        // balance are not lost.
        AccountData.I.SetGold(wallet.gold, true);
        AccountData.I.SetSilver(wallet.silver, true);
        VFXCollectAnyItems.Play([new ApiItem { id = ItemIds.Silver, quantity = gold }]);
    }
}
