namespace Tolvix.Protocol;

/// <summary>A chat message, an emoji or a thrown item at a table, as it travels.</summary>
public sealed class SmInGameChatModel
{
    public const string TYPE_EMOJI = nameof(TYPE_EMOJI);
    public const string TYPE_THROW_ITEM = nameof(TYPE_THROW_ITEM);
    public const string TYPE_NORMAL_CHAT = nameof(TYPE_NORMAL_CHAT);

    public string? type;
    public string? message;
    public long timeAt;
    public string? senderId;
}
