namespace Tolvix.Core;

/// <summary>Who plays: signs in and out, and holds the bearer token. Results never throw.</summary>
public interface IAuthentication
{
    /// <summary>After a complete sign-in, a repeated one too.</summary>
    event Action? OnPostLogin;

    /// <summary>At the start of a sign-out, while the record of the user still holds.</summary>
    event Action? OnPreLogout;

    /// <summary>Asked before anything else of a sign-out, which then waits for what is still to be sent.</summary>
    event Func<IWaitable>? OnLastWork;

    bool IsLogin { get; }

    /// <summary>The player has left on purpose: nothing is to be opened again until the next sign-in.</summary>
    bool ManualLogout { get; set; }

    /// <summary>Null when nobody is signed in.</summary>
    ILoginSession? Session { get; }

    string? AccessToken { get; }

    /// <summary>Name and password count for the own accounts only.</summary>
    AsyncAction Login(LoginMode mode, string? userName, string? password);
    AsyncAction LoginAuto();
    AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds);
    AsyncAction Logout(bool cleanup);

    /// <summary>Fetches the user's record into the session.</summary>
    AsyncAction GetMe();

    AsyncAction LinkFacebook();
    AsyncAction LinkApple();
    AsyncAction LinkGoogle();
}

public enum LoginMode
{
    /// <summary>The account that this device has.</summary>
    Guest,

    /// <summary>Like a guest, but makes an account for a device that has none.</summary>
    GuestCreate,

    Facebook,
    Google,
    Apple,
    VostrelId,
}
