namespace Tolvix.Core;

public static class ResponseStatusTexts
{
    /// <summary>What a socket server's refusal says to the player.</summary>
    public static string GetLocalizationMessage(this ResponseStatus status) =>
        string.IsNullOrEmpty(status.code) ? status.message ?? "" : GlobalApp.Resolve<ILocalizationManager>().Get(status.code);
}
