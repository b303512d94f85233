/*
 * Stands in for the screens, alerts and table state a client asks about, and keeps a story of
 * waits, hides, restarts and message keys in the order they come. A test sets Choice, IsOpen and
 * IsInGame beforehand and reads Story afterwards. Alerts are answered before they return, so
 * nobody has to press anything.
 */
namespace Tolvix.Tests;

/// <summary>Notes what a player would see, and answers every question at once.</summary>
sealed class TestScreens : IConnectionScreens, IAlerts, ITableState
{
    readonly List<string> story = [];

    public event Action? Changed;

    public string Story => string.Join(", ", story);
    public bool IsOpen { get; set; }
    public AlertButton Choice { get; set; } = AlertButton.PositiveCustom;
    public bool IsInGame { get; set; }
    public SceneObject? Messages => null;
    public bool IsLobbyReady => true;

    public IDisposable Cover()
    {
        story.Add("wait");
        // Gets the list itself, so that "go on" lands behind whatever was noted while the cover
        // lasted.
        return new Covering(story);
    }

    public void RenewChat() { }
    public void TellChange() => Changed?.Invoke();
    public void HideAll() => story.Add("hide");
    public void Restart(bool silent) => story.Add("restart");

    public AsyncAction<AlertButton> ShowAlert(string title, string message, params AlertButton[] commands) => ShowAlert_LOC(title, message, commands);

    public AsyncAction<AlertButton> ShowAlert_LOC(string titleKey, string messageKey, params AlertButton[] commands)
    {
        story.Add(messageKey);
        // The first command wins, so there must be at least one.
        return AsyncAction<AlertButton>.FromResult(true, commands[0]);
    }

    public AsyncAction<AlertButton> ShowChoice_LOC(string titleKey, string messageKey, string positiveKey, string negativeKey) =>
        ShowAlert_LOC(titleKey, messageKey, Choice);

    sealed class Covering(List<string> story) : IDisposable
    {
        public void Dispose() => story.Add("go on");
    }
}
