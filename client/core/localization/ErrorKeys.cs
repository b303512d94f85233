namespace Tolvix.Core;

public static class ErrorKeys
{
    /// <summary>
    /// Servers and providers describe failures by a message and a code. The first of them that people can read in their
    /// language counts, or else the first that is not empty.
    /// </summary>
    public static string FirstReadable(params string?[] keys) =>
        Array.Find(keys, static key => !string.IsNullOrEmpty(key) && LocalizationManager.I?.TryGet(key, out _) == true)
        ?? Array.Find(keys, static key => !string.IsNullOrEmpty(key)) ?? LangCode.UNKNOWN_ERROR;
}
