using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>The words that a skeleton can show over a seat, and how.</summary>
public sealed class SkeletonVFXConfig : Component
{
    Dictionary<VFXTexts, EffectConfig>? supportedLst;

    public SkeletonGraphic Graphic => field ??= Get<SkeletonGraphic>()!;

    public EffectConfig[] Configs { get; set; } = [];

    public bool TryGetConfig(VFXTexts vfx, [NotNullWhen(true)] out EffectConfig? config) => Supported().TryGetValue(vfx, out config);

    public bool IsSupported(VFXTexts vfx) => Supported().ContainsKey(vfx);

    /// <summary>Seconds; 0 for a kind that it doesn't know.</summary>
    public float GetDuration(VFXTexts e) => TryGetConfig(e, out var config) ? config.GetDuration() : 0;

    Dictionary<VFXTexts, EffectConfig> Supported()
    {
        if (supportedLst != null) return supportedLst;
        supportedLst = [];
        foreach (var config in Configs)
        {
            if (!supportedLst.TryAdd(config.Vfx, config))
            {
                GameLogger.I.LogError($"SkeletonVFXConfig: {Host.Name} contains duplicate vfx config: {config.Vfx}");
                continue;
            }
            var appear = config.PlayAppearAnimation ? Graphic.DurationOf(config.AppearAnimationName) : 0;
            config.AnimDuration = Math.Max(0, appear) + Math.Max(0, Graphic.DurationOf(config.IdleAnimationName));
        }
        return supportedLst;
    }
}

/// <summary>How one kind of words is shown.</summary>
[Authored]
public sealed class EffectConfig
{
    public VFXTexts Vfx { get; set; }

    /// <summary>What it says, with the language after the last underscore.</summary>
    public string SkinName { get; set; } = "";

    public string AppearAnimationName { get; set; } = "appear";

    public string IdleAnimationName { get; set; } = "idle";

    public bool IdleAnimationLoop { get; set; } = true;

    public bool PlayAppearAnimation { get; set; } = true;

    /// <summary>Seconds, when above 0; otherwise it lasts as long as its animations.</summary>
    public float OverridedDuration { get; set; } = -1;

    public SoundNames SoundName { get; set; }

    /// <summary>Seconds after the begin; below 0 for never.</summary>
    public float PlaySoundAt { get; set; } = -1;

    [NotAuthored]
    public float AnimDuration { get; internal set; }

    public string BaseSkinName => SkinName.LastIndexOf('_') is >= 0 and var end ? SkinName[..end] : SkinName;

    public float GetDuration() => OverridedDuration > 0 ? OverridedDuration : AnimDuration;
}
