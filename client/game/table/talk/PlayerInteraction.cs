namespace Tolvix.Game;

/// <summary>
/// What players say, feel and throw at a table, shown at the seat of whoever does it. Each game has limits of its own for
/// what the signed-in user may do.
/// </summary>
public abstract class PlayerInteraction<TSeat> : UIResolver where TSeat : PlayerViewBase
{
    const float CollectSeconds = 1;

    /// <summary>How far to the side a target lies at least, or one throws straight ahead.</summary>
    const float SidewaysFrom = 200;

    /// <summary>Moods are chosen at the own seat only, and known to all.</summary>
    static InGameEmoji? emjInstance;

    /// <summary>Nobody throws things at the own seat, from which they come too.</summary>
    static InGameInteraction? thingsInstance;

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

    TSeat View => field ??= Get<TSeat>()!;

    TableSceneComponents Scene => field ??= Host.GetInParent<TableSceneComponents>()!;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static double Now => World.Current.Time.Real;

    /// <summary>Shows what has come from somebody at the table. What can't be read, or names nobody there, is dropped.</summary>
    public static void Show(IChatMessage? message, Func<string?, TSeat?> getSeat)
    {
        if (ChatModel.From(message) is not { Type: ChatModel.TYPE_INGAME_CHAT } chat || getSeat(message!.SenderId)?.Get<PlayerInteraction<TSeat>>() is not { } speaker) return;
        if (WireJson.ReadOrDefault<SmInGameChatModel>(chat.Message ?? "") is not { } said) return;
        switch (said.type)
        {
            case SmInGameChatModel.TYPE_NORMAL_CHAT:
                speaker.OnPlayerChat(said);
                AllChatController.I?.OnTableChatted(message);
                break;
            case SmInGameChatModel.TYPE_THROW_ITEM: speaker.OnPlayerThrowItem(getSeat, said); break;
            case SmInGameChatModel.TYPE_EMOJI: speaker.OnPlayerPlayAnim(said); break;
        }
    }

    protected override void OnCreated()
    {
        ObjChatTextContainer.SetActive(false);
        if (Throwables != null) thingsInstance = Throwables;
        Throwables?.OnThrowItem += OnThrowItemClicked;
        // No other seat may cover the things to choose from.
        Throwables?.BtnOpen?.Clicked += Host.SetAsLastSibling;
        if (Emoji == null) return;
        emjInstance = Emoji;
        Emoji.OnPlayAnim += OnClickPlayAnim;
    }

    /// <summary>The next one who sits here has said nothing yet.</summary>
    protected override void OnDeactivated()
    {
        ObjChatTextContainer.SetActive(false);
        closeChatAt = 0;
        Throwables?.ClickClose();
        Emoji?.OnClickClose();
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
        if (thingsInstance == Throwables) thingsInstance = null;
    }

    static bool TryReadAnim(string? name, out CharacterAnimType anim) => Enum.TryParse(name, out anim) && Enum.IsDefined(anim) && name == anim.ToString();

    static void Play(SoundNames name, float volume = 1)
    {
        if (AssetSounds.I?.GetSound(name, MixerGroup.SoundEffect) is not { } sound) return;
        sound.Volumn = volume;
        GlobalApp.Resolve<ISoundManager>().PlaySound(sound);
    }

    /// <summary>Says when it is too early.</summary>
    static bool IsTime(double at)
    {
        if (Now > at) return true;
        UIToast.I?.Show(LocalizationManager.I!.Get("CHAT_INTERNVAL_INVALID", (int)Math.Ceiling(at - Now)));
        return false;
    }

    void OnPlayerChat(SmInGameChatModel said)
    {
        TextChat.Text = LocalizationManager.I!.Get(said.message ?? "");
        ObjChatTextContainer.SetActive(true);
        closeChatAt = Now + Constants.GetFloat(ConstantEnums.InGameChatShowTime);
    }

    void OnPlayerPlayAnim(SmInGameChatModel shown)
    {
        if (!TryReadAnim(shown.message, out var anim) || (Emoji ?? emjInstance)?.GetConfig(anim) is not { } config) return;
        View.ViewHolder.View?.PlayAnim(anim, CharacterAnimType.Idle, true, View.AvatarController);
        var volume = View.Profile?.UserId == AccountData.I.UserId ? config.MyVolume : config.TheirVolume;
        this.WaitFor(config.SoundDelay, () => Play(config.Sound, volume));
    }

    void OnPlayerThrowItem(Func<string?, TSeat?> getTarget, SmInGameChatModel thrown)
    {
        if (WireJson.ReadOrDefault<string[]>(thrown.message ?? "") is not [var targetId, { } name]) return;
        if (getTarget(targetId) is not { } target || (Throwables ?? thingsInstance) is not { } panel || !panel.TryGetThrowItemConfig(name, out var item)) return;
        panel.TargetDirs[target] = (target.ThrowHole.Rect.Position.X - View.ThrowHole.Rect.Position.X) switch
        {
            > SidewaysFrom => InGameInteraction.TargetDir.Right,
            < -SidewaysFrom => InGameInteraction.TargetDir.Left,
            _ => InGameInteraction.TargetDir.Mid,
        };
        View.ViewHolder.View?.PlayAnim(item switch
        {
            { OverrideThrowAnim: true } => item.AnimThrowOverrided,
            { IsPositiveAction: true } => CharacterAnimType.GiveGift,
            _ => panel.GetThrowAnim(target),
        }, CharacterAnimType.Idle, true, View.AvatarController);
        this.WaitFor(panel.TimeBeginThrow, () => Throw(target, item));
    }

    void OnThrowItemClicked(InGameInteractionItem.InteractionEventArgs chosen)
    {
        if (!Scene.CanThrowItems || View.Profile?.UserId is not { } target || !IsTime(nextThrowItemAt)) return;
        nextThrowItemAt = Now + Constants.GetFloat(ConstantEnums.InGameInteractionInterval);
        Scene.SendChat(TableChatType.Throw, WireJson.Write(new { UserId = target, Message = chosen.Name }));
    }

    void OnClickPlayAnim(InGameEmoji.PlayEmojiArgs chosen)
    {
        if (!Scene.CanPlayEmoji || !IsTime(nextSendEmojiAt)) return;
        nextSendEmojiAt = Now + Constants.GetFloat(ConstantEnums.IngameEmojiInterval);
        Scene.SendChat(TableChatType.Emote, chosen.anim.ToString());
    }

    /// <summary>Things are as large as those who throw and catch them.</summary>
    float ScaleOf(TSeat seat) => MathF.Abs(seat.ViewHolder.Rect.WorldScale.X) / MyCharacterScale;

    void Throw(TSeat target, InGameInteraction.InteractionItemStorage item)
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
