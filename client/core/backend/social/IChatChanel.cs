namespace Tolvix.Core;

public enum ChatType { Public, Private, Direct }

public interface IChatUser
{
    string UserId { get; }
    string Status { get; }
}

public sealed class NodejsChatUser(string userId, string status) : IChatUser
{
    public string UserId => userId;
    public string Status { get; set; } = status;
}

/// <summary>A channel that the user has joined.</summary>
public interface IChatChanel
{
    event Action<string[]>? OnPlayerJoined;
    event Action<string[]>? OnPlayerLeaved;
    event Action<IChatMessage>? OnMessage;

    ChatType Type { get; }
    string Id { get; }
    List<IChatUser> Presences { get; }
    IChatUser Self { get; }
    string RoomName { get; }
    string GroupId { get; }

    /// <summary>The last messages, the newest first.</summary>
    List<IChatMessage> History { get; }

    /// <summary>Shows a message to this user only.</summary>
    void AddSelfMessage(IChatMessage message);
}

/// <summary>The channel between two users.</summary>
public interface IDirectChatChanel : IChatChanel
{
    bool ContainsPlayer(string? id);
}
