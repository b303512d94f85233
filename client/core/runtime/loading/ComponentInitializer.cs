using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Prepares the views of a scene or template, one component after the other, and says how far it is and when it has
/// finished. In most modes it only says so, at a fixed point of its life.
/// </summary>
public class ComponentInitializer : Component
{
    public enum EventMode { OnAwake, OnStart, OnFirstFrame, Manual, OnFinishedLoadingComponents }

    bool isRaised;
    bool isInitialized;

    public event Action<ComponentInitializer>? OnStateChanged;

    public string InitializerKey { get; set; } = "";

    /// <summary>What makes it finished. A loading step needs <see cref="EventMode.Manual"/>, because it starts the components itself.</summary>
    public EventMode Mode { get; set; }

    /// <summary>What is prepared, in this order.</summary>
    public LoadingStepComponent[] LoadingComponents { get; set; } = [];

    public float Progress { get; private set; }

    public string Description { get; private set; } = "";

    public bool IsDone { get; private set; }

    public bool IsSuccess { get; private set; }

    public string? ErrorMessage { get; private set; }

    /// <summary>For whoever does the work by hand, in manual mode.</summary>
    public void ReportProgress(float progress, string description)
    {
        if (Mode != EventMode.Manual) return;
        Description = description;
        Progress = progress;
        RaiseStateChanged();
    }

    public void RaiseFinished(bool isSucess, string? errMessage = null)
    {
        isRaised = IsDone = true;
        Progress = 1;
        IsSuccess = isSucess;
        ErrorMessage = errMessage;
        RaiseStateChanged();
    }

    /// <summary>A routine that runs the components; once that has succeeded, it finishes at once.</summary>
    public IEnumerator ProcessLoadingComponents()
    {
        if (LoadingComponents.Length == 0 || isInitialized)
        {
            RaiseFinished(true);
            yield break;
        }
        IsDone = false;
        Progress = 0;
        yield return null;
        var total = (float)LoadingComponents.Where(static component => component.Exists()).Sum(static component => component.Weight);
        foreach (var component in LoadingComponents)
        {
            if (!component.Exists())
            {
                RaiseFinished(false, "ComponentInitializer contains a null LoadingComponent.");
                yield break;
            }
            var action = new AsyncAction();
            yield return Run(component, component.Weight / total, action);
            if (action.IsSuccess) continue;
            RaiseFinished(false, string.IsNullOrEmpty(action.Message) ? $"ComponentInitializer failed on loading step: {component.Name}" : action.Message);
            yield break;
        }
        isInitialized = true;
        RaiseFinished(true);
    }

    protected virtual void RaiseStateChanged() => OnStateChanged?.Invoke(this);

    protected override void OnCreated()
    {
        if (Mode == EventMode.OnAwake) RaiseFinished(true);
    }

    protected override void OnStarted()
    {
        if (Mode == EventMode.OnStart) RaiseFinished(true);
        else if (Mode == EventMode.OnFinishedLoadingComponents) StartRoutine(ProcessLoadingComponents());
    }

    protected override void OnUpdate()
    {
        if (Mode == EventMode.OnFirstFrame && !isRaised) RaiseFinished(true);
    }

    IEnumerator Run(LoadingStepComponent component, float share, AsyncAction action)
    {
        var start = Progress;
        var last = 0f;
        var routine = StartRoutine(component.Run(action));
        while (!action.IsDone)
        {
            if (component.Progress != last)
            {
                last = component.Progress;
                Progress = start + last * share;
                RaiseStateChanged();
            }
            if (!routine.IsRunning) action.Invoke(false, routine.Exception?.Message);
            else yield return null;
        }
        Progress = start + share;
    }
}
