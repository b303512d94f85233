namespace Tolvix.Core;

/// <summary>A message pushed to this device.</summary>
public sealed record PushMessage(string Id, IReadOnlyDictionary<string, string>? Data);

/// <summary>The platform's push messages, and events for those who count them.</summary>
public interface IFirebaseService
{
    event Action<PushMessage>? FCM_OnMessage;

    /// <summary>The address under which this device gets messages.</summary>
    event Action<string>? FCM_OnToken;

    bool IsReady { get; }

    /// <summary>All who ask share one initialisation.</summary>
    AsyncAction Initialize();

    /// <summary>Starts the two events, once the service is ready.</summary>
    void InitializeMessaging();

    /// <summary>Before the service is ready, events are dropped.</summary>
    void SendEvent(LogEvent logEvent);
}
