/*
 * Keeps the recent talk of one joined channel and passes new messages on to listeners.
 * NodejsChatManager creates the channels it joins, feeds OnReceivedMessage and replaces the
 * history through SetHistory. AddSelfMessage takes the same path as a received message, without a
 * server. The subclasses fix type and name, and DirectChatChanel also knows its two users.
 */
namespace Tolvix.Core;

public abstract class BaseChatChanel(ChatType type, IChatUser self, string id, string roomName) : IChatChanel
{
    const int LongestHistory = 80;

    // The server tells nobody who comes and goes; the contract keeps the place.
    public event Action<string[]>? OnPlayerJoined { add { } remove { } }
    public event Action<string[]>? OnPlayerLeaved { add { } remove { } }
    public event Action<IChatMessage>? OnMessage;

    public ChatType Type => type;
    public string Id => id;
    public List<IChatUser> Presences { get; } = [];
    public IChatUser Self => self;
    public string RoomName => roomName;
    public string GroupId => "";
    public List<IChatMessage> History { get; } = [];

    /// <summary>The newest comes first.</summary>
    public void SetHistory(IEnumerable<IChatMessage>? messages)
    {
        History.Clear();
        History.AddRange((messages ?? []).Take(LongestHistory));
    }

    public void AddSelfMessage(IChatMessage message) => OnReceivedMessage(message);

    /// <summary>
    /// OnMessage is raised for other messages too, but only talk enters History. It goes in before
    /// the event, so a listener already finds it at index 0. With 80 kept, one more pushes out the
    /// oldest.
    /// </summary>
    public void OnReceivedMessage(IChatMessage message)
    {
        if (ChatModel.IsTalk(ChatModel.From(message)?.Type))
        {
            History.Insert(0, message);
            if (History.Count > LongestHistory) History.RemoveAt(History.Count - 1);
        }
        OnMessage?.Invoke(message);
    }
}

/// <summary>The room that all players share.</summary>
public sealed class PublicChatChanel(IChatUser self, string id, string name) : BaseChatChanel(ChatType.Public, self, id, name);

public sealed class GroupChatChanel(IChatUser self, string groupId) : BaseChatChanel(ChatType.Private, self, groupId, "GROUP");

/// <summary>Its id, "direct.A.B", names its two users.</summary>
public sealed class DirectChatChanel(IChatUser self, string id) : BaseChatChanel(ChatType.Direct, self, id, "DIRECT"), IDirectChatChanel
{
    /// <summary>
    /// "direct.7.9" gives 7 and 9; a missing or extra part, as in "direct.7.", gives no users, and
    /// ContainsPlayer is then false for everybody.
    /// </summary>
    readonly string[] partyIds = id.Split('.') is ["direct", { Length: > 0 } one, { Length: > 0 } other] ? [one, other] : [];

    public bool ContainsPlayer(string? id) => partyIds.Contains(id);
}
