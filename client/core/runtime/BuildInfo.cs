using System.Globalization;

namespace Tolvix.Core;

/// <summary>What identifies this build.</summary>
public static class BuildInfo
{
    public const string Version = "1.0.21";
    public const int BuildNumber = 8153;
    public const string Mode = "Pro";

    /// <summary>With the build number: what people see, and the server at the start.</summary>
    public static string FullVersion => $"{Version}.{BuildNumber}";

    /// <summary>The commit that the build was made from; written by the build.</summary>
    public static string GitHash { get; } =
        typeof(BuildInfo).Assembly.GetCustomAttributes(typeof(System.Reflection.AssemblyInformationalVersionAttribute), false)
            is [System.Reflection.AssemblyInformationalVersionAttribute { InformationalVersion: var text }] && text.Split('+') is [_, { Length: >= 10 } hash]
            ? hash[..10]
            : "";

    /// <summary>Reads the first three numbers of a version; those behind one that can't be read stay 0.</summary>
    public static bool TryGetVersion(string? version, out int major, out int minor, out int buildNumber)
    {
        major = minor = buildNumber = 0;
        return version?.Split('.') is [var first, var second, var third, ..]
            && int.TryParse(first, NumberStyles.Integer, CultureInfo.InvariantCulture, out major)
            && int.TryParse(second, NumberStyles.Integer, CultureInfo.InvariantCulture, out minor)
            && int.TryParse(third, NumberStyles.Integer, CultureInfo.InvariantCulture, out buildNumber);
    }
}
