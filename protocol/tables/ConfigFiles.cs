using System.Text;

namespace Tolvix.Protocol;

/// <summary>The authored tables, in the form in which they travel: the server sends them, the client starts with them.</summary>
public static class ConfigFiles
{
    /// <summary>An empty table of each kind, in the order in which they are loaded.</summary>
    public static IConfigBase[] NewTables() =>
    [
        new ConfigShop(), new ConfigAds(), new ConfigAvatarFrame(), new ConfigItem(), new ConfigLocalization(), new ConfigSkin(),
        new ConfigCharacterAnim(), new ConfigAudio(), new ConfigConstants(), new ConfigTester(), new ConfigLegendSet(),
        new ConfigCharacterAutoAnim(), new ConfigBotClothes(), new ConfigVip(), new ConfigVipReward(), new ConfigLevel(),
        new ConfigLevelReward(), new ConfigBundle(),
    ];

    /// <summary>The table's text, scrambled if it travels so. Null when nobody has written one.</summary>
    /// <param name="assets">The folder of the authored files.</param>
    public static string? Read(IConfigBase table, string assets)
    {
        var text = table switch
        {
            ConfigLocalization => ReadTexts(Path.Combine(assets, "texts")),
            ConfigBundle => ReadFile(Path.Combine(assets, "tables", $"{table.Name}.json")),
            _ => ReadFile(Path.Combine(assets, "tables", $"{table.Name}.csv")),
        };
        return text != null && table.IsProtected ? ProtectedText.Protect(text) : text;
    }

    /// <summary>One table of all texts: the authored files have a key, English and Vietnamese in each row.</summary>
    static string? ReadTexts(string folder)
    {
        if (!Directory.Exists(folder)) return null;
        var table = new StringBuilder("Id,Flag,ApproveStatus,English,MandarinSimplified,MandarinTraditional,Indonesian,Vietnamese,Thai,Japanese,Korean\n");
        foreach (var file in Directory.EnumerateFiles(folder, "*.csv").Order(StringComparer.Ordinal))
        {
            foreach (var line in ReadFile(file)!.Split('\n').Skip(1))
                if (CSVReader.SplitCsvLine(line) is [var key, var english, var vietnamese, ..])
                    table.Append($"{Cell(key)},,,{Cell(english)},,,,{Cell(vietnamese)}\n");
        }
        return table.ToString();
    }

    // The doubled quotes of a quoted cell are still doubled here.
    static string Cell(string text) => text.AsSpan().ContainsAny(',', '"') ? $"\"{text}\"" : text;

    static string? ReadFile(string path) => File.Exists(path) ? File.ReadAllText(path).ReplaceLineEndings("\n") : null;
}
