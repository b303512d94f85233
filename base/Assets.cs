/*
 * Finds the assets folder on the first read of Root and keeps it for later paths; a Root set
 * beforehand makes the search unnecessary.
 */
namespace Tolvix.Base;

/// <summary>Where the authored files are: beside the program, or above it in a checkout.</summary>
public static class Assets
{
    static string? root;

    public static string Root
    {
        get => root ??= Find();
        set => root = value;
    }

    public static string PathOf(string relative) => Path.Combine(Root, relative);

    static string Find()
    {
        // Trimmed, because GetDirectoryName would only strip a trailing separator and the same
        // folder would be searched twice.
        for (var folder = AppContext.BaseDirectory.TrimEnd(Path.DirectorySeparatorChar); folder != null; folder = Path.GetDirectoryName(folder))
        {
            var assets = Path.Combine(folder, "assets");
            if (Directory.Exists(assets)) return assets;
        }
        Log.Error($"There is no folder assets beside or above {AppContext.BaseDirectory}");
        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
