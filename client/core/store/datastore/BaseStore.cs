using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Keeps the order of changes and reloads: one batch or one reload at a time, and a reload only after what was changed
/// before it has been written. Changes wait for the first reload, which starts the timer.
/// </summary>
public abstract class BaseStore : IStore
{
    const int LongestPause = 100;

    readonly List<INetworkDictionary> networkDictionaries = [];
    readonly List<IStoreProperty> properties = [];
    readonly List<SyncCommand> commands = [];
    Routine? running;
    bool startedInterval, isOnSync;
    double lastRef;
    int pause, ticksToSkip;

    public abstract IDatabase Database { get; }

    public long SyncInterval { get; set; } = 100;

    // Not the timers of the trusted clock: set back by a day, that one would keep everything unsaved for a day.
    IScheduler Scheduler => field ??= NewTimer();

    public T? GetProperty<T>(string key) where T : class, IStoreProperty => (T?)properties.Find(property => property.Id == key);

    public T SetProperty<T>(T property) where T : IStoreProperty
    {
        if (properties.Exists(other => other.Id == property.Id))
            throw new InvalidOperationException($"Property with id {property.Id} already exists");
        properties.Add(property);
        property.Store = this;
        return property;
    }

    public void SetDictionary(INetworkDictionary dictionary)
    {
        if (!networkDictionaries.Contains(dictionary)) networkDictionaries.Add(dictionary);
    }

    public void SyncProperty(IStoreProperty? property)
    {
        if (property != null) commands.Add(new SyncCommand(property, null));
    }

    public virtual AsyncAction Reload()
    {
        if (!startedInterval)
        {
            startedInterval = true;
            Scheduler.Interval(SyncInterval, OnSynInterval);
            World.Current.Quitting -= SaveNow;
            World.Current.Quitting += SaveNow;
        }
        if (commands is [.., { ReloadTask: { } waiting }]) return waiting;
        var task = new AsyncAction();
        commands.Add(new SyncCommand(null, task));
        return task;
    }

    public AsyncAction ReloadAll()
    {
        lastRef = 0;
        return Reload();
    }

    public virtual void Logout() { }

    public virtual void Flush()
    {
        Log.Info($"[BaseStore][Flush] {GetType().Name}");
        Scheduler.Stop(OnSynInterval);
        running?.Stop();
        var dropped = commands.ToArray();
        commands.Clear();
        foreach (var property in properties) property.Flush();
        foreach (var dictionary in networkDictionaries) dictionary.Flush();
        startedInterval = isOnSync = false;
        lastRef = 0;
        Database.Flush();
        // What stays in memory has just lost its file.
        foreach (var property in properties.OfType<StoreProperty>().Where(static property => property.IsDontNeedFlush)) SyncProperty(property);
        foreach (var command in dropped) command.ReloadTask?.Invoke(false, "Flushed");
    }

    public void Dispose() { }

    /// <summary>Reads all properties and rebuilds the dictionaries.</summary>
    protected virtual IEnumerator DoReload(AsyncAction onDone)
    {
        var requests = properties.ConvertAll(static property => new Data { Id = property.Id, ByteData = property.Data, Reference = property.Reference });
        var targets = properties.ToArray();
        var loading = new AsyncAction<Data?[]>();
        yield return Database.Load([.. requests], lastRef, loading);
        if (loading.Result?.Length != requests.Count)
        {
            onDone.Invoke(false, "Invalid loaded data, the properties count is not math");
            yield break;
        }
        for (var i = 0; i < targets.Length; i++)
        {
            var loaded = loading.Result[i] ?? requests[i];
            if (loaded.Id != requests[i].Id || loaded.ByteData == null)
            {
                onDone.Invoke(false, loaded.ByteData != null ? "Invalid property's id on database load" : "There is no data to fetch from remote property.");
                yield break;
            }
            // A value set since the reload began is newer than the stored one.
            if (!IsWaiting(targets[i])) targets[i].Fetch(loaded.ByteData, loaded.Reference);
            lastRef = Math.Max(lastRef, targets[i].Reference);
        }
        var refreshes = networkDictionaries.ConvertAll(static dictionary => dictionary.Refresh());
        yield return Wait.Until(() => refreshes.TrueForAll(static refresh => refresh.IsDone));
        onDone.Invoke(true);
    }

    /// <summary>Writes the properties and fails when any could not be; those are queued again.</summary>
    protected virtual IEnumerator DoSync(List<IStoreProperty> changed, AsyncAction onDone)
    {
        var saving = new AsyncAction<Data?[]>();
        yield return Database.Save(ToData(changed), saving);
        var failed = changed.Where((_, i) => saving.Result?[i] == null).ToList();
        failed.ForEach(SyncProperty);
        onDone.Invoke(failed.Count == 0);
    }

    static Scheduler NewTimer()
    {
        var root = new SceneObject("Store timer");
        World.Current.Scenes.Persist(root);
        var timer = root.Add<Scheduler>();
        timer.Clock = static () => (long)(World.Current.Time.Real * 1000);
        return timer;
    }

    static Data[] ToData(IEnumerable<IStoreProperty> properties)
    {
        var now = TimeConverter.TimestampMiliseconds;
        return [.. properties.Select(property => new Data { Id = property.Id, ByteData = property.Data, Reference = now })];
    }

    void OnSynInterval()
    {
        if (isOnSync || commands.Count == 0 || ticksToSkip-- > 0) return;
        ticksToSkip = 0;
        var changes = commands.TakeWhile(static command => command.Property != null).ToList();
        var reload = changes.Count == 0 ? commands[0].ReloadTask : null;
        commands.RemoveRange(0, Math.Max(changes.Count, 1));
        isOnSync = true;
        running = GlobalCoroutine.I.StartCoroutine(reload != null ? RunReload(reload) : RunSync(PropertiesOf(changes)));
    }

    IEnumerator RunReload(AsyncAction task)
    {
        try
        {
            yield return DoReload(task);
        }
        finally
        {
            isOnSync = false;
            task.Invoke(false, "The reload was interrupted");
        }
    }

    IEnumerator RunSync(List<IStoreProperty> changed)
    {
        var done = new AsyncAction();
        try
        {
            yield return DoSync(changed, done);
        }
        finally
        {
            isOnSync = false;
            if (!done.IsDone) changed.ForEach(SyncProperty);
            // A full disk is not asked ten times a second.
            pause = done.IsSuccess ? 0 : Math.Min(pause * 2 + 1, LongestPause);
            ticksToSkip = pause;
        }
    }

    bool IsWaiting(IStoreProperty property) => commands.Exists(command => command.Property == property);

    /// <summary>The program ends: no later tick will write what was changed just now, or is being written.</summary>
    void SaveNow()
    {
        Database.SaveNow(ToData(PropertiesOf(commands)));
        commands.RemoveAll(static command => command.Property != null);
    }

    static List<IStoreProperty> PropertiesOf(IEnumerable<SyncCommand> commands) =>
        [.. commands.Select(static command => command.Property).OfType<IStoreProperty>().Distinct()];

    /// <summary>A changed property to write, or a reload and whom to tell of it.</summary>
    readonly record struct SyncCommand(IStoreProperty? Property, AsyncAction? ReloadTask);
}
