/*
 * Builds the asset packs and the manifest that lists them. Write goes through templates, sounds
 * and skeletons in turn; its local Add writes each pack at once and collects the entry. While the
 * skeletons are packed, a new AssetBins template is put together that maps each animation's key to
 * its pack, and it is packed last.
 */
using System.Text;

namespace Tolvix.Game;

/// <summary>Puts the program's own resources into asset packs: every template, sound and animation becomes one.</summary>
public static class GamePacks
{
    const string AnimationPrefix = "tolbin_a_";

    static readonly Checksum checksum = new();

    /// <param name="url">Where the packs will be found, as seen from the manifest.</param>
    /// <returns>How many there are.</returns>
    public static int Write(string folder, string url)
    {
        var packs = new List<AssetPackEntry>();
        foreach (var file in Directory.EnumerateFiles(Assets.PathOf("templates"), "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            // The AssetBins template on disk is passed over because a generated one takes its id
            // below.
            if (name != nameof(AssetBins) && !file.Contains($"{Path.DirectorySeparatorChar}gallery{Path.DirectorySeparatorChar}")) Add(name, ($"templates/{name}.xml", File.ReadAllBytes(file)));
        }
        foreach (var sound in AudioClip.Names) Add($"SOUND_{sound}", ($"sounds/{sound}.txt", Encoding.UTF8.GetBytes(AudioClip.RecipeOf(sound))));

        var bins = new StringBuilder("<AssetBins><Map member=\"map\">\n");
        foreach (var file in Directory.EnumerateFiles(Assets.PathOf("skeletons"), "*.json").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            // AssetBins hashes the name in the same way and also tries the key with "a_" before
            // it, so key and prefix must stay in step with its KeyOf.
            var key = checksum.HashMd5String(name);
            Add(AnimationPrefix + key, [($"skeletons/{name}.json", File.ReadAllBytes(file)), .. DrawingsOf(name)]);
            bins.Append($"<Item key=\"a_{key}\" resource=\"{AnimationPrefix}{key}\"/>\n");
        }
        Add(nameof(AssetBins), ($"templates/{nameof(AssetBins)}.xml", Encoding.UTF8.GetBytes($"{bins}</Map></AssetBins>")));
        BundleManifestFile.Write(packs, folder);
        return packs.Count;

        void Add(string id, params IEnumerable<(string, byte[])> files) => packs.Add(AssetPacker.Write(id, files, folder, url));
    }

    /// <summary>
    /// Drops what follows "?" in a sprite's name, so variants of one drawing are packed once:
    /// "cards/face?value=5" gives "art/cards/face.svg". Names without such a file are left out.
    /// </summary>
    static IEnumerable<(string, byte[])> DrawingsOf(string skeleton) =>
        from drawing in SkeletonData.Get(skeleton)!.Skins.SelectMany(static skin => skin.Attachments.Values).OfType<Attachment>().Select(static shown => $"art/{shown.SpriteName.Split('?')[0]}.svg").Distinct().Order(StringComparer.Ordinal)
        where File.Exists(Assets.PathOf(drawing))
        select (drawing, File.ReadAllBytes(Assets.PathOf(drawing)));
}
