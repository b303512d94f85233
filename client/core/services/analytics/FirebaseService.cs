using System.Security.Cryptography;

namespace Tolvix.Core;

/// <summary>
/// Stands in for the platform's service on machines without one: messages come from this program itself, through
/// <see cref="Receive"/>, and events end in the log.
/// </summary>
public sealed class FirebaseService : IFirebaseService
{
    const string TokenKey = "PUSH_TOKEN";

    bool initMessaging;

    public event Action<PushMessage>? FCM_OnMessage;
    public event Action<string>? FCM_OnToken;

    public bool IsReady { get; private set; }

    public AsyncAction Initialize()
    {
        IsReady = true;
        return AsyncAction.FromResult(true);
    }

    public void InitializeMessaging()
    {
        if (!IsReady || initMessaging) return;
        initMessaging = true;
        var token = Preferences.GetString(TokenKey);
        if (token == "") Preferences.SetString(TokenKey, token = RandomNumberGenerator.GetHexString(64, true));
        GameLogger.I.Log("@@ Received message Token");
        Tell(FCM_OnToken, token);
    }

    /// <summary>Acts as if the message had been pushed to this device.</summary>
    public void Receive(PushMessage message)
    {
        if (!initMessaging) return;
        GameLogger.I.Log($"@@ OnMessageReceived: {message.Id}");
        GameLogger.I.Log(message.Data == null ? "@@ MessageData: null" : string.Join('\n', message.Data.Select(static entry => $"{entry.Key}: {entry.Value}")));
        Tell(FCM_OnMessage, message);
    }

    public void SendEvent(LogEvent logEvent)
    {
        if (IsReady) GameLogger.I.Log($"send event {logEvent.Name}  {logEvent.Timestamp}");
    }

    static void Tell<T>(Action<T>? listeners, T news)
    {
        try
        {
            listeners?.Invoke(news);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }
}
