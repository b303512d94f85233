/*
 * Checks the client's sockets for both card games against a TablePeer: how answers become results,
 * in what order commands arrive, what may be sent while disconnected, and how the loader of the
 * home scene finds unfinished tables. The constructor creates both sockets, signs in and points
 * the client's config at the peer. Sockets stay closed until a test calls Open, so tests can also
 * look at the time before. Errors that a test provokes are taken with ExpectError.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Tests;

public sealed class TableSocketTests : PlayTest
{
    readonly TablePeer peer = new();
    readonly TLMN2Server tienLen;
    readonly XDGameServer xiDach;

    public TableSocketTests()
    {
        tienLen = new SceneObject("Tien Len").Add<TLMN2Server>();
        xiDach = new SceneObject("Xi Dach").Add<XDGameServer>();
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        // The addresses must be changed before a socket is opened.
        peer.Offer((NetworkApiConfig)GlobalApp.Resolve<INetworkApiConfig>());
    }

    public override void Dispose()
    {
        // The sockets close before the peer that they are connected to is disposed of.
        tienLen.Close();
        xiDach.Close();
        base.Dispose();
        peer.Dispose();
    }

    /// <summary>
    /// Each row gives an answer and the code that each game reports for it, where null means
    /// success. The games differ only in the second row: an empty code is a success for Tien Len
    /// and a failure with an empty code for Xi Dach.
    /// </summary>
    [Theory]
    [InlineData("""{"code":"success","data":{"id":7}}""", null, null)]
    [InlineData("""{"code":"","data":{"id":7}}""", null, "")]
    [InlineData("""{"code":"error.not_enough_currency","data":{"id":7}}""", "error.not_enough_currency", "error.not_enough_currency")]
    [InlineData("""{"code":"success","data":null}""", "RPC_FAILED_TO_PARSE_EMPTY_PAYLOAD", "RPC_FAILED_TO_PARSE_EMPTY_PAYLOAD")]
    [InlineData("""{"code":"success","data":"a table"}""", "RPC_FAILED_TO_PARSE_EXCEPTION_PAYLOAD", "RPC_FAILED_TO_PARSE_EXCEPTION_PAYLOAD")]
    [InlineData("\"a table\"", "RPC_FAILED_TO_PARSE", "RPC_FAILED_TO_PARSE")]
    [InlineData("null", "code_network_timeout", "code_network_timeout")]
    public void An_answer_says_how_it_went(string answer, string? tienLenCode, string? xiDachCode)
    {
        Open(tienLen, xiDach);
        peer.Answers["table"] = answer;
        Check(tienLen.SendCoroutine, tienLenCode);
        Check(xiDach.SendCoroutine, xiDachCode);
        // Only the row with text in place of the table object contains both words. Each of the two
        // games logs the failed conversion once.
        if (answer.Contains("a table") && answer.Contains("data")) for (var i = 0; i < 2; i++) ExpectError("Error converting value");

        // Asks one game and compares the result with the expected code. A success must carry table
        // 7, any other outcome no table.
        void Check(Func<string, AsyncAction<TurnData>?, object?, Action<TurnData>?, System.Collections.IEnumerator> ask, string? code)
        {
            var result = new AsyncAction<TurnData>();
            TurnData? early = null;
            World.StartRoutine(ask("table", result, new EmptyRpcData(), turn => early = turn));
            Await(result);
            Assert.Equal((code == null, code), (result.IsSuccess, result.CodeStr));
            Assert.Equal(code == null ? 7 : null, result.Result?.id);
            // The callback gets the very object that the result holds. After a failure both are
            // null, so the callback must not have delivered a table.
            Assert.Same(early, result.Result);
            // A refusal may say more, such as how much is missing.
            if (answer.Contains("id")) Assert.Equal(7, result.DeserializeRawResult<TurnData>()!.id);
        }
    }

    [Fact]
    public void What_the_server_sends_comes_in_order_whatever_happens_to_one_of_it()
    {
        Open(tienLen);
        var seen = new List<string>();
        tienLen.OnCommand += command =>
        {
            seen.Add($"{command.Command} {command.Deserialize<JObject>()?["n"]}");
            // The text is noted before the throw, so the second command counts as seen and the
            // third must still arrive after the handler failed.
            if (seen.Count == 2) throw new InvalidOperationException("Dropped the cards");
        };
        peer.Push("tlmn.chat", """{"cmd":"tlmn.chat","data":{"n":1}}""");
        peer.Push("tlmn.playCard", "\"no envelope\"");
        peer.Push("tlmn.unheardOf", """{"cmd":"tlmn.unheardOf"}""");
        peer.Push("tlmn.playCard", """{"cmd":"tlmn.playCard","data":{"n":2}}""");
        // The event's name and the command inside it differ on purpose: the one inside decides, so
        // kickPlayer is expected.
        peer.Push("tlmn.playerLeave", """{"cmd":"tlmn.kickPlayer","data":{"n":3}}""");
        // Five messages go out and three are seen. The one without an envelope leaves an error,
        // the unknown command leaves nothing.
        Await(() => seen.Count == 3);
        Assert.Equal(["tlmn.chat 1", "tlmn.playCard 2", "tlmn.kickPlayer 3"], seen);
        ExpectError("Failed to parse: no envelope");
        ExpectError("Dropped the cards");
    }

    /// <summary>
    /// A hit or stand that carries a gameEnd is split into several commands, and those that the
    /// client adds have SYS as their sender.
    /// </summary>
    [Fact]
    public void The_hit_or_stand_that_ends_a_game_is_followed_by_what_it_implies()
    {
        Open(xiDach);
        var seen = new List<IXDGameCommand>();
        xiDach.OnCommand += seen.Add;
        peer.Push("xidach.playerHit", """{"cmd":"xidach.playerHit","sender":"linh","data":{"playerId":"linh","turn":null}}""");
        // This one message yields four commands: the hit, a stand, the end of the game, and the
        // leaving of the table because a player is listed.
        peer.Push("xidach.playerHit", """
            {"cmd":"xidach.playerHit","sender":"linh","data":{"playerId":"linh","playerPosition":3,"timer":{"countDownMs":5000000000},
             "gameEnd":{"results":{"3":{"goldAfterTax":9000000000}},"leavingPlayers":[{"playerId":"an","reason":"idle"}]}}}
            """);
        // The list of leaving players is empty, so only the stand and the end of the game follow.
        // With the first hit that makes 1 + 4 + 2 = 7.
        peer.Push("xidach.playerStand", """{"cmd":"xidach.playerStand","sender":"an","data":{"gameEnd":{"leavingPlayers":[]}}}""");
        Await(() => seen.Count == 7);
        Assert.Equal(
            "playerHit linh, playerHit linh, playerStand SYS, gameEnded SYS, leaveTable SYS, playerStand an, gameEnded SYS",
            string.Join(", ", seen.Select(static command => $"{command.Command![7..]} {command.Sender}")));

        // The added stand takes player, position and timer from the hit. Five billion milliseconds
        // don't fit into 32 bits, so the field must be a long.
        var stand = seen[2].Deserialize<PlayerStand_Emitted>()!;
        Assert.Equal(("linh", 3, 5000000000), (stand.playerId, stand.playerPosition, stand.timer!.countDownMs));
        var end = seen[3].Deserialize<GameEnded_Passive>()!.gameEnd!;
        Assert.Equal((true, 9000000000), (end.isManual, end.results![3].goldAfterTax));
        Assert.Equal("an", Assert.Single(seen[4].Deserialize<LeavingPlayer[]>()!).playerId);
        // The added command is marked as manual, but the hit that it came from must stay unmarked.
        Assert.False(seen[1].Deserialize<PlayerHit_Emitted>()!.gameEnd!.isManual);
    }

    [Fact]
    public void Commands_go_out_only_while_connected()
    {
        var chat = new TLMN2GameCommand { cmd = "tlmn.chat", sender = "me", data = new EmptyRpcData() };
        // Without a connection a plain Send only logs an error, while SendCoroutine ends its
        // action at once with a code.
        tienLen.Send(chat);
        ExpectError("Socket client is not ready.");
        var tooEarly = new AsyncAction<TurnData>();
        World.StartRoutine(tienLen.SendCoroutine("tlmn.tableInfo", tooEarly, null));
        Assert.Equal("SOCKET_NOT_READY", tooEarly.CodeStr);

        Open(tienLen);
        peer.Answers["tlmn.chat"] = "5";
        JToken? answer = null;
        tienLen.Send(chat);
        tienLen.Send(chat, value => answer = value);
        Await(() => answer != null);
        Assert.Equal(5, (int)answer!);
        // Exactly two entries show that the early command wasn't kept for later. Only the data
        // travels, not the sender.
        Assert.Equal(["tlmn.chat {}", "tlmn.chat {}"], peer.Heard);
    }

    /// <summary>
    /// The last row puts somebody else in the seat: the table is still found, but the player can't
    /// resume it.
    /// </summary>
    [Theory]
    [InlineData("playing", true)]
    [InlineData("waiting_to_start", true)]
    [InlineData("playing", false)]
    public void The_way_to_the_lobby_finds_the_tables_that_the_player_left(string table, bool isSeated)
    {
        // Registers the test's own sockets for both interfaces, so that the loader asks this peer.
        App.Serve<IXDGameServer>(xiDach);
        App.Serve<ITLMN2Server>(tienLen);
        Open(tienLen, xiDach);
        peer.Answers["xidach.tableInfo"] = """{"code":"success","data":{"id":"xd-7"}}""";
        peer.Answers["tlmn.tableInfo"] = WireJson.Write(new
        {
            data = new { table = new { state = table, round = new { }, players = new Dictionary<int, object> { [3] = new { id = isSeated ? AccountData.I.UserId : "somebody" } } } },
        });
        Look();
        Assert.Equal(("xd-7", isSeated), (HomeSceneLoader.LastXDMatch, HomeSceneLoader.LastTLN2Match?.CanResume(AccountData.I.UserId)));

        // Connections that were lost on the way to the lobby hide no seat.
        xiDach.Close();
        tienLen.Close();
        Look();
        Assert.Equal(("xd-7", isSeated), (HomeSceneLoader.LastXDMatch, HomeSceneLoader.LastTLN2Match?.CanResume(AccountData.I.UserId)));

        // Nor do those that are lost while they are asked.
        (peer.Losses["xidach.tableInfo"], peer.Losses["tlmn.tableInfo"]) = (true, true);
        Look();
        Assert.Equal(("xd-7", isSeated), (HomeSceneLoader.LastXDMatch, HomeSceneLoader.LastTLN2Match?.CanResume(AccountData.I.UserId)));
        for (var i = 0; i < 2; i++) ExpectError("Socket_Closed");

        // Both refusals must clear the matches that the earlier looks had stored.
        peer.Answers["xidach.tableInfo"] = """{"code":"no_unfinished_table","data":{}}""";
        peer.Answers["tlmn.tableInfo"] = """{"code":"error.table_not_found"}""";
        Look();
        Assert.Equal((null, null), (HomeSceneLoader.LastXDMatch, HomeSceneLoader.LastTLN2Match));

        void Look()
        {
            var done = new AsyncAction();
            // Runs just one step of the loader, found by its name. Single fails if the step is
            // renamed or doubled.
            World.StartRoutine(new HomeSceneLoader(0, false).GetSteps().Single(static step => step.Name == "Check for resuming match").Run(done));
            Await(done);
        }
    }

    void Open(params IReconnectableSocket[] sockets)
    {
        // Opens one socket after the other and fails at the first that doesn't connect.
        foreach (var socket in sockets) Assert.True(Await(socket.Open()).IsSuccess);
    }
}
