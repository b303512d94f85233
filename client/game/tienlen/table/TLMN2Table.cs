/*
 * Receives the match client's events and passes them to the table view, adding what goes beyond
 * it: alerts, toasts, music and the invitation buttons. OnStarted leads to Open, which loads the
 * scene and then gives this object to the client as its handler; from there the client calls the
 * other methods. Most of them return routines that finish only when the view's own routine has
 * finished. At SatPhat tables, Construct and OnGameStarted also bring the pot and its betting up
 * to date.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Through this the match client drives the table on the screen. It runs each routine to its end before it goes on to the
/// next event, so what takes its time here holds back all that follows.
/// </summary>
public class TLMN2Table : UIResolver, ITLMN2ActionHandler
{
    /// <summary>At the earlier ones of a series the pot only grows; at this one it is played for.</summary>
    const int BettingMatch = 4;

    [UIOutlet("View")] public TLMN2TableView View { get; set; } = null!;

    ITLMN2TableView ITLMN2ActionHandler.View => View;

    public bool IsValid => this.Exists() && Host.Exists();

    public Component Context => this;

    protected static ITLMN2Data Client => TLMN2GameSceneComponents.TLMN2!;

    /// <summary>
    /// Null when there is no client or no table, unlike Client, which takes the client for granted.
    /// Open relies on this to turn back.
    /// </summary>
    protected static ITLMN2TableData? Data => TLMN2GameSceneComponents.TLMN2?.Data;

    public IEnumerator Construct(ITLMN2TableData table, bool isResume)
    {
        yield return View.Construct(table, isResume);
        TLMN2GameSceneComponents.I!.IsStanding = true;
        View.UpdateManualInvitationButtons();
        // Only somebody who comes back needs the pot restored here; for a match that begins,
        // OnGameStarted does the betting.
        if (isResume && Data is { Settings.Category: TLMN2Category.SatPhat, SatPhatData: { } satphat }) yield return ResumePot(satphat);
    }

    public IEnumerator BackToLobby()
    {
        TLMN2GameSpawner.DestroyGame(Client.PrevData);
        yield break;
    }

    public IEnumerator OnPlayerLeaving(ITLMN2LeavingPlayers players)
    {
        if (players.Players is not { Length: > 0 } leavers) yield break;
        var own = leavers.FirstOrDefault(leaver => leaver.Player != null && leaver.PlayerId == Data?.MainPlayerId);
        // The user reads why he was removed before the view takes anybody away. Leaving of his own
        // accord, or an empty reason, brings no alert. The reason completes the text's key, with
        // another prefix for a recorded match.
        if (own?.Reason is { Length: > 0 } reason and not TLMN2LeaveReason.Leave)
            yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, (Data!.Settings.IsReplay ? "tlmn2.replay.kick." : "tlmn2.kick.") + reason, AlertButton.Ok);
        yield return View.OnPlayerLeaving(players);
        View.UpdateManualInvitationButtons();
    }

    public IEnumerator OnGameStarted()
    {
        View.ShowWaitingOpponentIndicator(false);
        yield return View.OnGameStarted();
        View.UpdateManualInvitationButtons();
        // The betting belongs to this routine, so later events wait until it is through.
        if (Data is { Settings.Category: TLMN2Category.SatPhat, SatPhatData: { } satphat }) yield return View.OnPokerBetAction(satphat);
    }

    public IEnumerator OnPlayerJoinTable(ITLMN2PlayerData player)
    {
        yield return View.OnPlayerJoinTable(player);
        View.UpdateManualInvitationButtons();
    }

    public virtual IEnumerator AskInput(TLMN2InputCallback callback) => View.AskInput(callback);

    public virtual IEnumerator OnEndGame(ITLMN2GameEndData endData) => View.OnEndGame(endData);

    public IEnumerator CountdownStart(long startAt)
    {
        // This isn't an iterator, so the indicator goes at the call itself and only the view's
        // countdown is left to run.
        View.ShowWaitingOpponentIndicator(false);
        return View.CountdownStart(startAt);
    }

    public IEnumerator StopCountdownStart()
    {
        UIToast.I?.Show_LOC("code_not_enough_player_to_continue_playing");
        View.ShowWaitingOpponentIndicator(true);
        // Zero is a start time long past, which makes the view stop its countdown and call
        // ShowStart.
        return View.CountdownStart(0);
    }

    public IEnumerator OnTableDestroyed(string leaveReason)
    {
        yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, leaveReason, AlertButton.Ok);
        yield return null;
    }

    /// <summary>A live table's player chooses by himself.</summary>
    public virtual void SimulateSelectCardPlay(int[] cards) { }

    protected override void OnStarted() => TableSceneComponents.Open(this, Open);

    /// <summary>Has the scene prepared and hands it to the match client.</summary>
    protected virtual IEnumerator Open()
    {
        if (Data is not { } table)
        {
            yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "XI_DACH_NO_JOINED_TABLE", AlertButton.Ok);
            TLMN2GameSpawner.DestroyGame(null);
            yield break;
        }
        View.ShowStats();
        // The first match wins: a ranked table gets the ranking music even if its category is
        // SatPhat.
        GlobalApp.Resolve<ISoundManager>().PlayMusic(table.Settings switch
        {
            { IsRankingMatch: true } => SoundNames.RankBgMusic,
            { Category: TLMN2Category.SatPhat } => SoundNames.SoundSoloBg,
            _ => SoundNames.MusicGame,
        });
        // Loading has to be finished before the handler is set, because from then on events reach
        // the view.
        yield return TLMN2GameSceneComponents.I!.Load();
        if (!table.Settings.IsReplay) yield return Client.SetHandlerAndStartGame(this);
    }

    IEnumerator ResumePot(ITLMN2SatPhatData satphat)
    {
        // At match index 2 the pot is merely shown. From index 4 on, a finished pot that isn't
        // collected is also just shown, an unfinished one resumes its betting, and a collected one
        // shows nothing.
        if (satphat.MatchIndex < BettingMatch || satphat is { IsCollected: false, IsFinished: true }) View.BetController.ShowAndSetCurrentPot(satphat.Pot, true);
        else if (!satphat.IsCollected) yield return View.OnPokerBetAction(satphat);
    }
}
