/*
 * Edits the status text in a single input field. Each appearance puts the stored text into it; the
 * button and the field's own submission both lead to OnClickSubmit, which sends the text and then
 * hides the screen.
 */
namespace Tolvix.Game;

/// <summary>The line that players say about themselves.</summary>
public sealed class UpdateEmojiStatusController : UIController
{
    [UIOutlet("@[Input] Emoji Status")] public TextInput InputEmojiStatus { get; set; } = null!;

    [UIOutlet("@[Button] Submit")] public Button BtnSubmit { get; set; } = null!;

    static string Current => AccountData.I.Me?.metadata.emojiStatus ?? "";

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnSubmit.Clicked += () => OnClickSubmit().Forget();
        InputEmojiStatus.Submitted += _ => OnClickSubmit().Forget();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        InputEmojiStatus.SetWithoutNotify(Current);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        InputEmojiStatus.Focus();
    }

    async Task OnClickSubmit()
    {
        var text = InputEmojiStatus.Text;
        await Busy.While(() => AccountData.I.UpdateEmojiAsync(text));
        if (!this.Exists()) return;
        // Puts back what the account holds after the call, which need not be what was typed.
        InputEmojiStatus.SetWithoutNotify(Current);
        HideThis();
    }
}
