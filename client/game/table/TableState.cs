namespace Tolvix.Game;

/// <summary>Knows the open table for everybody who must not disturb one.</summary>
public sealed class TableState : ITableState
{
    /// <summary>The screen of the table, which writes itself here when it opens. It counts until it is destroyed.</summary>
    public SceneObject? Table { get; set; }

    public bool IsInGame => Table.Exists();

    public SceneObject? Messages => Table.Exists() ? Table.Get<TableSceneComponents>()?.Messages : null;
}
