using System.Text.RegularExpressions;

namespace Tolvix.Game;

/// <summary>
/// Takes out of a log entry what would let a reader sign in as somebody. The network classes hide what they know to be
/// secret; this catches what others write.
/// </summary>
static partial class LogSecrets
{
    const string Hidden = "***";

    /// <param name="known">Values that are secret wherever they stand.</param>
    public static string Mask(string text, params ReadOnlySpan<string?> known)
    {
        foreach (var secret in known)
            if (!string.IsNullOrEmpty(secret)) text = text.Replace(secret, Hidden, StringComparison.OrdinalIgnoreCase);
        return Named().Replace(Bearer().Replace(text, "$1" + Hidden), "$1" + Hidden);
    }

    [GeneratedRegex(@"(\bbearer\s+)[\w\-.~+/=]+", RegexOptions.IgnoreCase)]
    private static partial Regex Bearer();

    /// <summary>As JSON, also inside a JSON text, in an address, or after a colon.</summary>
    [GeneratedRegex("""((?:password|passwd|token|secret|device_?id|authorization)\\*["']?\s*[:=]\s*)(?:(\\*["']).*?\2|[^\s,;&"'}\])]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex Named();
}
