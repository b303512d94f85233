/*
 * Serves a signed-in player's lobby connection from arrival to departure; Joined, Receive and Left
 * each do their work inside Ledger.Do. Joined registers the session with work.Lines, which keeps
 * one current session per player, so a second sign-in displaces the first. Receive routes the
 * current session's requests by name to rooms, tourneys or friends, and Left undoes what Joined
 * set up.
 */
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>The lobby's socket: chat, who is online, notifications.</summary>
sealed class LobbySpace(Ledger ledger) : SignedInSpace(ledger)
{
    public override void Joined(SocketSession session) => Ledger.Do(work =>
    {
        session.Welcome();
        var earlier = work.Lines.Open(session);
        // Friends hear of an arrival only if no session was registered for the player; a
        // replacement leaves the player online throughout.
        if (earlier == null)
        {
            Friends.Announce(work, session.UserId, true);
            return;
        }
        // The earlier client closes its line itself once it has told its user.
        work.Rooms.LeaveAll(earlier);
        earlier.Emit(LobbyEvents.Notification, SocketNotification.Of(SocketNotificationType.SingleSocket, new EmptyResponse()));
    });

    public override void Left(SocketSession session) => Ledger.Do(work =>
    {
        work.Rooms.LeaveAll(session);
        work.Lines.Remove(session);
        // Lines.Left is false when a newer session holds the player's place, so a displaced client
        // that disconnects doesn't announce the player as gone.
        if (work.Lines.Left(session)) Friends.Announce(work, session.UserId, false);
    });

    public override object? Receive(SocketSession session, string name, JToken? data) => Ledger.Do(work =>
    {
        // A displaced session can still send until it closes, so it is refused before anything is
        // done in the player's name.
        if (work.Lines.Of(session.UserId) != session) throw new Refusal(SocketNotificationType.SingleSocket, "You are signed in elsewhere.");
        work.User = session.UserId;
        session.Hold();
        return Success(name switch
        {
            LobbyEvents.ChatJoin => work.Rooms.Join(work, session, Json.Read<ChatJoinInput>(data)),
            LobbyEvents.ChatLeave => work.Rooms.Leave(session, Json.Read<ChatLeaveInput>(data)),
            LobbyEvents.ChatList => work.Rooms.List(work, session, Json.Read<ChatListInput>(data)),
            LobbyEvents.ChatSend => work.Rooms.Send(work, session, Json.Read<NodejsChatDTO>(data)),
            LobbyEvents.TourneyMe => TourneyDesk.Me(work, Json.Read<TourneyMeInput>(data)),
            LobbyEvents.TourneyFindProfiles => TourneyDesk.Profiles(work, Json.Read<TourneyFindProfilesInput>(data)),
            LobbyEvents.FriendListOnline => TellFriends(work),
            _ => throw new Refusal(Refusal.NotSupported, $"The lobby doesn't know \"{name}\"."),
        });
    });

    static object TellFriends(Work work)
    {
        Friends.TellAll(work, work.User);
        return new EmptyResponse();
    }

    public override object Refuse(string name, Refusal refusal) => new AppResponseDto { code = refusal.Code, message = refusal.Message };

    public static AppResponseDto Success(object data) => new() { code = AppResponseDto.Success, message = "", data = data };
}
