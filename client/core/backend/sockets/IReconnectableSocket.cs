namespace Tolvix.Core;

/// <summary>One of the three connections that last as long as the sign-in.</summary>
public interface IReconnectableSocket
{
    /// <summary>Once for each end of the connection, on the main thread.</summary>
    event Action<DisconnectCode>? OnDisconnected;

    /// <summary>Only the lobby's socket: chat, friends and time hang on it.</summary>
    bool MainSocket { get; }

    /// <summary>Connected and ready for traffic.</summary>
    bool IsValid { get; }

    bool IsOpening { get; }

    AsyncAction Open();

    /// <summary>Opens anew, in up to <paramref name="retryTimes"/> attempts, each after the interval.</summary>
    AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds);

    void Close();
}
