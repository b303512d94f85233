namespace Tolvix.Game;

/// <summary>Shows a skeleton by name, which is only loaded when this is.</summary>
public sealed class SkeletonPlaceholder : Component
{
    long counter;

    /// <summary>The one that is shown has its skin and animation.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Without one, the graphic on the same object.</summary>
    public SkeletonGraphic? Graphic { get; set; }

    public string SkeletonName { get; set; } = "";

    public bool AutoLoad { get; set; } = true;

    public string SkinName { get; set; } = "";

    public string AnimName { get; set; } = "";

    public bool Loop { get; set; }

    /// <summary>Of several loads at once, the last one counts.</summary>
    public async Task Load()
    {
        var target = Graphic ??= Get<SkeletonGraphic>();
        if (!target.Exists() || SkeletonName == "" || AssetBins.I is not { } animations) return;
        var load = ++counter;
        if (await animations.GetAsync(SkeletonName) is not { rtData: { } data } || load != counter || !target.Exists()) return;
        (target.Data, target.InitialSkin) = (data, "default");
        target.Initialize(true);
        if (!target.IsValid) return;
        if (SkinName != "") target.Skeleton!.SetSkin(SkinName);
        if (AnimName != "") Utils.PlayAnimControl(target, AnimName, Loop, true, true);
        IsLoaded = true;
    }

    public Task LoadCustom(string skeletonName, string skinName, string animName, bool loop)
    {
        (SkeletonName, SkinName, AnimName, Loop) = (skeletonName, skinName, animName, loop);
        return Load();
    }

    protected override void OnStarted()
    {
        if (AutoLoad) Load().Forget();
    }
}
