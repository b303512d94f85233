using System.Collections;

namespace Tolvix.Core;

/// <summary>What the three sockets share: opening as the signed-in user, closing, and opening again.</summary>
public abstract class ReconnectableSocket : Component, IReconnectableSocket
{
    /// <summary>The code for what could not even be sent.</summary>
    public const string NotReady = "SOCKET_NOT_READY";

    const double ConnectTimeout = 10;

    readonly World world = World.Current;
    bool isAuth;

    protected IAuthentication? Authentication => field ??= GlobalApp.Resolve<IAuthentication>();
    protected INetworkApiConfig Config => field ??= GlobalApp.Resolve<INetworkApiConfig>();

    /// <summary>Null before the first opening and after a close.</summary>
    protected ISocketAny? Connection { get; private set; }

    protected abstract string ServerAddress { get; }

    /// <summary>Events too frequent for the log.</summary>
    protected virtual IReadOnlySet<string>? QuietEvents => null;

    public event Action<DisconnectCode>? OnDisconnected;

    public virtual bool MainSocket => false;

    public bool IsOpening { get; private set; }

    /// <summary>Whether something is under way to the server that has not come back.</summary>
    internal bool IsWaiting => IsOpening || Connection is { IsAsking: true };

    /// <summary>Empty when nobody is signed in.</summary>
    public string UserId => Authentication?.Session?.UserId ?? "";

    public bool IsValid => isAuth && Connection is { IsConnected: true };

    /// <summary>Registers the handlers of a connection that is about to open.</summary>
    protected abstract void Listen(ISocketAny connection);

    public AsyncAction Open()
    {
        if (Authentication is not { IsLogin: true })
            return AsyncAction.FromResult(false, message: "Must login to ApiServer first.", codeStr: "SOCKET_API_AUTH_REQUEST");
        Close();
        var connection = SocketAnyProvider.Provide();
        connection.Initialize(ServerAddress, UserId, QuietEvents);
        connection.OnDisconnected += TellLater;
        Listen(connection);
        Connection = connection;

        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Connect(result));
        return result;
    }

    public void Close()
    {
        if (Connection is not { } connection) return;
        // One that never came up, or is lost already, ends quietly.
        if (!connection.IsConnected) connection.OnDisconnected -= TellLater;
        connection.Close();
        connection.OnDisconnected -= TellLater;
        isAuth = false;
        Connection = null;
    }

    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds)
    {
        var result = new AsyncAction();
        StartRoutine(Retry(retryTimes, retryIntervalInSeconds, result));
        return result;
    }

    protected override void OnDestroyed() => Close();

    IEnumerator Connect(AsyncAction result)
    {
        if (Connection is { IsConnected: false })
        {
            IsOpening = true;
            GameLogger.I.Log($"Connecting: {ServerAddress}");
            Connection.Connect();
        }
        var deadline = world.Time.Real + ConnectTimeout;
        while (Connection is { IsConnected: false } && world.Time.Real < deadline) yield return null;
        IsOpening = false;
        isAuth = Connection is { IsConnected: true };
        result.Invoke(isAuth, isAuth ? "OK" : "Failed to connect, timeout");
    }

    IEnumerator Retry(int attempts, float interval, AsyncAction result)
    {
        try
        {
            while (attempts-- > 0)
            {
                yield return Wait.RealSeconds(interval);
                yield return null;
                if (Authentication is not { IsLogin: true })
                {
                    result.Invoke(false, "Can't reconnect the socket, please loginIn using api first.");
                    yield break;
                }
                var opening = Open();
                yield return opening.WaitC();
                if (!opening.IsSuccess) continue;
                result.Invoke(true, "OK");
                yield break;
            }
        }
        finally
        {
            // Also when this socket is destroyed meanwhile: somebody waits for the result.
            result.Invoke(false, "Too many retries");
        }
    }

    /// <summary>A loss is noticed on a network thread.</summary>
    void TellLater(DisconnectCode code) => world.Post(() => OnDisconnected?.Invoke(code));
}
