/*
 * Lets the user edit a name that is filled in from DataContext at each opening, and passes it to
 * OnConfirm once Submit accepts its length.
 */
namespace Tolvix.Game;

/// <summary>Asks for a highlight's name. Opened with the present one.</summary>
public sealed class UpdateHighlightNameController : UIController
{
    const int MinCharacter = 2;
    const int MaxCharacter = 16;

    [UIOutlet("@[Input] Name")] public TextInput InputDisplayName { get; set; } = null!;

    [UIOutlet("@[Button] Submit")] public Button BtnSubmit { get; set; } = null!;

    /// <summary>Gets a name that is neither too short nor too long.</summary>
    [NotAuthored] public Action<string>? OnConfirm { get; set; }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnSubmit.Clicked += Submit;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        InputDisplayName.Text = DataContext as string ?? "";
    }

    void Submit()
    {
        var name = InputDisplayName.Text;
        // Both limits are allowed: 2 and 16 characters pass, 1 and 17 don't. Spaces count, as
        // nothing is trimmed. After a refusal the screen stays open with the text.
        if (name.Length is < MinCharacter or > MaxCharacter)
        {
            UIToast.I?.Show_LOC(name.Length == 0 ? "REPLAY_HIGHLIGHT_NAME_CAN_NOT_EMPTY" : "REPLAY_HIGHLIGHT_NAME_INVALID_LENGTH");
            return;
        }
        HideThis();
        OnConfirm?.Invoke(name);
    }
}
