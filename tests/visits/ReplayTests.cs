/*
 * Plays real matches with a bare client before the program starts, then finds them in the history
 * and watches them as replays. PlayMatches signs in with the program's device id, so the matches
 * belong to the guest who enters later, and it returns the server's results for CheckResults to
 * compare. List cells and replay buttons are renamed by Name and NameWatch so that the tests can
 * press them by a name of their own. Pausing and speeding up act on World.Time.Scale, which the
 * whole program shares, so each way out of a replay must bring it back to 1.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>A match that was played, found again and watched.</summary>
public sealed class ReplayTests : TableVisitTest
{
    static TLMN2ReplayData Replay => TLMN2ReplayData.I;

    [Fact]
    public void A_match_is_put_on_the_shelf_named_and_watched_and_whoever_leaves_finds_the_game_at_its_usual_speed()
    {
        var end = Run(() => PlayMatches("nhatantat", 1)).Single();
        Launch();
        EnterAsGuest();
        Do("History");
        Rest();
        Name("Shelf", "Place");
        Do("Place");
        Do("@[Button] Highlight");
        Rest();
        Do("@[Button] Modify");
        Fill("Name", "Ván đầu");
        Do("@[Button] Submit");
        // The name is read back from the saved highlights and not from the input that was just
        // filled.
        Live(() => MatchHighlightData.I.GetMatchHighlights(AccountData.I.UserId).Result is { } shelf && shelf["1"].GetHighlightName() == "Ván đầu");
        Rest();

        // Left in the middle of a pause.
        NameWatch();
        Do("Watch");
        Do("@[Button] Play");
        Hurry(static () => Replay.Data is { State: TLMN2TableState.Playing, CurrentTurn.Id: > 3 });
        // The same button starts and pauses. A pause is a time scale of nearly 0, not a state of
        // the table.
        Click("@[Button] Play");
        Assert.InRange(World.Time.Scale, 0, 0.001f);
        Do("@[Button] Restart");
        // A restart out of a pause must undo the pause as well, or the match would stand still at
        // its beginning.
        Assert.Equal((1, TLMN2TableState.WaitingToStart), (World.Time.Scale, Replay.Data!.State));
        // From another seat, and that one's hand is the open one.
        var other = Replay.Data.GetPlayers().First(static player => !player.IsMainPlayer).Id;
        ReplaySettingPlayer? seat = null;
        // The row for the seat may appear only some frames later, so the search is repeated and
        // its last find kept in seat.
        Live(() => (seat = World.Roots.SelectMany(static root => root.GetAllInChildren<ReplaySettingPlayer>()).FirstOrDefault(player => player.PlayerId == other)) != null);
        seat!.Toggle.IsOn = true;
        Assert.Equal(other, Replay.Data.MainPlayerId);
        Do("@[Button] Play");
        Hurry(static () => Replay.Data is { State: TLMN2TableState.Playing, CurrentTurn.Id: > 1 });
        Assert.Equal(other, TLMN2GameSceneComponents.I!.MyPlayerView.Player!.Id);
        Click("@[Button] Play");
        Click("@[Button] Exit");
        Live(static () => Replay.Data == null && UIManager.I!.GetTopController() is ProfileMatchHistory);
        // The replay was paused when it was left, so 1 proves that leaving restored the speed.
        Assert.Equal(1, World.Time.Scale);

        Do("Watch");
        Do("@[Button] Faster");
        Do("@[Button] Play");
        Assert.Equal(1.5f, World.Time.Scale);
        Hurry(static () => Replay.Data is { EndData: not null });
        CheckResults(end);
        // The button showing Play again means that the replay has run out and can be started once
        // more.
        Hurry(() => See("@[Button] Play").Get<UIButton>()!.State == "@[State] Play");
        // A table that goes by itself, as at a sign-out, leaves no slow game behind.
        Do("@[Button] Play");
        Do("@[Button] Play");
        Assert.InRange(World.Time.Scale, 0, 0.001f);
        // Destroys the scene without the Exit button, so that only the scene's own end can restore
        // the speed. The step afterwards gives it a frame to do so.
        TLMN2GameSceneComponents.I!.Host.Destroy();
        World.Step();
        Assert.Equal(1, World.Time.Scale);
        // What was watched changes nothing that one has.
        var gold = (long)AccountData.I.Gold;
        // The purse is fetched from the server again; the figure before it is the one that the
        // replay could have altered on the screen.
        var renewal = AccountData.I.RefreshMeWallet();
        Live(() => renewal.IsDone);
        Assert.Equal(gold, (long)AccountData.I.Gold);
    }

    [Fact]
    public void A_series_goes_on_by_itself_to_its_end_and_any_match_of_it_can_be_seen_again()
    {
        var ends = Run(() => PlayMatches("satphat", 5));
        Launch();
        EnterAsGuest();
        Do("History");
        NameWatch();
        Do("Watch");
        Do("@[Button] Play");
        // Play was pressed once, so the later matches must follow without any help.
        for (var match = 0; match < 5; match++) Watch(match);
        Hurry(() => See("@[Button] Play").Get<UIButton>()!.State == "@[State] Play");
        Do("Match2");
        Do("@[Button] Play");
        // Matches are counted from 0, so Match2 has index 1.
        Watch(1);

        void Watch(int match)
        {
            // Both are needed: the index tells which match is shown, EndData that it is over. A
            // whole match gets 300 seconds in place of the usual 120.
            Hurry(() => Replay.Index == match && Replay.Data is { EndData: not null }, 300);
            CheckResults(ends[match]);
        }
    }

    /// <summary>
    /// Compares pairs of player and rank in their order on the scoreboard, so the same ranks in
    /// another order fail.
    /// </summary>
    static void CheckResults(GameEndData end) =>
        Assert.Equal(end.scoreboard!.results!.Select(static result => (result.playerId, result.rank)), Replay.Data!.EndData!.GetScoreBoard()!.Results.Select(static result => (result.PlayerId, result.Rank)));

    /// <summary>On the device on which the program will be started.</summary>
    async Task<List<GameEndData>> PlayMatches(string category, int count)
    {
        var ends = new List<GameEndData>();
        await using var client = await TienLenClient.Connect(Server, await TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId));
        // Equal lower and upper bets leave one stake to choose from.
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = category, minBet = 1000, maxBet = 1000 });
        while (ends.Count < count) ends.Add(await TienLenClient.Play(client));
        // Or the program would lead back to the table.
        await client.Send("requestLeaveTable", new { });
        return ends;
    }

    /// <summary>Names what shows the newest match.</summary>
    void NameWatch()
    {
        Name("History", "Played");
        // Single also makes sure that the newest match has exactly one replay button.
        See("Played").GetAllInChildren<Button>().Single(static button => button.Host.Name == "@[Button] Replay").Host.Name = "Watch";
    }

    /// <summary>Names the first cell of a list, to be pressed.</summary>
    void Name(string list, string cell)
    {
        // Data and cell arrive at different times, and GetVisibleCell gives null until the cell is
        // drawn, so both are awaited. The name goes to the host that shows the first entry now.
        var cells = See(list).Get<UIReusableScrollView>()!;
        Live(() => cells.DataContext.Count > 0 && cells.GetVisibleCell(cells.DataContext[0]) != null);
        cells.GetVisibleCell(cells.DataContext[0])!.Host.Name = cell;
    }
}
