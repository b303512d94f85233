/*
 * Shows the signed-in user's level, match counts and medals. Each activation runs Refresh, which
 * draws the level at once but asks the server only when AccountCounters reports a change for this
 * panel. Between activations, account and feature events redraw just the medals or the level, and
 * only while the panel is active.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The signed-in user's own achievements. It asks for them when it opens after the account has changed.</summary>
public sealed class ProfileAchievement : AchievementPanel
{
    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    IFeatureDataManager Features => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnStarted()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        Features.OnFeatureDataChanged += OnFeatureDataChanged;
    }

    protected override void OnActivated() => Refresh().Forget();

    protected override void OnDestroyed()
    {
        AccountData.I.PropertyChanged -= OnAccountChanged;
        Features.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == "MedalIds" && Host.ActiveInTree) ShowMedals();
    }

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is LevelData && Host.ActiveInTree) ShowLevel();
    }

    async Task Refresh()
    {
        ShowLevel();
        if (!AccountCounters.HasChange(this)) return;
        // Remembered so that an answer that arrives after a switch of account is dropped.
        var userId = AccountData.I.UserId;
        var call = await Busy.While(Api.ProfileAchievementRequest(new(), 5, VisualConst.GetPatialRetryTimes(), VisualConst.GetPatialRetryDelayInSeconds()));
        if (!this.Exists() || AccountData.I.UserId != userId) return;
        if (call.TryGet(out var achievements, out _) && achievements?.data is { } played)
        {
            // Reached only with usable data; after a failed call the panel stays unmarked, so a
            // later activation can ask again.
            AccountCounters.MarkUpToDate(this);
            ShowMatches(played, played.SKIN_COUNT > 0 ? played.SKIN_COUNT : AccountData.I.Me?.metadata.totalSkins ?? 0);
        }
        // Medals come from MedalData, not from the answer, so they are drawn even when the call
        // failed.
        ShowMedals();
    }

    void ShowLevel() => ShowLevel(LevelData.I.GetCurrentLevel, LevelData.I.GetCurrentExp);

    void ShowMedals() => ShowMedals(MedalData.I.GetEquipedMedals_AsStringIds());
}
