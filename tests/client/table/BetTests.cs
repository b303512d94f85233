/*
 * Tests the betting panel SampleBets: its slider, its buttons, the forced all-in and the bag that
 * gathers the pot. Ask puts the user's turn and the rival's last bet into the shared series and
 * opens the panel with it. The tests then click, or report an ended pot or moved chips, and look
 * at what was sent and what is still shown. The panel is fetched once for each test, at the first
 * use of Bets.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class BetTests : TableTest
{
    readonly SatPhatData series = new() { matchIndex = 4, pot = new() { amount = 100 }, pokerBetting = new() { phase = "betting", minBet = 100, maxBet = 1000 } };

    SampleBets Bets
    {
        get
        {
            // Only the first read finds the panel, switches it on and plays 0.1 seconds for it to
            // appear; later reads return the same one.
            if (field != null) return field;
            field = Table.Find<SampleBets>();
            field.Host.SetActive(true);
            field.Show(true);
            Play(0.1);
            return field;
        }
    }

    [Fact]
    public void The_slider_goes_by_tenths_up_to_what_may_be_bet()
    {
        Ask(0);
        Assert.Equal([100, 200, 300, 400, 500, 600, 700, 800, 900, 1000], Enumerable.Range(0, 10).Select(Bets.SegmentToGold));
        // Amounts outside the range go to the nearest end: 50 to segment 0 and 5000 to segment 9.
        // 250 lies between 200 and 300 and goes down to segment 1.
        Assert.Equal([0, 1, 9], new long[] { 50, 250, 5000 }.Select(Bets.GoldToSegment));
        // A tenth of 3 is less than one chip, so the steps are 1 each until the maximum is reached
        // and then repeat it.
        series.pokerBetting!.maxBet = 3;
        Ask(0);
        Assert.Equal([1, 2, 3, 3, 3, 3, 3, 3, 3, 3], Enumerable.Range(0, 10).Select(Bets.SegmentToGold));
    }

    [Fact]
    public void Each_button_sends_what_it_says()
    {
        Ask(0);
        Click("@[Button] SameBet");
        Ask(300);
        Click("@[Button] SameBet");
        Click("@[Button] Modify");
        Click("@[Button] x2");
        Click("@[Button] Plus");
        Click("@[Button] Submit");
        Click("@[Button] AllIn");
        Click("@[Button] Fold");
        // With nothing bet before, SameBet opens with minBet, 100; against 300 it calls 300. AllIn
        // sends maxBet and Fold sends 0. Eight clicks leave six entries, since not each of them
        // sends something.
        Assert.Equal(["100 bet", "300 call", "200 raise", "300 call", "1000 allin", "0 fold"], Bets.Sent);
    }

    /// <summary>
    /// The limit itself counts as too much: at 1250000 only the all-in is left, and one chip less
    /// still allows another amount.
    /// </summary>
    [Theory]
    [InlineData(1_250_000, true)]
    [InlineData(1_249_999, false)]
    public void Who_cannot_pay_the_bet_can_only_go_all_in(long bet, bool isForced)
    {
        Ask(bet);
        Assert.Equal((isForced, !isForced), (Sees("@[State] AllInBet"), Sees("@[Button] Modify")));
    }

    [Fact]
    public void A_finished_pot_takes_all_chips_and_leaves_nothing_beside_the_seats()
    {
        Ask(100);
        series.pokerBetting!.phase = "ended";
        series.pokerBetting.history = [.. series.pokerBetting.history!, new() { playerId = AccountData.I.UserId, action = "call", amount = 100, total = 100 }];
        // The 100 that lay in the pot, the rival's 100 and the user's 100.
        series.pot!.amount = 300;
        var show = Table.StartRoutine(Bets.OnPlayerBetSuccess(series.GetResponse()));
        Play(0.2);
        // The stake is still written at the seat early on; it must be gone once the chips have
        // reached the bag.
        Assert.Equal("100", Seats[0].TextBetMoney!.Text);
        PlayUntil(() => !show.IsRunning, 2.1);
        Play(1);
        Assert.Equal(300, Bets.Bag.CurrPot);
        Assert.All(Seats, static seat => Assert.NotEqual("@[State] Money", seat.GroupBetMoney!.State));
        Assert.DoesNotContain(Table.Texts!.Container.Children, static words => words.ActiveSelf);
    }

    [Fact]
    public void The_bag_swells_with_the_first_stake_of_each_series()
    {
        // The second round proves that Cleanup resets the bag, so that the first stake of a new
        // series starts the animation again.
        for (var count = 0; count < 2; count++)
        {
            Bets.Cleanup(true);
            Bets.Show(true);
            Bets.OnPoolItemChange([new ItemChangeDefault(ItemIds.Gold, 100, 100, PotId, "rival")]);
            Play(0.1);
            Assert.Equal("bag1_bet", Bets.Bag.AnimPool.Player!.Current!.Name);
            // With the two ids swapped the pot pays the rival, and the emptied bag has to leave
            // within 2 seconds.
            Bets.OnPoolItemChange([new ItemChangeDefault(ItemIds.Gold, 100, 100, "rival", PotId)]);
            PlayUntil(() => !Bets.Bag.IsActiveBag, 2);
        }
    }

    /// <summary>The user has to answer a bet; with 0, to open.</summary>
    void Ask(long lastBet)
    {
        // The end lies so far ahead that the turn can't run out during a test.
        series.pokerBetting!.turn = new() { playerId = AccountData.I.UserId, endTimestamp = long.MaxValue / 2, allowActions = ["raise", "call"] };
        series.pokerBetting.history = lastBet == 0 ? [] : [new() { playerId = "rival", action = "bet", amount = lastBet, total = lastBet }];
        Bets.ShowBetMe(series.GetBetInfo()!);
    }
}
