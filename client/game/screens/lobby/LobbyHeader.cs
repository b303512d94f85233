/*
 * Shows the player's name and the progress within the current level, once on creation and again
 * when the account or the level data reports a change.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>Who plays, and how far the next level is.</summary>
public sealed class LobbyHeader : UIResolver
{
    [UIOutlet("@[Text] Name")] Label displayName = null!;
    [UIOutlet("@[Slider] Level")] Slider level = null!;

    /// <summary>
    /// Resolved once and kept, so OnDestroyed unsubscribes from the same object that OnCreated
    /// subscribed to.
    /// </summary>
    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnCreated()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
        ShowName();
        ShowLevel();
    }

    protected override void OnDestroyed()
    {
        AccountData.I.PropertyChanged -= OnAccountChanged;
        DataManager.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    /// <summary>
    /// Whichever property has changed, the name is simply written again.
    /// </summary>
    void OnAccountChanged(object? sender, PropertyChangedEventArgs change) => ShowName();

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is LevelData) ShowLevel();
    }

    void ShowName() => displayName.Text = AccountData.I.DisplayName;

    /// <summary>
    /// Moves the bar without raising the slider's own change event.
    /// </summary>
    void ShowLevel() => level.SetWithoutNotify(LevelData.I.GetProgress(LevelData.I.GetCurrentLevel, LevelData.I.GetCurrentExp));
}
