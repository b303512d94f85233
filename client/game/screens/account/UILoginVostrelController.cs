/*
 * Signs a user in through IAuthentication and reports to whoever called WaitLoginResponse. Success
 * hides the form and completes the action with true; going back completes it with false and the
 * caller's key. A refused login leaves the action open for another try.
 */
namespace Tolvix.Game;

/// <summary>Signs in with user name and password.</summary>
public sealed class UILoginVostrelController : UILoginVostrelBaseController
{
    string errorKey = "";
    /// <summary>
    /// Null while nobody waits. A second WaitLoginResponse replaces it, and the earlier action is
    /// no longer completed from here.
    /// </summary>
    AsyncAction? resultData;

    /// <summary>Succeeds once somebody has signed in and fails with that key when they go back.</summary>
    public AsyncAction WaitLoginResponse(string ERROR_KEY)
    {
        errorKey = ERROR_KEY;
        return resultData = new AsyncAction();
    }

    protected override void OnClickAccept()
    {
        base.OnClickAccept();
        if (CheckUserName() & CheckPassword()) Work(Login);
    }

    protected override void OnClickForgotPassword() => UIManager.I!.Show<UILoginVostrelForgotPasswordController>(UIMode.Single);

    protected override void OnClickBack()
    {
        base.OnClickBack();
        resultData?.Invoke(false, errorKey);
    }

    async Task Login()
    {
        var login = await GlobalApp.Resolve<IAuthentication>().Login(LoginMode.VostrelId, UserName, Password);
        if (login.IsSuccess)
        {
            SetError(null);
            HideThis();
            resultData?.Invoke(true, "OK");
            return;
        }
        var error = ErrorKeys.FirstReadable(login.Message, login.CodeStr, errorKey);
        if (!SetError(error)) ShowError(error);
    }
}
