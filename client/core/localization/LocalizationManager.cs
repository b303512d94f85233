/*
 * Answers keys from one dictionary, which a coroutine fills with the package that
 * ILocalizationConfigProvider delivers. A switch of language takes two steps: setting
 * CurrentLanguage only notes the wish, and ApplyChanged loads the package, then makes the language
 * current, stores it and raises OnLanguageChanged. RestoreLastSetting instead makes the stored
 * language current at once, before its texts arrive, and raises no event. Other components reach
 * the manager through the static I.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// The texts of the chosen language. What a newer package lacks keeps its old text, and a missing text shows its key.
/// </summary>
public sealed class LocalizationManager : Component, ILocalizationManager
{
    readonly Dictionary<string, string?> texts = [];
    Language currentLanguage = Language.None;
    Language changeToLanguage = Language.None;
    bool isProcessing;

    public event Action<Language>? OnLanguageChanged;

    public static ILocalizationManager? I { get; private set; }

    public Language CurrentLanguage { get => currentLanguage; set => changeToLanguage = value; }

    static LongProperty StoredLanguage => GlobalApp.Resolve<ILocalBaseStore>().CurrentLanguage;

    public Language GetDefaultLanguage() =>
        GlobalApp.Resolve<ISystemInfo>().GetSystemLanguage() == "vi" ? Language.Vietnamese : Language.English_Us;

    public AsyncAction RestoreLastSetting()
    {
        var language = (Language)StoredLanguage.Value;
        // A stored number that names no language is replaced by the device's default, which is
        // stored in turn.
        if (language == Language.None || !Enum.IsDefined(language))
        {
            language = GetDefaultLanguage();
            StoredLanguage.Value = (long)language;
        }
        currentLanguage = changeToLanguage = language;
        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Load(language, result, null));
        return result;
    }

    public AsyncAction ApplyChanged(bool force = false)
    {
        var language = changeToLanguage;
        if (!force && language == currentLanguage) return AsyncAction.FromResult(true);
        if (isProcessing)
        {
            Log.Error("Current busy, changing!");
            return AsyncAction.FromResult(false);
        }
        isProcessing = true;
        // The callback runs when Load completes the result, which opens the way for the next
        // change.
        var result = new AsyncAction(_ => isProcessing = false);
        GlobalCoroutine.I.StartCoroutine(Load(language, result, () =>
        {
            currentLanguage = language;
            StoredLanguage.Value = (long)language;
            OnLanguageChanged?.Invoke(language);
        }));
        return result;
    }

    public string Get(string key, params object?[] parameters)
    {
        TryGet(key, out var text, parameters);
        return text;
    }

    public bool TryGet(string key, out string text, params object?[] parameters)
    {
        text = key;
        if (string.IsNullOrEmpty(key)) return false;
        var isKnown = texts.TryGetValue(key, out var format);
        // A known key whose text is null shows the key as well, yet still returns true.
        format ??= key;
        try
        {
            text = string.Format(format, parameters);
        }
        catch (FormatException)
        {
            // With too few parameters the text stays readable: "{0} of {1}" with only 5 becomes
            // "{0} of {1}_5".
            text = string.Concat([format, .. parameters.Select(static parameter => $"_{parameter}")]);
        }
        return isKnown;
    }

    protected override void OnCreated() => I = this;

    protected override void OnDestroyed()
    {
        // A manager created later may already have taken I, and must keep it.
        if (I == this) I = null;
    }

    IEnumerator Load(Language language, AsyncAction result, Action? onLoaded)
    {
        var download = GlobalApp.Resolve<ILocalizationConfigProvider>().DownloadLanguagePackage(language);
        yield return download;
        if (download.Result is { } package)
        {
            // Backwards, so that of two texts with one key the first wins.
            foreach (var entry in package.Reverse()) texts[entry.Key] = entry.Text;
            // Called after the texts are in, so that listeners to the event read the new language.
            // Without a package the old language stays.
            onLoaded?.Invoke();
        }
        result.Invoke(true);
    }
}
