using System.Collections;

namespace Vostrel.Game;

/// <summary>Where people choose how to sign in. It stays until one way has worked.</summary>
public sealed class UILoginController : UIController
{
    [UIOutlet("@[Button] Device")] Button btnDevice = null!;

    AsyncAction? loginTask;

    public IEnumerator DoLoginLoop()
    {
        loginTask = new AsyncAction();
        yield return loginTask;
    }

    public override bool HandleBack() => true;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnDevice.Clicked += () => GlobalCoroutine.I.StartCoroutine(CallLogin(LoginMode.GuestCreate, "AUTH_FAILED_TO_LOGIN_GUEST"));
    }

    IEnumerator CallLogin(LoginMode mode, string errorKey)
    {
        UIManager.I!.ShowWaitingBlack();
        var login = GlobalApp.Resolve<IAuthentication>().Login(mode, null, null);
        yield return login;
        if (login.IsSuccess) ResolveTask(true, $"{login.CodeStr}: {login.Message}");
        else yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, FirstText(login.Message, login.CodeStr, errorKey), AlertButton.Ok);
        UIManager.I?.HideWaiting();
    }

    void ResolveTask(bool success, string message)
    {
        HideThis();
        var task = loginTask;
        loginTask = null;
        task?.Invoke(success, message);
    }

    static string FirstText(params string?[] texts) => Array.Find(texts, static text => !string.IsNullOrEmpty(text))!;
}
