/*
 * Writes the manifest of a folder's asset packs as JSON, then deletes the .pack files it does not
 * list.
 */
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>Lists the asset packs that lie beside it.</summary>
public static class BundleManifestFile
{
    /// <summary>Packs of earlier manifests go.</summary>
    public static void Write(IReadOnlyList<AssetPackEntry> packs, string folder)
    {
        // Depends on the checksums and their order, not on ids or paths.
        var hash = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(string.Concat(packs.Select(static pack => pack.Checksum)))));
        var manifest = new { Version = "1", Scenes = Array.Empty<AssetPackEntry>(), Prefabs = packs, Platform = "PC", HashVersion = hash };
        // Written before the deletion: a stop in between leaves surplus files, not a manifest
        // whose packs are gone.
        AtomicFile.WriteAllText(ConfigBundle.PathIn(folder), JsonConvert.SerializeObject(manifest, Formatting.Indented));
        var current = packs.Select(static pack => pack.Path).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(folder, "*.pack"))
            if (!current.Contains(Path.GetFileName(file))) File.Delete(file);
    }
}
