namespace Tolvix.Core;

/// <summary>The items of one group, in their order.</summary>
public sealed class DataGroup(int groupIndex, ICellData[] cells)
{
    public readonly int Index = groupIndex;

    public readonly ICellData[] Cells = cells;

    /// <summary>The rows as they were cut last.</summary>
    public ICellData[][] Records { get; private set; } = [];

    public ICellData[][] BuildRecords(int cellsPerRecord) => Records = [.. Cells.Chunk(cellsPerRecord)];
}
