namespace Tolvix.Core;

/// <summary>A row, or column, of cells side by side. Its own layout group places them.</summary>
public class UIRecord : Component
{
    Func<SceneObject, UICell> cellFactory = null!;
    Action<UICell> cellCollector = null!;

    /// <summary>One place for each cell there is room for; the last row of a list leaves some empty.</summary>
    [NotAuthored]
    public UICell?[] Cells { get; private set; } = [];

    public void Initialize(int cellCount, Func<SceneObject, UICell> cellFactory, Action<UICell> cellCollector)
    {
        Cells = new UICell?[cellCount];
        this.cellFactory = cellFactory;
        this.cellCollector = cellCollector;
    }

    /// <summary>Makes room for another number of cells. The ones that were there go.</summary>
    public void Resize(int cellCount)
    {
        CollectCells();
        Cells = new UICell?[cellCount];
    }

    public void CollectCells() => CollectCellsFrom(0);

    public virtual void UpdateDataAsRecord(List<ICellData> cellData, Action<UICell, ICellData> raiseCellShowed, bool forceRefresh)
    {
        if (cellData.Count > Cells.Length) throw new ArgumentException("Cells count is bigger than record max cell couunt");
        for (var i = 0; i < cellData.Count; i++)
        {
            var cell = Cells[i] ??= cellFactory(Host);
            cell.SetDataContext(cellData[i], forceRefresh);
            raiseCellShowed(cell, cellData[i]);
        }
        CollectCellsFrom(cellData.Count);
    }

    void CollectCellsFrom(int first)
    {
        for (var i = first; i < Cells.Length; i++)
        {
            if (Cells[i] is { } cell) cellCollector(cell);
            Cells[i] = null;
        }
    }
}
