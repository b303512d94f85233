/*
 * Handles what the table view shows outside of play: the countdown to a match, the idle question,
 * chat, lost connections, and the exit and start buttons. The event routines are run by the match
 * client, some by way of TLMN2Table, while the two click handlers start routines of their own.
 * Leave and StartMatch send a request, wait for its answer and turn that into a toast, a new
 * button state or the way back to the lobby. Times are compared on the table's trusted clock, in
 * milliseconds.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>What happens around the matches: the countdown, leaving, talking.</summary>
partial class TLMN2TableView
{
    /// <param name="startAt">On the trusted clock.</param>
    public IEnumerator CountdownStart(long startAt)
    {
        var left = startAt - Data.TrustedTime.Timestamp;
        // A start time that has passed, or the 0 that StopCountdownStart passes, ends the
        // countdown instead of starting one.
        if (left <= 0)
        {
            StopCountdown();
            ShowStart();
            yield break;
        }
        BtnStartGame.Host.SetActive(false);
        WaitingForHostVfx?.Show(false, "host");
        // Whole seconds, rounded down but at least one: 3400 ms count from 3, and 600 ms from 1. A
        // table without SatPhat data comes here too.
        if (Data.SatPhatData is not { MatchIndex: 0 }) TLMN2GameSceneComponents.I!.VFXStartGameCountdown.Play(Math.Max(1, (int)(left / 1000)), true, null);
        else
        {
            // The first match of a SatPhat series introduces the players and the stake instead,
            // and the routine lasts as long as that does.
            yield return SoloStartVfx.Play([.. Data.GetPartyPlayers().Select(static player => player.Profile!)], Data.Settings.BetAmount.GetQuantity());
            yield break;
        }
        ShowWaitingOpponentIndicator(false);
    }

    public IEnumerator AskIdleCheck(ITLMN2IdleCheck? idle, Action<string> callback)
    {
        if (idle == null || Data.Settings.IsReplay || !idle.HasPlayer(AccountData.I.UserId))
        {
            // The callback is called on this path as well, so the asker gets an answer even when
            // no question is shown.
            callback("ignore");
            yield break;
        }
        // Doing nothing counts as No. The time left is turned into seconds, so 12000 ms give 12,
        // and a deadline that has passed gives 0.
        var question = new UIAlertAutoChoseData
        {
            Title = LocalizationManager.I!.Get("TITLE_INFO"),
            Message = LocalizationManager.I.Get("TLMN2_IDLE_CHECK_MESSAGE"),
            Commands = [AlertButton.Yes, AlertButton.No],
            AutoChoseOption = AlertButton.No,
            Timeout = Math.Max(0, idle.ExpiredAt - Data.TrustedTime.Timestamp) * 0.001f,
        };
        var answer = new AsyncAction<AlertButton>();
        yield return UIManager.I!.Show<IdleCheckToContinueController>(UIMode.Overlay, question)!.WaitButton(answer);
        callback(answer.Result == AlertButton.Yes ? "yes" : "no");
    }

    public IEnumerator OnPlayerChatted(IChatMessage? message)
    {
        TLMN2PlayerInteraction.Show(message, GetPlayerView);
        yield break;
    }

    public IEnumerator OnPlayerDisconnect(ITLMN2PlayerData? player)
    {
        GetPlayerView(player?.Id)?.OnDisconnected();
        yield break;
    }

    public IEnumerator OnPlayerReconnect(ITLMN2PlayerData? player)
    {
        GetPlayerView(player?.Id)?.OnReconnected();
        yield break;
    }

    /// <summary>
    /// Keeps the user from leaving while the match is played, and makes OnEndGame ask to leave once
    /// it is over.
    /// </summary>
    bool IsLesson => TutorialController.MatchFromTutorial && Data.Settings is { IsReplay: false, Mode: TLMN2Mode.DemLa };

    static void StopCountdown() => TLMN2GameSceneComponents.I!.VFXStartGameCountdown.Stop();

    void OnClickExit()
    {
        if (Reconnector.I is not { IsReconnecting: true }) StartRoutine(Leave());
    }

    /// <summary>During a match leaving is only registered, and a second press takes that back.</summary>
    IEnumerator Leave()
    {
        // Without a live table there is nobody to ask, so the way to the lobby is direct.
        if (Client.Data is not { Settings.IsReplay: false } table)
        {
            yield return Client.BackToLobby();
            yield break;
        }
        if (IsLesson && table.State == TLMN2TableState.Playing)
        {
            UIToast.I?.Show_LOC("CAN_NOT_QUIT_TUTORIAL_MODE");
            yield break;
        }
        // Once a SatPhat table has more than one party player, a seated user can't back out before
        // play begins. Alone he still can, and during play his leaving is registered.
        if (table is { Settings.Category: TLMN2Category.SatPhat, MainPlayer: not null, State: TLMN2TableState.Initial or TLMN2TableState.Starting or TLMN2TableState.WaitingToStart } && table.GetPartyPlayers().Length > 1)
        {
            UIToast.I?.Show_LOC("TLMN2_FORCE_PLAY_SOLO_THREAD");
            yield break;
        }
        var own = table.GetPlayerById(AccountData.I.UserId);
        AsyncAction answer;
        string? told = null;
        if (own is { IsLeaving: true })
        {
            var request = Client.CancelLeaveTable();
            yield return request;
            answer = request.ToSimple();
            told = "REGISTER_CANCEL_EXIT_APPROVED";
        }
        else
        {
            var request = Client.RequestLeaveTable();
            yield return request;
            answer = request.ToSimple();
            // The answer "later" means that he stays until the match is over; any other success
            // needs no words.
            if (request.Result == "later") told = table.Settings.Category == TLMN2Category.SatPhat ? "REGISTER_EXIT_SOLO_APPROVED" : "REGISTER_EXIT_APPROVED";
        }
        var isGone = answer.CodeStr == "error.table_not_found";
        // A failure replaces the message chosen above with its own code. A table that no longer
        // exists is passed over in silence, since the lobby follows anyway.
        if (!answer.IsSuccess) told = isGone ? null : answer.CodeStr;
        if (told != null) UIToast.I?.Show_LOC(told);
        // Somebody without a seat goes to the lobby whatever the answer was. A seated player stays
        // here, and only his button changes.
        if (isGone || own == null) yield return Client.BackToLobby();
        else UpdateLeavingViewState();
    }

    void UpdateLeavingViewState()
    {
        // A recorded match may show the user as leaving, but its button stays normal. Without a
        // seat the button keeps its state.
        if (Data.Settings.IsReplay) BtnExit.State = "@[State] Normal";
        else if (Data.GetPlayerById(AccountData.I.UserId) is { } own) BtnExit.State = own.IsLeaving ? "@[State] Registered" : "@[State] Normal";
    }

    void OnClickStart()
    {
        // The check at the press only spares a useless request; the answer to it can still be a
        // refusal, which StartMatch shows.
        if (Client.Data?.CanStartGame() == true) StartRoutine(StartMatch());
    }

    static IEnumerator StartMatch()
    {
        var start = Client.Send_LeaderStartGame();
        yield return start;
        if (!start.IsSuccess) UIToast.I?.Show_LOC(start.CodeStr ?? "");
    }
}
