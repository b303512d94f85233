namespace Tolvix.Game;

/// <summary>What somebody says at a card table.</summary>
/// <param name="chatType">"chat", "emote" or "throw".</param>
public abstract class TableChatMessage(string room, string chatType, string content, string sender) : IChatMessage
{
    static int incId;

    public string ChatType => chatType;
    public string ChannelId => $"{room.ToLowerInvariant()}-ingame";
    public string RoomName => room;
    public string Content => content;
    public string MessageId { get; } = $"{incId++}";
    public string SenderId => sender;
    public int Code => 0;
    public string CreateTime => "";
    public string GroupId => "";

    public T? DeserializeContent<T>() => content == "" ? default : WireJson.ReadOrDefault<T>(content);
}

public sealed class TLMN2ChatMessage(string chatType, string content, string sender) : TableChatMessage("TLMN2", chatType, content, sender);
