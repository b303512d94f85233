namespace Vostrel.Core;

/// <summary>The folders of the open profile. Whoever uses one creates it.</summary>
public static class CorePaths
{
    public static string Cache => Path.Combine(Preferences.Folder, "Tolvirk_Cache");

    /// <summary>Files that were downloaded or made from downloads.</summary>
    public static string FileService => Path.Combine(Cache, "FileService");

    public static string LocalDatabase => Path.Combine(Cache, "LocalDatabase");

    public static string Localization => Path.Combine(Cache, "Localization");
}
