using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Game;

/// <summary>What a push message asks of the program.</summary>
public sealed class PushNotificationPayload
{
    public string? type; // a PushNotificationPayloadTypes
    public JToken? payload;

    /// <summary>The screen that it asks for; null when it asks for something else.</summary>
    public PushNotificationOpenPopup_Payload? GetPopup()
    {
        if (type != PushNotificationPayloadTypes.OpenPopup) return null;
        try
        {
            return WireJson.Convert<PushNotificationOpenPopup_Payload>(payload);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
            return null;
        }
    }
}

/// <summary>Asks for a screen.</summary>
public sealed class PushNotificationOpenPopup_Payload
{
    public string? popup; // the screen's controller
    public string? ui_mode; // "overlay", "fullScreen" or "single"
    public JToken? data_context;

    public UIMode GetUIMode() => ui_mode switch { "fullScreen" => UIMode.FullScreen, "single" => UIMode.Single, _ => UIMode.Overlay };

    /// <summary>Opens the screen, with this as its data. False when it has nothing to show, or there is no such screen.</summary>
    public async Task<bool> Show() => popup != null
        && (popup != "DailyLoginController" || await AutoPopupManager.HasSomethingToShow(popup))
        && UIManager.I?.Show(popup, GetUIMode(), this) != null;

    /// <summary>One of the values for the screen; the default when it is not there.</summary>
    public T GetField_DataContext<T>(string fieldName, Func<JToken, T> converter, T defaultValue) =>
        data_context is JObject values && values[fieldName] is { Type: not JTokenType.Null } value ? converter(value) : defaultValue;
}
