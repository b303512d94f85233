namespace Tolvix.Game;

/// <summary>One Xi Dach table as this client knows it. The command handlers change it; views only read it.</summary>
public interface IXDTableData
{
    /// <summary>What the table was built from.</summary>
    object? Source { get; }

    string GameId { get; }
    string TableId { get; }
    long Bet { get; }

    /// <summary>The stakes of this round, once they are known.</summary>
    long[]? BetLevels { get; }

    bool IsFriendMode { get; }
    string? Password { get; }
    bool IsPrivateRoom { get; }
    string? RoomName { get; }

    /// <summary>In the order in which they came; seats are their <see cref="IXDPlayerData.Order"/>.</summary>
    IReadOnlyList<IXDPlayerData> Players { get; }

    /// <summary>Whether the user is in no game that would have to end first.</summary>
    bool CanLeaveNow();

    /// <summary>Whether the user takes no part in this game.</summary>
    bool IsGuest();

    bool IsGameDrawing();

    /// <param name="leader">The dealer, if there is one.</param>
    /// <param name="winType">Normal until everybody's result is there.</param>
    void GetLeaderWinType(out IXDPlayerData? leader, out LeaderWinType winType);

    void SetBetAmounts(long[]? betAmounts);

    /// <summary>The stake's place among the stakes of this table.</summary>
    int GetIndexOnBetArray(long bet, int defaultVal);

    IXDPlayerData? GetPlayer(string? id);

    /// <summary>The user's seat.</summary>
    IXDPlayerData? GetMainPlayer();

    /// <summary>Who sits after the player, around the table.</summary>
    IXDPlayerData? GetNextToPlayer(IXDPlayerData? player);

    void ResetToWaitingRoom();

    /// <summary>A round begins, in which everybody else takes part. Gives those who didn't in the one before.</summary>
    IXDPlayerData[] WaitForCuopCai(params string[] sittingOut);

    void OnPlayerJoined(IXDPlayerData newPlayer);

    /// <summary>Gives those who were at the table, the last to come first.</summary>
    IXDPlayerData[] OnPlayerLeave(params XDLeaveInfo[] info);

    /// <summary>Takes players away who hear nothing of it. Gives them, the last to come first.</summary>
    IXDPlayerData[] KickPlayers(params string[] ids);

    /// <summary>Gives those who are at the table.</summary>
    IXDPlayerData[] OnPlayerDisconnect(params string[] ids);

    /// <inheritdoc cref="OnPlayerDisconnect"/>
    IXDPlayerData[] OnPlayerReconnect(params string[] ids);

    /// <summary>Nobody deals when the id is not at the table.</summary>
    void SetLeader(string? dealerId);
}
