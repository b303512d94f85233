using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>The lobby's socket: chat, who is online, notifications.</summary>
sealed class LobbySpace(Ledger ledger) : SignedInSpace(ledger)
{
    public override void Joined(SocketSession session) => Ledger.Do(work =>
    {
        session.Welcome();
        var earlier = work.Lines.Open(session);
        if (earlier == null)
        {
            Friends.Announce(work, session.UserId, true);
            return;
        }
        // The earlier client closes its line itself once it has told its user.
        work.Rooms.LeaveAll(earlier);
        earlier.Emit("notification", new { type = "single_socket", payload = new { } });
    });

    public override void Left(SocketSession session) => Ledger.Do(work =>
    {
        work.Rooms.LeaveAll(session);
        if (work.Lines.Left(session)) Friends.Announce(work, session.UserId, false);
    });

    public override object? Receive(SocketSession session, string name, JToken? data) => Ledger.Do(work =>
    {
        if (work.Lines.Of(session.UserId) != session) throw new Refusal("single_socket", "You are signed in elsewhere.");
        work.User = session.UserId;
        return Success(name switch
        {
            "chat.join" => work.Rooms.Join(work, session, Json.Read<ChatJoin>(data)),
            "chat.leave" => work.Rooms.Leave(session, Json.Read<ChatChannel>(data)),
            "chat.list" => work.Rooms.List(work, session, Json.Read<ChatChannel>(data)),
            "chat.send" => work.Rooms.Send(work, session, Json.Read<ChatMessage>(data)),
            "friend.list.online" => TellFriends(work),
            _ => throw new Refusal(Refusal.NotSupported, $"The lobby doesn't know \"{name}\"."),
        });
    });

    static object TellFriends(Work work)
    {
        Friends.TellAll(work, work.User);
        return new { };
    }

    public override object Refuse(string name, Refusal refusal) => new { code = refusal.Code, message = refusal.Message, data = (object?)null };

    static object Success(object data) => new { code = "success", message = "", data };
}
