using System.Collections;
using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>
/// Has this device get the signed-in user's push messages, from the first time there is a reason to, and keeps what the
/// message that opened the program wants to show.
/// </summary>
public sealed class PushNotificationData : FeatureData
{
    const string PayloadKey = "tolvix_params";
    const string InitEverKey = "PushNotificationData_InitEver";

    bool isInitialized;
    string? currentFCMToken, registeredUser;

    public PushNotificationData() => I = this;

    public static PushNotificationData I { get; private set; } = null!;

    /// <summary>What the first message of this run asked for.</summary>
    public PushNotificationPayload? InitPayload { get; set; }

    public PushNotificationPayload? LatestPayload { get; set; }

    IFirebaseService FirebaseService => field ??= GlobalApp.Resolve<IFirebaseService>();

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    ISystemInfo SystemInfo => field ??= GlobalApp.Resolve<ISystemInfo>();

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    /// <param name="mustInit">Otherwise only a device that has had push messages before starts with them.</param>
    public void InitializeIfNeed(bool mustInit)
    {
        if (!mustInit && DeviceViewStatus.Global.Get<int>(InitEverKey) != 1) return;
        DeviceViewStatus.Global.Set(InitEverKey, 1);
        Load();
    }

    /// <summary>Registers the device for whoever is signed in, if it is not.</summary>
    public void SendFCMTokenToServer()
    {
        var userId = AccountData.I.UserId;
        if (string.IsNullOrEmpty(currentFCMToken) || userId == "" || userId == registeredUser) return;
        registeredUser = userId;
        Api.SetFCMTokenRequest(new() { device_id = SystemInfo.DeviceId, user_id = userId, fcm_token = currentFCMToken });
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!isInitialized)
        {
            isInitialized = true;
            yield return FirebaseService.Initialize();
            if (!FirebaseService.IsReady)
            {
                isInitialized = false;
                callback.Invoke(false, "Failed to init firebase.");
                yield break;
            }
            FirebaseService.FCM_OnToken += OnToken;
            FirebaseService.FCM_OnMessage += OnMessage;
            FirebaseService.InitializeMessaging();
            Authentication.OnPostLogin += SendFCMTokenToServer;
        }
        callback.Invoke(true, "OK");
    }

    protected override void DoReset() => (InitPayload, LatestPayload) = (null, null);

    void OnToken(string token)
    {
        currentFCMToken = token;
        registeredUser = null;
        SendFCMTokenToServer();
    }

    void OnMessage(PushMessage message)
    {
        if (message.Data?.TryGetValue(PayloadKey, out var text) != true) return;
        try
        {
            LatestPayload = WireJson.Read<PushNotificationPayload>(text!);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
            return;
        }
        if (InitPayload != null) return;
        InitPayload = LatestPayload;
        GameLogger.I.Log($"@@ Extracted tolvix_params from notification: {text}");
    }
}
