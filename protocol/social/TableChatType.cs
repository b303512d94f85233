namespace Tolvix.Protocol;

/// <summary>What players do to each other at a table of any game, beside playing.</summary>
public static class TableChatType
{
    public const string Chat = "chat";
    public const string Throw = "throw";
    public const string Emote = "emote";
}
