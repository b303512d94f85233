using System.Collections;
using System.ComponentModel;

namespace Tolvix.Core;

public enum DataState { Init = 0, Loading = 1, Loaded = 2, Failed = 3 }

public interface IFeatureData : INotifyPropertyChanged
{
    DataEvent[] GetReloadEvents();

    DataEvent[] GetResetEvents();

    DataEvent[] GetDirtyEvents();

    /// <summary>Whether the next load must fetch.</summary>
    bool IsDirty { get; }

    DataState State { get; }

    string? LastMessage { get; }

    int LastCode { get; }

    string? LastCodeStr { get; }

    void MarkDirty();

    /// <summary>Fetches what is missing, old or dirty, and joins a fetch that runs; otherwise succeeds at once.</summary>
    AsyncAction Load(bool force = false);

    void ResetData();
}

/// <summary>
/// The client's picture of one kind of server data. It is fetched once at a time, and again when it is dirty or has
/// expired; a failed fetch leaves it dirty, so the next load tries again. Nothing of it outlives what it belongs to: a
/// sign-out resets every feature, and after midnight the next load of each fetches.
/// </summary>
public abstract partial class FeatureData : IFeatureData
{
    /// <summary>The name under which a whole new set of values is announced.</summary>
    public const string ALL_PROPERTIES_RELOADED = "ALL_PROPERTIES_RELOADED";

    public static readonly DataEvent[] DataEventEmpty = [];

    readonly List<AsyncAction> waiting = [];
    AsyncAction? lastResult;
    Routine? fetching;
    long expiredDataTime = long.MaxValue;
    bool isMarkedSinceFetch;

    public event PropertyChangedEventHandler? PropertyChanged;

    public bool IsDirty
    {
        get;
        protected internal set
        {
            field = value;
            isMarkedSinceFetch |= value;
        }
    } = true;

    public DataState State { get; protected set; }

    public string? LastMessage => lastResult == null ? "" : lastResult.Message;

    public int LastCode => lastResult?.Code ?? 0;

    public string? LastCodeStr => lastResult?.CodeStr;

    protected IFeatureDataManager Manager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    protected ITime TrustedTime => field ??= GlobalApp.Resolve<ITime>();

    /// <summary>Real seconds that a fetch may take.</summary>
    protected virtual float TimeoutFetch => 10;

    /// <summary>How long fetched data stay good.</summary>
    protected virtual long TimeoutDirtyMs => 24 * 60 * 60 * 1000;

    /// <summary>When that ends which the data tell of: a season, a day that turns at an hour of its own.</summary>
    protected virtual long EndsAt => long.MaxValue;

    public abstract DataEvent[] GetReloadEvents();

    /// <summary>Besides the sign-out.</summary>
    public virtual DataEvent[] GetResetEvents() => DataEventEmpty;

    /// <summary>Besides the new day.</summary>
    public virtual DataEvent[] GetDirtyEvents() => DataEventEmpty;

    public void MarkDirty() => IsDirty = true;

    public AsyncAction Load(bool force = false)
    {
        var result = new AsyncAction();
        if (State != DataState.Loading && TrustedTime.Timestamp >= Math.Min(expiredDataTime, EndsAt)) IsDirty = true;
        if (!force && !IsDirty)
        {
            result.Invoke(true);
            return result;
        }
        waiting.Add(result);
        if (State != DataState.Loading)
        {
            State = DataState.Loading;
            GlobalCoroutine.I.StartCoroutine(Fetch());
        }
        return result;
    }

    public void ResetData()
    {
        resets++;
        fetching?.Stop();
        fetching = null;
        lastResult = null;
        IsDirty = true;
        State = DataState.Init;
        DoReset();
        Answer(TakeWaiting(), AsyncAction.FromResult(false, message: "Reset"));
    }

    protected void RaiseFeatureDataChanged() => Manager.RaiseFeatureDataChanged(this);

    protected void RaiseChange(string propertyName) => PropertyChanged.Tell(listener => listener(this, new PropertyChangedEventArgs(propertyName)));

    /// <summary>Gets the data from the server, keeps them, and completes the result.</summary>
    protected abstract IEnumerator DoFetch(AsyncAction callback);

    /// <summary>Drops the data.</summary>
    protected abstract void DoReset();

    IEnumerator Fetch()
    {
        isMarkedSinceFetch = false;
        var fetch = new AsyncAction();
        var deadline = World.Current.Time.Real + TimeoutFetch;
        var work = fetching = GlobalCoroutine.I.StartCoroutine(DoFetch(fetch));
        while (!fetch.IsDone)
        {
            if (work.Exception != null)
            {
                fetch.Invoke(false, work.Exception.Message);
            }
            else if (World.Current.Time.Real >= deadline)
            {
                work.Stop();
                fetch.WithCodeStr(CoroutineExtension.TimeoutCode).Invoke(false, CoroutineExtension.TimeoutMessage);
            }
            else
            {
                yield return null;
            }
            // A reset ended this fetch and has answered for it.
            if (fetching != work) yield break;
        }
        fetching = null;
        Finish(fetch);
    }

    void Finish(AsyncAction fetch)
    {
        lastResult = fetch;
        // A listener may load anew: those who wait now still get this outcome.
        var callers = TakeWaiting();
        try
        {
            if (fetch.IsSuccess)
            {
                expiredDataTime = TrustedTime.Timestamp + TimeoutDirtyMs;
                IsDirty = isMarkedSinceFetch;
                State = DataState.Loaded;
                RaiseFeatureDataChanged();
                RaiseChange(ALL_PROPERTIES_RELOADED);
            }
            else
            {
                IsDirty = true;
                State = DataState.Failed;
            }
        }
        finally
        {
            Answer(callers, fetch);
        }
    }

    AsyncAction[] TakeWaiting()
    {
        var callers = waiting.ToArray();
        waiting.Clear();
        return callers;
    }

    static void Answer(AsyncAction[] callers, AsyncAction outcome)
    {
        foreach (var caller in callers) caller.Invoke(outcome);
    }
}
