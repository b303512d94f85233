using System.Text.RegularExpressions;

namespace Tolvix.Protocol;

/// <summary>
/// Cuts comma-separated tables into cells, the way the server's tables are checked: a comma at the end of a line adds no
/// cell, a carriage return there adds an empty one, and a quoted cell ends with its line.
/// </summary>
public static partial class CSVReader
{
    /// <summary>By column and row; cells that a line lacks are null, like all of one extra last column and row.</summary>
    public static string?[,] SplitCsvGrid(string csvText)
    {
        var lines = csvText.Split('\n').Select(SplitCsvLine).ToArray();
        var grid = new string?[lines.Max(static cells => cells.Length) + 1, lines.Length + 1];
        for (var y = 0; y < lines.Length; y++)
            for (var x = 0; x < lines[y].Length; x++) grid[x, y] = lines[y][x].Replace("\"\"", "\"");
        return grid;
    }

    public static string[] SplitCsvLine(string line) => [.. Cell().Matches(line).Select(static match => match.Groups["x"].Value)];

    [GeneratedRegex("""(((?<x>(?=[,\r\n]+))|"(?<x>([^"]|"")+)"|(?<x>[^,\r\n]+)),?)""", RegexOptions.ExplicitCapture)]
    private static partial Regex Cell();
}
