namespace Tolvix.Game;

/// <summary>Dresses a figure in pictures that arrived after it: its skins get them in place of what they were made with.</summary>
public sealed class AtlasRegionAttacher : Component
{
    List<SetSkinInfo> setSkins = [];

    /// <summary>Takes effect when the figure is made anew, or with <see cref="Apply"/>.</summary>
    public void SetInfo(IEnumerable<SetSkinInfo> setSkins) => this.setSkins = [.. setSkins];

    /// <param name="graphic">The one on this object, if none is given.</param>
    public void Apply(SkeletonGraphic? graphic = null)
    {
        graphic ??= Get<SkeletonGraphic>();
        if (!Enabled || graphic is not { Data: { } data, Skeleton: { } skeleton }) return;
        foreach (var info in setSkins)
        {
            if (data.FindSkin(info.SkinName) is not { } skin) continue;
            foreach (var ((slot, name), attachment) in skin.Attachments.ToArray())
                if (!AssetSkinProvider.IsRegionExclusive(name) && FindRegion(info, name, attachment) is { } sprite) skin.Set(slot, name, new Attachment(name, sprite));
        }
        // Slots still show what the skin had before.
        if (setSkins.Count > 0) skeleton.SetSkin(skeleton.Skin);
    }

    protected override void OnCreated()
    {
        if (Get<SkeletonGraphic>() is not { } graphic) return;
        graphic.Rebuilt += Apply;
        if (graphic.IsValid) Apply(graphic);
    }

    protected override void OnDestroyed()
    {
        if (Get<SkeletonGraphic>() is { } graphic) graphic.Rebuilt -= Apply;
    }

    /// <summary>Looks in the skin's own pictures first, then in those of the others.</summary>
    Sprite? FindRegion(SetSkinInfo own, string name, Attachment? attachment)
    {
        string[] names = [name, LastPart(name), LastPart(attachment?.Sprite.Name ?? "")];
        foreach (var info in setSkins.Where(info => info != own).Prepend(own))
            foreach (var region in names)
                if (info.Atlas.TryGetValue(region, out var sprite)) return sprite;
        return null;
    }

    /// <summary>Empty for a name without folders.</summary>
    static string LastPart(string path) => path.LastIndexOf('/') is >= 0 and var slash ? path[(slash + 1)..].Split('?')[0] : "";
}

/// <param name="Atlas">Pictures by name.</param>
public sealed record SetSkinInfo(string SkinName, IReadOnlyDictionary<string, Sprite> Atlas);
