using System.Collections;

namespace Tolvix.Core;

/// <summary>Owns the data features of the process. Whoever derives from it registers them.</summary>
public abstract class FeatureDataManagerBase : Component, IFeatureDataManager
{
    readonly OrderedDictionary<Type, Container> data = [];
    AsyncAction? loadTask;
    int signOuts;

    public event Action<FeatureData>? OnFeatureDataChanged;

    public int TotalCount => data.Count;

    public int CompletedCount { get; private set; }

    public float Progress => data.Count == 0 ? 1 : (float)CompletedCount / data.Count;

    public T GetFeatureData<T>() where T : FeatureData =>
        data.TryGetValue(typeof(T), out var container) ? (T)container.Data : throw new InvalidOperationException($"{typeof(T).Name} is no registered feature");

    public AsyncAction Reload(bool force = false)
    {
        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(loadTask is { } running ? Join(running, result) : ReloadEach(force, result));
        return result;
    }

    public void ResetAll()
    {
        signOuts++;
        foreach (var container in data.Values) container.Data.ResetData();
        var task = loadTask;
        loadTask = null;
        task?.Invoke(false, "Reset");
    }

    public IEnumerator RaiseEvent(DataEvent dataEvent)
    {
        if (dataEvent == DataEvent.PreLogout) signOuts++;
        var before = signOuts;
        var resets = new List<FeatureData>();
        var reloads = new List<FeatureData>();
        foreach (var container in data.Values)
        {
            if (container.ResetEvents.Contains(dataEvent)) resets.Add(container.Data);
            else if (container.ReloadEvents.Contains(dataEvent)) reloads.Add(container.Data);
            else if (container.DirtyEvents.Contains(dataEvent)) container.Data.MarkDirty();
        }
        foreach (var feature in resets) feature.ResetData();
        foreach (var feature in reloads)
        {
            yield return feature.Load(true);
            // Nobody waits for the others any more, nor for bad news.
            if (signOuts != before) yield break;
            if (!Report(feature)) yield return GlobalApp.Resolve<IFailureNotice>()?.Show("Error", $"Failed to load {feature.GetType().Name}");
        }
    }

    public IEnumerator RaiseEvents(params DataEvent[]? dataEvents)
    {
        foreach (var dataEvent in (dataEvents ?? []).Distinct()) yield return RaiseEvent(dataEvent);
    }

    public void RaiseFeatureDataChanged(FeatureData? feature)
    {
        if (feature == null) return;
        if (!data.ContainsKey(feature.GetType()))
        {
            GameLogger.I.LogError("Can not raise changed of a feature data that not be managed by the FeatureDatamanager.");
            return;
        }
        OnFeatureDataChanged.Tell(listener => listener(feature));
    }

    protected override void OnCreated() => RegisterFeatureData();

    /// <summary>Registers every feature, in the order in which they load.</summary>
    protected abstract void RegisterFeatureData();

    protected void Register(FeatureData? feature)
    {
        if (feature == null)
            GameLogger.I.LogError("FeatureData is Null");
        else if (!data.TryAdd(feature.GetType(), new Container(feature)))
            GameLogger.I.LogError($"Duplicate FeatureData: {feature.GetType().FullName}");
    }

    static IEnumerator Join(AsyncAction running, AsyncAction result)
    {
        yield return running;
        result.Invoke(running);
    }

    IEnumerator ReloadEach(bool force, AsyncAction result)
    {
        var errors = 0;
        var before = signOuts;
        var task = loadTask = new AsyncAction();
        CompletedCount = 0;
        foreach (var container in data.Values)
        {
            yield return container.Data.Load(force);
            if (signOuts != before) break;
            CompletedCount++;
            if (!Report(container.Data)) errors++;
        }
        // After a reset a newer reload may be running.
        if (loadTask == task) loadTask = null;
        if (signOuts != before) result.Invoke(false, "Reset");
        else if (errors == 0) result.Invoke(true);
        else result.Invoke(false, $"{errors} errors when reload the data manager.");
        task.Invoke(result);
    }

    /// <summary>Announces loaded data, or logs why there are none.</summary>
    bool Report(FeatureData feature)
    {
        if (feature.State == DataState.Loaded)
        {
            RaiseFeatureDataChanged(feature);
            return true;
        }
        GameLogger.I.LogError($"Failed to load {feature.GetType().Name}, error: {feature.LastMessage}");
        return false;
    }

    sealed class Container(FeatureData feature)
    {
        public readonly FeatureData Data = feature;
        public readonly HashSet<DataEvent> DirtyEvents = [DataEvent.NewDate, .. feature.GetDirtyEvents() ?? []];
        public readonly HashSet<DataEvent> ReloadEvents = [.. feature.GetReloadEvents() ?? []];
        public readonly HashSet<DataEvent> ResetEvents = [DataEvent.PreLogout, .. feature.GetResetEvents() ?? []];
    }
}
