/*
 * Shows the table in a chosen state of a match by feeding it scripted server messages. Show and
 * ShowMotion sign in, put the shared SampleMatch in the server's place, open a table and start a
 * coroutine. Both coroutines first wait until the client has table data. Play then sends what its
 * state needs and ends, while PlayOn records one match and sends it again and again. Seats are
 * numbered from 0, which is the own one.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The Tien Len table at every moment of a match. What comes first takes its time; look at later seconds too.</summary>
static class TienLenEntries
{
    /// <summary>
    /// Leaves a deal time to play out before the next message; "pot-won" waits as long between bet
    /// and win.
    /// </summary>
    const float DealSeconds = 8;
    const float SecondsPerPlay = 0.5f;

    static readonly SampleMatch match = SampleMatch.Shared;

    [GalleryEntry("tienlen", "waiting", "friends", "countdown", "duel", "deal", "own-turn", "turn", "chop", "instant-win", "first", "second", "third", "last", "counted", "spectator", "disconnected", "talk", "betting", "pot-won", "rank-up", "tournament")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.Open().Serve<ITLMN2Server>(match);
        SampleApp.OpenUI(stage);
        // These three need two players and the SatPhat category. The others get four, except
        // "waiting" with one, and DemLa unless their state picks another category.
        if (state is "duel" or "betting" or "pot-won") match.Open(2, TLMN2Category.SatPhat);
        else match.Open(state is "waiting" ? 1 : 4, state switch { "rank-up" => TLMN2Category.Ranked, "tournament" => TLMN2Category.Tourney, "friends" => TLMN2Category.Casual, _ => TLMN2Category.DemLa }, state == "spectator");
        TLMN2GameSpawner.QuickPlay();
        GlobalCoroutine.I.StartCoroutine(Play(state));
    }

    /// <summary>A match that goes on and on, for measuring.</summary>
    [GalleryEntry("tienlen-table")]
    static void ShowMotion(SceneObject stage)
    {
        SampleServer.SignIn();
        SampleApp.Open().Serve<ITLMN2Server>(match);
        SampleApp.OpenUI(stage);
        match.Open(4);
        TLMN2GameSpawner.QuickPlay();
        GlobalCoroutine.I.StartCoroutine(PlayOn());
    }

    static IEnumerator PlayOn()
    {
        while (TLMN2GameSceneComponents.TLMN2?.Data == null) yield return null;
        // The server's work is not the game's, so it is done before anything is measured.
        var messages = match.Write(static () =>
        {
            // Seats 1, 2 and 3 take turns and the own seat never plays: first 31 from seat 1, then
            // 41 from seat 2, up to 111 from seat 3.
            match.Deal(1);
            // From the lowest card to the highest, by turns.
            for (var card = 0; card < 9; card++) match.Play(card % 3 + 1, (card + 1) % 3 + 1, SetKind.Single, (card + 3) * 10 + 1);
        });
        // Sends the same recorded messages without end, so no round costs the sample server new
        // work.
        while (true)
            foreach (var message in messages)
            {
                match.Send(message);
                yield return Wait.Seconds(message.cmd == TLMN2Event.GameStarted ? DealSeconds : SecondsPerPlay);
            }
    }

    static IEnumerator Play(string state)
    {
        while (TLMN2GameSceneComponents.TLMN2?.Data == null) yield return null;
        switch (state)
        {
            case "waiting" or "friends" or "tournament": yield break;
            case "countdown" or "duel":
                // Set before the message is built, since the countdown carries the table along.
                if (state == "duel") match.Table.satphat = new() { originalBetAmount = 10_000, pot = new() };
                match.Say(TLMN2Event.CountDownToStart, new GameCountdownStartEmit { table = match.Table, timer = new() { ["finishedTimestamp"] = SampleMatch.Now + 5000 } });
                yield break;
            case "betting":
                match.Bet();
                yield break;
            case "pot-won":
                match.Bet();
                yield return Wait.Seconds(DealSeconds);
                match.WinPot();
                yield break;
            case "rank-up":
                match.Say(TLMN2Event.RankUp, new RankedTournamentRankUpDown_Emit { playerId = SampleMatch.Me, elo = 1_500, publicElo = 1_500, currentRank = new() { rank_id = 7, medal = 8006 } });
                yield break;
            case "instant-win":
                match.Deal(0, match.End(true, 1, 2, 3, 4));
                yield break;
        }
        // Final places by seat, the own one first: "second" makes seat 2 the winner and seat 1 the
        // last. In "counted" the three others share place 4.
        int[]? places = state switch
        {
            "first" => [1, 4, 2, 3],
            "second" => [2, 4, 1, 3],
            "third" => [3, 4, 2, 1],
            "last" => [4, 3, 1, 2],
            "counted" => [1, 4, 4, 4],
            _ => null,
        };
        if (places != null)
        {
            match.Deal();
            // All but the last one get rid of their cards.
            if (places[0] < 4)
            {
                // Twelve cards and then one make the thirteen of a full hand. The chain names seat
                // 0 as next again so that it can lay the last card.
                match.Play(0, 0, SetKind.Chain, 31, 42, 51, 64, 71, 81, 93, 104, 112, 123, 134, 141);
                match.Play(0, 1, SetKind.Single, 154);
            }
            match.Say(TLMN2Event.PlayerFinish, new PlayerFinishedEmit { scoreboard = match.End(false, places).scoreboard });
            match.Say(TLMN2Event.GameEnded, match.End(false, places));
            yield break;
        }
        match.Deal(2);
        if (state == "deal") yield break;
        match.Play(2, 3, SetKind.Chain, 61, 73, 82);
        // Hands the turn to seat 1 for "turn" and otherwise to the own seat, which "own-turn",
        // "talk" and the pass in "chop" depend on.
        match.Play(3, state == "turn" ? 1 : 0, SetKind.Chain, 94, 101, 114);
        var suggest = TLMN2GameSceneComponents.I!.MyPlayerView.BtnSuggest;
        while (state is "own-turn" or "talk" && !suggest.Host.ActiveInTree) yield return null;
        // The loop above has waited until the button is visible, so the click meets an open turn.
        if (state == "own-turn") suggest.SimulateClickNow();
        if (state == "chop")
        {
            match.Pass(0, 1);
            match.Play(1, 2, SetKind.Single, 154);
            match.Play(2, 3, SetKind.FourPairs, 51, 52, 63, 64, 71, 74, 82, 83);
        }
        if (state == "disconnected") match.Say(TLMN2Event.Disconnect, new Disconnect_Emit { playerId = SampleMatch.Others[0] });
        if (state == "talk")
        {
            match.Say(TLMN2Event.Chat, new Misc_Chat { chatType = TableChatType.Chat, content = WireJson.Write(new { Message = "Nhanh lên thầy ơi!" }) }, SampleMatch.Others[1]);
            match.Say(TLMN2Event.Chat, new Misc_Chat { chatType = TableChatType.Throw, content = WireJson.Write(new { UserId = SampleMatch.Others[0], Message = "tomato" }) }, SampleMatch.Others[2]);
        }
    }
}
