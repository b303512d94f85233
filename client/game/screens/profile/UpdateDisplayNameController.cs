/*
 * Leaves the editing to a DisplayNameForm: typing begins once the screen has appeared, and the
 * form's Submitted event hides it.
 */
namespace Tolvix.Game;

/// <summary>Players change their name here.</summary>
public sealed class UpdateDisplayNameController : UIController
{
    [UIOutlet("Form")] DisplayNameForm form = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        form.Submitted += HideThis;
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        form.BeginTyping();
    }
}
