/*
 * Describes a user's inbox to its callers: start it, read the local letters, and send, mark or
 * delete through tasks that answer with an InboxCode. PlayerInboxBase implements the rules that
 * any kind of server shares.
 */
namespace Tolvix.Extras;

public enum InboxCode
{
    Unknown,
    Successed,
    Failed,
    NotCreated,
    MessageNotFound,
    PlayerNotFound,
    UnAuth,
    InvalidSession,
    DuplicateCalling,
    InvalidParams,
    SelfMessage,
    Destroyed,
}

public interface IInboxMessage
{
    string Id { get; set; }
    string SenderId { get; set; }
    string SenderName { get; set; }
    string SenderAvatar { get; set; }
    long SendTime { get; set; }
    bool IsViewed { get; set; }
    byte Type { get; set; }
    string Title { get; set; }
    string Message { get; set; }
    string Metadata { get; set; }
}

/// <summary>What came, changed and went; null for nothing.</summary>
public sealed record PlayerInboxEventArgs(IInboxMessage[]? Added, IInboxMessage[]? Modified, string[]? Removed);

/// <summary>A user's letters, kept by a server and refreshed from time to time.</summary>
public interface IPlayerInbox
{
    event Action<IPlayerInbox, PlayerInboxEventArgs>? OnInboxChanged;

    /// <summary>Milliseconds; none at 0.</summary>
    long RefreshInterval { get; }

    int Capacity { get; }
    /// <summary>
    /// Has to succeed first; until then PlayerInboxBase answers the other tasks with NotCreated and
    /// GetAllMessages with an empty array.
    /// </summary>
    Task<InboxCode> StartInbox();
    void ReleaseInbox();
    IInboxMessage[] GetAllMessages();
    Task<InboxCode> MarkAsRead(string[] messageIds);
    Task<InboxCode> Send(string toUser, byte type, string title, string message, string metadata);
    /// <summary>
    /// Null or empty ids delete nothing, which PlayerInboxBase counts as a success.
    /// </summary>
    Task<InboxCode> Delete(string[]? messageIds);
}
