/*
 * Gives backend tests a login, a checksum and a device without any login server.
 * TestAuthentication keeps its state in settable properties and acts as its own session, so a test
 * changes what the client sees by setting IsLogin, AccessToken or UserId.
 */
namespace Tolvix.Tests;

/// <summary>A client that talks with a real peer, so frames are played in real time.</summary>
public abstract class BackendTest : ClientTest
{
    protected BackendTest()
    {
        // ClientTest's constructor has created App by now. Field initialisers of derived tests
        // have run even earlier, so objects made there can't ask for these services while they are
        // constructed.
        App.Serve<IAuthentication>(Authentication);
        App.Serve<IChecksum>(new Checksum());
        App.Serve<ISystemInfo>(new TestDevice());
    }

    protected TestAuthentication Authentication { get; } = new();
}

public sealed class TestAuthentication : IAuthentication, ILoginSession
{
    public event Action? OnPostLogin;
    public event Action? OnPreLogout;
    /// <summary>
    /// Handlers are dropped, so work registered here is not run at logout.
    /// </summary>
    public event Func<IWaitable>? OnLastWork { add { } remove { } }

    public bool ManualLogout { get; set; }
    public bool IsLogin { get; set; } = true;
    public bool CanReconnect { get; set; } = true;
    public ILoginSession? Session => IsLogin ? this : null;
    public string AccessToken { get; set; } = "token-1";
    public string UserId { get; set; } = "me";
    public SecureMe Me => new(new MeResponse { id = UserId, metadata = new() });

    public AsyncAction Login(LoginMode mode, string? userName, string? password)
    {
        // Set before the event, so that handlers already find a session; Logout does it the other
        // way round, so that they still find one.
        IsLogin = true;
        OnPostLogin?.Invoke();
        return AsyncAction.FromResult(true);
    }

    public AsyncAction Logout(bool cleanup)
    {
        OnPreLogout?.Invoke();
        IsLogin = false;
        return AsyncAction.FromResult(true);
    }

    public AsyncAction LoginAuto() => Login(LoginMode.Guest, null, null);
    /// <summary>
    /// With CanReconnect false the call fails and leaves IsLogin as it was.
    /// </summary>
    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) =>
        CanReconnect ? Login(LoginMode.Guest, null, null) : AsyncAction.FromResult(false);
    public AsyncAction GetMe() => AsyncAction.FromResult(true);
    public AsyncAction LinkFacebook() => AsyncAction.FromResult(false);
    public AsyncAction LinkApple() => AsyncAction.FromResult(false);
    public AsyncAction LinkGoogle() => AsyncAction.FromResult(false);
}
