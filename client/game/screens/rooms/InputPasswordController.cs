namespace Tolvix.Game;

/// <summary>Asks for the password of a friends' table, which is its data, and goes there.</summary>
public sealed class InputPasswordController : UIController
{
    [UIOutlet("@[Input] Password")] TextInput fieldPassword = null!;
    [UIOutlet("@[Button] Submit")] Button btnSubmit = null!;

    public void OnSubmit()
    {
        if (fieldPassword.Text != "" && DataContext is UICellRoomData room) FriendModeController.Instance?.JoinGame(room, fieldPassword.Text);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnSubmit.Clicked += OnSubmit;
        fieldPassword.Submitted += _ => OnSubmit();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        fieldPassword.Focus();
    }

    protected override void OnAfterDisappear()
    {
        base.OnAfterDisappear();
        fieldPassword.SetWithoutNotify("");
        // Only the table covers it, and who comes back from there is done with it.
        HideThis();
    }
}
