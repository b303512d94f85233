/*
 * NotificationData deserializes socket messages into these classes; a level message only triggers
 * a reload, whereas a reaction carries the new total.
 */
namespace Vostrel.Game;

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
