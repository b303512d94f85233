using System.Collections;

namespace Tolvix.Game;

public enum TutorialStepState { NONE, RUN, DONE }

public sealed record TutorialEventArgs(TutorialStepBase Step)
{
    public string Name => Step.StepName;

    public TutorialStepState State => Step.StepState;
}

/// <summary>
/// One thing that the tutorial shows or asks for. It can be seen while it runs. A step that leaves the player to another
/// screen then waits until that screen says that it is done.
/// </summary>
public abstract class TutorialStepBase : UIResolver
{
    /// <summary>Who waits for which news. The latest to ask for it counts.</summary>
    static readonly Dictionary<string, TutorialStepBase> invokeLst = [];

    Action? onCompletionInvoked;

    /// <summary>A step has begun or ended.</summary>
    public static event Action<TutorialEventArgs>? onStepUpdate;

    public string StepGroup { get; set; } = "";

    public string StepName { get; set; } = "";

    /// <summary>Ends the step.</summary>
    [UIOutlet("Finish", true)] public Button? BtnFinish { get; set; }

    /// <summary>Seconds until the next step may begin.</summary>
    public float DelayAfter { get; set; }

    /// <summary>One of <see cref="TutorialCompletionKeys"/>, or nothing.</summary>
    public string ManualCompletionEvent { get; set; } = "";

    /// <summary>Real seconds; 0 waits for ever.</summary>
    public float ManualCompletionEventTimeout { get; set; }

    [NotAuthored] public TutorialStepState StepState { get; private set; }

    [NotAuthored] public bool IsFinishedSuccessfully { get; protected set; }

    /// <summary>What the step was for did not happen, and the steps after it would make no sense.</summary>
    [NotAuthored] public bool IsAbandoned { get; protected set; }

    protected bool IsFinished { get; set; }

    /// <summary>Another screen tells that the player has done it. Nobody may be waiting for that.</summary>
    public static void InvokeManualCompletionEvent(string key)
    {
        if (invokeLst.GetValueOrDefault(key) is { } step && step.Exists()) step.onCompletionInvoked?.Invoke();
        foreach (var (waiting, gone) in invokeLst.ToArray())
            if (!gone.Exists()) invokeLst.Remove(waiting);
    }

    /// <summary>Another screen tells that the player has decided against it, or that it failed.</summary>
    public static void Abandon(string key)
    {
        if (invokeLst.GetValueOrDefault(key) is { } step && step.Exists()) step.IsAbandoned = true;
    }

    /// <param name="onDone">Not called when the routine is stopped.</param>
    public IEnumerator RunStep(Action? onDone = null)
    {
        var isComplete = ManualCompletionEvent == "";
        if (!isComplete)
        {
            invokeLst[ManualCompletionEvent] = this;
            onCompletionInvoked = () => isComplete = true;
        }
        try
        {
            DoResetStep();
            Host.SetActiveSoftly(true);
            yield return null;
            if (BtnFinish.Exists()) World.Current.Keyboard.Focus(BtnFinish);
            Enter(TutorialStepState.RUN);
            yield return DoRun();
            Enter(TutorialStepState.DONE);
            Host.SetActiveSoftly(false);
            if (DelayAfter > 0) yield return Wait.Seconds(DelayAfter);
            var latest = ManualCompletionEventTimeout > 0 ? World.Current.Time.Real + ManualCompletionEventTimeout : double.PositiveInfinity;
            while (!isComplete && !IsAbandoned && World.Current.Time.Real < latest) yield return null;
            IsAbandoned |= !isComplete;
        }
        finally
        {
            onCompletionInvoked = null;
            if (invokeLst.GetValueOrDefault(ManualCompletionEvent) == this) invokeLst.Remove(ManualCompletionEvent);
            if (this.Exists()) Host.SetActiveSoftly(false);
        }
        onDone?.Invoke();
    }

    protected override void OnStarted()
    {
        if (BtnFinish.Exists()) BtnFinish.Clicked += () => IsFinished = true;
    }

    protected virtual void DoResetStep() => IsFinished = IsFinishedSuccessfully = IsAbandoned = false;

    protected virtual IEnumerator DoRun()
    {
        while (!IsFinished) yield return null;
        IsFinishedSuccessfully = true;
    }

    void Enter(TutorialStepState state)
    {
        StepState = state;
        onStepUpdate?.Invoke(new(this));
    }
}
