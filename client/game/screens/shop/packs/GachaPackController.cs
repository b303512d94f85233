using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>Opens the packs that players buy, before their eyes.</summary>
public sealed class GachaPackController : Component
{
    readonly Dictionary<string, GachaPackAnimation> loadedPacks = [];

    public static GachaPackController? I { get; private set; }

    public List<GachaPackInfo> GachaPacks { get; set; } = [];

    IResourceManager ResourceManager => field ??= GlobalApp.Resolve<IResourceManager>();

    /// <summary>The product's pack that is part of what was bought; of several the one with the most items.</summary>
    public bool TryGetPackInfo(int productId, int[]? itemIds, [NotNullWhen(true)] out GachaPackInfo? info)
    {
        var bought = itemIds?.ToHashSet() ?? [];
        info = bought.Count == 0 ? null : GachaPacks.Where(pack => pack.ProductId == productId && pack.Items.Length > 0 && bought.IsSupersetOf(pack.Items)).MaxBy(static pack => pack.Items.Length);
        return info != null;
    }

    /// <param name="onDone">Hears whether there was anything to see.</param>
    public IEnumerator Play(GachaPackInfo info, Action<bool> onDone)
    {
        if (!loadedPacks.TryGetValue(info.Animation, out var pack))
        {
            yield return ResourceManager.Load(null, info.Animation);
            var template = ResourceManager.Get(info.Animation)?.GetPrefab() ?? AssetPrefabProvider.GetPrefab(info.Animation);
            if (template?.Get<GachaPackAnimation>() == null)
            {
                onDone(false);
                yield break;
            }
            // Another play may have been faster.
            if (!loadedPacks.TryGetValue(info.Animation, out pack)) loadedPacks[info.Animation] = pack = template.Clone(Host).Get<GachaPackAnimation>()!;
        }
        pack.Host.SetActive(true);
        yield return pack.Play(info, onDone);
        if (pack.Exists()) pack.Host.SetActive(false);
    }

    protected override void OnCreated() => I = this;

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }
}

[Authored]
public sealed class GachaPackInfo
{
    /// <summary>Names the pack's looks in its <see cref="Animation"/>.</summary>
    public string uuid = "";

    public string PackName = "";
    public int ProductId;
    public string SetName = "";
    public int[] Items = [];

    /// <summary>The template with a <see cref="GachaPackAnimation"/>.</summary>
    public string Animation = "";
}
