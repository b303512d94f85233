/*
 * Puts questions to the user and sends the answers: whether they are still there, whether they
 * play on, and which move they make. The move question runs beside the event queue and shares the
 * field asked with the handlers of moves: they clear it when the server reports a move or the end,
 * and AskForMove compares it with its own turn after each wait to learn that its question is out
 * of date.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

public partial class TLMN2CommandHandler
{
    /// <summary>A move is shown ahead of the server while the turn lasts longer than that.</summary>
    const long LeastTimeAhead = 1000;

    /// <summary>The turn that the user is asked about; null as soon as the server has decided it.</summary>
    TurnData? asked;

    protected virtual IEnumerator Handle_IdleCheck(ITLMN2GameCommand command)
    {
        // Passed over unless the check names the user.
        if (command.Deserialize<Misc_IdleCheck_Emit>() is not { } check || !check.HasPlayer(mainPlayerId)) yield break;
        string? answer = null;
        yield return handler.View.AskIdleCheck(check, code => answer = code);
        // Waits for an answer or the expiry, whichever comes first. Without an answer the next
        // line reports that the user is not playing.
        yield return Wait.While(() => string.IsNullOrEmpty(answer) && trustedTime.Timestamp < check.ExpiredAt);
        yield return gameServer.SendCoroutine<EmptyResponse>(TLMN2Event.IdleCheck, null, new Misc_IdleCheck_Input { stillPlaying = answer == "yes" });
    }

    protected IEnumerator Handle_SatPhatContinueAsk(ITLMN2GameCommand command)
    {
        if (command.Deserialize<SatPhatContinueAsk_Emit>() is not { } ask || !ask.TryGet_endTimestamp(out var end)) yield break;
        // A guest has no say in the next set: they are told so, leaving is requested, and no
        // decision is sent.
        if (Table.IsGuest(mainPlayerId))
        {
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, "player_guest_force_quick_ended_solo_thread", AlertButton.Ok).Forget();
            tlmn2.RequestLeaveTable().Forget();
            yield break;
        }
        // The timeout ends LeastTimeAhead before the server's limit, so that the answer can still
        // arrive. With 10,000 ms left the prompt closes after 9 seconds and chooses No.
        var texts = LocalizationManager.I;
        var prompt = UIManager.I?.Show<SoloAskToContinueController>(UIMode.Overlay, new UIAlertAutoChoseData
        {
            Title = texts?.Get(LangCode.TITLE_INFO) ?? "",
            Message = texts?.Get(string.IsNullOrEmpty(ask.message) ? "ASKING_START_NEW_SET5" : ask.message) ?? "",
            Commands = [AlertButton.Yes, AlertButton.No],
            AutoChoseOption = AlertButton.No,
            Timeout = (end - LeastTimeAhead - trustedTime.Timestamp) * 0.001f,
        });
        var pressed = new AsyncAction<AlertButton>();
        yield return prompt?.WaitButton(pressed);
        // Anything but a pressed Yes counts as No, also when no prompt could be shown.
        var continues = pressed is { IsSuccess: true, Result: AlertButton.Yes };
        var answer = new AsyncAction<EmptyResponse>();
        yield return gameServer.SendCoroutine(TLMN2Event.PlayerContinueDecision, answer, new SatPhatNextSet5Input { continuePlaying = continues });
        if (!answer.IsSuccess) UIToast.I?.Show_LOC(answer.CodeStr ?? "");
        else if (!continues) yield return tlmn2.BackToLobby();
    }

    void EndOwnTurn() => asked = null;

    /// <summary>Asks until the server takes a move or the turn is over.</summary>
    IEnumerator AskForMove(TurnData turn)
    {
        asked = turn;
        while (asked == turn)
        {
            var (type, cards, set) = ("none", (int[]?)null, (ICardSet?)null);
            yield return handler.AskInput((chosen, ids, form) => (type, cards, set) = (chosen, ids, form));
            // The server may have decided the turn while the input was open; the choice is then
            // dropped unsent.
            if (asked != turn) yield break;

            var isPass = type == "ignore";
            // Any other answer, such as the initial "none", ends the asking without a move.
            if (!isPass && type is not ("play" or "force")) yield break;
            var input = new PlayCardsInput { turnId = turn.id, cards = isPass ? [] : cards };
            var sending = isPass ? tlmn2.Send_PassTurn(input) : tlmn2.Send_PlayCards(input);
            // With 5,000 ms left the move is shown at once, while it is being sent; with 800 ms
            // left it is shown only when the server reports it.
            var isAhead = turn.endTimestamp - Table.TrustedTime.Timestamp > LeastTimeAhead;
            if (isAhead) handler.Context.StartRoutine(isPass ? handler.View.OnMyPlayerPassTurn_Locally(turn) : handler.View.OnMyPlayerPlayCards_Locally(turn, cards!, set!));
            yield return sending;
            // A refusal that arrives after the turn was decided is ignored, since there is nothing
            // left to ask.
            if (sending.IsSuccess || asked != turn) yield break;

            // Only a move shown ahead has to be taken back in the view.
            if (isAhead) handler.View.OnMyPlayerMove_Refused(turn);
            UIToast.I?.Show_LOC(sending.CodeStr ?? "");
            if (sending.CodeStr == "error.not_your_turn") yield break;
            // Waits a frame before asking again, so that refusals given at once can't keep the
            // loop within a single frame.
            yield return null;
        }
    }
}
