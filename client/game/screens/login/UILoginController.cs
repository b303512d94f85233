using System.Collections;

namespace Tolvix.Game;

/// <summary>Where people choose how to sign in. It stays until one way has worked.</summary>
public sealed class UILoginController : UIController
{
    [Inject] readonly IAuthentication auth = null!;

    [UIOutlet("@[Button] Device")] Button btnDevice = null!;
    [UIOutlet("@[Button] Google")] Button btnGoogle = null!;
    [UIOutlet("@[Button] Facebook")] Button btnFacebook = null!;
    [UIOutlet("@[Button] Apple")] Button btnApple = null!;
    [UIOutlet("@[Button] Vostrel")] Button btnVostrelId = null!;
    [UIOutlet("@[Text] Version")] Label textVersion = null!;

    AsyncAction? loginTask;

    /// <summary>A routine that ends once somebody is signed in.</summary>
    public IEnumerator DoLoginLoop()
    {
        loginTask = new AsyncAction();
        yield return loginTask;
    }

    /// <summary>There is no way back from the entrance.</summary>
    public override bool HandleBack() => true;

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
        btnApple.Host.SetActive(false);
        btnGoogle.Host.SetActive(true);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        Offer(btnApple, LoginMode.Apple, "AUTH_FAILED_TO_LOGIN_APPLE");
        Offer(btnGoogle, LoginMode.Google, "AUTH_FAILED_TO_LOGIN_GOOGLE");
        Offer(btnFacebook, LoginMode.Facebook, "AUTH_FAILED_TO_LOGIN_FACEBOOK");
        Offer(btnVostrelId, LoginMode.VostrelId, "AUTH_FAILED_TO_LOGIN_VOSTRELID");
        Offer(btnDevice, LoginMode.GuestCreate, "AUTH_FAILED_TO_LOGIN_GUEST");
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // The language may have changed meanwhile.
        textVersion.Text = LocalizationManager.I!.Get("GAME_VERSION", BuildInfo.FullVersion);
    }

    /// <summary>The attempt goes on while the screen is covered.</summary>
    void Offer(Button button, LoginMode mode, string errorKey) =>
        button.Clicked += () => GlobalCoroutine.I.StartCoroutine(OnClickLogin(mode, errorKey));

    IEnumerator OnClickLogin(LoginMode mode, string errorKey)
    {
        // A token alone is not enough: fetching the player's record may have failed after the sign-in.
        if (auth is { IsLogin: true, Session: not null }) ResolveTask(true, "OK");
        else yield return CallLogin(mode, errorKey);
    }

    IEnumerator CallLogin(LoginMode mode, string errorKey)
    {
        if (mode == LoginMode.VostrelId)
        {
            var answer = UIManager.I!.Show<UILoginVostrelController>(UIMode.Single)!.WaitLoginResponse(errorKey);
            yield return answer;
            if (answer.IsSuccess) ResolveTask(true, "OK");
            yield break;
        }
        var login = auth.Login(mode, null, null);
        using (Busy.Cover()) yield return login;
        if (login.IsSuccess) ResolveTask(true, $"{login.CodeStr}: {login.Message}");
        // Who has closed the provider's window knows that nothing went wrong.
        else yield return UIAlertController.ShowAlert_LOC(login.CodeStr?.EndsWith("_SERVICE_RETURN_FAILED") == true ? LangCode.TITLE_INFO : LangCode.TITLE_ERROR, ErrorKeys.FirstReadable(login.Message, login.CodeStr, errorKey), AlertButton.Ok);
    }

    void ResolveTask(bool success, string message)
    {
        HideThis();
        var task = loginTask;
        loginTask = null;
        task?.Invoke(success, message);
    }
}
