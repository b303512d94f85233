namespace Tolvix.Game;

public enum RegisterCode
{
    /// <summary>A newer question took the place of this one.</summary>
    Unknown = 0,

    /// <summary>Stay in the game.</summary>
    Cancel = 1,

    /// <summary>Leave when the game is over.</summary>
    Register = 2,

    /// <summary>Leave at once.</summary>
    ForceQuit = 3,
}

/// <summary>Asks somebody who wants to leave a running game how.</summary>
public sealed class RegisterExitGameController : UIController
{
    [UIOutlet("@[Button] Cancel")] Button btnCancel = null!;
    [UIOutlet("@[Button] ForceQuit")] Button btnForceQuit = null!;
    [UIOutlet("@[Button] Register")] Button btnRegister = null!;

    TaskCompletionSource<RegisterCode>? task;

    public static Task<RegisterCode> RegisterExitGame() => UIManager.I!.Show<RegisterExitGameController>(UIMode.Overlay)!.Ask();

    public Task<RegisterCode> Ask()
    {
        ResolveTask(RegisterCode.Unknown);
        task = new TaskCompletionSource<RegisterCode>();
        return task.Task;
    }

    public override bool HandleBack()
    {
        Answer(RegisterCode.Cancel);
        return true;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnCancel.Clicked += () => Answer(RegisterCode.Cancel);
        btnForceQuit.Clicked += () => Answer(RegisterCode.ForceQuit);
        btnRegister.Clicked += () => Answer(RegisterCode.Register);
    }

    void Answer(RegisterCode code)
    {
        HideThis();
        ResolveTask(code);
    }

    void ResolveTask(RegisterCode code)
    {
        var answered = task;
        task = null;
        answered?.TrySetResult(code);
    }
}
