/*
 * Opens a ProviderDialog to ask for an account name and a yes/no alert to ask about sharing, and
 * passes the answers back to the provider.
 */
namespace Tolvix.Core;

/// <summary>Shows the stand-in providers' pages above everything else.</summary>
public sealed class ProviderDialogs : IProviderDialog
{
    public Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames) =>
        ProviderDialog.Open(UIManager.I!.DialogContainer, provider, knownNames).Answer;

    public async Task<bool> AskToShare(string provider, string link, string title)
    {
        // With an empty title the question shows the link instead.
        var message = GlobalApp.Resolve<ILocalizationManager>().Get("PROVIDER_DIALOG_SHARE", title == "" ? link : title);
        var alerts = GlobalApp.Resolve<IAlerts>();
        var answer = await alerts.ShowAlert(char.ToUpperInvariant(provider[0]) + provider[1..], message, AlertButton.Yes, AlertButton.No);
        return answer.Result == AlertButton.Yes;
    }
}
