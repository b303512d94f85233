namespace Tolvix.Core;

/// <summary>Tells where installs come from.</summary>
public interface IAppflyerService
{
    /// <summary>Starts it, once in a run.</summary>
    void Initialize();
}

/// <summary>Stands in for the outside service: what would be reported ends in the log.</summary>
public sealed class AppflyerService : Component, IAppflyerService
{
    bool isInit;

    /// <summary>Who the reports are about.</summary>
    public string CustomerUserId { get; private set; } = "";

    IAuthentication Auth => field ??= GlobalApp.Resolve<IAuthentication>();

    public void Initialize()
    {
        if (isInit) return;
        isInit = true;
        GameLogger.I.Log("@Initialize Appflyer Service");
        Auth.OnPostLogin += OnPostLogin;
        if (Auth.IsLogin) OnPostLogin();
    }

    protected override void OnDestroyed()
    {
        if (isInit) Auth.OnPostLogin -= OnPostLogin;
    }

    void OnPostLogin()
    {
        if (Auth.Session?.UserId is { } user) CustomerUserId = user;
        else GameLogger.I.Log("Nobody to report installs about.");
    }
}
