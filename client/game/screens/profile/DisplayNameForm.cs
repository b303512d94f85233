/*
 * Lets the signed-in player change the display name. Activation puts the current name and the
 * price on show. The button and the field's own submit both lead to OnClickSubmit, which runs one
 * attempt at a time through TakeName: length check, consent to the price, then the update. Success
 * raises Submitted; otherwise the field takes the focus again for another try.
 */
namespace Tolvix.Game;

/// <summary>A field for the player's name: the first change is free, later ones have a price.</summary>
public sealed class DisplayNameForm : UIResolver
{
    const string KEY_PROFILE_CHANGE_NAME_1st_TIME = "PROFILE_CHANGE_NAME_1st_TIME";
    const string KEY_PROFILE_CHANGE_NAME_2ndTIME = "PROFILE_CHANGE_NAME_2ndTIME";
    const string STATE_FEE = "@[State] Fee";
    const string STATE_FREE = "@[State] Free";

    // In UTF-16 units
    const int minL = 2;
    const int maxL = 14;

    /// <summary>
    /// True for the whole attempt, open dialogs included, so a second click or submit meanwhile
    /// does nothing.
    /// </summary>
    bool isBusy;

    /// <summary>The player has the name that the field shows: a new one, or the old one again.</summary>
    public event Action? Submitted;

    [UIOutlet("@[Input] Display Name")] public TextInput InputDisplayName { get; set; } = null!;

    [UIOutlet("@[Button] Submit")] public UIButton BtnSubmit { get; set; } = null!;

    [UIOutlet("@[Text] Price")] public Label TextPrice { get; set; } = null!;

    [UIOutlet("@[Text] ChangeNameDes")] public Label ChangeNameDes { get; set; } = null!;

    [UIOutlet("@[Text] Hint")] public Label ChangeNameHint { get; set; } = null!;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    /// <summary>
    /// Read anew at each use. Without a loaded account it is 0, which the rest of the form treats
    /// as free.
    /// </summary>
    static long Price => AccountData.I.Me?.metadata.updateDisplayNameCurrencyPrice ?? 0;

    /// <summary>What is typed next is the new name.</summary>
    public void BeginTyping()
    {
        InputDisplayName.Focus();
        InputDisplayName.SelectAll();
    }

    protected override void OnStarted()
    {
        InputDisplayName.MaxLength = maxL;
        BtnSubmit.OnClick += () => OnClickSubmit().Forget();
        InputDisplayName.Submitted += _ => OnClickSubmit().Forget();
    }

    protected override void OnActivated()
    {
        // Text left over from an earlier visit is replaced by the name the account has now.
        InputDisplayName.SetWithoutNotify(AccountData.I.DisplayName);
        ChangeNameHint.Text = Texts.Get("PROFILE_CHANGE_NAME_VALIDATE", Constants.GetInt(ConstantEnums.MinDisplayNameLength), Constants.GetInt(ConstantEnums.MaxDisplayNameLength));
        BtnSubmit.State = Price < 1 ? STATE_FREE : STATE_FEE;
        TextPrice.Text = Utils.FormatNumber(Price);
        ChangeNameDes.Text = Texts.Get(Price < 1 ? KEY_PROFILE_CHANGE_NAME_1st_TIME : KEY_PROFILE_CHANGE_NAME_2ndTIME);
    }

    /// <summary>Whether the player can pay and wants to.</summary>
    static async Task<bool> AgreesToPrice()
    {
        if (Price < 1) return true;
        var hasEnough = AccountData.I.Gold >= Price;
        var question = Texts.Get(hasEnough ? "PROFILE_CONFIRM_CHANGE_NAME" : "PROFILE_NOT_ENOUGH_VORA_CHANGE_NAME", Utils.FormatNumber(Price));
        var agrees = await UIAlertController.Confirm(Texts.Get(LangCode.TITLE_ALERT), question);
        // Agreeing means two things here. With a price of 100 and 80 gold it opens the shop, and
        // the result is still false, so no name is sent.
        if (agrees && !hasEnough) ShopController.OpenShopWithTab(ShopController.TabMoney);
        return agrees && hasEnough;
    }

    async Task OnClickSubmit()
    {
        if (isBusy) return;
        isBusy = true;
        try
        {
            var isTaken = await TakeName(InputDisplayName.Text);
            // The form may have been destroyed while a dialog or the request was awaited; then
            // nobody is told and nothing is focused.
            if (!this.Exists()) return;
            if (isTaken) Submitted?.Invoke();
            else BeginTyping();
        }
        finally
        {
            isBusy = false;
        }
    }

    async Task<bool> TakeName(string name)
    {
        // An unchanged name succeeds at once, with no length check, question or request.
        if (name == AccountData.I.DisplayName) return true;
        // Lengths 2 and 14 pass; 1 and 15 get the alert.
        if (name.Length is < minL or > maxL)
        {
            await UIAlertController.ShowAlertAsync(Texts.Get(LangCode.TITLE_ALERT), Texts.Get("PROFILE_CHANGE_NAME_INVALID_LENGTH", minL, maxL), AlertButton.Ok);
            return false;
        }
        if (!await AgreesToPrice()) return false;
        var isTaken = false;
        await Busy.While(async () =>
        {
            // The answer leaves the lambda through the captured variable. The inventory is read
            // again after a refusal too.
            isTaken = await AccountData.I.UpdateDisplayName(name, true);
            await AccountData.I.RefreshInventory();
        });
        return isTaken;
    }
}
