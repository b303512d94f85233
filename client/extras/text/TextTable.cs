using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Extras;

/// <summary>Rows of tab-separated cells, found by the text of one of them.</summary>
public class TextTable<T>(int columnsCount, int primaryKeyIndex, bool containsHeader) where T : TextRecord, new()
{
    readonly Dictionary<string, T> rowsByKey = [];

    /// <summary>In the order of the text; empty until it was loaded.</summary>
    public IReadOnlyList<T> Rows { get; private set; } = [];

    /// <exception cref="FormatException">A row has too few or too many cells, or a key comes twice. Nothing was loaded.</exception>
    public void Load(string text)
    {
        if (Rows.Count > 0) return;
        var rows = new List<T>();
        rowsByKey.Clear();
        var lines = text.Split(["\r\n", "\n"], StringSplitOptions.RemoveEmptyEntries);
        for (var i = containsHeader ? 1 : 0; i < lines.Length; i++)
        {
            var cells = lines[i].Split('\t');
            if (cells.Length != columnsCount)
                throw new FormatException($"Invalid row {i} on text config {GetType().Name}, require {columnsCount} but found {cells.Length} columns");
            if (IgnoreRecord(cells)) continue;
            var row = new T();
            row.SetData(cells);
            if (!rowsByKey.TryAdd(cells[primaryKeyIndex], row)) throw new FormatException($"Invalid key {cells[primaryKeyIndex]} at row index: {i}");
            rows.Add(row);
        }
        Rows = rows;
    }

    public bool GetRecordByKey(object primaryKey, [MaybeNullWhen(false)] out T result) => rowsByKey.TryGetValue($"{primaryKey}", out result);

    protected virtual bool IgnoreRecord(string[] columns) => false;
}
