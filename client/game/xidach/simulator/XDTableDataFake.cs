/*
 * Sets up a round whose first cards can be prescribed. The constructor keeps the rigged hands
 * apart, shuffles the rest of the pack and seats everybody with two cards; later DealOneMoreCard
 * draws from the same two sources through Draw.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>A made-up table of six with a shuffled pack.</summary>
sealed class XDTableDataFake : XDTableDataBase
{
    readonly Queue<int> sharedPool;
    readonly Queue<int>[] riggedHands;

    /// <param name="rigged">Card ids that a seat gets first, by seat.</param>
    public XDTableDataFake(int tableId, long bet, string? leaderId, IReadOnlyList<IPublicProfile> people, Random random, int[][]? rigged)
    {
        GameId = RoomName = Guid.NewGuid().ToString();
        TableId = tableId.ToString(CultureInfo.InvariantCulture);
        Bet = bet;
        SetBetAmounts([bet, 2 * bet, 4 * bet, 10 * bet]);

        riggedHands = [.. (rigged ?? []).Select(static hand => new Queue<int>(hand))];
        // Rigged cards are taken out of the pack, so that none of them turns up again from there.
        var kept = riggedHands.SelectMany(static hand => hand).ToHashSet();
        var pack = XDUtils.Pack.Where(card => !kept.Contains(card)).ToArray();
        random.Shuffle(pack);
        sharedPool = new(pack);

        // The first of the others deals until somebody was chosen.
        leaderId ??= people[1].UserId;
        // Each Draw uses a card up: a rigged hand of 115, 404, 205 gives the first two here and
        // leaves 205 for DealOneMoreCard.
        for (var seat = 0; seat < people.Count; seat++)
            OnPlayerJoined(new XDPlayerDataFake(people[seat], seat, people[seat].UserId == leaderId, Draw(seat), Draw(seat)));
    }

    /// <summary>Null when the hand can take no more.</summary>
    public Card? DealOneMoreCard(IXDPlayerData player)
    {
        if (!player.CanDealMore() || sharedPool.Count == 0) return null;
        var card = XDPlayerDataFake.MakeCard(player.Id, Draw(player.Order));
        player.OnCardDealed(card);
        return card;
    }

    /// <summary>
    /// The seat's own queue comes first, then the pack. Dequeue throws on an empty pack, so
    /// DealOneMoreCard checks the count beforehand.
    /// </summary>
    int Draw(int seat) => seat < riggedHands.Length && riggedHands[seat].TryDequeue(out var card) ? card : sharedPool.Dequeue();
}

/// <summary>
/// In the game from the start, as the constructor hands the cards to OnStartGame. The user is known
/// by the account's id.
/// </summary>
sealed class XDPlayerDataFake : XDPlayerData
{
    public XDPlayerDataFake(IPublicProfile profile, int seat, bool isLeader, params int[] cards)
        : base(profile.UserId!, seat, profile.UserId == AccountData.I.UserId, isLeader)
    {
        Profile = profile;
        OnStartGame(cards.Select(id => MakeCard(Id, id)));
    }

    public static Card MakeCard(string owner, int id)
    {
        Card.GetCardId(id, out var kind, out var value);
        return new(owner, false, (int)value, (int)kind, 0);
    }
}
