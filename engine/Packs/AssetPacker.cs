using System.IO.Compression;
using System.Security.Cryptography;

namespace Tolvix.Engine;

/// <summary>A pack as a manifest lists it.</summary>
/// <param name="Url">As the manifest's reader finds it: relative to where the manifest was found.</param>
public sealed record AssetPackEntry(string Id, string Checksum, string Path, long Size, string Url);

/// <summary>Writes asset packs.</summary>
public static class AssetPacker
{
    // The same files give the same pack, whenever it is made.
    static readonly DateTimeOffset fileTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The file is named by its content, so an old pack is never taken for a new one.</summary>
    /// <param name="files">By their paths, as below the assets folder. The first template is the pack's main one.</param>
    public static AssetPackEntry Write(string id, IEnumerable<(string Path, byte[] Content)> files, string folder, string url = "")
    {
        var content = new MemoryStream();
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create, true))
            foreach (var (path, bytes) in files)
            {
                var entry = zip.CreateEntry(path);
                entry.LastWriteTime = fileTime;
                using var target = entry.Open();
                target.Write(bytes);
            }
        var checksum = Convert.ToHexStringLower(MD5.HashData(content.ToArray()));
        var name = $"{id}-{checksum[..8]}.pack";
        Directory.CreateDirectory(folder);
        AtomicFile.WriteAllBytes(Path.Combine(folder, name), content.ToArray());
        return new AssetPackEntry(id, checksum, name, content.Length, url + name);
    }
}
