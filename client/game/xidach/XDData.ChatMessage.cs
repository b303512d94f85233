namespace Tolvix.Game;

public sealed partial class XDData
{
    /// <summary>A line at a Xi Dach table.</summary>
    public sealed class XDChatMessage(string chatType, string content, string sender) : TableChatMessage("XD", chatType, content, sender);
}
