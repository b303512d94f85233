/*
 * Asks for a last confirmation, then requests the deletion of the account. After a success the
 * player is signed out and the start scene loads; otherwise an alert tells why.
 */
namespace Tolvix.Game;

/// <summary>The last question before an account is gone.</summary>
public sealed class AccountDeletionController : UIController
{
    [UIOutlet("@[Button] OK")] Button btnOk = null!;
    [UIOutlet("@[Button] Cancel")] Button btnCancel = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnOk.Clicked += () => OnClickOK().Forget();
        btnCancel.Clicked += HideThis;
    }

    static async Task OnClickOK()
    {
        var call = await Busy.While(GlobalApp.Resolve<GameApiServices>().DeleteAccountRequest(new()));
        if (call.IsApiSuccess(out _, out _))
        {
            await SettingController.LogoutAndRestart();
            return;
        }
        // A refusal with a message is turned into a readable key; without a result or with an
        // empty message the general error is shown.
        var errorKey = call.Result is { Message: not (null or "") } refusal ? ErrorKeys.FirstReadable(refusal.Message, refusal.Code) : "SETTING_ACCOUNT_DELETEION_ERROR";
        await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, errorKey, AlertButton.Ok);
    }
}
