/*
 * Checks SupplyCardVFX, which deals cards from a pack to the seats: full deals, single draws until
 * the pack is empty, and a deal broken off halfway. Holes builds a target for each seat, whose
 * callbacks count the cards in arrived and collect the highlighted sets in shownSets. The tests
 * run the deal as a routine on the table and compare these counts with the card backs still to be
 * seen.
 */
namespace Tolvix.Tests;

public sealed class DealTests : TableTest
{
    /// <summary>
    /// Holes cuts from the end, so 415 is in the hand at any count, and it is the one card the deal
    /// is expected to highlight.
    /// </summary>
    static readonly int[] hand = [103, 303, 204, 406, 107, 108, 309, 410, 211, 312, 413, 114, 415];

    readonly int[] arrived = new int[4];
    readonly List<int[][]> shownSets = [];

    SupplyCardVFX Deal => Table.Find<SupplyCardVFX>();

    SceneObject Pack => Deal.ShuffleCardObj;

    int CardsToBeSeen => Deal.Host.GetAllInChildren<Image>().Count(static image => image.Host.Name == "@CardBack");

    [Theory]
    [InlineData(4, 13, false, 1)]
    [InlineData(2, 13, false, 1.5f)]
    [InlineData(4, 2, true, 1)]
    public void Everybody_gets_their_cards_and_nothing_stays_in_the_air(int players, int count, bool keepsPack, float speed)
    {
        World.Time.Scale = speed;
        var supply = Table.StartRoutine(Deal.Supply(Holes(players, count), count, keepsPack, !keepsPack));
        PlayUntil(() => !supply.IsRunning);
        // The sum covers all four seats, so with two players it also proves that the empty seats
        // got nothing.
        Assert.Equal(players * count, arrived.Sum());
        Assert.All(arrived[..players], came => Assert.Equal(count, came));
        Assert.Equal([415], Assert.Single(shownSets).Single());
        Assert.Equal(keepsPack, Pack.ActiveSelf);
        // A kept pack shows what was not dealt: 52 - 4 * 2 = 44.
        Assert.Equal(keepsPack ? 52 - players * count : 0, CardsToBeSeen);
    }

    [Fact]
    public void Cards_are_drawn_from_what_is_left_until_nothing_is()
    {
        // 4 * 12 = 48 cards leave 4 in the pack, just enough for the four draws below. The fifth
        // has to fail without reaching the seat.
        var supply = Table.StartRoutine(Deal.Supply(Holes(4, 12), 12, true, false));
        PlayUntil(() => !supply.IsRunning);
        for (var i = 0; i < 4; i++)
        {
            var draw = Table.StartRoutine(Deal.SupplyOneMore(Holes(2, 1)[1], 105));
            PlayUntil(() => !draw.IsRunning);
        }
        Deal.ShowUnusedCards();
        Assert.False(Pack.ActiveSelf);
        Table.StartRoutine(Deal.SupplyOneMore(Holes(2, 1)[1], 105));
        ExpectError("no card left");
        Assert.Equal(12 + 4, arrived[1]);
    }

    [Fact]
    public void A_deal_that_is_broken_off_brings_nobody_cards_later()
    {
        Table.StartRoutine(Deal.Supply(Holes(4, 13), 13, false, true));
        Play(3);
        var before = arrived.Sum();
        // The deal must be under way but not over, or breaking it off would prove nothing.
        Assert.InRange(before, 1, 51);
        Table.StartRoutine(Deal.Cleanup());
        // Long enough for cards left in the air to arrive, if Cleanup had not stopped them.
        Play(8);
        Assert.Equal((before, 0, false), (arrived.Sum(), CardsToBeSeen, Pack.ActiveSelf));
    }

    /// <summary>The first player's own ones among them. Everybody counts what comes.</summary>
    SupplyHole[] Holes(int players, int count)
    {
        var holes = Seats.Take(players).Select(static seat => seat.GetSupplyHole()).ToArray();
        foreach (var (index, hole) in holes.Index()) hole.OnFlyedTo = () => arrived[index]++;
        (holes[0].IsMyHole, holes[0].Targets, holes[0].Cards) = (true, Seats[0].Slots, hand[^count..]);
        holes[0].OnHighlight = args => shownSets.Add(args.cards);
        return holes;
    }
}
