namespace Tolvix.Game;

/// <summary>New players say what they want to be called. They may keep the name they have.</summary>
public sealed class Tutorial_UpdateDisplayName : TutorialStepBase
{
    [UIOutlet("Form")] public DisplayNameForm Form { get; set; } = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Form.Submitted += () => IsFinished = true;
        // The form fills itself when it appears.
        this.WaitForFrames(1, Form.BeginTyping);
    }
}
