using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>Card sheets as they are kept on the device.</summary>
public sealed class CheatData
{
    /// <summary>Whether test tables deal them.</summary>
    public bool enableCheat = true;

    /// <summary>Each a <see cref="CardSheet"/>.</summary>
    public List<int[][][]> tables = [];

    /// <summary>What Tien Len's test tables look like; null for as usual.</summary>
    public string? customBackground;

    /// <summary>What is stored, as far as it could be dealt. There is always a table.</summary>
    public static CheatData Load(string key, int seats, int mostCards)
    {
        var data = Preferences.GetString(key) is { Length: > 0 } text ? WireJson.ReadOrDefault<CheatData>(text) : null;
        data ??= new();
        data.tables = [.. (data.tables ?? []).Where(table => CardSheet.IsValid(table, seats, mostCards))];
        if (data.tables.Count == 0) data.tables.Add(NewTable(seats));
        return data;
    }

    public static int[][][] NewTable(int seats) => [.. Enumerable.Range(0, seats).Select(static _ => Array.Empty<int[]>())];

    /// <summary>Null for a text that is no sheet for such a table.</summary>
    public static int[][][]? ReadTable(string text, int seats, int mostCards)
    {
        try
        {
            return WireJson.Read<int[][][]>(text) is { } table && CardSheet.IsValid(table, seats, mostCards) ? table : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public void Save(string key) => Preferences.SetString(key, WireJson.Write(this));
}
