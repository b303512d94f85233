namespace Vostrel.Core;

/// <summary>Shows the stand-in providers' pages above everything else.</summary>
public sealed class ProviderDialogs : IProviderDialog
{
    static SceneObject Layer
    {
        get
        {
            if (field.Exists()) return field;
            field = new SceneObject("$ProviderDialogs") { Rect = { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero } };
            World.Current.Scenes.Persist(field);
            return field;
        }
    }

    public Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames) => ProviderDialog.Open(Layer, provider, knownNames).Answer;

    public async Task<bool> AskToShare(string provider, string link, string title)
    {
        var message = GlobalApp.Resolve<ILocalizationManager>().Get("PROVIDER_DIALOG_SHARE", title == "" ? link : title);
        var alerts = GlobalApp.Resolve<IAlerts>();
        return await alerts.ShowAlert(char.ToUpperInvariant(provider[0]) + provider[1..], message, AlertButton.Yes, AlertButton.No).ToTask() == AlertButton.Yes;
    }
}
