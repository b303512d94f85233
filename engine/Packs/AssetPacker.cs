using System.IO.Compression;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Tolvix.Engine;

/// <summary>A pack as its manifest lists it.</summary>
public sealed record AssetPackEntry(string Id, string Checksum, string Path, long Size, string Url);

/// <summary>
/// Writes asset packs and the manifest that lists them. What goes into which pack stands in "packs.json" of the assets
/// folder: kinds ("Prefabs", "Scenes"), ids, and for each the files, with * for any part of a name. A pack's first
/// template is its main one.
/// </summary>
public static class AssetPacker
{
    // The same files give the same pack, whenever it is made.
    static readonly DateTimeOffset fileTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Packs are named by their content, so an old one is never taken for a new one.</summary>
    public static void WriteAll(string assets, string folder, string url)
    {
        Directory.CreateDirectory(folder);
        var kinds = JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, string[]>>>(File.ReadAllText(Path.Combine(assets, "packs.json"))) ?? [];
        var manifest = new SortedDictionary<string, object>(StringComparer.Ordinal) { ["Version"] = "1", ["Platform"] = "PC", ["Scenes"] = Array.Empty<object>(), ["Prefabs"] = Array.Empty<object>() };
        var checksums = "";
        foreach (var (kind, packs) in kinds)
        {
            var entries = packs.Select(pack => Write(assets, pack.Key, pack.Value, folder, url)).ToArray();
            manifest[kind] = entries;
            checksums += string.Concat(entries.Select(entry => entry.Checksum));
        }
        manifest["HashVersion"] = Convert.ToHexStringLower(MD5.HashData(System.Text.Encoding.UTF8.GetBytes(checksums)));
        AtomicFile.WriteAllText(Path.Combine(folder, "ConfigBundle.json"), JsonConvert.SerializeObject(manifest, Formatting.Indented));
    }

    public static AssetPackEntry Write(string assets, string id, IEnumerable<string> files, string folder, string url = "")
    {
        var content = new MemoryStream();
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create, true))
            foreach (var file in files.SelectMany(pattern => Find(assets, pattern, id)).Distinct())
            {
                var entry = zip.CreateEntry(file);
                entry.LastWriteTime = fileTime;
                using var target = entry.Open();
                using var source = File.OpenRead(Path.Combine(assets, file));
                source.CopyTo(target);
            }
        var bytes = content.ToArray();
        var checksum = Convert.ToHexStringLower(MD5.HashData(bytes));
        var name = $"{id}-{checksum[..8]}.pack";
        AtomicFile.WriteAllBytes(Path.Combine(folder, name), bytes);
        return new AssetPackEntry(id, checksum, name, bytes.Length, url + name);
    }

    static IEnumerable<string> Find(string assets, string pattern, string id)
    {
        var folder = Path.GetDirectoryName(pattern)!;
        var found = Directory.Exists(Path.Combine(assets, folder)) ? Directory.GetFiles(Path.Combine(assets, folder), Path.GetFileName(pattern)).Order(StringComparer.Ordinal).ToArray() : [];
        if (found.Length == 0) throw new FileNotFoundException($"packs.json: {id} asks for {pattern}, and there is no such file");
        return found.Select(file => $"{folder.Replace('\\', '/')}/{Path.GetFileName(file)}");
    }
}
