/*
 * Opens and chooses moods without the base class's permission check. A choice still raises the
 * event and closes the panel, then plays here on the previewed character.
 */
namespace Tolvix.Game;

/// <summary>The moods outside of a table, tried on by a character.</summary>
public sealed class PlayerAnimPreviewer : InGameEmoji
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
        // Without a sound the animation runs alone; otherwise the volume is set now and playback
        // waits for SoundDelay.
        if (AssetSounds.I?.GetSound(args.config.Sound, MixerGroup.SoundEffect) is not { } sound) return;
        sound.Volumn = args.config.MyVolume;
        this.WaitFor(args.config.SoundDelay, () => SoundManager.I?.PlaySound(sound));
    }

    protected override void OnUpdate()
    {
        // Closes the panel once the character's holder is no longer active in the tree.
        if (Ga.ActiveSelf && !ViewHolder.Host.ActiveInTree) OnClickClose();
    }
}
