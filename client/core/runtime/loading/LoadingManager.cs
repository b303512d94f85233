/*
 * Takes a loader's steps through nested coroutines: Run starts Load, Load runs RunSteps, and that
 * runs RunStep for one step after another. Results come back through AsyncAction objects, from
 * step to outcome to the result the caller holds, while events keep views informed. The first
 * failed step ends the load. IsLoading covers RunSteps alone, so a new load may begin while
 * Farewell still waits for a view.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>Runs the steps of one loader at a time and says how far they are altogether.</summary>
public sealed partial class LoadingManager : Component, ILoadingManager
{
    const double LongestFarewell = 2;
    const string Interrupted = "The loading was interrupted.";

    Routine? running;
    Routine? runningStep;
    ILoader? loader;

    public event Action<ILoader>? OnBeginLoad;
    public event OnEndLoad? OnEndLoad;
    public event Action<ILoadingStep>? OnStepChanged;
    public event Action<float>? OnProgress;

    public float Progress
    {
        get;
        private set
        {
            // An unchanged value raises nothing, and neither does a change outside a load.
            if (field == value) return;
            field = value;
            if (IsLoading) OnProgress.Tell(listener => listener(value));
        }
    }

    public int Total { get; private set; }

    public int Completed { get; private set; }

    public bool IsLoading { get; private set; }

    public bool Silent { get; private set; }

    IGameLogger? Logger => field ??= GlobalApp.Resolve<IGameLogger>();

    public AsyncAction Run(ILoader? loader, bool silent = false)
    {
        if (IsLoading) return Refuse("There is another loading progress is running.");
        if (loader == null) return Refuse("[LoadingManager] Loader is null.");
        var steps = loader.GetSteps();
        // A loader without steps succeeds at once, with no events.
        if (steps is not { Length: > 0 }) return AsyncAction.FromResult(true, message: "Done");
        var result = new AsyncAction();
        this.loader = loader;
        running = GlobalCoroutine.I.StartCoroutine(Load(loader, steps, silent, result));
        return result;
    }

    public void Cancel()
    {
        if (running is not { IsRunning: true }) return;
        // Read before stopping, because the finally block in RunSteps clears IsLoading. During the
        // farewell it is already false, so listeners hear no second end.
        var wasLoading = IsLoading;
        runningStep?.Stop();
        running.Stop();
        if (wasLoading) OnEndLoad.Tell(listener => listener(loader!, false, Interrupted, null));
    }

    AsyncAction Refuse(string message)
    {
        Logger?.LogError(message);
        return AsyncAction.FromResult(false, message: message);
    }

    IEnumerator Load(ILoader loader, ILoadingStep[] steps, bool silent, AsyncAction result)
    {
        try
        {
            var outcome = new AsyncAction();
            yield return RunSteps(loader, steps, silent, outcome);
            // From here on others may load, also in answer to the event.
            if (outcome.IsSuccess) yield return Farewell(loader, silent);
            else OnEndLoad.Tell(listener => listener(loader, false, outcome.Message, null));
            result.Invoke(outcome);
        }
        finally
        {
            // Completes the caller's result if the routine is stopped or throws. After a normal
            // end this call comes second and relies on the first result standing.
            result.Invoke(false, Interrupted);
        }
    }

    IEnumerator RunSteps(ILoader loader, ILoadingStep[] steps, bool silent, AsyncAction outcome)
    {
        try
        {
            (Total, Completed, Progress, Silent) = (steps.Length, 0, 0, silent);
            // Set after the counters, so putting Progress back to 0 raises no OnProgress.
            IsLoading = true;
            OnBeginLoad.Tell(listener => listener(loader));
            var totalWeight = (float)steps.Sum(static step => step.Weight);
            foreach (var step in steps)
            {
                OnStepChanged.Tell(listener => listener(step));
                var action = new AsyncAction();
                yield return RunStep(step, step.Weight / totalWeight, action);
                if (!action.IsSuccess)
                {
                    Logger?.LogError($"[LoadingManager] error: {action.Message}");
                    outcome.Invoke(false, action.Message);
                    yield break;
                }
                Completed++;
            }
            // Summed shares can miss 1 by rounding. IsLoading is still true here, so listeners
            // hear of it.
            Progress = 1;
            outcome.Invoke(true, "OK");
        }
        finally
        {
            IsLoading = false;
        }
    }

    IEnumerator RunStep(ILoadingStep step, float share, AsyncAction action)
    {
        // With weights 1, 2, 3, 2 the third step starts at 0.375 and, half done, gives 0.375 +
        // 0.375 * 0.5 = 0.5625.
        var start = Progress;
        var routine = runningStep = GlobalCoroutine.I.StartCoroutine(step.Run(action));
        while (!action.IsDone)
        {
            Progress = start + share * step.Progress;
            // Without this, a routine that ended and left its action open would keep the loop
            // waiting forever.
            if (!routine.IsRunning) action.Invoke(false, routine.Exception?.Message ?? $"{step.Name} ended without a result");
            else yield return null;
        }
        if (action.IsSuccess) Progress = start + share;
    }

    /// <summary>Lets a view show the end before the result is told.</summary>
    IEnumerator Farewell(ILoader loader, bool silent)
    {
        // A silent load or one without listeners doesn't wait. Otherwise the first call of onDone
        // ends the wait, or the time limit does.
        var isOver = silent || OnEndLoad == null;
        var latest = World.Current.Time.Real + LongestFarewell;
        Action? onDone = isOver ? null : () => isOver = true;
        OnEndLoad.Tell(listener => listener(loader, true, "OK", onDone));
        while (!isOver && World.Current.Time.Real < latest) yield return null;
    }
}
