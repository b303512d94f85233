/*
 * Plays the card game through its client data layer against a server object in the same process,
 * with a scripted table view that answers the server's questions. The constructor signs a guest in
 * and loads XDData, which has to be done before a test uses Data. Sit joins a table and Show hands
 * a Visitor to the data layer as its handler; Live then moves the server's clock and steps the
 * world until a condition holds. The Visitor notes questions, rounds, winnings and chat, and the
 * tests read these notes between steps.
 */
using System.Collections;

namespace Tolvix.Tests;

/// <summary>A person at a real table with the server's own players.</summary>
public sealed class XiDachTableTests : PlayTest
{
    readonly XDGameServer socket;

    public XiDachTableTests()
    {
        socket = new SceneObject("Xi Dach").Add<XDGameServer>();
        App.Serve<IXDGameServer>(socket);
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        Assert.True(Await(XDData.I!.Load()).IsSuccess);
    }

    static IXDData Data => XDData.I!;

    public override void Dispose()
    {
        socket.Close();
        base.Dispose();
    }

    [Fact]
    public void A_table_fills_up_and_plays_until_the_player_leaves()
    {
        Assert.Equal([3000, 10_000, 100_000, 1_000_000], Await(Data.GetManualMatchMakingBets()).Result!);
        var gold = (long)AccountData.I.Gold;
        var table = Sit();
        // Whoever can't pay at the next table stays at this one.
        Assert.Equal("xidach.error.not_enough_gold", Await(Data.JoinTable(null, 4, "Test")).CodeStr);

        Live(() => table.Rounds >= 2);
        Assert.InRange(Data.Data!.Players.Count, 3, 6);
        Assert.All(Data.Data.Players, static player => Assert.False(string.IsNullOrEmpty(player.Profile?.Name)));
        // Won sums the player's changes round by round, so gold has to be read before Sit for the
        // two to match.
        Assert.Equal((long)AccountData.I.Gold - gold, table.Won);
        // The refresh asks for the wallet anew; the same number before and after means that the
        // sum shown at the table agrees with the server's.
        var shown = (long)AccountData.I.Gold;
        Assert.True(Await(AccountData.I.RefreshMeWallet()).IsSuccess);
        Assert.Equal(shown, (long)AccountData.I.Gold);

        // What the player does shows at once, and only once.
        Data.SendChat("throw", """{"UserId":"linh","Message":"Egg"}""");
        // Nothing steps the world after SendChat, so the message has to reach the Visitor within
        // that call.
        var thrown = Assert.Single(table.Said, static said => said.SenderId == AccountData.I.UserId).DeserializeContent<ChatModel>()!;
        Assert.Equal((ChatModel.TYPE_INGAME_CHAT, AccountData.I.UserId), (thrown.Type, thrown.UserId));
        var what = WireJson.Read<SmInGameChatModel>(thrown.Message)!;
        // A throw is wrapped twice: the chat's Message is itself JSON, and the message within that
        // is a JSON array of target and item.
        Assert.Equal((SmInGameChatModel.TYPE_THROW_ITEM, """["linh","Egg"]"""), (what.type, what.message));

        Data.RegisterLeaveTable(true);
        Live(() => Data.Data == null);
        Assert.Equal("no_unfinished_table", Await(Data.GetUnFinishedGame()).CodeStr);
    }

    [Theory]
    [InlineData("deal")]
    [InlineData("bet")]
    [InlineData("draw")]
    public void Who_is_cut_off_is_asked_again_and_plays_on(string question)
    {
        var table = Sit(question);
        Live(() => table.LeftOpen);
        // The others win and lose meanwhile.
        foreach (var other in Data.Data!.Players.Where(static player => !player.IsMainPlayer)) PublicProfileCache.UpdateProfileGoldCache(other.Id, 1);
        Data.OnLeavedAndBackToLobby();
        socket.Close();
        Assert.True(Await(Data.Load()).IsSuccess);
        Assert.Equal("XIDACH_INVALID_RESUME_DATA", Await(Data.ResumeTable("another")).CodeStr);
        var unfinished = Await(Data.GetUnFinishedGame());
        Assert.True(Await(Data.ResumeTable(unfinished.Result)).IsSuccess);
        Assert.DoesNotContain(Data.Data!.Players, static player => player.Profile!.Wallet!.gold == 1);

        table = Show();
        Play(0.1);
        // Show made a new Visitor with an empty list, so index 0 is the first question after the
        // return, and this time it is answered.
        Assert.Equal(question, table.Asked[0]);
        Live(() => table.Rounds >= 1);
    }

    Visitor Sit(string? ignored = null)
    {
        var join = Await(Data.JoinTable(new XDBet(3000, 0), 1, "Test"));
        Assert.True(join.IsSuccess, join.CodeStr);
        return Show(ignored);
    }

    /// <param name="ignored">A question that isn't answered.</param>
    static Visitor Show(string? ignored = null)
    {
        var visitor = new Visitor(ignored);
        visitor.Context.StartRoutine(Data.SetHandlerAndStartGame(visitor));
        return visitor;
    }

    /// <summary>Hurries the server's clock until it happens.</summary>
    void Live(Func<bool> condition)
    {
        // One step is 200 ms for the server and five frames of 0.02 s for the world, so 2000 steps
        // give up after 400 s of server time.
        for (var steps = 0; !condition(); steps++)
        {
            Assert.True(steps < 2000, "It did not happen");
            Server.Tests.MoveClock(TimeSpan.FromMilliseconds(200));
            for (var frame = 0; frame < 5; frame++)
            {
                Thread.Sleep(1);
                World.Step(0.02);
            }
        }
    }

    /// <summary>Lets others deal, bets the lowest stake, and draws while it must.</summary>
    sealed class Visitor(string? ignored) : UnseenTable
    {
        public List<string> Asked { get; } = [];

        public bool LeftOpen => ignored != null && Asked.Contains(ignored);

        public int Rounds { get; private set; }

        public long Won { get; private set; }

        public List<IChatMessage> Said { get; } = [];

        public override IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb) => Answer("deal", () => cb!.Invoke(false));

        /// <summary>
        /// The leader places no bet of his own, so the question goes to the base class then.
        /// </summary>
        public override IEnumerator AskBet(long expired, long[] bets, AsyncAction<long>? cb) =>
            Data.Data!.GetMainPlayer()!.IsLeader ? base.AskBet(expired, bets, cb) : Answer("bet", () => cb!.Invoke(true, "", bets[0]));

        public override IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb)
        {
            player.GetPoints(out _, out var kind, out _);
            return Answer("draw", () => cb!.Invoke(kind == XDSetKind.Bust));
        }

        public override IEnumerator PlayEndGameAndReward(AsyncAction? cb)
        {
            // A round without WinLose adds 0 but still counts.
            Won += Data.Data!.GetMainPlayer()!.WinLose?.Sum(static change => change.GetDelta()) ?? 0;
            Rounds++;
            yield break;
        }

        public override IEnumerator OnPlayerChatted(IChatMessage message)
        {
            Said.Add(message);
            yield break;
        }

        IEnumerator Answer(string question, Action answer)
        {
            Asked.Add(question);
            // The question is noted before the endless wait, so LeftOpen turns true although the
            // callback is never invoked.
            if (question == ignored) yield return Wait.Until(static () => false);
            answer();
        }

        public override IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers)
        {
            if (leavePlayers.Any(static player => player.IsMainPlayer)) Data.OnLeavedAndBackToLobby();
            yield break;
        }
    }
}
