namespace Tolvix.Protocol;

/// <summary>Which friends are here, which of them sit at a table, and telling them the same of the user.</summary>
public interface IOnlineStatus
{
    event Action<OnlineStatusArgs[]>? OnReceivedStatus;

    void Initialize();
    void FetchStatuses();

    /// <summary>Offline for users of whom nothing is known.</summary>
    IFriendOnlineState GetStatus(string? friendId);

    /// <summary>Tells the friends who are here.</summary>
    void SendStatus(OnlineStatusArgs? arg);

    void Online();
    void Offline();
    void InMatch(string? gameId, string? password);
    void OutMatch();
}

public interface IFriendOnlineState
{
    bool Online { get; }
    bool InMatch { get; }
    string? MatchId { get; }
    string? MatchPassword { get; }
}
