using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>An outfit that staff have put together, such as the house's players wear.</summary>
public sealed class ClothesSet
{
    public const string KEY_CLOTHES_DESIGN = "KEY_CLOTHES_DESIGN";

    const string Header = "ID,UUID,SET";

    public string uuid = "";
    public int[] set = [];

    /// <summary>The same for all outfits of the same pieces in the same order.</summary>
    public string GetMd5() => set.Length == 0 ? "" : $"[{string.Join(',', set)}]";

    /// <summary>The outfits of the table, and over them those of this device.</summary>
    public static List<ClothesSet> Load()
    {
        var sets = new OrderedDictionary<string, ClothesSet>();
        foreach (var record in GlobalApp.Resolve<IConfigAll>().ConfigBotClothes.Records)
        {
            var pieces = record.SkinSet.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            var ids = ReadIds(pieces);
            if (ids.Length == pieces.Length) sets.TryAdd(record.Uuid, new() { uuid = record.Uuid, set = ids });
        }
        if (Preferences.GetString(KEY_CLOTHES_DESIGN) is { Length: > 0 } stored)
            foreach (var own in WireJson.ReadOrDefault<ClothesSet?[]>(stored) ?? [])
                if (own is { uuid: not null, set: not null }) sets[own.uuid] = own;
        return [.. sets.Values];
    }

    /// <summary>An empty list leaves what is stored.</summary>
    public static void Save(IReadOnlyCollection<ClothesSet> sets)
    {
        if (sets.Count > 0) Preferences.SetString(KEY_CLOTHES_DESIGN, JsonConvert.SerializeObject(sets));
    }

    public static string GetCsv(IEnumerable<ClothesSet> sets)
    {
        var text = new StringBuilder(Header).Append('\n');
        foreach (var (index, one) in sets.DistinctBy(static one => one.GetMd5()).Index()) text.Append(CultureInfo.InvariantCulture, $"{index},{one.uuid},{string.Join(';', one.set)}\n");
        return text.ToString();
    }

    /// <summary>The first line is a heading. Lines that don't fit are passed over.</summary>
    public static ClothesSet[] FromCsv(string source) =>
    [
        .. from line in source.Split('\n').Skip(1)
           let fields = line.TrimEnd('\r').Split(',')
           where fields.Length == 3
           let one = new ClothesSet { uuid = fields[1], set = ReadIds(fields[2].Split(';')) }
           group one by one.GetMd5() into same
           select same.First(),
    ];

    static int[] ReadIds(IEnumerable<string> pieces) =>
        [.. pieces.Select(static piece => int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : (int?)null).OfType<int>()];
}
