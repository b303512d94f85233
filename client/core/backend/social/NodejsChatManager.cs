/*
 * Runs the lobby chat over the socket: most requests go out through Ask, and messages come in
 * through Receive, which hands them to their joined channel. Initialize has to run before messages
 * can be sent or received, since it subscribes to the socket. The joined channels are held in
 * publicChanel and directChanels, which ResetAll empties on logout and disconnect. That can happen
 * during an await, so Join compares timesReset before and after. RemoveTMPTag uses none of this
 * state and only filters text.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

public sealed partial class NodejsChatManager : IChatManager
{
    /// <summary>The public room, as agreed with the chat server.</summary>
    public static string PublicRoomId { get; set; } = "GLOBAL_k3VnL8pQx2TzR7w";

    /// <summary>
    /// The lowest sprite index that players may type: "&lt;sprite=21&gt;" stays,
    /// "&lt;sprite=20&gt;" goes.
    /// </summary>
    const int FirstOpenSprite = 21;

    /// <summary>
    /// Keyed by channel id, not by friend id; GetFriendChanel searches the values for a friend.
    /// </summary>
    readonly Dictionary<string, DirectChatChanel> directChanels = [];
    PublicChatChanel? publicChanel;
    bool isInit;
    int timesReset;

    /// <summary>
    /// The services are looked up at first use and then kept, so they need not be registered yet
    /// when the manager is created.
    /// </summary>
    ISocketManager Socket => field ??= GlobalApp.Resolve<ISocketManager>();
    ITime Time => field ??= GlobalApp.Resolve<ITime>();
    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    public event Action<IChatChanel>? OnJoinedChanel;
    public event Action<IChatChanel>? OnLeavedChanel;
    public event Action? OnLeaveAllChannels;

    string UserId => Authentication.Session?.UserId ?? "";

    /// <summary>
    /// The guard keeps a second call from subscribing Receive twice, which would put each message
    /// into the history twice.
    /// </summary>
    public void Initialize()
    {
        if (isInit) return;
        isInit = true;
        Socket.OnChatSend += Receive;
        Authentication.OnPreLogout += ResetAll;
        ((IReconnectableSocket)Socket).OnDisconnected += _ => ResetAll();
    }

    public async Task<IChatChanel?> JoinPublicChat()
    {
        if (publicChanel != null) return publicChanel;
        if (await Join(ChatChannelType.ROOM, PublicRoomId) is not { } id) return null;
        // When two callers waited at once, the second gets the channel of the first, so both share
        // one history.
        return publicChanel ??= new PublicChatChanel(new NodejsChatUser(UserId, ""), id, "GLOBAL");
    }

    public IChatChanel? GetJoinedPublicChanel() => publicChanel;

    public async Task<IDirectChatChanel?> JoinDirectChat(string? friendId)
    {
        if (string.IsNullOrEmpty(friendId) || friendId == UserId) return null;
        if (GetFriendChanel(friendId) is { } joined) return joined;
        if (await Join(ChatChannelType.Direct, friendId) is not { } id) return null;

        // Somebody else may have joined it while we waited.
        if (directChanels.TryGetValue(id, out var chanel)) return chanel;
        directChanels[id] = chanel = new DirectChatChanel(new NodejsChatUser(UserId, ""), id);
        OnJoinedChanel?.Invoke(chanel);
        return chanel;
    }

    public async Task LeaveChat(string? chanelId)
    {
        if (GetChanel(chanelId) is not { } chanel) return;
        GameLogger.I.Log("[SOCKET] chat.leave");
        // Without an answer the channel stays joined and no event is raised.
        if (await Ask(LobbyEvents.ChatLeave, new ChatLeaveInput { channelId = chanel.Id }) == null) return;
        if (chanel == publicChanel) publicChanel = null;
        else directChanels.Remove(chanel.Id);
        OnLeavedChanel?.Invoke(chanel);
    }

    public async Task<IChatMessage[]?> GetMessages(string? chanelId)
    {
        if (GetChanel(chanelId) is not { } chanel) return [];
        // Marks where the history stood before the wait. With [c, b, a], c is known; if d arrives
        // meanwhile, [d, c, b, a] yields d as missed. If the history was empty, known is null and
        // all that has arrived since counts.
        var known = chanel.History.FirstOrDefault();
        if (await Ask(LobbyEvents.ChatList, new ChatListInput { channelId = chanel.Id }) is not { } answer) return null;
        // A null or empty list leaves the channel's history as it is.
        if (answer.DeserializeData<NodejsChatDTO[]>() is not { Length: > 0 } messages) return [];

        // The server sends the oldest first.
        var newestFirst = messages.Reverse().Select(IChatMessage (message) => new NodejsChatMsg(chanel.Id, message)).ToArray();
        // What was said while the answer was on its way may be missing there.
        var missed = chanel.History.TakeWhile(message => message != known).Where(message => newestFirst.All(listed => listed.MessageId != message.MessageId));
        // The spread reads missed, a lazy query over History, before SetHistory clears that list;
        // handing over the query itself would lose those messages.
        chanel.SetHistory([.. missed, .. newestFirst]);
        return newestFirst;
    }

    /// <summary>
    /// The content must be JSON text, as it is parsed into a token for the record. A fake send goes
    /// straight to the channel; a real one returns the message only after a callback without an
    /// error, and leaves the history to Receive.
    /// </summary>
    public async Task<IChatMessage?> SendMessage(string? chanelId, string content, bool fakeSend)
    {
        if (!isInit || GetChanel(chanelId) is not { } chanel) return null;
        var record = new NodejsChatDTO
        {
            id = "",
            userId = UserId,
            channelId = chanel.Id,
            content = WireJson.Read<JToken>(content),
            createTime = Time.Timestamp,
        };
        var message = new NodejsChatMsg(chanel.Id, record);
        if (fakeSend)
        {
            chanel.AddSelfMessage(message);
            return message;
        }
        // Nobody calls back without a connection.
        var isAnswered = false;
        await Socket.EmitAsync<EmptyResponse>(LobbyEvents.ChatSend, (_, error) => isAnswered = error == null, record, false);
        return isAnswered ? message : null;
    }

    public string RemoveTMPTag(string input)
    {
        // One more than the real length, so that the first pass runs; the loop ends when a pass
        // removes nothing. "<<b>b>hi" becomes "<b>hi", then "hi", and a third pass finds no tag.
        var length = input.Length + 1;
        // What closes up when a tag goes may be one itself.
        while (input.Length < length) (length, input) = (input.Length, RemoveTags(input));
        return input;
    }

    /// <summary>A picture whose tag holds the beginning of another one goes too: texts would show that other one.</summary>
    static string RemoveTags(string input) => Tag().Replace(input, static tag =>
        !tag.Groups["close"].Success && !tag.Groups["attr"].Value.Contains('<')
        && tag.Groups["tag"].Value.Equals("sprite", StringComparison.OrdinalIgnoreCase)
        && SpriteIndex().Match(tag.Groups["attr"].Value) is { Success: true } index
        && int.TryParse(index.Groups[1].Value, out var number) && number >= FirstOpenSprite
            ? tag.Value
            : "");

    public IDirectChatChanel[] GetFriendChanels() => [.. directChanels.Values];

    public IDirectChatChanel? GetFriendChanel(string? friendId) =>
        directChanels.Values.FirstOrDefault(chanel => chanel.ContainsPlayer(friendId));

    /// <summary>
    /// Null and empty ids are turned away first, because a dictionary lookup throws on a null key.
    /// </summary>
    BaseChatChanel? GetChanel(string? id) =>
        string.IsNullOrEmpty(id) ? null : publicChanel?.Id == id ? publicChanel : directChanels.GetValueOrDefault(id);

    /// <summary>The channel's id. Null without an answer, or when all channels went while we waited for it.</summary>
    async Task<string?> Join(string type, string targetId)
    {
        // If ResetAll ran during the wait, the counts differ and the answer is dropped; otherwise
        // a channel of the ended connection would be stored as joined.
        var before = timesReset;
        var answer = await Ask(LobbyEvents.ChatJoin, new ChatJoinInput { type = type, targetId = targetId });
        return before == timesReset ? answer?.DeserializeData<ChatJoinResult>()?.channelId : null;
    }

    /// <summary>
    /// Turns an exception into a log entry and null, so callers have one case to check. The answer
    /// is also null when the callback never ran.
    /// </summary>
    async Task<AppResponseDto?> Ask(string command, object request)
    {
        AppResponseDto? answer = null;
        try
        {
            await Socket.EmitAsync<AppResponseDto>(command, (received, _) => answer = received, request, false);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        return answer;
    }

    /// <summary>
    /// A message for a channel that is not joined is dropped.
    /// </summary>
    void Receive(JToken? value)
    {
        if (WireJson.Convert<AppResponseDto>(value)?.DeserializeData<NodejsChatDTO>() is { } message
            && GetChanel(message.channelId) is { } chanel)
            chanel.OnReceivedMessage(new NodejsChatMsg(chanel.Id, message));
    }

    /// <summary>
    /// The channels are gone before the event is raised, so a listener that asks for them finds
    /// none. Logout and disconnect can both lead here, so listeners must bear a call with nothing
    /// joined.
    /// </summary>
    void ResetAll()
    {
        timesReset++;
        publicChanel = null;
        directChanels.Clear();
        OnLeaveAllChannels?.Invoke();
    }

    [GeneratedRegex(@"<(?<close>/)?(?<tag>\w+)(?<attr>[^>]*)>", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Tag();

    /// <summary>
    /// Takes the first number after an equals sign. Without one, or with one too large for an int,
    /// RemoveTags drops the sprite.
    /// </summary>
    [GeneratedRegex(@"=\s*(\d+)")]
    private static partial Regex SpriteIndex();
}
