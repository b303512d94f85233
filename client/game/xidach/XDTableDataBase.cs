/*
 * Keeps the people at a table and answers questions about them. Subclasses fill in the ids and
 * stakes and seat people through OnPlayerJoined. Later events work on the same list, and those
 * that concern certain players return them, so that the caller can pass them on to the view. Seats
 * are told by Order, not by place in the list, which closes up when somebody leaves.
 */
namespace Tolvix.Game;

/// <inheritdoc cref="IXDTableData"/>
public abstract class XDTableDataBase : IXDTableData
{
    readonly List<IXDPlayerData> players = [];

    public virtual object? Source => null;

    public string GameId { get; protected init; } = "";

    public string TableId { get; protected init; } = "";

    public long Bet { get; protected init; }

    public long[]? BetLevels { get; private set; }

    public bool IsFriendMode { get; protected init; }

    public string? Password { get; protected init; }

    public bool IsPrivateRoom => !string.IsNullOrEmpty(Password);

    public string? RoomName { get; protected init; }

    public IReadOnlyList<IXDPlayerData> Players => players;

    public bool CanLeaveNow() => IsGuest();

    /// <summary>
    /// Without a main player the answer is true, and CanLeaveNow then allows leaving.
    /// </summary>
    public bool IsGuest() => GetMainPlayer()?.IsGuest ?? true;

    public bool IsGameDrawing() => players.Exists(static player => player.State == XDPlayerState.InTurn);

    public void GetLeaderWinType(out IXDPlayerData? leader, out LeaderWinType winType)
    {
        winType = LeaderWinType.Normal;
        leader = players.Find(static player => player is { IsGuest: false, IsLeader: true });
        // One participant without a gold or silver change is enough to rule out a sweep, and
        // Normal stays.
        if (leader == null || !players.TrueForAll(static player => player.IsGuest || Money(player).Any())) return;
        var owner = leader.Id;
        var changes = Money(leader).Where(change => change.GetOwner() == owner).Select(static change => Math.Sign(change.GetDelta())).ToHashSet();
        // Exactly one sign must occur: +3000 and +6000 give {1}, a win against all; +3000 and
        // -6000 give {1, -1} and stay Normal, as does a set with only 0.
        if (changes.Contains(1) != changes.Contains(-1)) winType = changes.Contains(1) ? LeaderWinType.LeaderWinAll : LeaderWinType.LeaderLostAll;
    }

    public void SetBetAmounts(long[]? betAmounts) => BetLevels = betAmounts;

    /// <summary>
    /// Searches the stakes that XDData.I offers: with 3000, 6000, 12000 and 30000, a bet of 6000
    /// gives 1 and one of 5000 gives defaultVal.
    /// </summary>
    public int GetIndexOnBetArray(long bet, int defaultVal)
    {
        var stakes = XDData.I?.Data?.BetLevels ?? XDData.I?.GetBetArray(bet) ?? [];
        var index = Array.IndexOf(stakes, bet);
        return index < 0 ? defaultVal : index;
    }

    public IXDPlayerData? GetPlayer(string? id) => players.Find(player => player.Id == id);

    public IXDPlayerData? GetMainPlayer() => players.Find(static player => player.IsMainPlayer);

    public IXDPlayerData? GetNextToPlayer(IXDPlayerData? player)
    {
        if (players.Count < 2) return null;
        var bySeat = players.OrderBy(static other => other.Order).ToList();
        var index = bySeat.FindIndex(other => other.Id == player?.Id);
        // Wraps around: with seats 0, 2 and 5 taken, the next after 5 is 0.
        return index < 0 ? null : bySeat[(index + 1) % bySeat.Count];
    }

    public void ResetToWaitingRoom() => players.ForEach(static player => player.ResetToWaitingRoom());

    public IXDPlayerData[] WaitForCuopCai(params string[] sittingOut)
    {
        var promoted = players.Where(player => player.IsGuest && !sittingOut.Contains(player.Id)).ToArray();
        foreach (var player in promoted) player.WaitForCuopCai();
        return promoted;
    }

    public void OnPlayerJoined(IXDPlayerData newPlayer)
    {
        if (GetPlayer(newPlayer.Id) == null) players.Add(newPlayer);
    }

    public IXDPlayerData[] OnPlayerLeave(params XDLeaveInfo[] info)
    {
        var leavers = KickPlayers([.. info.Select(static leave => leave.id)]);
        // They are off the list by now. If an id came twice, its first reason counts.
        foreach (var player in leavers) player.OnLeaved(info.First(leave => leave.id == player.Id).reason);
        return leavers;
    }

    public IXDPlayerData[] KickPlayers(params string[] ids)
    {
        // Made into an array before the removal, since a lazy query would run again over the
        // changed list. Whoever is last in the list comes first.
        var kicked = players.Where(player => ids.Contains(player.Id)).Reverse().ToArray();
        players.RemoveAll(kicked.Contains);
        return kicked;
    }

    public IXDPlayerData[] OnPlayerDisconnect(params string[] ids) => Tell(ids, static player => player.OnDisconnect());

    public IXDPlayerData[] OnPlayerReconnect(params string[] ids) => Tell(ids, static player => player.OnReconnect());

    /// <summary>
    /// Clears the flag of everybody else, so null leaves the table without a dealer.
    /// </summary>
    public void SetLeader(string? dealerId) => players.ForEach(player => player.SetLeader(player.Id == dealerId));

    static IEnumerable<IItemChange> Money(IXDPlayerData player) =>
        (player.WinLose ?? []).Where(static change => change.GetId() is ItemIds.Gold or ItemIds.Silver);

    IXDPlayerData[] Tell(string[] ids, Action<IXDPlayerData> news)
    {
        var told = players.Where(player => ids.Contains(player.Id)).ToArray();
        Array.ForEach(told, news);
        return told;
    }
}
