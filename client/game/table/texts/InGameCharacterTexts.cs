/*
 * Shows pooled words and amounts over seats and takes them back when their time is up, when their
 * target is gone or when a caller stops them. Initialize has to run to its end first, since it
 * fills the pools that the plays draw from. A play picks a pool, takes an item from it and hands
 * it to Begin, which records it in the shared effects list. OnUpdate then walks that list to fade,
 * move, sound and end what is shown, while StopAt drops an entry and returns its item to the pool.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>
/// The words and amounts that pop up over the seats. Each play gives a number by which it can be ended before its time;
/// -1 when nothing is shown.
/// </summary>
public sealed class InGameCharacterTexts : UIResolver
{
    const int ReadyWords = 6;
    const int ReadyAmounts = 5;
    const int MadePerFrame = 20;

    readonly Dictionary<VFXAlignment, QuickPool<TextMeshVFXConfig>> tmpPools = [];
    readonly List<EffectSave> effects = [];
    /// <summary>
    /// Runs parallel to SkeletonConfigs: the pool at an index makes copies of the template at that
    /// index, which GetConfigs relies on.
    /// </summary>
    QuickPool<SkeletonVFXConfig>[] pools = [];
    Dictionary<VFXTexts, VFXInfo>? configs;
    /// <summary>
    /// Counts up from 0, so 0 is a valid number and a number isn't given twice by the same
    /// instance.
    /// </summary>
    long idGenerator;

    [UIOutlet("Cache")] public SceneObject Cache { get; set; } = null!;

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>Of several that can show the same words, the first one does.</summary>
    public SkeletonVFXConfig[] SkeletonConfigs { get; set; } = [];

    /// <summary>For languages that have no words of their own.</summary>
    public Language FallbackLanguage { get; set; } = Language.English_Us;

    /// <summary>How the names of a language's words end.</summary>
    public Dictionary<Language, string> Suffixes { get; set; } = [];

    [UIOutlet("Left")] public TextMeshVFXConfig TMPLeftTemplate { get; set; } = null!;

    [UIOutlet("Right")] public TextMeshVFXConfig TMPRightTemplate { get; set; } = null!;

    [UIOutlet("Center")] public TextMeshVFXConfig TMPCenterTemplate { get; set; } = null!;

    public Dictionary<VFXTmpText, Color> TextMeshVFXColors { get; set; } = [];

    /// <summary>Until then every play gives -1.</summary>
    public bool IsIntialized { get; private set; }

    static double Now => World.Current.Time.Now;

    public IEnumerator Initialize()
    {
        if (IsIntialized) yield break;
        pools = [.. SkeletonConfigs.Select(template => new QuickPool<SkeletonVFXConfig>(template, Container, ReadyWords, Cache))];
        foreach (var pool in pools) yield return pool.Initialize(MadePerFrame);
        (VFXAlignment, TextMeshVFXConfig)[] templates =
            [(VFXAlignment.Left, TMPLeftTemplate), (VFXAlignment.Right, TMPRightTemplate), (VFXAlignment.Center, TMPCenterTemplate)];
        foreach (var (alignment, template) in templates) tmpPools[alignment] = new(template, Container, ReadyAmounts, Cache);
        foreach (var pool in tmpPools.Values) yield return pool.Initialize(MadePerFrame);
        // Set last because filling the pools is spread over yields; a play in between would
        // otherwise meet pools that aren't ready, or make GetConfigs keep an incomplete table.
        IsIntialized = true;
    }

    public long PlayEffectAtTarget(bool playSound, EffectHole hole, VFXTexts text, bool autoCollect, float autoCollectDuration, bool follow) =>
        PlayEffectAtTarget(playSound, hole.Hole, text, hole.Offset, autoCollect, autoCollectDuration, follow, hole.Scale);

    /// <param name="autoCollect">Otherwise it stays until it is stopped.</param>
    /// <param name="autoCollectDuration">Seconds; as long as that kind usually stays when not above 0.</param>
    public long PlayEffectAtTarget(bool playSound, SceneObject? target, VFXTexts text, Vector2? offset, bool autoCollect, float autoCollectDuration, bool follow, float scale)
    {
        if (!IsIntialized || !target.Exists() || !GetConfigs().TryGetValue(text, out var info)) return -1;
        var (pool, config) = info;
        var skeleton = pool.ProvideT();
        // With autoCollect, 2 gives two seconds, while 0 or -1 falls back to the config's own
        // duration. Without it the end lies at infinity, whatever autoCollectDuration says.
        var duration = !autoCollect ? float.PositiveInfinity : autoCollectDuration > 0 ? autoCollectDuration : config.GetDuration();
        var effect = Begin(pool, skeleton.Host, target, offset, follow, duration, playSound ? config.SoundName : SoundNames.None, config.PlaySoundAt);
        var graphic = skeleton.Graphic;
        graphic.Initialize();
        // The suffix replaces what follows the last underscore of the authored skin: "win_en" with
        // the suffix "vi" becomes "win_vi". When neither the current nor the fallback language has
        // a suffix, the authored name is used as it is.
        graphic.Skeleton?.SetSkin(GetSkinSuffix(out var suffix) ? $"{config.BaseSkinName}_{suffix}" : config.SkinName);
        if (config.PlayAppearAnimation) Utils.PlayAnimOnceControl(graphic, config.AppearAnimationName, config.IdleAnimationName, config.IdleAnimationLoop);
        else Utils.PlayAnimControl(graphic, config.IdleAnimationName, config.IdleAnimationLoop);
        // Set on every play, because a pooled item may still have the scale of its last use.
        skeleton.Rect.Scale = new Vector2(scale);
        return effect.Id;
    }

    /// <summary>
    /// A kind without an entry in TextMeshVFXColors comes out white.
    /// </summary>
    public long PlayTMPTextAtTarget(EffectHole hole, string text, VFXTmpText vfx, bool autoCollect, float autoCollectDuration, bool follow, SoundNames sound, float playSoundAtTime) =>
        PlayTMPTextAtTarget(hole.Hole, text, TextMeshVFXColors.GetValueOrDefault(vfx, Color.White), hole.Alignment, hole.Offset, autoCollect, autoCollectDuration, follow, sound, playSoundAtTime);

    /// <param name="autoCollectDuration">Must be above 0 when it is to go by itself.</param>
    public long PlayTMPTextAtTarget(SceneObject? target, string text, Color color, VFXAlignment alignment, Vector2? offset, bool autoCollect, float autoCollectDuration, bool follow, SoundNames sound, float playSoundAtTime)
    {
        if (!IsIntialized || !target.Exists() || !tmpPools.TryGetValue(alignment, out var pool)) return -1;
        // An amount has no animation to take a duration from, so a missing one is refused here,
        // before an item is taken from the pool.
        if (autoCollect && autoCollectDuration <= 0)
        {
            GameLogger.I.LogError("InGameCharacterTexts.PlayTMPTextAtTarget: Can not auto collect tmp effect with false duration");
            return -1;
        }
        var item = pool.ProvideT();
        var effect = Begin(pool, item.Host, target, offset, follow, autoCollect ? autoCollectDuration : float.PositiveInfinity, sound, playSoundAtTime);
        item.SetText(text, color);
        if (item.Get<UITransition>() is not { } transition) return effect.Id;
        // Comes after Begin, which has already placed the item, so the transition is given the
        // position over the seat and not where the item was last.
        var own = transition.Overrided ??= new();
        (own.UseOverride, own.Position, own.Scale) = (true, item.Rect.Position, Vector2.One);
        transition.Appear();
        return effect.Id;
    }

    /// <summary>
    /// A number that is unknown, -1 or already ended does nothing, so callers may stop an effect
    /// without checking whether it still runs.
    /// </summary>
    public void StopEffect(long id)
    {
        var index = effects.FindIndex(effect => effect.Id == id);
        if (index >= 0) StopAt(index);
    }

    public void StopAllEffects()
    {
        while (effects.Count > 0) StopAt(effects.Count - 1);
    }

    /// <summary>For those who play the sound without the words.</summary>
    /// <param name="soundDelay">Seconds.</param>
    public bool TryGetSound(VFXTexts vfx, out SoundNames? sound, out float? soundDelay)
    {
        (sound, soundDelay) = (null, null);
        // True means that the words are known, not that they are heard: the sound can still be
        // None and the delay below 0.
        if (!IsIntialized || !GetConfigs().TryGetValue(vfx, out var info)) return false;
        (sound, soundDelay) = (info.Config.SoundName, info.Config.PlaySoundAt);
        return true;
    }

    protected override void OnUpdate()
    {
        // Opacity falls in a straight line over the last Pace.Leave seconds: with a quarter of
        // that time left it is 0.25. Effects that stay until stopped have infinite time left and
        // are not touched.
        foreach (var effect in effects)
            if (effect.AutoCollectAt - Now is > 0 and < Pace.Leave and var left) effect.Look.Opacity = (float)left / Pace.Leave;
        // One end or one sound a frame, so that what comes together doesn't go or sound all at once.
        for (var i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            // The end is checked before the sound, so a sound set for 1.5 seconds isn't heard on
            // an effect that lasts 1. A vanished target ends only effects with a finite end; the
            // others stay in the list until stopped, and are no longer moved.
            if (Now >= effect.AutoCollectAt || effect.AutoCollectAt < double.PositiveInfinity && !effect.Target.Exists())
            {
                StopAt(i);
                return;
            }
            if (effect.Follow && effect.Target.Exists()) effect.Place();
            if (Now < effect.PlaySoundAt) continue;
            // Infinity marks the sound as done, so later frames pass over it.
            effect.PlaySoundAt = double.PositiveInfinity;
            AssetSounds.Play(effect.Sound);
            return;
        }
    }

    /// <param name="duration">Seconds until it goes by itself.</param>
    /// <param name="playSoundAt">Seconds until it is heard; below 0 for never.</param>
    EffectSave Begin(QuickPoolSceneObject pool, SceneObject item, SceneObject target, Vector2? offset, bool follow, float duration, SoundNames sound, float playSoundAt)
    {
        var effect = new EffectSave
        {
            Id = idGenerator++,
            Item = item,
            Look = item.GetOrAdd<CanvasGroup>(),
            Pool = pool,
            Target = target,
            Follow = follow,
            Offset = offset ?? Vector2.Zero,
            AutoCollectAt = Now + duration,
            Sound = sound,
            PlaySoundAt = sound != SoundNames.None && playSoundAt >= 0 ? Now + playSoundAt : double.PositiveInfinity,
        };
        effects.Add(effect);
        // The item may have been faded out in its last use, so it has to be made opaque again.
        effect.Look.Opacity = 1;
        effect.Place();
        return effect;
    }

    /// <summary>
    /// Later entries move down by one, so an index held from before no longer fits; callers either
    /// leave their loop or go from the end.
    /// </summary>
    void StopAt(int index)
    {
        var effect = effects[index];
        effects.RemoveAt(index);
        effect.Pool.Collect(effect.Item);
    }

    /// <summary>
    /// Tries the current language, then FallbackLanguage; a failed first lookup leaves null, which
    /// the second overwrites.
    /// </summary>
    bool GetSkinSuffix([NotNullWhen(true)] out string? suffix)
    {
        suffix = null;
        return GlobalApp.Resolve<ILocalizationManager>() is { } texts && Suffixes.TryGetValue(texts.CurrentLanguage, out suffix)
            || Suffixes.TryGetValue(FallbackLanguage, out suffix);
    }

    /// <summary>
    /// Built at first use and kept, so it must not be called before the pools exist; callers check
    /// IsIntialized first. Asking the templates for their configs also works out the animation
    /// durations that GetDuration falls back on.
    /// </summary>
    Dictionary<VFXTexts, VFXInfo> GetConfigs()
    {
        if (configs != null) return configs;
        configs = [];
        foreach (var vfx in Enum.GetValues<VFXTexts>())
            for (var i = 0; i < pools.Length && !configs.ContainsKey(vfx); i++)
                if (SkeletonConfigs[i].TryGetConfig(vfx, out var config)) configs[vfx] = new(pools[i], config);
        return configs;
    }

    readonly record struct VFXInfo(QuickPool<SkeletonVFXConfig> Pool, EffectConfig Config);

    /// <summary>Something that is shown. What it doesn't do by itself it does at infinity.</summary>
    sealed class EffectSave
    {
        public required long Id { get; init; }
        public required SceneObject Item { get; init; }
        public required CanvasGroup Look { get; init; }
        public required QuickPoolSceneObject Pool { get; init; }
        public required SceneObject Target { get; init; }
        public required bool Follow { get; init; }
        public required Vector2 Offset { get; init; }
        public required double AutoCollectAt { get; init; }
        public required SoundNames Sound { get; init; }
        /// <summary>
        /// The only value that changes after the start; OnUpdate moves it to infinity once the
        /// sound has played.
        /// </summary>
        public required double PlaySoundAt { get; set; }

        /// <summary>
        /// Reads the target's position, so the target must still exist when this is called.
        /// </summary>
        public void Place() => Item.Rect.Position = Target.Rect.Position + Offset;
    }
}
