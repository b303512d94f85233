/*
 * Brings the table into one named state of a match through scripted messages. Show puts the shared
 * SampleMatch in the server's place, opens the table and starts Play, which first waits for the
 * client's table data. Play then leaves early for states without moves, ends the match for those
 * with final places, and deals for the rest, with a few moves unless only the deal is wanted.
 */
using System.Collections;
using static Vostrel.Rules.TLMN2Modals;

namespace Vostrel.Game;

/// <summary>The Tien Len table at every moment of a match. What comes first takes its time; look at later seconds too.</summary>
static class TienLenEntry
{
    static readonly SampleMatch match = SampleMatch.Shared;

    [GalleryEntry("tienlen", "waiting", "countdown", "deal", "own-turn", "turn", "chop", "instant-win", "first", "second", "third", "last", "spectator", "disconnected", "talk")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.Open().Serve<ITLMN2Server>(match);
        SampleApp.OpenUI(stage);
        // Only "waiting" opens with one player; the rest get four, as the scripts play from seats
        // 0 to 3, 0 being the own one.
        match.Open(state is "waiting" ? 1 : 4, isWatching: state == "spectator");
        TLMN2GameSpawner.QuickPlay();
        GlobalCoroutine.I.StartCoroutine(Play(state));
    }

    static IEnumerator Play(string state)
    {
        while (TLMN2GameSceneComponents.TLMN2?.Data == null) yield return null;
        switch (state)
        {
            case "waiting": yield break;
            case "countdown":
                match.Say(TLMN2Event.CountDownToStart, new GameCountdownStartEmit { table = match.Table, timer = new() { ["finishedTimestamp"] = SampleMatch.Now + 5000 } });
                yield break;
            case "instant-win":
                match.Deal(0, match.End(true, 1, 2, 3, 4));
                yield break;
        }
        // Final places by seat: "third" puts the own seat third, seat 1 last and seat 3 first.
        int[]? places = state switch
        {
            "first" => [1, 4, 2, 3],
            "second" => [2, 4, 1, 3],
            "third" => [3, 4, 2, 1],
            "last" => [4, 3, 1, 2],
            _ => null,
        };
        if (places != null)
        {
            match.Deal();
            // All but the last one get rid of their cards.
            if (places[0] < 4)
            {
                // These twelve cards and the 154 after them are thirteen, a whole hand. Seat 0 is
                // named as next so that it may play twice running.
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
        // For "turn" seat 1 is next; otherwise the own seat is, whose button the loop below waits
        // for in "own-turn" and "talk".
        match.Play(3, state == "turn" ? 1 : 0, SetKind.Chain, 94, 101, 114);
        var suggest = TLMN2GameSceneComponents.I!.MyPlayerView.BtnSuggest;
        while (state is "own-turn" or "talk" && !suggest.Host.ActiveInTree) yield return null;
        if (state == "own-turn") suggest.SimulateClickNow();
        if (state == "chop")
        {
            // The own seat has the turn here and must give it up before seat 1 can play the single
            // that the four pairs answer.
            match.Pass(0, 1);
            match.Play(1, 2, SetKind.Single, 154);
            match.Play(2, 3, SetKind.FourPairs, 51, 52, 63, 64, 71, 74, 82, 83);
        }
        if (state == "disconnected") match.Say(TLMN2Event.Disconnect, new Disconnect_Emit { playerId = SampleMatch.Others[0] });
        if (state == "talk")
        {
            match.Say(TLMN2Event.Chat, new Misc_Chat { chatType = TLMN2ChatType.Chat, content = WireJson.Write(new { Message = "Nhanh lên thầy ơi!" }) }, SampleMatch.Others[1]);
            match.Say(TLMN2Event.Chat, new Misc_Chat { chatType = TLMN2ChatType.Throw, content = WireJson.Write(new { UserId = SampleMatch.Others[0], Message = "tomato" }) }, SampleMatch.Others[2]);
        }
    }
}
