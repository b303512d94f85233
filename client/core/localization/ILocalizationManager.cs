namespace Tolvix.Core;

/// <summary>The texts that people see, by key, in the language they chose.</summary>
public interface ILocalizationManager
{
    event Action<Language>? OnLanguageChanged;

    /// <summary>A new language counts from the next <see cref="ApplyChanged"/> on.</summary>
    Language CurrentLanguage { get; set; }

    AsyncAction RestoreLastSetting();
    AsyncAction ApplyChanged(bool force);

    /// <summary>What the device's own language suggests.</summary>
    Language GetDefaultLanguage();

    /// <summary>The text with its numbered places filled; the key itself when there is none.</summary>
    string Get(string key, params object?[] parameters);

    /// <summary>Like <see cref="Get"/>; false for an unknown key.</summary>
    bool TryGet(string key, out string text, params object?[] parameters);
}
