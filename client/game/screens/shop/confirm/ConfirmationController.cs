namespace Tolvix.Game;

/// <summary>A question before something is paid. Each showing has one answer, and closing it in any way is a no.</summary>
public abstract class ConfirmationController : UIController
{
    TaskCompletionSource<bool> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    protected Task<bool> Answer => answer.Task;

    public override void OnClosed() => answer.TrySetResult(false);

    protected void Confirm()
    {
        answer.TrySetResult(true);
        HideThis();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (answer.Task.IsCompleted) answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
