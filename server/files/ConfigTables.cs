using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Server;

/// <summary>A configuration table as clients download it.</summary>
sealed record ServedTable(string Name, byte[] Bytes)
{
    public string Checksum { get; } = Convert.ToHexStringLower(MD5.HashData(Bytes));
}

/// <summary>The authored tables: what clients download, and what the server itself goes by.</summary>
sealed class ConfigTables
{
    readonly Dictionary<Type, IConfigBase> tables = [];
    readonly Dictionary<string, ServedTable> served = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="assets">The folder of the authored files.</param>
    /// <param name="packs">The folder of the asset packs, whose manifest is a table too.</param>
    /// <param name="staff">User ids of players who see the staff tools, beside those whom the authored table names.</param>
    public ConfigTables(string assets, string? packs = null, IEnumerable<string>? staff = null)
    {
        foreach (var table in ConfigFiles.NewTables())
        {
            tables.Add(table.GetType(), table);
            var text = table is ConfigBundle && packs != null ? File.ReadAllText(ConfigBundle.PathIn(packs)) : ConfigFiles.Read(table, assets);
            if (text == null) continue;
            if (table is ConfigTester) text = ProtectedText.Protect(ProtectedText.UnProtect(text).TrimEnd() + string.Concat((staff ?? []).Select(static id => $"\n{id},,,TRUE")));
            served.Add(table.Name, new ServedTable(table.Name, Encoding.UTF8.GetBytes(text)));
        }
    }

    /// <summary>All that shops sell, by product id.</summary>
    public IReadOnlyDictionary<int, ConfigShopRecord> Products => field ??= Get<ConfigShop>().Records
        .Concat(ConvertedRecords.Products(Get<ConfigSkin>(), Get<ConfigItem>()))
        .DistinctBy(product => product.Id)
        .ToDictionary(product => product.Id);

    public IEnumerable<ServedTable> Served => served.Values;

    public ServedTable? Find(string name) => served.GetValueOrDefault(name);

    /// <summary>Read when first asked for, so that the server is up sooner. May be called from any thread.</summary>
    public T Get<T>() where T : IConfigBase
    {
        var table = (T)tables[typeof(T)];
        lock (table)
        {
            if (!table.IsReady && Find(table.Name) is { } text && !table.LoadManual(Encoding.UTF8.GetString(text.Bytes))) Log.Error($"{table.Name} can't be read");
        }
        return table;
    }

    public ConfigConstants Constants => Get<ConfigConstants>();
}
