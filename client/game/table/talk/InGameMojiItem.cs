/*
 * Shows one mood and hands its arguments to the callback when clicked. Init prepares them once
 * with IsActive true, as a click is the user's own choice; before Init a click does nothing.
 */
namespace Tolvix.Game;

/// <summary>One mood to choose.</summary>
public sealed class InGameMojiItem : UIResolver
{
    Action<InGameEmoji.PlayEmojiArgs>? onPlayAnim;
    InGameEmoji.PlayEmojiArgs? args;

    [UIOutlet("Icon")] public Image IconEmoji { get; set; } = null!;

    [UIOutlet("@[Button] Send")] public Button ButtonSend { get; set; } = null!;

    public void Init(Action<InGameEmoji.PlayEmojiArgs> callback, CharacterAnimType anim, InGameEmoji.EmojiConfig config)
    {
        IconEmoji.Sprite = config.Sprite;
        (onPlayAnim, args) = (callback, new(config, anim, true));
    }

    protected override void OnCreated() => ButtonSend.Clicked += () =>
    {
        if (args != null) onPlayAnim?.Invoke(args);
    };
}
