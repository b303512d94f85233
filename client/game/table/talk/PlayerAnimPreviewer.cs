namespace Vostrel.Game;

/// <summary>The moods outside of a table, tried on by a character.</summary>
public class PlayerAnimPreviewer : InGameEmoji
{
    public CharacterViewPlaceholder ViewHolder { get; set; } = null!;

    public AvatarBaseController? Avatar { get; set; }

    public void OpenEmojiPanel() => Ga.SetActive(true);

    public override void OnClickOpen() => OpenEmojiPanel();

    public override void OnClickPlayAnim(PlayEmojiArgs args)
    {
        RaisePlayAnim(args);
        OnClickClose();
        if (!ViewHolder.View.Exists()) return;
        ViewHolder.View.PlayAnim(args.anim, CharacterAnimType.Idle, true, Avatar);
        if (AssetSounds.I?.GetSound(args.config.Sound, MixerGroup.SoundEffect) is not { } sound) return;
        sound.Volumn = args.config.MyVolume;
        this.WaitFor(args.config.SoundDelay, () => SoundManager.I?.PlaySound(sound));
    }

    protected override void OnUpdate()
    {
        if (Ga.ActiveSelf && !ViewHolder.Host.ActiveInTree) OnClickClose();
    }
}

/// <summary>The same in the lobby, where the character has reasons of its own to move.</summary>
public sealed class PlayerAnimPreviewerLobby : PlayerAnimPreviewer
{
    /// <summary>What it still has to react to.</summary>
    public static List<CharacterAnimTrigger> pendingTriggers { get; } = [];

    public static void AppendTrigger(CharacterAnimTrigger trigger)
    {
        if (!pendingTriggers.Contains(trigger)) pendingTriggers.Add(trigger);
    }
}
