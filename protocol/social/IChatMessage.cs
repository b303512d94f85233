namespace Tolvix.Protocol;

/// <summary>One chat line, in the lobby or at a table.</summary>
public interface IChatMessage
{
    string ChannelId { get; }
    int Code { get; }

    /// <summary>JSON text.</summary>
    string Content { get; }

    string CreateTime { get; }
    string GroupId { get; }
    string MessageId { get; }
    string RoomName { get; }
    string SenderId { get; }

    /// <summary>The default of T when there is no content, or when it does not fit, which is logged.</summary>
    T? DeserializeContent<T>();
}
