/*
 * A click asks the server for a link for this device, with Busy shown around the call, and opens
 * it.
 */
namespace Tolvix.Core;

/// <summary>Beside a button: opens the web page of the user's own account, signed in.</summary>
[PartOfParent]
public sealed class VostrelTokenButton : Component
{
    protected override void OnStarted()
    {
        if (Host.Get<Button>() is { } button) button.Clicked += () => OpenPage().Forget();
    }

    static async Task OpenPage()
    {
        var call = await Busy.While(GlobalApp.Resolve<GameApiServices>().VostrelTokenRequest(new() { deviceId = GlobalApp.Resolve<ISystemInfo>().DeviceId }));
        // A failed call shows its own error; a missing link, or one that the device does not open,
        // shows VOSTREL_ID_NO_URL_RETURN.
        if (!call.TryGet(out var page, out var error)) Tell(error);
        else if (string.IsNullOrEmpty(page?.redirectUrl) || !Device.OpenLink(page.redirectUrl)) Tell("VOSTREL_ID_NO_URL_RETURN");
    }

    static void Tell(string messageKey) =>
        GlobalApp.Resolve<IAlerts>().ShowAlert_LOC(LangCode.TITLE_ALERT, messageKey, AlertButton.Ok);
}
