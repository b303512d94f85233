/*
 * Chats from fixed lines and keeps what is said in memory. Joining a room goes through Find, which
 * makes the channel on the first call, fills its history and hands back the same channel later, so
 * sent messages are still there after joining again. GetMessages and SendMessage look the channel
 * up by its id and throw when it was not joined before. Online states come from a second class,
 * which goes by fixed friend ids.
 */
namespace Tolvix.Game;

/// <summary>People who talk although there is no server. What the player writes is heard too.</summary>
public sealed class SampleChat : IChatManager
{
    static readonly (string Id, string Name, string Avatar, string Frame, int Vip, string Text)[] lines =
    [
        ("hung", "Hùng Cờ", "9002", "11002", 0, "Có ai chơi Đếm lá không?"),
        ("na", "Bé Na", "9008", "11005", 5, "Có mình nè! Bàn 40218 nhé, còn hai chỗ thôi."),
        ("sample", "Minh Anh", "9007", "11003", 0, "Chờ mình một chút!"),
        ("ba", "Thầy Ba", "9003", "11001", 0, "Tối nay tứ quý ba ván liền, <b>đỏ</b> quá! <sprite=46>"),
        ("ut", "Cô Út", "9004", "11000", 0, "<sprite=49>"),
    ];

    readonly NodejsChatManager cleaner = new();
    readonly Dictionary<string, BaseChatChanel> chanels = [];

    public event Action<IChatChanel>? OnJoinedChanel;
    /// <summary>
    /// Nothing raises this event, so its subscribers are dropped instead of kept.
    /// </summary>
    public event Action<IChatChanel>? OnLeavedChanel { add { } remove { } }
    public event Action? OnLeaveAllChannels { add { } remove { } }

    /// <summary>How much has been said in the public room.</summary>
    public int LineCount { get; set; } = lines.Length;

    public void Initialize() { }

    /// <summary>
    /// LineCount matters on the first join alone, because Find returns a known channel as it is.
    /// </summary>
    public Task<IChatChanel?> JoinPublicChat() => Task.FromResult<IChatChanel?>(Find("GLOBAL", lines, LineCount, static id => new PublicChatChanel(new NodejsChatUser("sample", ""), id, id)));

    public IChatChanel? GetJoinedPublicChanel() => chanels.GetValueOrDefault("GLOBAL");

    public Task<IDirectChatChanel?> JoinDirectChat(string? friendId)
    {
        // Keeps the friend's rows and the player's own in table order: "na" gives two lines, while
        // a friend without a row, such as "ti", leaves only the player's.
        var spoken = Array.FindAll(lines, line => line.Id == friendId || line.Id == "sample");
        // The cast holds because ids with this prefix are made nowhere else.
        var chanel = (DirectChatChanel)Find($"direct.sample.{friendId}", spoken, spoken.Length, static id => new DirectChatChanel(new NodejsChatUser("sample", ""), id));
        OnJoinedChanel?.Invoke(chanel);
        return Task.FromResult<IDirectChatChanel?>(chanel);
    }

    public Task LeaveChat(string? chanelId) => Task.CompletedTask;

    public Task<IChatMessage[]?> GetMessages(string? chanelId) => Task.FromResult<IChatMessage[]?>([.. chanels[chanelId!].History]);

    public Task<IChatMessage?> SendMessage(string? chanelId, string content, bool fakeSend)
    {
        // The content has to be JSON. The message takes the way of a received one, whatever
        // fakeSend says.
        var message = new NodejsChatMsg(chanelId!, new() { userId = "sample", content = WireJson.Read<object>(content) });
        chanels[chanelId!].OnReceivedMessage(message);
        return Task.FromResult<IChatMessage?>(message);
    }

    public string RemoveTMPTag(string input) => cleaner.RemoveTMPTag(input);

    public IDirectChatChanel[] GetFriendChanels() => [.. chanels.Values.OfType<DirectChatChanel>()];

    public IDirectChatChanel? GetFriendChanel(string? friendId) => null;

    BaseChatChanel Find(string id, (string Id, string Name, string Avatar, string Frame, int Vip, string Text)[] spoken, int count, Func<string, BaseChatChanel> make)
    {
        if (chanels.TryGetValue(id, out var known)) return known;
        var chanel = chanels[id] = make(id);
        var now = GlobalApp.Resolve<ITime>().Timestamp;
        // Counts down, so the latest line enters the history first: of five, i = 4 is dated 61,000
        // before now and i = 0 is dated 305,000 before.
        for (var i = count - 1; i >= 0; i--)
        {
            // Starts over when more lines are wanted than there are rows: with five rows, i = 5
            // takes row 0 again.
            var line = spoken[i % spoken.Length];
            var model = new ChatModel
            {
                UserId = line.Id, Name = line.Name, Avatar = line.Avatar, Frame = line.Frame, Message = line.Text, SendAt = now - (count - i) * 61_000L,
                Type = ChatModel.TYPE_GLOBAL, IsVip = line.Vip > 0, ConfigVipLevel = line.Vip,
            };
            chanel.History.Add(new NodejsChatMsg(id, new() { userId = line.Id, content = model }));
        }
        return chanel;
    }
}

/// <summary>Two friends are here, and one plays.</summary>
sealed class SamplePresence : IOnlineStatus
{
    public event Action<OnlineStatusArgs[]>? OnReceivedStatus { add { } remove { } }

    public void Initialize() { }

    public void FetchStatuses() { }

    public IFriendOnlineState GetStatus(string? friendId) => new State(friendId is "na" or "hung" or "ba", friendId == "ba");

    public void SendStatus(OnlineStatusArgs? arg) { }

    public void Online() { }

    public void Offline() { }

    public void InMatch(string? gameId, string? password) { }

    public void OutMatch() { }

    sealed record State(bool Online, bool InMatch) : IFriendOnlineState
    {
        public string? MatchId => null;
        public string? MatchPassword => null;
    }
}
