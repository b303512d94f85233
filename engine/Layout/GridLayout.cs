/*
 * Measure tells how much room the grid wants, and Apply sets the size and position of each child
 * that counts. Both use the same helpers for the number of children, the columns and the size of
 * the block of cells.
 */
namespace Tolvix.Engine;

/// <summary>Children of one size in rows, filled from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>0 puts as many in a row as fit.</summary>
    public int Columns { get; set; }

    internal override Vector2 Measure(float widthLimit)
    {
        var count = CountChildren();
        // No more columns than children, so two children in a grid of five ask for the width of
        // two.
        var columns = Math.Min(count, ColumnsIn(float.IsFinite(widthLimit) && Columns == 0 ? widthLimit : Rect.Size.X));
        return SizeOf(count, columns) + PaddingSize;
    }

    internal override bool Apply()
    {
        var count = CountChildren();
        if (count == 0) return false;
        var columns = ColumnsIn(Rect.Size.X);
        var free = Rect.Size - PaddingSize - SizeOf(count, Math.Min(count, columns));
        var offset = new Vector2(Padding.X, Padding.Y) + free * Alignment.ToShare();
        var rows = (count + columns - 1) / columns;
        var (index, hasChanged) = (0, false);
        foreach (var child in Host.Children)
        {
            if (!Counts(child)) continue;
            // Y grows upwards, so the first row gets the highest number: with 7 children in 3
            // columns, child 0 goes to (0, 2) and child 6 to (0, 0).
            var cell = new Vector2(index % columns, rows - 1 - index / columns);
            hasChanged |= Place(child, offset + cell * (CellSize + Spacing), CellSize);
            index++;
        }
        return hasChanged;
    }

    int CountChildren()
    {
        var count = 0;
        foreach (var child in Host.Children)
            if (Counts(child)) count++;
        return count;
    }

    /// <summary>
    /// The last cell needs no gap, hence the added spacing: cells of 100 with gaps of 10 in 320
    /// give 330.01 / 110, so 3. The 0.01 absorbs rounding errors.
    /// </summary>
    int ColumnsIn(float width) =>
        Columns > 0 ? Columns : Math.Max(1, (int)((width - PaddingSize.X + Spacing.X + 0.01f) / MathF.Max(1, CellSize.X + Spacing.X)));

    Vector2 SizeOf(int count, int columns)
    {
        if (count == 0) return Vector2.Zero;
        var cells = new Vector2(columns, (count + columns - 1) / columns);
        return cells * (CellSize + Spacing) - Spacing;
    }
}
