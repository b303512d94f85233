namespace Vostrel.Core;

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
