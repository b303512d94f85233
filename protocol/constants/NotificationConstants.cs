/*
 * Collects the identifiers by which notifications, online states and chat tabs are told apart. The
 * string groups are matched by exact text, so changing a value breaks every sender or receiver
 * that still uses the old one. The enum and the chat tabs are numbers instead.
 */
namespace Tolvix.Protocol;

/// <summary>Kinds of notifications on the lobby socket.</summary>
public static class SocketNotificationType
{
    public const string Message = "message";
    public const string RedDot = "red_dot";
    public const string Wallet = "wallet";
    public const string TournamentAndRank = "tournament_rank";
    public const string UserBan = "user_ban";
    /// <summary>
    /// Friend events put a dot after the subject, whereas older-looking names such as "red_dot" use
    /// underscores; neither form is converted to the other.
    /// </summary>
    public const string FriendRequest = "friend.request";
    public const string FriendAccept = "friend.accept";
    public const string FriendRemove = "friend.remove";
    public const string UserVIP = "user.vip";
    public const string FriendStatus = "friend.status";
    public const string UserLevel = "user.level";
    public const string ProfileReaction = "reaction";
    public const string TourneyMatchAvailable = "match.available";
    public const string TourneyEnded = "tourney.ended";

    /// <summary>The account was signed in on another device; also the code with which the earlier one is refused then.</summary>
    public const string SingleSocket = "single_socket";
}

public static class PushNotificationType
{
    /// <summary>
    /// A real word, not null, so a test for a missing type does not catch it.
    /// </summary>
    public const string None = "none";
    public const string GameInvitation = "game_invitation";
    public const string Event = "event";
    public const string PublicProfile = "public_profile";
}

public static class PushNotificationPayloadTypes
{
    public const string OpenPopup = "open_popup";
}

public enum OnlineStatusType
{
    /// <summary>
    /// Has the number 0, so a field that was never set reads as Offline.
    /// </summary>
    Offline,
    Online,
    InMatch,
    OutMatch,
}

/// <summary>Tabs of the chat panel.</summary>
public static class AllChatTypes
{
    /// <summary>
    /// Numbered from 0, so an unset int means the global tab.
    /// </summary>
    public const int Global = 0;
    public const int TLMNLegacy = 1;
    public const int XiDach = 2;
    public const int TLMN2 = 3;
}
