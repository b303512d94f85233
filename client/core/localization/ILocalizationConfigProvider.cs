namespace Tolvix.Core;

public interface ILocalizationText
{
    string Key { get; }

    string? Text { get; }
}

/// <summary>Where the texts of a language come from.</summary>
public interface ILocalizationConfigProvider
{
    AsyncAction<ILocalizationText[]> DownloadLanguagePackage(Language language);

    /// <summary>The texts that came with the program.</summary>
    ILocalizationText[] GetMinimalLanguagePackage(Language language);
}
