using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

sealed class ChatJoin
{
    public string? type = null, targetId = null;
}

sealed class ChatChannel
{
    public string? channelId = null;
}

sealed class ChatMessage
{
    public string? id, userId, channelId;
    public JToken? content;
    public long createTime;
}

/// <summary>
/// The public room and the channels between two players. A message goes to everybody in the channel, its sender
/// included. Used only while the ledger works, so that all see one order.
/// </summary>
sealed class ChatRooms
{
    const string Public = "room";
    const string Direct = "direct";
    const int Remembered = 80;
    const int LongestContent = 8_000;

    readonly Dictionary<string, HashSet<SocketSession>> members = [];

    public object Join(Work work, SocketSession session, ChatJoin request)
    {
        var channel = request.type switch
        {
            Public when request.targetId is { Length: > 0 and <= 100 } room && !room.Contains('.') => room,
            Direct => DirectChannel(session.UserId, Friends.RequireOpen(work, Player.Find(work, request.targetId).Id)),
            _ => throw Refusal.BadInput("There is no such room."),
        };
        if (!members.TryGetValue(channel, out var present)) members.Add(channel, present = []);
        present.Add(session);
        return new { channelId = channel, request.type };
    }

    public object Leave(SocketSession session, ChatChannel request)
    {
        Leave(session, Joined(session, request.channelId));
        return new { request.channelId };
    }

    /// <summary>The last messages, oldest first.</summary>
    public object List(Work work, SocketSession session, ChatChannel request)
    {
        var channel = Joined(session, request.channelId);
        var messages = work.Db.List($"""
            select id, player, content, time from chat where channel = {channel} order by id desc limit {Remembered}
            """, row => Message(row.Long(0), row.Text(1)!, channel, Json.Parse(row.Text(2)!), row.Long(3)));
        messages.Reverse();
        return messages;
    }

    public object Send(Work work, SocketSession session, ChatMessage request)
    {
        var channel = Joined(session, request.channelId);
        // Clients show the sender whom the content names.
        if (request.content is JObject said && said["UserId"] is { } sender && sender.ToString() != session.UserId)
            throw Refusal.BadInput("One speaks for oneself only.");
        if (request.content == null) throw Refusal.BadInput("The message is empty.");
        if (Json.Write(request.content).Length > LongestContent) throw Refusal.BadInput("The message is too long.");
        if (IsPublic(channel)) Bans.Check(work, session.UserId, UserBanCode.BAN_CHAT, UserBanCode.SEND_CHAT);

        return Post(work, channel, session.UserId, request.content);
    }

    /// <summary>News from the service itself, to everybody in a public room.</summary>
    public void Announce(Work work, string text)
    {
        var news = new ChatModel { UserId = ChatModel.SENDER_SYS, Message = text, SendAt = work.Now, Type = ChatModel.TYPE_GLOBAL_BROADCAST };
        foreach (var channel in members.Keys.Where(IsPublic)) Post(work, channel, ChatModel.SENDER_SYS, JToken.Parse(news.ToJson()));
    }

    static bool IsPublic(string channel) => !channel.StartsWith(Direct + ".", StringComparison.Ordinal);

    ChatMessage Post(Work work, string channel, string player, JToken content)
    {
        var id = work.Db.Value<long>($"""
            insert into chat (channel, player, content, time) values ({channel}, {player}, {Json.Write(content)}, {work.Now}) returning id
            """);
        if (id % Remembered == 0)
            work.Db.Run($"delete from chat where channel = {channel} and id <= (select id from chat where channel = {channel} order by id desc limit 1 offset {Remembered})");

        var message = Message(id, player, channel, content, work.Now);
        work.After(() =>
        {
            var encoded = Encoding.UTF8.GetBytes(SocketEvents.Encode(SocketPacket.DefaultSpace, "chat.send", new { code = "success", message = "", data = message }));
            foreach (var member in members[channel]) member.Send(encoded);
        });
        return message;
    }

    public void LeaveAll(SocketSession session)
    {
        foreach (var channel in members.Where(room => room.Value.Contains(session)).Select(room => room.Key).ToArray()) Leave(session, channel);
    }

    void Leave(SocketSession session, string channel)
    {
        members[channel].Remove(session);
        if (members[channel].Count == 0) members.Remove(channel);
    }

    string Joined(SocketSession session, string? channel) =>
        channel != null && members.TryGetValue(channel, out var present) && present.Contains(session)
            ? channel
            : throw new Refusal("chat.not_joined", "Join that channel first.");

    static ChatMessage Message(long id, string player, string channel, JToken content, long time) =>
        new() { id = id.ToString(System.Globalization.CultureInfo.InvariantCulture), userId = player, channelId = channel, content = content, createTime = time };

    static string DirectChannel(string one, string other)
    {
        if (one == other) throw Refusal.BadInput("One doesn't chat with oneself.");
        return string.CompareOrdinal(one, other) < 0 ? $"{Direct}.{one}.{other}" : $"{Direct}.{other}.{one}";
    }
}
