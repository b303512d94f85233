using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// The public room and the channels between two players. A message goes to everybody in the channel, its sender
/// included. Used only while the ledger works, so that all see one order.
/// </summary>
sealed class ChatRooms(ConfigConstants constants)
{
    const string DirectPrefix = ChatChannelType.Direct + ".";

    /// <summary>"/" follows "." in the order of letters.</summary>
    const string AfterDirect = ChatChannelType.Direct + "/";

    const int Remembered = 80;

    /// <summary>Of what one player has written, wherever it was.</summary>
    const int RememberedOfWriter = 500;
    const int LongestContent = 4_000;

    /// <summary>Everybody gets it, or it is kept. Clients take 120 letters and say who writes.</summary>
    const int LongestTalk = 1_500;

    /// <summary>Besides the channels with friends.</summary>
    const int MostRooms = 10;

    /// <summary>Public rooms whose talk is kept. There is one, and whatever else other clients open.</summary>
    const int RememberedRooms = 20;
    const int DeepestContent = 16;

    readonly Dictionary<string, HashSet<SocketSession>> members = [];
    readonly ChatManners manners = new(constants);

    /// <summary>What somebody writes in one channel between two. Clients also tell there who sits where.</summary>
    readonly Allowance directLines = new(20, Times.Second);

    /// <summary>Somebody has joined or written to the channel between two: who, the other one, and the type and the words of what was said, if anything.</summary>
    public event Action<string, string, string?, string?>? Addressed;

    /// <summary>Somebody has spoken in a public room where no other person is.</summary>
    public event Action<string>? SpokenAlone;

    public ChatJoinResult Join(Work work, SocketSession session, ChatJoinInput request)
    {
        var channel = request.type switch
        {
            ChatChannelType.ROOM when request.targetId is { Length: > 0 and <= 100 } room && !room.Contains('.') => room,
            ChatChannelType.Direct => DirectChannel(session.UserId, Friends.RequireOpen(work, Player.Find(work, request.targetId).Id)),
            _ => throw Refusal.BadInput("There is no such room."),
        };
        if (session.Rooms.Count >= MostRooms && !session.Rooms.Contains(channel)) CheckRooms(work, session, channel);
        if (!members.TryGetValue(channel, out var present)) members.Add(channel, present = []);
        present.Add(session);
        session.Rooms.Add(channel);
        if (!IsPublic(channel)) work.After(() => Addressed?.Invoke(session.UserId, Other(channel, session.UserId), null, null));
        return new ChatJoinResult { channelId = channel, type = request.type };
    }

    public object Leave(SocketSession session, ChatLeaveInput request)
    {
        Leave(session, Joined(session, request.channelId));
        return request;
    }

    /// <summary>The last messages, oldest first.</summary>
    public List<NodejsChatDTO> List(Work work, SocketSession session, ChatListInput request)
    {
        var channel = Joined(session, request.channelId);
        var messages = work.Db.List($"""
            select id, player, content, time from chat where channel = {channel} order by id desc limit {Remembered}
            """, row => Message(row.Long(0), row.Text(1)!, channel, new JRaw(row.Text(2)), row.Long(3)));
        messages.Reverse();
        return messages;
    }

    public NodejsChatDTO Send(Work work, SocketSession session, NodejsChatDTO request)
    {
        var channel = Joined(session, request.channelId);
        if (request.content == null) throw Refusal.BadInput("The message is empty.");
        var length = Json.Write(request.content).Length;
        if (length > LongestContent) throw Refusal.BadInput("The message is too long.");
        // Clients can't read what is nested too deep, nor a history that holds it.
        if (request.content is JContainer nested && nested.Descendants().Any(token => token.Ancestors().Count() > DeepestContent))
            throw Refusal.BadInput("The message is nested too deep.");
        var words = request.content as JObject;
        var (type, text) = (Read(words, nameof(ChatModel.Type)), Read(words, nameof(ChatModel.Message)));
        if (length > LongestTalk && (IsPublic(channel) || ChatModel.IsTalk(type))) throw Refusal.BadInput("The message is too long.");
        if (!IsPublic(channel))
        {
            Friends.RequireOpen(work, Other(channel, session.UserId));
            if (!directLines.Take($"{session.UserId} {channel}", work.Now)) throw new Refusal("chat.silenced", "Not so fast.");
        }
        else
        {
            Bans.Check(work, session.UserId, UserBanCode.BAN_CHAT, UserBanCode.SEND_CHAT);
            // It runs over everybody's screen.
            if (type == ChatModel.TYPE_GLOBAL_BROADCAST) StaffOnly.Check(work, session.UserId);
            if (!work.Limits.PublicLines.Take(session.Link.From, work.Now)) throw new Refusal("chat.silenced", "Many write at once.");
            manners.Check(session, text ?? request.content.ToString()!, work.Now);
        }
        if (words != null) Sign(work, words, session.UserId);
        if (words != null && ChatModel.IsTalk(type)) TidyText(words);

        var message = Post(work, channel, session.UserId, request.content, type);
        if (type == ChatModel.TYPE_GLOBAL) Deeds.Count(work, session.UserId, Deed.Talk);
        if (!IsPublic(channel)) work.After(() => Addressed?.Invoke(session.UserId, Other(channel, session.UserId), type, text));
        else if (members[channel].Count == 1) work.After(() => SpokenAlone?.Invoke(channel));
        return message;
    }

    /// <summary>One of the server's own players writes to somebody.</summary>
    /// <param name="type">A <see cref="ChatModel"/>'s.</param>
    public void Write(Work work, string from, string to, string type, string text) => WriteIn(work, DirectChannel(from, to), from, type, text);

    /// <inheritdoc cref="Write"/>
    public void WriteIn(Work work, string channel, string from, string type, string text)
    {
        var said = JObject.FromObject(new { Message = text, SendAt = work.Now, Type = type });
        Sign(work, said, from);
        Post(work, channel, from, said, type);
    }

    /// <summary>News from the service itself, to everybody in a public room.</summary>
    public void Announce(Work work, string text)
    {
        var news = new ChatModel { UserId = ChatModel.SENDER_SYS, Message = text, SendAt = work.Now, Type = ChatModel.TYPE_GLOBAL_BROADCAST };
        foreach (var channel in members.Keys.Where(IsPublic)) Post(work, channel, ChatModel.SENDER_SYS, JToken.Parse(news.ToJson()), news.Type);
    }

    /// <summary>Who speaks isn't the writer's to say. Clients read members in any spelling.</summary>
    public static void Sign(Work work, JObject said, string sender)
    {
        var player = Player.Find(work, sender);
        var signature = JObject.FromObject(new
        {
            UserId = player.Id, player.Name, player.Avatar, player.Frame, IsVip = Vip.IsActive(work, player), ConfigVipLevel = player.Vip,
        });
        foreach (var member in said.Properties().Where(member => signature.GetValue(member.Name, StringComparison.OrdinalIgnoreCase) != null).ToArray()) member.Remove();
        said.Merge(signature);
    }

    /// <summary>What everybody will read there: of a member that stands there twice, in whatever spelling, clients take the last.</summary>
    static string? Read(JObject? said, string name) => said?.Properties().Where(member => member.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).ToArray() switch
    {
        null or [] => null,
        [{ Value: { Type: JTokenType.String } text }] => (string?)text,
        _ => throw Refusal.BadInput("Nobody would understand that."),
    };

    /// <summary>Keeps what somebody says in its line, whatever letters it is made of, and gives it back.</summary>
    public static string TidyText(JObject said)
    {
        if (Read(said, nameof(ChatModel.Message)) is not { } text) return "";
        text = PlayerNames.OneLine(text);
        said.Properties().First(static member => member.Name.Equals(nameof(ChatModel.Message), StringComparison.OrdinalIgnoreCase)).Value = text;
        return text;
    }

    static bool IsPublic(string channel) => !channel.StartsWith(DirectPrefix, StringComparison.Ordinal);

    /// <summary>What isn't talk is heard only by who is there, and forgotten.</summary>
    NodejsChatDTO Post(Work work, string channel, string player, object content, string? type)
    {
        var message = Message(ChatModel.IsTalk(type) ? Keep(work, channel, player, content) : 0, player, channel, content, work.Now);
        Tell(work, message);
        return message;
    }

    static long Keep(Work work, string channel, string player, object content)
    {
        var id = work.Db.Value<long>($"""
            insert into chat (channel, player, content, time) values ({channel}, {player}, {Json.Write(content)}, {work.Now}) returning id
            """);
        work.Db.Run($"delete from chat where channel = {channel} and id <= (select id from chat where channel = {channel} order by id desc limit 1 offset {Remembered})");
        // The house's own players answer everybody: who writes to them much must not take others' talk away.
        if (!OwnPlayers.Has(work, player))
            work.Db.Run($"delete from chat where player = {player} and id <= (select id from chat where player = {player} order by id desc limit 1 offset {RememberedOfWriter})");
        if (id % Remembered == 0)
            work.Db.Run($"""
                with room as (
                    select channel, max(id) as latest from chat where channel < {DirectPrefix} group by channel
                    union all select channel, max(id) from chat where channel >= {AfterDirect} group by channel)
                delete from chat where channel in (select channel from room order by latest desc limit -1 offset {RememberedRooms})
                """);
        return id;
    }

    void Tell(Work work, NodejsChatDTO message) => work.After(() =>
    {
        if (!members.TryGetValue(message.channelId!, out var present)) return;
        var encoded = Encoding.UTF8.GetBytes(SocketEvents.Encode(SocketPacket.DefaultSpace, LobbyEvents.ChatSend, LobbySpace.Success(message)));
        foreach (var member in present) member.Send(encoded);
    });

    /// <summary>Takes away what a player has written, and all talk with him alone.</summary>
    public static void Forget(Work work, string player)
    {
        work.Db.Run($"delete from chat where player = {player}");
        // A channel between two is named after the lesser id, then the other.
        work.Db.Run($"delete from chat where channel > {DirectPrefix + player + "."} and channel < {DirectPrefix + player + "/"}");
        work.Db.Run($"delete from chat where substr(channel, -32) = {player} and channel like {DirectPrefix + "%"}");
    }

    public void LeaveAll(SocketSession session)
    {
        foreach (var channel in session.Rooms.ToArray()) Leave(session, channel);
    }

    static void CheckRooms(Work work, SocketSession session, string channel)
    {
        var withFriends = Friends.Of(work, session.UserId).ConvertAll(friend => DirectChannel(session.UserId, friend));
        if (!withFriends.Contains(channel) && session.Rooms.Except(withFriends).Count() >= MostRooms) throw new Refusal("chat.too_many", "Leave another room first.");
    }

    void Leave(SocketSession session, string channel)
    {
        session.Rooms.Remove(channel);
        members[channel].Remove(session);
        if (members[channel].Count == 0) members.Remove(channel);
    }

    string Joined(SocketSession session, string? channel) =>
        channel != null && members.TryGetValue(channel, out var present) && present.Contains(session)
            ? channel
            : throw new Refusal("chat.not_joined", "Join that channel first.");

    static string Other(string channel, string player) => channel.Split('.').First(part => part != ChatChannelType.Direct && part != player);

    static NodejsChatDTO Message(long id, string player, string channel, object content, long time) =>
        new() { id = id.ToString(System.Globalization.CultureInfo.InvariantCulture), userId = player, channelId = channel, content = content, createTime = time };

    static string DirectChannel(string one, string other)
    {
        if (one == other) throw Refusal.BadInput("One doesn't chat with oneself.");
        return string.CompareOrdinal(one, other) < 0 ? $"{DirectPrefix}{one}.{other}" : $"{DirectPrefix}{other}.{one}";
    }
}
