/*
 * Reads the user's relations and changes them by adding, accepting, removing or blocking somebody.
 * The changes answer with no relation data, so the new state has to come from another read of the
 * list.
 */
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

/// <summary>State is a FriendState; -1 asks for every relation.</summary>
[Endpoint(GET, "v1/friends")]
public class GetFriendsByState : IApiRequest<ApiFriend[]>
{
    /// <summary>
    /// Left unset this is 0, not the -1 that asks for everything.
    /// </summary>
    public int state;
}

public class ApiFriend
{
    public string? id, short_id, display_name;
    public ApiFriendMetadata? metadata;
    public int state; // a FriendState
}

public class ApiFriendMetadata
{
    public string? emojiStatus, avatar, avatarFrame;
}

[Endpoint(POST, "v1/friends/add-friend")]
public class AddFriend : IApiRequest<EmptyResponse>
{
    public string? friend_id;
}

[Endpoint(POST, "v1/friends/accept-friend")]
public class AcceptFriend : IApiRequest<EmptyResponse>
{
    public string? friend_id;
}

[Endpoint(POST, "v1/friends/unfriend")]
public class Unfriend : IApiRequest<EmptyResponse>
{
    public string? friend_id;
}

[Endpoint(POST, "api/friends/block")]
public class BlockFriend : IApiRequest<EmptyResponse>
{
    /// <summary>
    /// Spelled differently from friend_id in the requests above, as the field name is what gets
    /// serialized.
    /// </summary>
    public string? friendId;
}
