/*
 * Parses the outfit table into two arrays for each outfit id: the pieces from eggs, and the
 * ordinary pieces followed by those from eggs. Both look-ups go through Sets, which parses all
 * records at first use and answers from the cache until DropLookups clears it. The arrays are
 * handed out as they are, so callers share them and must not write to them.
 */
namespace Tolvix.Protocol;

/// <summary>The outfits whose pieces come out of eggs.</summary>
public sealed class ConfigLegendSet() : CsvConfigBase<ConfigLegendSetRecord>(headerRowCount: 2, requiredColumn: 0, isProtected: true)
{
    OrderedDictionary<int, (int[] Legend, int[] Full)>? cache;

    OrderedDictionary<int, (int[] Legend, int[] Full)> Sets
    {
        get
        {
            if (cache != null) return cache;
            cache = [];
            foreach (var record in Records)
            {
                var legend = record.Skins.SplitNumbers<int>();
                // Of several records with an id the first counts.
                cache.TryAdd(record.Id, (legend, [.. record.SkinsNormal.SplitNumbers<int>(), .. legend]));
            }
            return cache;
        }
    }

    /// <param name="legendSet">The pieces from eggs.</param>
    /// <param name="fullSet">With the ordinary pieces that complete the outfit.</param>
    public bool GetLegendSets(int id, out int[]? legendSet, out int[]? fullSet)
    {
        // For an unknown id the set is a pair of nulls, so both arrays come out null.
        var isFound = Sets.TryGetValue(id, out var set);
        (legendSet, fullSet) = set;
        return isFound;
    }

    public int[][] GetAllLegendSets() => [.. Sets.Values.Select(static set => set.Legend)];

    protected override void DropLookups() => cache = null;
}

public sealed class ConfigLegendSetRecord : CsvConfigRow
{
    [Column(0)] public int Id;
    [Column(1)] public string RefName = "";
    [Column(2)] public string Skins = "";
    [Column(3)] public string SkinsNormal = "";
    [Column(4)] public ShopTag Tag;
    /// <summary>The item that stands for the set.</summary>
    [Column(5)] public int VisualAvatar;
}
