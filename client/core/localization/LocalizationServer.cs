/*
 * Turns the rows of a localization table into pairs of key and text for one language.
 * DownloadLanguagePackage and GetMinimalLanguagePackage differ only in the table they choose;
 * PackageOf filters its rows and TextOf picks the column. The action it returns is already
 * complete.
 */
namespace Tolvix.Core;

/// <summary>Takes the texts from the configuration; until that is there, from the program's own files.</summary>
public sealed class LocalizationServer : ILocalizationConfigProvider
{
    IConfigAll Configs => field ??= GlobalApp.Resolve<IConfigAll>();

    public AsyncAction<ILocalizationText[]> DownloadLanguagePackage(Language language)
    {
        var table = Configs.ConfigLocalization;
        var package = table is { IsReady: true, Records.Length: > 0 } ? PackageOf(table, language) : GetMinimalLanguagePackage(language);
        return AsyncAction<ILocalizationText[]>.FromResult(true, package, "OK");
    }

    public ILocalizationText[] GetMinimalLanguagePackage(Language language) => PackageOf(Configs.GetMinimalLocalizationConfig(), language);

    /// <summary>
    /// Rows without an Id or flagged "ignore" drop out. The rest keep the table's order, which
    /// decides between rows with the same Id.
    /// </summary>
    static ILocalizationText[] PackageOf(ConfigLocalization table, Language language) =>
        [.. table.Records.Where(static record => record.Id != "" && record.Flag != "ignore").Select(record => new CsvLocalizeText(record.Id, TextOf(record, language)))];

    /// <summary>
    /// A language without a case here, Language.None included, reads the English column.
    /// </summary>
    static string TextOf(ConfigLocalizationRecord record, Language language) => language switch
    {
        Language.Mandarin_Simplified => record.MandarinSimplified,
        Language.Mandarin_Traditional => record.MandarinTraditional,
        Language.Indonesian_Bahasa => record.Indonesian,
        Language.Vietnamese => record.Vietnamese,
        Language.Thai => record.Thai,
        Language.Japanese => record.Japanese,
        Language.Korean => record.Korean,
        _ => record.English,
    };

    sealed record CsvLocalizeText(string Key, string? Text) : ILocalizationText;
}
