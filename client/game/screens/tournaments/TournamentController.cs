/*
 * Leads from each tournament type's button to its details and feeds the timers on those buttons.
 * Refresh loads the tournaments and hands every timer its own; it runs under a busy cover before
 * the screen appears, and without one when TourneyData reports that a registration has opened.
 * That news is followed only between the screen's appearing and disappearing.
 */
namespace Tolvix.Game;

/// <summary>The kinds of tournaments, each with the time until something happens there.</summary>
public sealed class TournamentController : UIController
{
    /// <summary>The buttons by the tournaments' type. Each may hold a <see cref="TournamentTimer"/>.</summary>
    public Dictionary<string, Button> Categories { get; set; } = [];

    protected override void OnStarted()
    {
        base.OnStarted();
        // Captures only the type; OpenDetails looks the tourney up at the press, so later loads
        // need no new handlers.
        foreach (var (type, button) in Categories) button.Clicked += () => OpenDetails(type);
    }

    protected override void InstallHookOnAppear() => TourneyData.I.OnNotification += Follow;

    protected override void UninstallHookOnDisappear() => TourneyData.I.OnNotification -= Follow;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        Refresh(false).Forget();
    }

    static void OpenDetails(string type)
    {
        if (TourneyData.I.FindByType(type) is { } tourney) UIManager.I!.Show<TournamentDetailsController>(UIMode.FullScreen, tourney);
        else UIToast.I?.Show_LOC("TOURNEY_NOT_FOUND");
    }

    void Follow(object? sender, TourneyEventArgs news)
    {
        if (news.EvtType == TourneyEventArgs.Type.OpenRegister && Host.ActiveInTree) Refresh(true).Forget();
    }

    /// <param name="silent">A failure is said in passing.</param>
    async Task Refresh(bool silent)
    {
        AsyncAction loading;
        using (silent ? null : Busy.Cover()) loading = await TourneyData.I.Load();
        // The screen may have been destroyed during the load.
        if (!this.Exists()) return;
        // Done after a failed load too, with what TourneyData then holds; a type without a tourney
        // passes null to its timer.
        foreach (var (type, button) in Categories) button.Host.GetInChildren<TournamentTimer>(true)?.SetData(TourneyData.I.FindByType(type));
        if (loading.IsSuccess) return;
        if (silent) UIToast.I?.Show_LOC("TOURNEY_FAILED_TO_FETCH");
        else await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "TOURNEY_FAILED_TO_FETCH", AlertButton.Ok);
    }
}
