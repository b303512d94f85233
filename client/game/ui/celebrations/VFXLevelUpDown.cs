/*
 * Shows the level reached and the gifts that wait, and claims them when the button is clicked.
 * Changed level data and a return to the lobby's root lead to Ask, which puts a request into
 * OverlayVFXManager if a claim is pending. Once Condition holds, the manager plays DoPlayVFX,
 * which waits for the click, sends the claim and passes what it returned to VFXCollectAnyItems.
 */
using System.Collections;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>The account has reached a level, and its gifts wait to be taken.</summary>
public sealed class VFXLevelUpDown : OverlayVFXBase
{
    IFeatureDataManager? features;
    /// <summary>
    /// Set by the button and polled by DoPlayVFX, which clears it first so that a click from an
    /// earlier show doesn't count.
    /// </summary>
    bool isClickClaim;

    /// <summary>Its skins are the levels.</summary>
    [UIOutlet("Level")] public SkeletonGraphic Anim { get; set; } = null!;

    public SoundNames LevelUpSound { get; set; }

    /// <summary>Seconds, as are the others.</summary>
    public float LevelUpSoundDelay { get; set; }

    /// <summary>
    /// Counted from the start of the show; the button can't be clicked before.
    /// </summary>
    public float DelayEnableBtnClaim { get; set; } = 3;

    [UIOutlet("@[Button] Claim")] public Button BtnClaim { get; set; } = null!;

    [UIOutlet("@[Text] Previous")] public Label PreviousLevel { get; set; } = null!;

    /// <summary>What the button brings.</summary>
    [UIOutlet("Gifts")] public RewardRow Gifts { get; set; } = null!;

    public override string GetName() => nameof(VFXLevelUpDown);

    /// <summary>Only over the bare lobby.</summary>
    public override bool Condition() => UIManager.I is { } screens && screens.GetTopController() == null && !screens.IsTutorialProcessing()
        && World.Current.Scenes.Active == GameScenes.HomeScene;

    public override bool HandleBack() => false;

    protected override void OnCreated()
    {
        Container.SetActive(false);
        BtnClaim.Host.SetActive(false);
    }

    protected override void OnStarted()
    {
        BtnClaim.Clicked += () => isClickClaim = true;
        features = GlobalApp.Resolve<IFeatureDataManager>();
        features?.OnFeatureDataChanged += OnDataChanged;
        LobbyController.onBackToLobbyRoot += Ask;
    }

    protected override void OnDestroyed()
    {
        features?.OnFeatureDataChanged -= OnDataChanged;
        // The event is static and outlives this object, so the handler has to be taken off.
        LobbyController.onBackToLobbyRoot -= Ask;
    }

    protected override IEnumerator DoPlayVFX(object? dataContext)
    {
        var data = LevelData.I;
        var level = data.GetCurrentLevel;
        // The context only has to be there. The level is read anew, since it may have risen while
        // the request waited.
        if (dataContext == null || level < data.MinLevel || level > data.MaxLevel) yield break;
        isClickClaim = false;
        BtnClaim.Host.SetActive(false);
        PreviousLevel.Text = $"{level - 1}";
        var gifts = PendingGifts(data);
        Gifts.Host.SetActive(gifts.Length > 0);
        Gifts.Show(gifts);
        Anim.Initialize();
        Anim.Skeleton?.SetSkin(level.ToString(CultureInfo.InvariantCulture));
        Utils.PlayAnimOnceControl(Anim, "animation", "", false, null, true);
        this.WaitFor(LevelUpSoundDelay, () => AssetSounds.Play(LevelUpSound));
        this.WaitFor(DelayEnableBtnClaim, () => BtnClaim.Host.SetActive(true));
        while (!isClickClaim)
        {
            // A table that was on its way goes first; the lobby asks again.
            if (UIManager.I?.GetTopController() is not (null or UIAlert)) yield break;
            yield return null;
        }
        // Checked again because the gifts may have been claimed during the wait; then no claim is
        // sent.
        if (!data.HasPendingClaimReward)
        {
            UIToast.I?.Show_LOC("LEVEL_NO_PENDING_CLAIM");
            yield break;
        }
        var claim = data.ClaimPendingReward();
        yield return claim;
        if (!claim.IsSuccess)
        {
            UIToast.I?.Show_LOC(claim.GetCodeStrFallback("LEVEL_NO_PENDING_CLAIM"));
            yield break;
        }
        // Hides the level first but stays in the routine until the items have been seen, so the
        // manager starts no other effect meanwhile.
        Show(false);
        yield return ShowItems(GiftsOf(claim.Result));
    }

    /// <summary>A routine that ends when everything has been seen.</summary>
    internal static IEnumerator ShowItems(IReadOnlyList<IItem> items)
    {
        var isDone = items.Count == 0;
        // Play calls back also when it can't show the items, so the wait below ends in that case
        // too.
        if (!isDone) VFXCollectAnyItems.Play(items, () => isDone = true);
        while (!isDone) yield return null;
    }

    /// <summary>Of all levels that wait; those with a surprise show its box.</summary>
    static IItem[] PendingGifts(LevelData data)
    {
        // With 4 as the last claimed level and 7 as the current one, first is 5 and the range
        // holds 7 - 5 + 1 = 3 levels: 5, 6 and 7. With nothing pending it is the current level
        // alone.
        var first = data.HasPendingClaimReward ? data.Response!.lastClaimedLevel + 1 : data.GetCurrentLevel;
        return Sum(Enumerable.Range(first, data.GetCurrentLevel - first + 1)
            .SelectMany(level => data.GetRewards(level, out var box) is var gifts && box > 0 ? [new ApiItem { id = box, quantity = 1 }] : gifts));
    }

    static IItem[] GiftsOf(UserLevelClaimResponse? claim) => Sum(claim?.rewards?.SelectMany(static level => level.items ?? []) ?? []);

    /// <summary>
    /// Joins equal ids: quantities of 10 and 5 of one item become a single gift of 15, in the place
    /// where the id first came up.
    /// </summary>
    static IItem[] Sum(IEnumerable<IItem> gifts) =>
        [.. gifts.GroupBy(static gift => gift.GetId()).Select(static same => new ApiItem { id = same.Key, quantity = same.Sum(static gift => gift.GetQuantity()) })];

    void OnDataChanged(FeatureData feature)
    {
        // Changes during the show ask for nothing; the next return to the lobby does, if gifts
        // still wait.
        if (feature is LevelData && !IsPlaying) Ask();
    }

    void Ask()
    {
        // Replaces a request that already waits, so repeated calls leave one in the queue.
        if (LevelData.I is { HasPendingClaimReward: true } data) OverlayVFXManager.I?.EnqueueVfx(GetName(), data.GetCurrentLevel, true);
    }
}
