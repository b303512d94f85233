namespace Tolvix.Protocol;

/// <summary>The named events of the lobby's socket.</summary>
public static class LobbyEvents
{
    public const string ChatJoin = "chat.join";
    public const string ChatLeave = "chat.leave";

    /// <summary>Asks for the messages that a channel remembers.</summary>
    public const string ChatList = "chat.list";

    /// <summary>Also brings what anybody in a joined channel says.</summary>
    public const string ChatSend = "chat.send";

    /// <summary>Asks to be told, as notifications, which friends are here.</summary>
    public const string FriendListOnline = "friend.list.online";

    /// <summary>Asks how one stands in a tournament.</summary>
    public const string TourneyMe = "tourney.me";

    /// <summary>Asks for the points of several players of a tournament.</summary>
    public const string TourneyFindProfiles = "tourney.profile.find_many";

    public const string Notification = "notification";
}
