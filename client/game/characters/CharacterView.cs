using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// A player's character in its clothes, with what floats behind it and what it appears with. It can hide the pieces that
/// only active VIPs may show.
/// </summary>
public sealed class CharacterView : UIResolver
{
    bool isStarted;
    long fCount;
    long bCount;
    long dressings;
    long shownDressing;

    [UIOutlet("Character")] public SkeletonGraphic Graphic { get; set; } = null!;

    [UIOutlet("Foreground", true)] public SkeletonGraphic? ForegroundFx { get; set; }

    [UIOutlet("Background", true)] public SkeletonGraphic? BackgroundFx { get; set; }

    /// <summary>Dresses itself as soon as it starts.</summary>
    public bool ApplySkinOnStart { get; set; }

    /// <summary>What the player wears, with the pieces that are not shown.</summary>
    public int[] CurrentSet { get; set; } = [];

    /// <summary>Whether only complete outfits are put on.</summary>
    public bool CheckConstraints { get; set; } = true;

    /// <summary>Whether <see cref="IsVip"/> decides about VIP pieces; otherwise all show.</summary>
    public bool CheckVip { get; set; }

    public bool IsVip { get; set; }

    /// <summary>Whether something floats behind the character.</summary>
    public bool BackgroundReady { get; private set; }

    /// <summary>Whether it wears what it was last told to.</summary>
    public bool IsDressed => dressings > 0 && shownDressing == dressings;

    CanvasGroup Figure => field ??= Graphic.Host.GetOrAdd<CanvasGroup>();

    ISkinManager SkinManager => field ??= GlobalApp.Resolve<ISkinManager>();

    IConfigAll ConfigAll => field ??= GlobalApp.Resolve<IConfigAll>();

    /// <summary>Only before the view has started.</summary>
    public void Construct(bool applySkinOnStart, int[] set, bool checkConstraints)
    {
        if (!isStarted) (ApplySkinOnStart, CurrentSet, CheckConstraints) = (applySkinOnStart, set, checkConstraints);
    }

    public int[] GetCurrentSet() => [.. CurrentSet];

    public int[] GetDefaultSet() => SkinManager.GetDefaultSet();

    public int[] GetDefaultSetWithClothes() => SkinManager.GetDefaultSetWithClothes();

    /// <summary>What an animation is called in the skeleton.</summary>
    public string GetAnim(CharacterAnimType type) => ConfigAll.ConfigCharacterAnim.GetAnim(type);

    /// <param name="avatar">Does the same, if it can.</param>
    public void PlayAnim(CharacterAnimType type, bool loop, AvatarBaseController? avatar = null)
    {
        ConfigAll.ConfigCharacterAnim.PlayAnim(Graphic, type, loop);
        avatar?.PlayAnim(type);
    }

    /// <summary>Plays one animation to its end and then another.</summary>
    /// <inheritdoc cref="PlayAnim(CharacterAnimType, bool, AvatarBaseController?)"/>
    public bool PlayAnim(CharacterAnimType type, CharacterAnimType animAfter, bool isAnimAfterLoop, AvatarBaseController? avatar = null)
    {
        avatar?.PlayAnim(type);
        return ConfigAll.ConfigCharacterAnim.PlayAnim(Graphic, type, animAfter, isAnimAfterLoop);
    }

    public bool IsPlaying(params CharacterAnimType[] types) => Graphic.Player?.Current is { } current && types.Any(type => GetAnim(type) == current.Name);

    /// <param name="silent">Says nothing about a failure.</param>
    /// <param name="fallbackDefault">Puts on what everybody has when the outfit can't be shown.</param>
    public AsyncAction SetSkinAsync(int[]? set, bool silent, bool fallbackDefault, IProgressReporter? reporter = null) => set is { Length: > 0 }
        ? ActionRoutine.Start(result => Dress(set, silent, fallbackDefault, reporter, result))
        : AsyncAction.FromResult(false, message: "set id null or empty", codeStr: "CHARACTER_VIEW_SET_IS_REQUIRED");

    /// <summary>Puts on what is loaded already.</summary>
    public SyncAction SetSkinSync(int[]? set)
    {
        if (set is not { Length: > 0 }) return SyncAction.FromResult(false, "set id null or empty");
        CurrentSet = set;
        // What is still being loaded is older.
        shownDressing = ++dressings;
        Figure.Opacity = 1;
        return SkinManager.ShowSkin(Graphic.Host, WithoutVip(set), CheckConstraints);
    }

    public void PlayBackgroundFX(int skinId)
    {
        if (!BackgroundFx.Exists()) return;
        var request = ++bCount;
        if (!ConfigAll.ConfigSkin.Map.TryGet(skinId, out var skin)) return;
        AssetCharacterBackgrounds.I?.Get(skin.SpineSkin, data =>
        {
            if (data == null || !this.Exists() || request != bCount) return;
            Show(BackgroundFx, data, skin.SpineSkin);
            BackgroundReady = true;
            BackgroundFx.Play(GetAnim(CharacterAnimType.Idle), true, true, true);
        });
    }

    /// <summary>Plays what the character appears with, once.</summary>
    public void PlayForegroundAppearFX(int skinId)
    {
        if (!ForegroundFx.Exists()) return;
        var request = ++fCount;
        if (!ConfigAll.ConfigSkin.Map.TryGet(skinId, out var skin)) return;
        AssetCharacterForegrounds.I?.Get(skin.SpineSkin, data =>
        {
            if (data == null || !this.Exists() || request != fCount) return;
            Show(ForegroundFx, data, skin.SpineSkin);
            ForegroundFx.PlayOnce("AppearFx", done: () => { if (request == fCount) ForegroundFx.Host.SetActive(false); }, clear: true, toSetupPose: true);
        });
    }

    public void PlayForegroundAppearFX(int[]? skinSet)
    {
        if (FindPiece(skinSet, SkinType.Appear) is { } skin) PlayForegroundAppearFX(skin);
    }

    protected override void OnStarted()
    {
        isStarted = true;
        if (!ApplySkinOnStart) return;
        if (CurrentSet.Length > 0) SetSkinAsync(CurrentSet, true, true);
        else SetSkinAsync(GetDefaultSet(), true, false);
    }

    static void Show(SkeletonGraphic graphic, SkeletonData data, string skin)
    {
        (graphic.Data, graphic.InitialSkin) = (data, skin);
        graphic.Initialize(true);
        graphic.Host.SetActive(true);
    }

    static int? FindPiece(int[]? set, SkinType slot) =>
        set?.Where(id => Utils.ExtractSkinId(id, out var type, out _) && type == slot).Select(static id => (int?)id).FirstOrDefault();

    int[] WithoutVip(int[] set) => CheckVip && !IsVip && VIPData.I is { } vip ? [.. set.Where(id => !vip.IsVIPSkin(id))] : set;

    IEnumerator Dress(int[] set, bool silent, bool fallbackDefault, IProgressReporter? reporter, AsyncAction result)
    {
        var request = ++dressings;
        // Nobody is seen before there is anything on.
        if (shownDressing == 0) Figure.Opacity = 0;
        BackgroundReady = false;
        bCount++;
        if (BackgroundFx.Exists()) BackgroundFx.Host.SetActive(false);
        CurrentSet = set;
        var shown = WithoutVip(set);
        var dressing = SkinManager.ShowSkinAsync(Graphic.Host, shown, reporter, CheckConstraints);
        yield return dressing;
        if (this.Exists() && request < shownDressing)
        {
            // It took so long that a later outfit was on already, and now covers that one.
            SkinManager.ShowSkin(Graphic.Host, WithoutVip(CurrentSet), CheckConstraints);
            result.Invoke(dressing);
            yield break;
        }
        shownDressing = request;
        if (this.Exists() && !dressing.IsSuccess && !silent) yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, dressing.Message ?? "", AlertButton.Ok);
        if (this.Exists() && !dressing.IsSuccess && fallbackDefault)
        {
            CurrentSet = shown = GetDefaultSet();
            dressing = SkinManager.ShowSkinAsync(Graphic.Host, shown, reporter, CheckConstraints);
            yield return dressing;
            if (this.Exists() && !dressing.IsSuccess) yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, LangCode.code_failed_to_fallback_skin, AlertButton.Ok);
        }
        if (!this.Exists())
        {
            result.Invoke(false, "destroyed");
            yield break;
        }
        Figure.Opacity = 1;
        if (dressing.IsSuccess && request == dressings && FindPiece(shown, SkinType.Effects) is { } effect) PlayBackgroundFX(effect);
        result.Invoke(dressing);
    }
}
