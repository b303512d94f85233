namespace Tolvix.Core;

/// <summary>Whom the signed-in user knows. What goes wrong is told to the user, never to the caller.</summary>
public interface IFriendData
{
    /// <summary>With the id of the user whose relation changed.</summary>
    event Action<string>? onBeChanged;

    /// <summary>True when a request has come, false when the user has looked at them.</summary>
    event Action<bool>? onHasNewFriendRequest;

    DataState State { get; }

    AsyncAction Load(bool force = false);
    void MarkDirty();

    /// <param name="force">Loads first what is missing or old.</param>
    Task<IFriend[]> GetFriends(FriendState state, bool force);

    Task<bool> IsContainsFriend(string userId, FriendState state);

    /// <summary>How the user stands to somebody; null to strangers.</summary>
    Task<FriendState?> GetFriendState(string userId);

    Task AcceptFriendRequest(IFriend request);
    Task RejectFriendRequest(IFriend request);
    Task CancelFriendRequest(IFriend request);
    Task UnFriend(IFriend friend);
    Task AddFriendRequest(IPublicProfile target);
    Task BlockFriend(string userId);

    /// <summary>Whether there are requests that the user has not looked at.</summary>
    bool HasNewFriendRequest();

    void MarkNoFriendRequest();
}
