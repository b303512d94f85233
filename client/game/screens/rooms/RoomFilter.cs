namespace Tolvix.Game;

/// <summary>Which friends' tables somebody wants to see; all of them, as they come, unless it says otherwise.</summary>
public sealed record RoomFilter
{
    /// <summary>By their bets: 1 from the lowest up, -1 from the highest down, 0 as they come.</summary>
    public int Order { get; init; }

    /// <summary>Empty for all.</summary>
    public GameMode[] Modes { get; init; } = [];

    /// <inheritdoc cref="Modes"/>
    public int[] Seats { get; init; } = [];

    public UICellRoomData[] Apply(IEnumerable<UICellRoomData> rooms)
    {
        var shown = rooms.Where(room => room.tlmn2Match.Settings is not { } table
            || (Modes.Length == 0 || Modes.Contains(TLMN2Utils.ToLegacy_GameMode(table.Mode))) && (Seats.Length == 0 || Seats.Contains(table.MaxPlayers)));
        return [.. Order == 0 ? shown : shown.OrderBy(room => Order * room.tlmn2Match.Settings?.BetAmount.GetQuantity() ?? 0)];
    }
}
