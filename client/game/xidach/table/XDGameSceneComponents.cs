namespace Tolvix.Game;

/// <summary>The root of a Xi Dach table's scene.</summary>
public sealed class XDGameSceneComponents : TableSceneComponents
{
    /// <summary>The table that is open now.</summary>
    public static XDGameSceneComponents? I { get; internal set; }

    [UIOutlet("Table")] public XDTable Table { get; set; } = null!;

    public XDTableView TableView => Table.TableView;

    public override bool CanPlayEmoji => CanThrowItems;

    public override bool CanThrowItems => Table.Data?.GetMainPlayer() != null;

    public override void SendChat(string chatType, string content) => XDData.I?.SendChat(chatType, content);
}
