using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

public interface ICconfigTable<out TRecord>
{
    TRecord[] Records { get; }
}

/// <summary>
/// A table written as CSV. A row without a value in the required column goes on with the record above it; "ignore" there
/// leaves the row out.
/// </summary>
public abstract class CsvConfigBase<TRecord>(int headerRowCount, int requiredColumn, bool isProtected)
    : ConfigBase<TRecord[]>, ICconfigTable<TRecord> where TRecord : CsvConfigRow, new()
{
    /// <summary>In the order of the file.</summary>
    public TRecord[] Records => Data ?? [];

    public int Rows => Records.Length;

    public override bool IsProtected => isProtected;

    protected override TRecord[] GetDefaultConfig() => [];

    /// <summary>Appends the other records, also those whose key is there already.</summary>
    protected override TRecord[] DoMerge(TRecord[]? other) => [.. Records, .. other ?? []];

    protected override bool TryDeserialize(string data, [MaybeNullWhen(false)] out TRecord[] result)
    {
        try
        {
            var text = isProtected ? ProtectedText.UnProtect(data) : data;
            result = [.. ExtractRecords(ToRows(CSVReader.SplitCsvGrid(text))).Select(ToRecord)];
            return true;
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            result = null;
            return false;
        }
    }

    static TRecord ToRecord(List<string?[]> rows)
    {
        var record = new TRecord();
        record.Read([.. rows]);
        return record;
    }

    /// <summary>The rows of the file without the grid's spare last column and row.</summary>
    static IEnumerable<string?[]> ToRows(string?[,] grid)
    {
        var (width, height) = (grid.GetLength(0) - 1, grid.GetLength(1) - 1);
        for (var y = 0; y < height; y++)
        {
            var row = new string?[width];
            for (var x = 0; x < width; x++) row[x] = grid[x, y];
            yield return row;
        }
    }

    List<List<string?[]>> ExtractRecords(IEnumerable<string?[]> rows)
    {
        var records = new List<List<string?[]>>();
        foreach (var (index, row) in rows.Index().Skip(headerRowCount))
        {
            if (!row.Where((cell, column) => column != requiredColumn && !string.IsNullOrEmpty(cell)).Any()) continue;
            var required = row.ElementAtOrDefault(requiredColumn);
            if (string.Equals(required, "ignore", StringComparison.OrdinalIgnoreCase)) continue;
            if (!string.IsNullOrEmpty(required)) records.Add([row]);
            else if (records.Count > 0) records[^1].Add(row);
            else throw new FormatException($"[CsvConfigBase][ExtractRecords] the csv contains invalid composed row at index: {index}");
        }
        return records;
    }
}
