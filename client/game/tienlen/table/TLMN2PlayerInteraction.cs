namespace Vostrel.Game;

/// <summary>What players say, feel and throw at a Tien Len table, shown at the place of whoever does it.</summary>
public sealed class TLMN2PlayerInteraction : UIResolver
{
    const float ToastSeconds = 3;
    const float CollectSeconds = 1;

    /// <summary>Moods are chosen at the own place only, and known to all.</summary>
    static InGameEmoji? emjInstance;

    static double nextThrowItemAt;
    double nextSendEmojiAt;
    double closeChatAt;

    [UIOutlet("@ChatText")] public Label TextChat { get; set; } = null!;

    [UIOutlet("@ChatTextContainer")] public SceneObject ObjChatTextContainer { get; set; } = null!;

    /// <summary>Things to throw at this player.</summary>
    [UIOutlet("@InGameInteraction", true)] public InGameInteraction? Throwables { get; set; }

    [UIOutlet("@[InGameEmoji]", true)] public InGameEmoji? Emoji { get; set; }

    /// <summary>Things fly at their own size from and to a character as large as this.</summary>
    public float MyCharacterScale { get; set; } = 1;

    TLMN2PlayerView View => field ??= Get<TLMN2PlayerView>()!;

    static TLMN2GameSceneComponents Scene => TLMN2GameSceneComponents.I!;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static double Now => World.Current.Time.Real;

    static bool MayInteract => TLMN2GameSceneComponents.TLMN2?.Data is { Settings.IsReplay: false, MainPlayer: { IsGuest: false, IsWaiting: false } };

    public void OnPlayerChat(SmInGameChatModel said)
    {
        TextChat.Text = LocalizationManager.I!.Get(said.message ?? "");
        ObjChatTextContainer.SetActive(true);
        closeChatAt = Now + Constants.GetFloat(ConstantEnums.InGameChatShowTime);
    }

    public void OnPlayerPlayAnim(SmInGameChatModel shown)
    {
        if (!TryReadAnim(shown.message, out var anim) || (Emoji ?? emjInstance)?.GetConfig(anim) is not { } config) return;
        View.ViewHolder.View?.PlayAnim(anim, CharacterAnimType.Idle, true, View.AvatarController);
        var volume = View.Player is { IsMainPlayer: true } ? config.MyVolume : config.TheirVolume;
        this.WaitFor(config.SoundDelay, () => Play(config.Sound, volume));
    }

    public void OnPlayerThrowItem(Func<string, TLMN2PlayerView?> getTarget, SmInGameChatModel thrown)
    {
        if (WireJson.ReadOrDefault<string[]>(thrown.message ?? "") is not [var targetId, var name]) return;
        if (getTarget(targetId) is not { } target || Throwables is not { } panel || !panel.TryGetThrowItemConfig(name, out var item)) return;
        View.ViewHolder.View?.PlayAnim(item switch
        {
            { OverrideThrowAnim: true } => item.AnimThrowOverrided,
            { IsPositiveAction: true } => CharacterAnimType.GiveGift,
            _ => panel.GetThrowAnim(target),
        }, CharacterAnimType.Idle, true, View.AvatarController);
        this.WaitFor(panel.TimeBeginThrow, () => Throw(target, item));
    }

    protected override void OnCreated()
    {
        ObjChatTextContainer.SetActive(false);
        Throwables?.OnThrowItem += OnThrowItemClicked;
        if (Emoji == null) return;
        emjInstance = Emoji;
        Emoji.OnPlayAnim += OnClickPlayAnim;
    }

    protected override void OnLateUpdate()
    {
        if (closeChatAt <= 0 || Now < closeChatAt) return;
        ObjChatTextContainer.SetActive(false);
        closeChatAt = 0;
    }

    protected override void OnDestroyed()
    {
        if (emjInstance == Emoji) emjInstance = null;
    }

    static bool TryReadAnim(string? name, out CharacterAnimType anim) => Enum.TryParse(name, out anim) && Enum.IsDefined(anim) && name == anim.ToString();

    static void Play(SoundNames name, float volume = 1)
    {
        if (AssetSounds.I?.GetSound(name, MixerGroup.SoundEffect) is not { } sound) return;
        sound.Volumn = volume;
        GlobalApp.Resolve<ISoundManager>().PlaySound(sound);
    }

    /// <summary>Says when it is too early.</summary>
    static bool IsAllowed(double at)
    {
        if (!MayInteract) return false;
        if (Now > at) return true;
        UIToast.I?.Show(LocalizationManager.I!.Get("CHAT_INTERNVAL_INVALID", (int)Math.Ceiling(at - Now)), ToastSeconds);
        return false;
    }

    void OnThrowItemClicked(InGameInteractionItem.InteractionEventArgs chosen)
    {
        if (!IsAllowed(nextThrowItemAt) || View.Player == null) return;
        nextThrowItemAt = Now + Constants.GetFloat(ConstantEnums.InGameInteractionInterval);
        TLMN2GameSceneComponents.TLMN2!.SendChat("throw", WireJson.Write(new { UserId = View.Player.Id, Message = chosen.Name }));
    }

    void OnClickPlayAnim(InGameEmoji.PlayEmojiArgs chosen)
    {
        if (!IsAllowed(nextSendEmojiAt)) return;
        nextSendEmojiAt = Now + Constants.GetFloat(ConstantEnums.IngameEmojiInterval);
        TLMN2GameSceneComponents.TLMN2!.SendChat("emote", chosen.anim.ToString());
    }

    /// <summary>Things are as large as those who throw and catch them.</summary>
    float ScaleOf(TLMN2PlayerView seat) => MathF.Abs(seat.ViewHolder.Rect.WorldScale.X) / MyCharacterScale;

    void Throw(TLMN2PlayerView target, InGameInteraction.InteractionItemStorage item)
    {
        Play(item.ThrowSound);
        if (PlayerBeziers.GetThrowBezierVFX(View, target) is not { } path) return;
        var length = Vector2.Distance(path.Curve.GetPoint(0), path.Curve.GetPoint(1));
        var reach = 1 - item.ReachAnimDistance / length;
        var flight = Scene.InGameItemFlyVFXConfig.ThrowConfig;
        InGameInteractionFlyItem? thing = null;
        var hasReached = false;
        Scene.StartRoutine(path.FlyByChainCoroutine(Scene, Scene.GamePool.FlyInteractionPool!, made => (thing = made).BeginThrow(item),
            item.Count, flight.DelayItem, flight.Speed, [ScaleOf(View), ScaleOf(target)], at =>
            {
                if (hasReached || at.Ratio < reach) return;
                hasReached = true;
                thing!.ReachTarget();
            }, () =>
            {
                Play(item.HitSound);
                target.ViewHolder.View?.PlayAnim(item.AnimBeHit, CharacterAnimType.Idle, true, target.AvatarController);
            }, CollectSeconds, item.IsFlyingTo || item.TeleportToDistance <= 0 ? 0 : 1 - item.TeleportToDistance / length, item.IsFlyingTo));
    }
}
