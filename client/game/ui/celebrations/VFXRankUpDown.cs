/*
 * Notices when the player's rank changes and shows the rise or the fall. OnAccountChanged compares
 * the rank with the one remembered and sends VFXRankUpDownArgs to OverlayVFXManager, which plays
 * them when no hand is being played. DoPlayVFX picks ShowRise or ShowFall and resets the state
 * afterwards. Both routines poll flags: the buttons set them, and for a fall the back key does
 * too. Logout forgets the remembered rank and the ranks already announced.
 */
using System.Collections;
using System.Globalization;
using PropertyChangedEventArgs = System.ComponentModel.PropertyChangedEventArgs;

namespace Tolvix.Game;

/// <summary>The player has risen in the ranked ladder, or fallen.</summary>
public sealed class VFXRankUpDown : OverlayVFXBase
{
    /// <summary>
    /// Stands for no rank seen yet; the first one that arrives is only remembered, not shown.
    /// </summary>
    const int Unknown = -1;
    const string StateNone = "NONE";
    const string StateUp = "@[State] Up";
    const string StateDown = "@[State] Down";

    /// <summary>
    /// Ranks announced since the last logout, kept apart by direction: going from 4 to 5, back to 4
    /// and up to 5 again announces the rise to 5 only the first time.
    /// </summary>
    readonly HashSet<int> showedLevelUps = [];
    readonly HashSet<int> showedLevelDowns = [];
    int currentRankId = Unknown;
    /// <summary>
    /// True while the message of a fall waits to be closed.
    /// </summary>
    bool isPopupRankDownOpening;
    bool isClickClaim;

    /// <summary>Its skins are the ranks' medals.</summary>
    [UIOutlet("Medal")] public SkeletonGraphic RanUpAnim { get; set; } = null!;

    public SoundNames RankUpSound { get; set; } = SoundNames.RankUp;

    /// <summary>Seconds, as are the others.</summary>
    public float RankUpSoundDelay { get; set; }

    public string UpAnimName { get; set; } = "lvlUp";

    public string UpAnimIdleName { get; set; } = "animation";

    /// <summary>
    /// Seconds for which a rise without rewards stays after its first animation.
    /// </summary>
    public float UpAnimIdleTime { get; set; } = 1;

    [UIOutlet("@[Text] RankUp")] public Label TextRankUp { get; set; } = null!;

    [UIOutlet("@[Text] Rank")] public Label NewRank { get; set; } = null!;

    [UIOutlet("@[Text] Previous")] public Label PreviousRank { get; set; } = null!;

    [UIOutlet("PreviousMedal")] public UIItemId PreviousMedal { get; set; } = null!;

    /// <summary>What was won with the rank, or else what it brings when the season ends.</summary>
    [UIOutlet("Gifts")] public RewardRow Gifts { get; set; } = null!;

    [UIOutlet("When")] public SceneObject AtSeasonsEnd { get; set; } = null!;

    public float ShowTextRankUpDelay { get; set; } = 1;

    [UIOutlet("@[Button] Ok")] public Button RankDownBtnOK { get; set; } = null!;

    [UIOutlet("@[Text] RankDown")] public Label RankDownTextMessage { get; set; } = null!;

    [UIOutlet("@[Text] Lost")] public Label LostRank { get; set; } = null!;

    [UIOutlet("LostMedal")] public UIItemId LostMedal { get; set; } = null!;

    [UIOutlet("KeptMedal")] public UIItemId KeptMedal { get; set; } = null!;

    public SoundNames RankDownSound { get; set; } = SoundNames.RankDown;

    public float RankDownSoundDelay { get; set; }

    [UIOutlet("@[Button] Claim")] public Button BtnClaim { get; set; } = null!;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    public override string GetName() => nameof(VFXRankUpDown);

    /// <summary>Nothing may lie on a hand that is being played.</summary>
    static bool IsInMatch => TLMN2Data.I?.Data is { State: TLMN2TableState.Playing };

    public override bool Condition() => !IsInMatch;

    public override bool HandleBack()
    {
        // A rise swallows the back key and plays on, while a fall is closed by it. With neither on
        // the screen the key is left to others.
        if (!isPopupRankDownOpening) return State == StateUp;
        isPopupRankDownOpening = false;
        return true;
    }

    protected override void OnCreated()
    {
        State = StateNone;
        Container.SetActive(false);
    }

    protected override void OnStarted()
    {
        RankDownBtnOK.Clicked += () => isPopupRankDownOpening = false;
        BtnClaim.Clicked += () => isClickClaim = true;
        GlobalApp.Resolve<IAuthentication>()?.OnPreLogout += Forget;
        AccountData.I?.PropertyChanged += OnAccountChanged;
    }

    protected override void OnDestroyed()
    {
        GlobalApp.Resolve<IAuthentication>()?.OnPreLogout -= Forget;
        AccountData.I?.PropertyChanged -= OnAccountChanged;
    }

    protected override IEnumerator DoPlayVFX(object? dataContext)
    {
        // A context that is missing or can't be read as arguments ends the effect before any state
        // is set.
        if (dataContext == null || Utils.DeserializeObject<VFXRankUpDownArgs>(dataContext) is not { } change) yield break;
        try
        {
            yield return change.isUp ? ShowRise(change.newRankId, change.rewards ?? []) : ShowFall(change.newRankId);
        }
        finally
        {
            // Reset on the early ways out as well, since HandleBack goes by both values.
            State = StateNone;
            isPopupRankDownOpening = false;
        }
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName != "ConfigRankId") return;
        var previous = currentRankId;
        // If the rank can't be had now, the old one stays and no change is seen.
        currentRankId = RankData.I.GetMyRanked(true)?.ConfigRankId ?? previous;
        if (previous == Unknown || currentRankId == previous) return;
        // A higher id is a higher rank, so 4 to 5 is a rise.
        var isUp = currentRankId > previous;
        // Add returns false for a rank that is already in the set. A new request replaces one that
        // waits, so of two changes during a hand only the later is shown.
        if ((isUp ? showedLevelUps : showedLevelDowns).Add(currentRankId))
            OverlayVFXManager.I?.EnqueueVfx(GetName(), new VFXRankUpDownArgs { isUp = isUp, newRankId = currentRankId }, true);
    }

    void Forget()
    {
        showedLevelUps.Clear();
        showedLevelDowns.Clear();
        // Keeps the next account's rank from being compared with this one's and taken for a rise
        // or a fall.
        currentRankId = Unknown;
    }

    IEnumerator ShowFall(int rankId)
    {
        RankDownTextMessage.Text = Texts.Get("RANK_DOWN_MESSAGE", Texts.Get($"RANK_TITLE_{rankId}"));
        // The lost rank is counted as the one just above the new one: for a new rank of 4 it is 5.
        LostRank.Text = Texts.Get($"RANK_TITLE_{rankId + 1}");
        LostMedal.SetItem(RankData.I.GetConfig(rankId + 1, true)?.Medal ?? 0, 0, false);
        KeptMedal.SetItem(RankData.I.GetConfig(rankId, true)?.Medal ?? 0, 0, false);
        // Set before the wait below, which ends when Ok or the back key clears it, or when a hand
        // begins.
        isPopupRankDownOpening = true;
        State = StateDown;
        this.WaitFor(RankDownSoundDelay, () => AssetSounds.Play(RankDownSound));
        while (isPopupRankDownOpening && !IsInMatch) yield return null;
    }

    IEnumerator ShowRise(int rankId, IItem[] rewards)
    {
        // Forgets the click of an earlier show when there is something to claim.
        isClickClaim = rewards.Length == 0;
        if (RankData.I.GetConfig(rankId, true) is not { } rank) yield break;
        // The medal's skeleton may still have to be loaded. If that fails, the effect ends before
        // the rise is switched on.
        if (RanUpAnim.Get<SkeletonPlaceholder>() is { IsLoaded: false } placeholder)
        {
            yield return placeholder.Load();
            if (!placeholder.IsLoaded) yield break;
        }
        BtnClaim.Host.SetActive(false);
        State = StateUp;
        var previous = RankData.I.GetConfig(rankId - 1, true)!;
        PreviousMedal.SetItem(previous.Medal, 0, false);
        // A previous rank whose id is not above 0 gets no name.
        PreviousRank.Text = previous.RankId > 0 ? Texts.Get($"RANK_TITLE_{previous.RankId}") : "";
        NewRank.Text = Texts.Get($"RANK_TITLE_{rankId}");
        // Rewards that came with the change go first. Otherwise the row shows the rank's final
        // rewards, and only then, if there are any, is AtSeasonsEnd switched on.
        var gifts = rewards.Length > 0 ? rewards : rank.FinalRewards;
        Gifts.Host.SetActive(gifts.Length > 0);
        Gifts.Show(gifts);
        AtSeasonsEnd.SetActive(rewards.Length == 0 && gifts.Length > 0);
        RanUpAnim.Initialize();
        RanUpAnim.Skeleton?.SetSkin(rank.Medal.ToString(CultureInfo.InvariantCulture));
        Utils.PlayAnimControl(RanUpAnim, UpAnimName, false);
        TextRankUp.Text = Texts.Get("RANK_UP_MESSAGE", AccountData.I.DisplayName);
        // It may still be on from an earlier rise, and has to be off until its delay is over.
        TextRankUp.Host.SetActive(false);
        this.WaitFor(ShowTextRankUpDelay, () => TextRankUp.Host.SetActive(true));
        this.WaitFor(RankUpSoundDelay, () => AssetSounds.Play(RankUpSound));
        yield return Wait.Seconds(MathF.Max(0, RanUpAnim.DurationOf(UpAnimName)));
        // The button comes only after the first animation has run its length, and only with
        // rewards.
        BtnClaim.Host.SetActive(rewards.Length > 0);
        Utils.PlayAnimControl(RanUpAnim, UpAnimIdleName, true);
        // With nothing to claim there is no button to wait for, so the effect ends by itself.
        if (rewards.Length == 0)
        {
            yield return Wait.Seconds(UpAnimIdleTime);
            yield break;
        }
        while (!isClickClaim) yield return null;
        // Not waited for: this effect ends while the items are still being shown.
        VFXCollectAnyItems.Play(rewards);
    }

    public sealed class VFXRankUpDownArgs
    {
        public bool isUp;
        /// <summary>
        /// The rank after the change, for a fall too.
        /// </summary>
        public int newRankId;
        /// <summary>
        /// Null counts as none. OnAccountChanged sends none, so the rises it finds end without a
        /// click.
        /// </summary>
        public IItem[]? rewards;
    }
}
