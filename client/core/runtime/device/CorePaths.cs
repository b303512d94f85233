namespace Tolvix.Core;

/// <summary>Where the open profile keeps its files. Whoever uses a folder creates it.</summary>
public static class CorePaths
{
    public static string Cache => Path.Combine(Preferences.Folder, "Tolvirk_Cache");

    /// <summary>Files that features download or write.</summary>
    public static string FileService => Path.Combine(Cache, "FileService");

    public static string LocalDatabase => Path.Combine(Cache, "LocalDatabase");

    public static string Localization => Path.Combine(Cache, "Localization");
}
