/*
 * Plays the opening of one egg as a routine that waits frame by frame while delayed steps bring in
 * the egg, the sounds and the prize. Play starts it only for a prize that the configs know. Each
 * play takes a number from a shared counter, and the loop and the delayed steps go on only while
 * that number is the newest and nobody has skipped or finished. Skip and the claim button merely
 * set flags, which the loop sees in its next frame.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>An egg opens over the whole screen. The newest play counts; a play always ends.</summary>
public sealed class VFXBreakEgg : UIResolver
{
    const string MixedSkin = "egg-mimix-skin";
    const float PrizeScale = 4;
    const float PrizeSeconds = 0.2f;

    /// <summary>
    /// The number of the newest play. A routine that holds an older one stops and leaves the flags
    /// and the stage to its successor.
    /// </summary>
    long counter;
    /// <summary>
    /// Set by the claim button, or by a timer when that button isn't shown; every new play clears
    /// it.
    /// </summary>
    bool isDone;

    [UIOutlet("Scene")] SceneObject container = null!;
    [UIOutlet("Egg")] SkeletonGraphic anim = null!;
    [UIOutlet("Glow")] SkeletonGraphic animGlow = null!;
    [UIOutlet("Prize")] SceneObject itemContainer = null!;
    [UIOutlet("Item")] UIItemId item = null!;
    [UIOutlet("Joy")] SceneObject joy = null!;
    [UIOutlet("@[Button] Skip")] Button btnSkipEffect = null!;
    [UIOutlet("@[Button] Claim")] Button btnClaim = null!;
    [UIOutlet("Raycast")] SceneObject objRaycast = null!;

    /// <summary>The player has skipped the last play.</summary>
    public bool IsSkip { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Looked up among the parents on first use, and again if the one that was kept no longer
    /// exists.
    /// </summary>
    EggConfig Config => field.Exists() ? field : field = Host.GetInParent<EggConfig>()!;

    /// <summary>
    /// The flag stays up after the play has ended, so a caller can still read it until the next
    /// play starts.
    /// </summary>
    public void Skip() => IsSkip = true;

    /// <param name="hideWhenDone">Otherwise the stage stays dark for the next egg.</param>
    /// <param name="showClaimButton">Waits for the player; otherwise it ends by itself.</param>
    public AsyncAction Play(string eggColor, EggRewardItem prize, bool hideWhenDone, bool hideWhenSkip, bool showClaimButton) =>
        IsKnown(prize.id) ? ActionRoutine.RunOn(this, Playing(eggColor, prize, hideWhenDone, hideWhenSkip, showClaimButton)) : AsyncAction.FromResult(false);

    protected override void OnCreated()
    {
        container.SetActive(false);
        btnSkipEffect.Clicked += Skip;
        btnClaim.Clicked += () => isDone = true;
    }

    /// <summary>
    /// An id counts as known if it is an item or a skin. For any other, Play answers false at once
    /// and leaves the stage alone.
    /// </summary>
    static bool IsKnown(int id) =>
        GlobalApp.Resolve<IConfigAll>() is { } config && (config.ConfigItem.GetConfigItemById(id) != null || config.ConfigSkin.Map.TryGet(id, out _));

    IEnumerator Playing(string eggColor, EggRewardItem prize, bool hideWhenDone, bool hideWhenSkip, bool showClaimButton)
    {
        // Raising the counter is what ends a play that is still running.
        var play = ++counter;
        (IsPlaying, IsSkip, isDone) = (true, false, false);
        try
        {
            // A play that was overtaken doesn't tidy up after itself, so its parts may still be
            // visible here.
            HideParts();
            container.SetActive(true);
            After(Config.timeDelayShowRaycast, () => objRaycast.SetActive(true));
            After(Config.timeDelayBreakVFX, Open);
            while (IsOn()) yield return null;
        }
        finally
        {
            // Only the newest play may clean up; an older one would hide the egg that has just
            // replaced it.
            if (play == counter && this.Exists())
            {
                IsPlaying = false;
                HideParts();
                // The stage goes dark if asked for at every end, if asked for on a skip and there
                // was one, or if the host isn't active. With only hideWhenSkip set, a play that
                // ends by the claim button leaves it on.
                if (hideWhenDone || hideWhenSkip && IsSkip || !Host.ActiveInTree) container.SetActive(false);
            }
        }

        bool IsOn() => play == counter && !IsSkip && !isDone;

        // Looks at IsOn when the time is up, not when the step is planned, so a skip in between
        // drops the step.
        void After(float seconds, Action step) => this.WaitFor(seconds, () =>
        {
            if (IsOn()) step();
        });

        void Open()
        {
            anim.Host.SetActive(true);
            anim.Initialize(true);
            if (anim.Skeleton is { } egg)
            {
                // Joins two skins into one: the shell in the egg's colour and the light that suits
                // the prize. One that the skeleton lacks is left out.
                var skin = new Skin(MixedSkin);
                if (egg.Data.FindSkin(eggColor) is { } shell) skin.Add(shell);
                if (egg.Data.FindSkin(Config.GetFooterSkin(prize)) is { } light) skin.Add(light);
                egg.SetSkin(skin);
            }
            Utils.PlayAnimControl(anim, Config.Anim_OPEN, false, true, true);
            // These three delays count from the opening of the egg, not from the start of the
            // play.
            After(Config.timeDelayBreakSound, static () => AssetSounds.Play(SoundNames.EggBreak));
            After(Config.timeDelayAppearItemSound, () => AssetSounds.Play(Config.GetSoundByRarity(prize)));
            After(Config.timeDelayAppearVFX, ShowPrize);
        }

        void ShowPrize()
        {
            EggContainer.ShowPrize(item, prize);
            joy.SetActive(true);
            itemContainer.SetActive(true);
            // Starts from nothing, so the tween lets the prize grow to 4 times its size in 0.2
            // seconds.
            itemContainer.Rect.Scale = Vector2.Zero;
            itemContainer.TweenScale(PrizeScale, PrizeSeconds).SetEase(Ease.OutBack);
            animGlow.Host.SetActive(true);
            // Has to be set before Initialize, which builds the skeleton with this skin.
            animGlow.InitialSkin = Config.GetFooterSkin(prize);
            animGlow.Initialize(true);
            Utils.PlayAnimOnceControl(animGlow, Config.anim_FOOTER_APPEAR, Config.Anim_FOOTER, true, null, true, true);
            btnClaim.Host.SetActive(showClaimButton);
            // Without a button the play ends by itself after the glow has appeared and a pause: 1
            // second of glow and a pause of 0.5 end it 1.5 seconds from here.
            if (!showClaimButton) After(animGlow.DurationOf(Config.anim_FOOTER_APPEAR) + Config.timeDelayNextBreak, () => isDone = true);
        }
    }

    void HideParts()
    {
        foreach (var part in (SceneObject[])[anim.Host, animGlow.Host, itemContainer, joy, btnClaim.Host, objRaycast]) part.SetActive(false);
    }
}
