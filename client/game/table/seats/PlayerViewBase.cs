using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// One seat at a table: who sits there, what they do and what is said over them. Both games have seats of their own that
/// build on it.
/// </summary>
public abstract class PlayerViewBase : LoadingStepComponent
{
    const string StateMoney = "@[State] Money";
    const string StateHide = "@[State] Hide";

    const float LongestUndressed = 3;

    readonly List<long> holdingTextEffects = [];
    RunningNumber? coin;
    Routine? countdown;
    int shownSeconds;
    bool isInTurn;
    bool isUndressed;
    double showsAnywayAt;

    /// <summary>What the character does when nothing happens.</summary>
    CharacterAnimType mood = CharacterAnimType.Idle;

    /// <summary>The seat belongs to a match that is only watched again.</summary>
    public bool IsReplayPlayer { get; set; }

    [UIOutlet("Seat", true)] public CanvasGroup? AlphaControl { get; set; }

    [UIOutlet("Character")] public CharacterViewPlaceholder ViewHolder { get; set; } = null!;

    /// <summary>Fills up while the turn's time runs out.</summary>
    [UIOutlet("Countdown", true)] public Image? ImgTurnCountdown { get; set; }

    /// <summary>The seconds that are left.</summary>
    [UIOutlet("@[Text] Countdown", true)] public Label? TextTurnCountdown { get; set; }

    /// <summary>Everything that shows only while the seat's time runs.</summary>
    public SceneObject[] TurnObjects { get; set; } = [];

    /// <summary>Light and confetti behind a winner.</summary>
    [UIOutlet("Cheer", true)] public SceneObject? Cheer { get; set; }

    [UIOutlet("Avatar", true)] public AvatarPublicController? AvatarController { get; set; }

    [UIOutlet("@[Text] Name", true)] public Label? TextPlayerName { get; set; }

    [UIOutlet("@[Text] Coin", true)] public Label? TextCoin { get; set; }

    [UIOutlet("Leader", true)] public SceneObject? ObjLeader { get; set; }

    [UIOutlet("Disconnected", true)] public SceneObject? DisconnectedIndicator { get; set; }

    [UIOutlet("@[Text] Coin", true)] public IntervalScaleVFX? CoinIntervalScaleVFX { get; set; }

    [UIOutlet("ViewState", true)] public UIResolver? ViewState { get; set; }

    /// <summary>Where words appear unless their kind has a place of its own.</summary>
    public EffectHole? DefaultCharacterTextHole { get; set; }

    public TextEffectHole CharacterTextHoles { get; set; } = [];

    /// <summary>Where amounts appear.</summary>
    public EffectHole? TextMeshEffectHole { get; set; }

    /// <summary>Each opens the profile of who sits here.</summary>
    public Button[] BtnPublicProfile { get; set; } = [];

    [UIOutlet("@[Button] AddFriend", true)] public Button? ButtonAddFriend { get; set; }

    /// <summary>Where dealt cards fly to.</summary>
    [UIOutlet("SupplyHole", true)] public SceneObject? OpponentSupplyHole { get; set; }

    [UIOutlet("HiddenCard", true)] public CardView? HiddenCard { get; set; }

    [UIOutlet("CardCount", true)] public SceneObject? ObjCardCount { get; set; }

    [UIOutlet("@[Text] CardCount", true)] public Label? TextCardCount { get; set; }

    /// <summary>How dealt cards lie in the end, in degrees.</summary>
    public float RotateCardBy { get; set; }

    public float ScaleCardTo { get; set; } = 0.5f;

    /// <summary>The seat's number at the table, for what depends on the side from which cards come.</summary>
    public int LocateOnTable { get; set; }

    [UIOutlet("BetMoney", true)] public UIResolver? GroupBetMoney { get; set; }

    [UIOutlet("@[Text] BetMoney", true)] public Label? TextBetMoney { get; set; }

    /// <summary>Where money leaves and arrives.</summary>
    [UIOutlet("MoneyHole")] public SceneObject MoneyHole { get; set; } = null!;

    /// <summary>Where things are thrown from, and hit.</summary>
    [UIOutlet("ThrowHole")] public SceneObject ThrowHole { get; set; } = null!;

    public SceneObject? AvatarHole => AvatarController?.Host;

    /// <summary>All that can be seen of who sits here.</summary>
    protected virtual CanvasGroup? Person => Host.GetOrAdd<CanvasGroup>();

    /// <summary>Null until the table has them.</summary>
    protected abstract InGameCharacterTexts? InGameCharacterTexts { get; }

    protected abstract ITime trustedTime { get; }

    /// <summary>Who sits here.</summary>
    public abstract IPublicProfile? Profile { get; }

    /// <summary>The signed-in user.</summary>
    protected abstract string? MainPlayerId { get; }

    protected IConfigAll configAll => field ??= GlobalApp.Resolve<IConfigAll>();

    protected ISkinManager skinManager => field ??= GlobalApp.Resolve<ISkinManager>();

    /// <param name="runs">What this person had becomes what they have now.</param>
    public void SetTextCoin(long coin, bool runs = false)
    {
        if (TextCoin.Exists()) (this.coin ??= new(TextCoin, static amount => Utils.FormatMoneyBKM(amount))).Show(coin, runs);
    }

    /// <summary>For words that stay until the seat is cleared.</summary>
    public void AddHoldingTextVfx(long id) => holdingTextEffects.Add(id);

    public void OnHappy()
    {
        if (ViewHolder.View.Exists()) ViewHolder.View.PlayAnim(CharacterAnimType.Victory, mood, true, AvatarController);
    }

    /// <summary>Has just sat down. Friends wave back.</summary>
    public void Greet(PlayerViewBase? mine)
    {
        Wave();
        AssetSounds.Play(SoundNames.PopSFX);
        if (mine.Exists() && Profile?.UserId is { } userId) WaveBack().Forget();

        async Task WaveBack()
        {
            if (await FriendData.I.GetFriendState(userId) == FriendState.Connected && mine.Exists()) mine.Wave();
        }
    }

    void Wave()
    {
        if (ViewHolder.View is { } view && view.IsPlaying(CharacterAnimType.Idle)) view.PlayAnim(CharacterAnimType.Greeting, mood, true, AvatarController);
    }

    /// <summary>Wins or loses, and stays in that mood until <see cref="CalmDown"/>.</summary>
    protected void ShowMood(bool isHappy)
    {
        mood = isHappy ? CharacterAnimType.Cheer : CharacterAnimType.Sulk;
        ViewHolder.View?.PlayAnim(isHappy ? CharacterAnimType.Victory : CharacterAnimType.Lose, mood, true, AvatarController);
    }

    protected void CalmDown()
    {
        mood = CharacterAnimType.Idle;
        if (ViewHolder.View is { } view && view.IsPlaying(CharacterAnimType.Victory, CharacterAnimType.Cheer, CharacterAnimType.Lose, CharacterAnimType.Sulk))
            view.PlayAnim(CharacterAnimType.Idle, true);
    }

    public EffectHole? GetCharacterTextHole(VFXTexts text) => CharacterTextHoles.GetValueOrDefault(text) ?? DefaultCharacterTextHole;

    /// <summary>Done when the character stands there, dressed. The wait ends with <paramref name="context"/>.</summary>
    public AsyncAction WaitForPlayerViewBeLoaded(Component context, float timeoutInSec)
    {
        var result = new AsyncAction();
        context.StartRoutine(WaitForView());
        return result;

        IEnumerator WaitForView()
        {
            var deadline = World.Current.Time.Real + timeoutInSec;
            while (ViewHolder.View is not { IsDressed: true } && World.Current.Time.Real < deadline) yield return null;
            if (ViewHolder.View.Exists()) result.Invoke(true, "OK");
            else result.WithCodeStr("gui.failed.to.load.playerview").Invoke(false, "Failed to load player view");
        }
    }

    /// <summary>Asks who sits here to be a friend.</summary>
    public void OnClickAddFriend()
    {
        if (Profile is not { } asked) return;
        ButtonAddFriend?.Host.SetActive(false);
        Ask().Forget();

        async Task Ask()
        {
            if (await PublicProfileController.AddFriend(asked) && await FriendData.I.IsContainsFriend(asked.UserId!, FriendState.Sent)) UIToast.I?.Show(LocalizationManager.I!.Get("FRIEND_ASKED", asked.Name));
        }
    }

    public virtual SupplyHole GetSupplyHole() => new()
    {
        OnFlyedTo = OnCardFlyTo,
        ScaleTo = ScaleCardTo,
        Targets = OpponentSupplyHole.Exists() ? [OpponentSupplyHole] : [],
        RotateBy = RotateCardBy,
    };

    /// <summary>A dealt card has come.</summary>
    public virtual void OnCardFlyTo() { }

    public virtual void OpenPublicProfile()
    {
        if (Profile is not { } profile) return;
        if (profile.UserId == MainPlayerId) UIManager.I?.Show<ProfileInGameController>(UIMode.Overlay);
        else PublicProfileController.ShowPublicProfile(new(profile));
    }

    public virtual void CollectAllVFXTexts()
    {
        foreach (var id in holdingTextEffects) InGameCharacterTexts?.StopEffect(id);
        holdingTextEffects.Clear();
    }

    public virtual void CollectVFXText(long vfxId)
    {
        if (holdingTextEffects.Remove(vfxId)) InGameCharacterTexts?.StopEffect(vfxId);
    }

    /// <summary>Says something over the seat. The number that it gives ends it.</summary>
    /// <inheritdoc cref="InGameCharacterTexts.PlayEffectAtTarget(bool, SceneObject?, VFXTexts, Vector2?, bool, float, bool, float)"/>
    public virtual long PlayVFXText(VFXTexts vfx, bool autoCollect, float autoCollectDuration, bool follow)
    {
        var hole = GetCharacterTextHole(vfx);
        var id = InGameCharacterTexts?.PlayEffectAtTarget(true, hole?.Hole, vfx, hole?.Offset, autoCollect, autoCollectDuration, follow, 1) ?? -1;
        holdingTextEffects.Add(id);
        return id;
    }

    /// <summary>Nothing to bet hides the badge.</summary>
    public virtual void ShowBetMoney(long money, bool isAllIn)
    {
        if (money >= 1) TextBetMoney?.Text = Utils.FormatMoneyBKM(money);
        GroupBetMoney?.State = money >= 1 ? StateMoney : StateHide;
    }

    /// <param name="expiredAt">Milliseconds of the trusted time.</param>
    public virtual void StartCountdown(long expiredAt, float remainingTime)
    {
        countdown?.Stop();
        var total = expiredAt - trustedTime.Timestamp;
        ShowTurn(total >= 0);
        countdown = GlobalCoroutine.I.StartCoroutine(Count(trustedTime, expiredAt, Math.Max(1, total)));
    }

    public virtual void HideCountdown()
    {
        ImgTurnCountdown?.FillAmount = 0;
        countdown?.Stop();
        countdown = null;
        ShowTurn(false);
    }

    protected override void OnStarted()
    {
        foreach (var button in BtnPublicProfile) button.Clicked += () => OpenPublicProfile();
        ButtonAddFriend?.Clicked += OnClickAddFriend;
    }

    protected override void OnUpdate()
    {
        if (!isUndressed || ViewHolder.View is not { IsDressed: true } && World.Current.Time.Real < showsAnywayAt) return;
        isUndressed = false;
        Person?.Host.TweenOpacity(1, Pace.Quick);
    }

    /// <summary>Nobody is seen before their character is complete.</summary>
    protected void HideUntilDressed()
    {
        (isUndressed, showsAnywayAt) = (true, World.Current.Time.Real + LongestUndressed);
        Person?.Opacity = 0;
    }

    /// <summary>Goes as fast as the table's clock, which a recorded match can slow down.</summary>
    IEnumerator Count(ITime clock, long expiredAt, float total)
    {
        for (long left = 1; left > 0 && this.Exists();)
        {
            left = Math.Max(0, expiredAt - clock.Timestamp);
            ImgTurnCountdown?.FillAmount = 1 - left / total;
            ShowSeconds((int)Math.Ceiling(left / 1000f));
            yield return null;
        }
    }

    protected void ShowSeconds(int seconds)
    {
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        TextTurnCountdown?.Text = $"{seconds}";
    }

    protected void ShowTurn(bool isOn)
    {
        foreach (var shown in TurnObjects) shown.SetActive(isOn);
        if (isOn == isInTurn) return;
        isInTurn = isOn;
        if (!ViewHolder.View.Exists()) return;
        // Gets ready and ponders until the cards are played; whoever passes just stops pondering.
        if (isOn) ViewHolder.View.PlayAnim(CharacterAnimType.Turn, CharacterAnimType.Thinking, true);
        else if (ViewHolder.View.IsPlaying(CharacterAnimType.Turn, CharacterAnimType.Thinking)) ViewHolder.View.PlayAnim(CharacterAnimType.Idle, true);
    }
}
