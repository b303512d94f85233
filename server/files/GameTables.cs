using System.Text;

namespace Tolvix.Server;

/// <summary>A configuration table as clients download it.</summary>
sealed record ServedTable(string Name, byte[] Bytes, string Checksum);

/// <summary>The authored tables: what clients download, and what the server itself goes by.</summary>
sealed class GameTables
{
    readonly Dictionary<string, ServedTable> served = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="assets">The folder of the authored files.</param>
    public GameTables(string assets)
    {
        foreach (var table in ConfigFiles.NewTables())
            if (ConfigFiles.Read(table, assets) is { } text)
                served.Add(table.Name, new ServedTable(table.Name, Encoding.UTF8.GetBytes(text), Utils.StringToMD5(text)));
    }

    public IEnumerable<ServedTable> Served => served.Values;

    public ServedTable? Find(string name) => served.GetValueOrDefault(name);
}
