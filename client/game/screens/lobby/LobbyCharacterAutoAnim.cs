/*
 * Lets the lobby character speak, either about news or at random. OnStarted reads the settings
 * and, after a delay, ShowFirst creates the CharacterReactions that decides what is worth saying.
 * From then on the first show, each return to the lobby root and the random timer all end in
 * OnBackToLobbyRoot, which compares the player's state, takes one reaction and hands it to Play.
 * Play runs Speak on the global coroutine runner, and isBusy keeps a second speech from starting
 * before the first has ended.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Lets the player's character in the lobby move and speak when there is news, and now and then for no reason.</summary>
public sealed class LobbyCharacterAutoAnim : Component
{
    static LobbyCharacterAutoAnim? instance;

    /// <summary>
    /// Null until ShowFirst has run; until then neither the timer nor a return to the lobby does
    /// anything.
    /// </summary>
    CharacterReactions? reactions;
    bool enableAutoAnim;
    float delayShow, delayHide, intervalRandom, typingSpeed;
    long longTimeNoSeeInMs;
    bool isBusy;
    /// <summary>
    /// In real time. It starts at 0, so the first random attempt comes as soon as reactions exists
    /// with nothing pending.
    /// </summary>
    double nextValidRandomTrigger;

    [UIOutlet("Character")] public CharacterViewPlaceholder Placeholder { get; set; } = null!;

    [UIOutlet("Speech")] public SceneObject TextSpeechContainer { get; set; } = null!;

    [UIOutlet("Speech")] public CanvasGroup TextSpeechAlphaControl { get; set; } = null!;

    [UIOutlet("Words")] public Label TextSpeech { get; set; } = null!;

    /// <summary>Makes the bubble as large as its text.</summary>
    [UIOutlet("Speech")] public FitContent TextSpeedContentSizeFilter { get; set; } = null!;

    /// <summary>Does what the character does.</summary>
    [UIOutlet("Avatar")] public AvatarBaseController Avatar { get; set; } = null!;

    static IConfigAll ConfigAll => GlobalApp.Resolve<IConfigAll>();

    /// <summary>Looks for news now, if the player sees the lobby.</summary>
    public static void PlayTriggerIfCan()
    {
        if (LobbyController.I.Exists() && UIManager.I?.GetTopController() == null && instance.Exists()) instance.OnBackToLobbyRoot();
    }

    /// <summary>Says something at once, also for the gallery.</summary>
    public void Play(ConfigCharacterAutoAnimRecord reaction)
    {
        // A reaction that arrives during a speech is dropped, not queued.
        if (!isBusy) GlobalCoroutine.I.StartCoroutine(Speak(reaction));
    }

    protected override void OnCreated()
    {
        instance = this;
        HideSpeech();
    }

    protected override void OnStarted()
    {
        var constants = ConfigAll.ConfigConstants;
        enableAutoAnim = constants.GetInt(ConstantEnums.LobbyCharacterAutoAnim) == 1;
        intervalRandom = constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimInterval, 1800);
        // Words a minute. At least 1, because Speak divides by it.
        typingSpeed = Math.Max(1, constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimTypingSpeed, 600));
        delayHide = constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimDelayHide, 1);
        delayShow = constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimDelayShow, 1);
        // Configured in seconds: 259,200 become 259,200,000 ms, which is three days. The long
        // factor keeps large settings from overflowing an int.
        longTimeNoSeeInMs = constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimLongTimeNoLogin, 259_200) * 1000L;
        LobbyController.onBackToLobbyRoot += OnBackToLobbyRoot;
        GlobalCoroutine.I.WaitFor(constants.GetInt(ConstantEnums.LobbyCharacterAutoAnimDelayFirstShow, 3), ShowFirst);
    }

    protected override void OnLateUpdate()
    {
        // The pattern fails both without reactions and while something is pending, so a random
        // line does not displace waiting news.
        if (reactions is not { Pending: CharacterAnimTrigger.None } || World.Current.Time.Real <= nextValidRandomTrigger) return;
        // Moved on before the attempt, so when all random lines have been played today the next
        // try waits a whole interval instead of one frame.
        nextValidRandomTrigger = World.Current.Time.Real + intervalRandom;
        reactions.Enqueue(CharacterAnimTrigger.Random);
        PlayTriggerIfCan();
    }

    protected override void OnDestroyed()
    {
        LobbyController.onBackToLobbyRoot -= OnBackToLobbyRoot;
        // Another lobby may have registered itself already, and its entry must stay.
        if (instance == this) instance = null;
    }

    /// <summary>
    /// A missing VIP or rank counts as 0, which Look, once it is saved, takes as nothing to compare
    /// with.
    /// </summary>
    static PlayerState LookAtPlayer() => new(
        AccountData.I.UserId,
        AccountData.I.Gold,
        InventoryData.I.CountFilterInventory(static item => InventoryConst.IsSkin(item.itemId) || InventoryConst.IsFrameNormal(item.itemId)),
        VIPData.I.VIP?.configVipId ?? 0,
        RankData.I.GetMyRanked(true)?.ConfigRankId ?? 0,
        RankData.I.GetSeasonId());

    void ShowFirst()
    {
        // The delayed call is not tied to this component, which may be gone by now.
        if (!this.Exists() || !AccountData.I.IsValid) return;
        reactions = new CharacterReactions(ConfigAll.ConfigCharacterAutoAnim.Records, GlobalApp.Resolve<ITime>(), LookAtPlayer(), longTimeNoSeeInMs);
        PlayTriggerIfCan();
    }

    void OnBackToLobbyRoot()
    {
        // These checks must precede Look, which saves what it sees: with VIP data missing it would
        // store level 0, and the next rise would go unnoticed.
        if (!this.Exists() || reactions == null || isBusy || TutorialController.IsProcessing || VIPData.I.VIP == null || !AccountData.I.IsValid) return;
        reactions.Look(LookAtPlayer());
        // Take clears the pending trigger even when the setting is off, so news does not pile up.
        if (reactions.Pending != CharacterAnimTrigger.None && reactions.Take(enableAutoAnim) is { } reaction) Play(reaction);
    }

    IEnumerator Speak(ConfigCharacterAutoAnimRecord reaction)
    {
        isBusy = true;
        var text = LocalizationManager.I?.Get(reaction.RefName) ?? reaction.RefName;
        // The bubble has its final size from the beginning.
        TextSpeechContainer.SetActive(true);
        // Active but transparent, so that the layout can measure the whole text unseen. The fitter
        // is switched off a frame later, and emptying the label then leaves the size alone.
        TextSpeechAlphaControl.Opacity = 0;
        TextSpeedContentSizeFilter.Enabled = true;
        TextSpeech.Text = text;
        Layout.Rebuild(TextSpeechContainer);
        yield return null;
        if (!this.Exists()) yield break;
        TextSpeedContentSizeFilter.Enabled = false;
        TextSpeech.Text = "";
        yield return Wait.Seconds(delayShow);
        if (!this.Exists()) yield break;

        if (Placeholder.View.Exists()) Placeholder.View.PlayAnim(reaction.Name, CharacterAnimType.Idle, true, Avatar);
        TextSpeechAlphaControl.Opacity = 1;
        TextSpeechContainer.Rect.Scale = new Vector2(0.6f);
        TextSpeechContainer.TweenScale(1, Pace.Usual).SetEase(Ease.OutBack);
        foreach (var word in text.Split(' '))
        {
            TextSpeech.Text += $"{word} ";
            // At 600 words a minute each word waits 60 / 600 = 0.1 seconds.
            yield return Wait.Seconds(60 / typingSpeed);
            if (!this.Exists()) yield break;
        }
        // Drops the space that the loop left after the last word.
        TextSpeech.Text = text;
        yield return Wait.Seconds(delayHide);
        if (!this.Exists()) yield break;
        HideSpeech();
        isBusy = false;
    }

    void HideSpeech()
    {
        TextSpeechContainer.SetActive(false);
        TextSpeechAlphaControl.Opacity = 0;
    }
}
