using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Server;

/// <summary>A configuration table as clients download it.</summary>
sealed record ServedTable(string Name, byte[] Bytes)
{
    public string Checksum { get; } = Convert.ToHexStringLower(MD5.HashData(Bytes));
}

/// <summary>The authored tables: what clients download, and what the server itself goes by.</summary>
sealed class GameTables
{
    /// <summary>Tables that travel readable; all others are scrambled on the way out.</summary>
    static readonly HashSet<string> Plain = ["ConfigLocalization", "ConfigBotClothes", "ConfigBundle"];

    readonly Dictionary<string, ServedTable> served = new(StringComparer.OrdinalIgnoreCase);

    public GameTables(string folder)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder).Order(StringComparer.Ordinal))
        {
            if (Path.GetExtension(file) is not (".csv" or ".json")) continue;
            var name = Path.GetFileNameWithoutExtension(file);
            var text = File.ReadAllText(file).TrimStart('\uFEFF').ReplaceLineEndings("\n");
            var bytes = Encoding.UTF8.GetBytes(text);
            if (!Plain.Contains(name)) bytes = Encoding.ASCII.GetBytes(Convert.ToBase64String(ByteProtect.EncryptBytes(bytes)));
            served.Add(name, new ServedTable(name, bytes));
        }
    }

    public IEnumerable<ServedTable> Served => served.Values;

    public ServedTable? Find(string name) => served.GetValueOrDefault(name);
}
