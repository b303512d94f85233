namespace Tolvix.Protocol;

/// <summary>Somebody asked to be a friend, agreed, or is none any more.</summary>
public sealed class NotiFriendPayload
{
    public string? senderId;
}

/// <summary>Friends came or went.</summary>
public sealed class NotiFriendStatusPayload
{
    public string[]? userIds;
    public bool isOnline;
}

public sealed class NotificationUserVipPayload
{
    public int configVipId;
    public string? type;
}

public sealed class NotificationUserLevelPayload
{
    public int level;
}

/// <summary>Somebody reacted to the user's profile.</summary>
public sealed class NotificationReactionPayload
{
    public string? userId, userDisplayName;
    public int totalReactions;
}
