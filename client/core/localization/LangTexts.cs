namespace Tolvix.Core;

public static class LangTexts
{
    /// <summary>In the current language; null without a text.</summary>
    public static string? Get(this ILangText? text) => text?.Get(GlobalApp.Resolve<ILocalizationManager>()?.CurrentLanguage ?? Language.English_Us);
}
