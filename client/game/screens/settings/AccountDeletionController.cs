namespace Vostrel.Game;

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

    protected override void OnAfterAppear() => World.Current.Keyboard.Focus(btnCancel);

    static async Task OnClickOK()
    {
        var errorKey = "SETTING_ACCOUNT_DELETEION_ERROR";
        UIManager.I!.ShowWaitingBlack();
        try
        {
            var call = await GlobalApp.Resolve<GameApiServices>().DeleteAccountRequest(new());
            if (call.IsApiSuccess(out _, out _))
            {
                await SettingController.LogoutAndRestart();
                return;
            }
            if (call.Result is { Message: not (null or "") } refusal) errorKey = ErrorKeys.FirstReadable(refusal.Message, refusal.Code);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        finally
        {
            UIManager.I?.HideWaiting();
        }
        await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, errorKey, AlertButton.Ok);
    }
}
