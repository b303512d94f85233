using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Core;

public static class OutfitDressing
{
    /// <summary>Shows a character in these skins.</summary>
    /// <param name="error">Why it stays as it was.</param>
    /// <param name="checkConstraints">Whether it must be a complete outfit; otherwise whatever is known of it is put on.</param>
    public static bool ApplySkinToSkeleton(this ConfigSkin skins, [NotNullWhen(true)] SkeletonGraphic? anim, SkeletonData? data, int[]? setIds, out string? error, bool checkConstraints = true)
    {
        error = !anim.Exists() ? "The Skeleton is null." : data == null ? "The SkeletonData is null." : null;
        ConfigSkinRecord[]? records = null;
        if (error != null || checkConstraints && !skins.IsSkinSetValid(setIds, out records, out error)) return false;
        records ??= [.. (setIds ?? []).Select(id => skins.Map.TryGet(id, out var record) ? record : null).OfType<ConfigSkinRecord>()];

        anim!.Data = data;
        anim.StartingAnimation = nameof(CharacterAnimType.Idle);
        anim.StartingLoop = true;
        anim.Initialize(overwrite: true);
        // Each outfit begins elsewhere and has a pace of its own, or a whole table would breathe and sigh as one.
        var character = records.Sum(static record => record.Id % 97) % 64;
        anim.Player!.Advance(character * 0.1f);
        anim.TimeScale = 0.88f + character * 0.004f;

        var outfit = new Skin("char-mix-skin");
        foreach (var record in records)
            if (data!.FindSkin(record.SpineSkin) is { } skin) outfit.Add(skin);
        anim.Skeleton!.SetSkin(outfit);
        foreach (var slot in skins.HiddenHair(records))
            if (anim.Skeleton.FindSlot(slot) is { } hidden) hidden.Attachment = null;
        return true;
    }
}
