/*
 * Plays the offline simulator for twenty-one rounds and checks its dealing, its gold and the way
 * out. Guest takes the place of the screen: it answers the simulator's questions, counts the
 * rounds and looks for cards dealt twice.
 */
using System.Collections;

namespace Tolvix.Tests;

/// <summary>The simulator, with a table that nobody sees.</summary>
public sealed class XDDataFakeTests : ClientTest
{
    [Fact]
    public void The_simulator_deals_one_round_after_the_other()
    {
        SampleServer.SignIn();
        var gold = (long)AccountData.I.Gold;
        // The seed makes the run repeatable, and the two hands given go to the first two players
        // in this order.
        var simulator = new XDDataFake(new Random(3), [[114, 113], [104, 105]]);
        var table = Await(simulator.JoinTable(null, 1, "Test")).Result!;
        Assert.Equal([3000, 6000, 12_000, 30_000], table.BetLevels!);
        Assert.Equal(["114 113", "104 105"], table.Players.Take(2).Select(static player => string.Join(' ', player.Cards!.Select(static card => card.Identify))));
        // Single fails unless there is exactly one dealer, and Same then wants it to be the second
        // player.
        Assert.Same(table.Players[1], Assert.Single(table.Players, static player => player.IsLeader));

        var total = Purses();
        var guest = new Guest(simulator);
        guest.Context.StartRoutine(simulator.SetHandlerAndStartGame(guest));
        PlayUntil(() => guest.Rounds == 20, 3000);
        // Gold may move between the players but the sum stays, and the account's own gold is not
        // touched by the simulator.
        Assert.Equal((total, gold), (Purses(), (long)AccountData.I.Gold));
        // Whoever wants to deal does.
        Assert.True(simulator.Data!.GetMainPlayer()!.IsLeader);

        simulator.RegisterLeaveTable(true);
        PlayUntil(() => simulator.Data == null, 300);
        // Leaving is registered after round 20 and takes effect when the round after it has been
        // played out.
        Assert.Equal(21, guest.Rounds);

        long Purses() => simulator.Data!.Players.Sum(static player => player.Profile!.Wallet!.gold);
    }

    sealed class Guest(XDDataFake simulator) : UnseenTable
    {
        public int Rounds { get; private set; }

        public override IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb)
        {
            // Declines while up to ten rounds are over and accepts from the eleventh on, so the
            // test sees another dealer first and itself as dealer by round 20.
            cb!.Invoke(Rounds > 10);
            yield break;
        }

        /// <summary>Always wants another card, also when there is none to be had.</summary>
        public override IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb)
        {
            cb!.Invoke(true);
            yield break;
        }

        public override IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers)
        {
            simulator.OnLeavedAndBackToLobby();
            yield break;
        }

        public override IEnumerator PlayEndGameAndReward(AsyncAction? cb)
        {
            // Looks at all hands together at the end of a round; a card held twice makes the
            // distinct count smaller.
            var cards = simulator.Data!.Players.SelectMany(static player => player.Cards!).Select(static card => card.Identify).ToArray();
            Assert.Equal(cards.Length, cards.Distinct().Count());
            Rounds++;
            yield break;
        }
    }
}
