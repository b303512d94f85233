/*
 * Carries one thing said at a table in the shape of a chat message, and packs outgoing words,
 * emotes and throws into a common format. Wrap builds that format as JSON within JSON: the outer
 * model marks in-game chat, and its message holds type, text and sender. DeserializeContent reads
 * such content back.
 */
namespace Tolvix.Game;

/// <summary>What somebody says at a card table.</summary>
/// <param name="chatType">A <see cref="TableChatType"/>.</param>
public abstract class TableChatMessage(string room, string chatType, string content, string sender) : IChatMessage
{
    /// <summary>
    /// Shared by the messages of all rooms; the first gets the id "0".
    /// </summary>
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

    /// <summary>Everything that people say travels on as one kind of content, whose message tells what it is. Null when nobody can read it.</summary>
    public static string? Wrap(string? chatType, string? said, string sender)
    {
        // An emote comes as bare text, so it starts from an empty model. Anything else must be
        // readable JSON.
        if ((chatType == TableChatType.Emote ? new ChatModel() : WireJson.ReadOrDefault<ChatModel>(said ?? "")) is not { } model) return null;
        // Must run before UserId is overwritten with the sender, because a throw still needs the
        // id that came in.
        var (type, message) = chatType switch
        {
            TableChatType.Chat => (SmInGameChatModel.TYPE_NORMAL_CHAT, model.Message),
            TableChatType.Emote => (SmInGameChatModel.TYPE_EMOJI, said),
            TableChatType.Throw => (SmInGameChatModel.TYPE_THROW_ITEM, WireJson.Write(new[] { model.UserId, model.Message })),
            _ => (null, null),
        };
        if (type == null) return null;
        (model.Type, model.UserId) = (ChatModel.TYPE_INGAME_CHAT, sender);
        model.Message = WireJson.Write(new SmInGameChatModel { type = type, message = message, senderId = sender });
        return model.ToJson();
    }

    public T? DeserializeContent<T>() => content == "" ? default : WireJson.ReadOrDefault<T>(content);
}

public sealed class TLMN2ChatMessage(string chatType, string content, string sender) : TableChatMessage("TLMN2", chatType, content, sender);
