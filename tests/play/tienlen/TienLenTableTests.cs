/*
 * Plays TienLen hands through the client's own seat against a test server, and judges them by
 * seat.Shown, the ordered list of what that seat has shown. The constructor registers the test
 * itself as the game spawner, so coming back after a lost connection reaches ShowTable, which
 * counts it in returns and lets the seat show the table again. Suggest answers when the seat is
 * asked for a move. Live moves the server's clock until a condition holds, and so carries the
 * hands forward.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TienLenTableTests : LobbyTest, ITLMN2GameSpawner
{
    readonly SeatFollower seat;
    int returns;

    public TienLenTableTests()
    {
        App.Serve<ITLMN2Server>(TienLen);
        App.Serve<ITLMN2GameSpawner>(this);
        seat = SeatFollower.Of(TLMN2Data.I);
        seat.Choose = Suggest;
    }

    bool ITLMN2GameSpawner.IsOpen => seat.Shown.Count > 0;

    [Fact]
    public void Who_is_thrown_out_in_the_middle_of_a_hand_plays_on()
    {
        Server.Tests.Give(UserId, ItemIds.Gold, 500_000);
        Await(AccountData.I.RefreshMeWallet());
        seat.Enter(static match => match.QuickPlay());
        Live(() => seat.Shown.Contains("deal") && seat.Shown.Exists(static shown => shown.StartsWith("I play")));
        // Taken after the seat's first play, as what it still holds before the connection is cut.
        var hand = Hand();

        // That nobody answers does not mean that the table is gone.
        Server.Tests.Faults.Silence(TLMN2Event.TableInfo);
        TienLen.ForceErrorDisconnect();
        // The seat waits for a while only.
        Live(() => returns == 1 && seat.Shown[^1] != "table goes on" && seat.IsCaughtUp, pace: 20);
        // Cards can leave the hand while the seat is away but none can come in, so the test asks
        // for a subset and not for the same set.
        Assert.Subset(hand, Hand());
        Live(() => seat.Shown[^1] == "settled");
        Assert.Equal(1, returns);
        // Checked twice: first the client's own count after the settlement, then what the server
        // says once the wallet has been read again.
        Assert.Equal(seat.Money(UserId), (long)AccountData.I.Gold);
        Await(AccountData.I.RefreshMeWallet());
        Assert.Equal(seat.Money(UserId), (long)AccountData.I.Gold);

        // Between two matches, what comes next is told again.
        Live(() => seat.Shown[^1] == "countdown");
        // "countdown" is already the last entry here, so without this mark Next would find the old
        // one at once and prove nothing.
        var before = seat.Shown.Count;
        TienLen.ForceErrorDisconnect();
        Live(() => Next() != null, pace: 5);
        Assert.Equal("countdown", Next());

        string? Next() => seat.Shown.Skip(before).FirstOrDefault(static shown => shown is "countdown" or "deal");
    }

    [Fact]
    public void Who_watches_friends_takes_a_seat_in_the_middle_and_plays_the_next_match()
    {
        var leader = Run(async () => await TienLenClient.Connect(Server, await Server.Guest()));
        var friend = Run(async () => await TienLenClient.Connect(Server, await Server.Guest()));
        var wish = new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Nhà mình", password = "tám", maxPlayers = 4 };
        var table = Run(() => leader.Send<CreateTableOutput>("createCasualTable", wish)).table!;
        Run(() => friend.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = "tám" }));
        seat.Enter(match => match.ViewCasualTable(new() { tableId = table.id, password = "tám" }));
        Await(() => seat.IsCaughtUp);
        Run(() => leader.Send("startGame", new { }));
        Run(() => Play(3));

        // With three moves still to be shown.
        Assert.DoesNotContain("deal", seat.Shown);
        // Started but not awaited, so that the answer has to find its place among the moves that
        // the other two go on making.
        var sitting = seat.Match.JoinSpecificTable(new() { tableId = table.id, category = TLMN2Category.Casual, password = seat.Table!.Settings.Password });
        Run(() => Play(5));
        Await(() => sitting.IsDone && seat.IsCaughtUp);
        // The seat is taken and the player no longer a guest, but waits, because the hand in
        // progress was dealt without them.
        Assert.Equal((true, true, false), (sitting.IsSuccess, seat.Table!.MainPlayer!.IsWaiting, seat.Table.IsGuest(UserId)));
        // The leader's view from the server is the measure for the card counts that the seat has
        // reached by showing the moves one by one.
        var hands = Run(() => leader.Send<TableInfo>("tableInfo", new { })).cards!;
        Await(() => hands.All(hand => seat.Table.GetPlayerById(hand.id)!.CardCount == hand.cardsCount));
        Assert.Contains("own seat", seat.Shown);
        Run(() => TienLenClient.Play(leader, friend));
        Live(() => seat.Shown.Contains("settled"));
        Run(() => Play(1));
        Live(() => seat.Table.MainPlayer.IsPlaying && seat.Table.MainPlayer.CardCount > 0);
        // The connection was not cut in this test, so ShowTable must not have been called.
        Assert.Equal(0, returns);

        async Task<bool> Play(int moves)
        {
            await Task.WhenAll(leader.PlayUntil(moves), friend.PlayUntil(moves));
            return true;
        }
    }

    Task ITLMN2GameSpawner.ShowTable()
    {
        returns++;
        seat.Show();
        return Task.CompletedTask;
    }

    void ITLMN2GameSpawner.DestroyGame(ITLMN2TableData? table) => Assert.Fail("The table is gone");

    /// <summary>The server's time passes faster, as nobody here needs to see anything. Something has to happen again and again.</summary>
    void Live(Func<bool> condition, int pace = 100)
    {
        while (!condition())
        {
            var before = seat.Shown.Count;
            // Matches go on for ever.
            Assert.True(before < 400, $"It did not happen. Returned {returns} times, and saw: {string.Join(", ", seat.Shown.TakeLast(20))}");
            // Left as soon as anything new is shown, even if the condition does not hold yet. The
            // outer loop then takes a new count and tests the limit again, so the run fails at 400
            // entries.
            PlayWhile(() =>
            {
                Server.Tests.MoveClock(TimeSpan.FromMilliseconds(pace));
                return !condition() && seat.Shown.Count == before;
            });
        }
    }

    HashSet<int> Hand() => [.. seat.Table!.MainPlayer!.Cards.Select(static card => card.Id)];

    (string, int[]?) Suggest(ITLMN2Turn turn)
    {
        // Who is cut off asks in vain, and is asked again at the table.
        if (!TienLen.IsValid) return ("none", null);
        var me = seat.Table!.MainPlayer!;
        var target = seat.Table.CurrentRound!.GetLastPlayedSet(me.Id);
        // A forced take leaves no choice, so nothing is suggested. With no set to beat the player
        // opens, otherwise the target has to be beaten; no suggestion becomes "ignore".
        var set = turn.IsForceTakenInput(me.Id) ? null : target == null ? me.SuggestFirstTurn(turn.IsFirstTurnOnFreshTable) : me.SuggestedSet(target);
        return set == null ? ("ignore", null) : ("play", [.. set.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId)]);
    }
}
