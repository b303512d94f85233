/*
 * Presents a set of stored records as a dictionary by the key that each record gives. Refresh
 * reads the index, a comma-separated list of property ids, loads the records that are new in it
 * and rebuilds the dictionary. Changes go through a batch: TryStart hands it out, its methods
 * collect items, and Commit runs Write, Modify or Delete, which save to the database and reload
 * the store. The content in memory isn't edited by a batch directly. Refresh has to come before a
 * batch, as new ids and the new index build on what it loaded.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Extras;

/// <summary>
/// A collection of records in a store: one property each, and one more that lists their ids. It follows the store's
/// reloads and is changed through batches, one at a time, which save and then reload.
/// </summary>
public sealed class NetworkDictionary<TKey, TResponse, TSecondary> : INetworkDictionary, IReadOnlyDictionary<TKey, TResponse>
    where TKey : notnull
    where TResponse : class, IUniqueNetworkData<TKey>
{
    readonly IStore store;
    readonly IDatabase database;
    readonly string prefixPropertyId;
    readonly TResponse? defaultValue;
    /// <summary>
    /// Used by Secondary alone; without it, Secondary must not be read once there are records.
    /// </summary>
    readonly Func<TResponse, TSecondary>? secondayFactory;
    readonly StringProperty collectionIndexes;
    /// <summary>
    /// The properties by id. They outlive Flush and removal from the index, so an id that returns
    /// gets its old property again.
    /// </summary>
    readonly Dictionary<string, NetworkUniqueProperty<TKey, TResponse>> cacheProperties = [];
    /// <summary>
    /// The ids of the index as last refreshed, in its order. Each has an entry in cacheProperties,
    /// on which Rebuild and IdsByKey rely.
    /// </summary>
    readonly List<string> currentIndexes = [];
    Dictionary<TKey, TResponse> mainDictionary = [];
    Dictionary<TKey, TSecondary>? secondaryDict;
    /// <summary>
    /// The reference of the index that was last taken over. MaxValue means none, so that the next
    /// Refresh doesn't take the index for known.
    /// </summary>
    double indexReferences = double.MaxValue;
    /// <summary>
    /// The highest number used in an id so far. At -1 the first new record gets the suffix 0.
    /// </summary>
    long maxIdSuffix = -1;
    /// <summary>
    /// The batch that holds the single place, from TryStart to the end of its Commit.
    /// </summary>
    object? currentBatch;

    public NetworkDictionary(IStore store, IDatabase database, string propertyId, string prefixPropertyId, TResponse? defaultValue,
        Func<TResponse, TSecondary>? secondayFactory)
    {
        this.store = store;
        this.database = database;
        this.prefixPropertyId = prefixPropertyId;
        this.defaultValue = defaultValue;
        this.secondayFactory = secondayFactory;
        collectionIndexes = store.SetProperty(new StringProperty(propertyId, ""));
        store.SetDictionary(this);
    }

    /// <summary>The content was rebuilt.</summary>
    public event Action? OnChange;

    public int Count => mainDictionary.Count;

    public IEnumerable<TKey> Keys => mainDictionary.Keys;

    public IEnumerable<TResponse> Values => mainDictionary.Values;

    /// <summary>What the factory makes of each record.</summary>
    public IReadOnlyDictionary<TKey, TSecondary> Secondary =>
        secondaryDict ??= mainDictionary.ToDictionary(static pair => pair.Key, pair => secondayFactory!(pair.Value));

    public TResponse this[TKey key] => mainDictionary[key];

    public bool ContainsKey(TKey key) => mainDictionary.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TResponse value) => mainDictionary.TryGetValue(key, out value);

    public IEnumerator<KeyValuePair<TKey, TResponse>> GetEnumerator() => mainDictionary.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// A batch that was handed out must be committed, even when it is empty, since just Commit
    /// frees the place for the next one.
    /// </summary>
    public bool TryStartWrite([NotNullWhen(true)] out WriteBatch? batch) => TryStart(new WriteBatch(this), out batch);

    public bool TryStartDelete([NotNullWhen(true)] out DeleteBatch? batch) => TryStart(new DeleteBatch(this), out batch);

    public bool TryStartModify([NotNullWhen(true)] out ModifyBatch? batch) => TryStart(new ModifyBatch(this), out batch);

    /// <summary>
    /// Takes over the index if its reference changed. The ids are replaced after the loading, so a
    /// failure keeps the old content and the old reference, and the next call tries again.
    /// </summary>
    public AsyncAction Refresh() => Run(async () =>
    {
        var reference = collectionIndexes.Reference;
        if (reference == indexReferences) return;
        var ids = collectionIndexes.Value.Split(',', StringSplitOptions.RemoveEmptyEntries).Distinct().ToList();
        // Raises the number and doesn't lower it: if item_7 was the highest and is deleted, the
        // next record is still item_8.
        foreach (var id in ids) maxIdSuffix = Math.Max(maxIdSuffix, SuffixOf(id));
        // Ids that are already listed are not loaded again; their changes arrive through
        // OnItemModified.
        await LoadRecords([.. ids.Except(currentIndexes)]);
        currentIndexes.Clear();
        currentIndexes.AddRange(ids);
        indexReferences = reference;
        Rebuild();
    });

    /// <summary>
    /// Empties the dictionary in memory and forgets the reference, so the next Refresh loads the
    /// listed records again. Nothing is deleted from the database.
    /// </summary>
    public void Flush()
    {
        maxIdSuffix = -1;
        indexReferences = double.MaxValue;
        currentIndexes.Clear();
        Rebuild();
    }

    /// <summary>
    /// Turns a task into an AsyncAction. The job starts at once on the caller's thread, up to its
    /// first real wait, and an exception becomes a failed result that carries its message.
    /// </summary>
    static AsyncAction Run(Func<Task> job)
    {
        var result = new AsyncAction();
        Complete();
        return result;

        async void Complete()
        {
            try
            {
                await job();
                result.Invoke(true, "OK");
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                result.Invoke(false, exception.Message);
            }
        }
    }

    /// <summary>
    /// Reads the number behind the last underscore, so the prefix may contain some itself: with the
    /// prefix "my_item", "my_item_12" gives 12. An id of another form throws, which fails the
    /// Refresh before anything is loaded.
    /// </summary>
    long SuffixOf(string id)
    {
        var at = id.LastIndexOf('_');
        if (at > 0 && id.StartsWith(prefixPropertyId, StringComparison.Ordinal) && long.TryParse(id.AsSpan(at + 1), out var suffix)) return suffix;
        throw new InvalidOperationException($"[NetworkCollection][GetReferenceIndexes] Invalid index {id} for collection with id {collectionIndexes.Id}");
    }

    async Task LoadRecords(string[] ids)
    {
        if (ids.Length == 0) return;
        var loading = new AsyncAction<Data?[]>();
        GlobalCoroutine.I.StartCoroutine(database.Load([.. ids.Select(id => new Data { Id = id, MapData = [], SubCollection = prefixPropertyId })], 0, loading));
        await loading;
        // Results are matched to ids by position, so the database must answer in the order of the
        // request. No result at all throws with the database's message.
        foreach (var (id, loaded) in ids.Zip(loading.Result ?? throw new InvalidOperationException(loading.Message)))
        {
            var isNew = !cacheProperties.TryGetValue(id, out var property);
            property ??= new NetworkUniqueProperty<TKey, TResponse>(id, defaultValue);
            // Bytes take precedence over a map. A record with neither, or with an empty map, fails
            // the loading.
            if (loaded?.ByteData != null) property.Fetch(loaded.ByteData, loaded.Reference);
            else if (loaded?.MapData is not { Count: > 0 } map || !property.Fetch(map, loaded.Reference))
                throw new InvalidOperationException("Can not fetch null data for StoreProperty.");
            // A known property is already registered and subscribed; a second subscription would
            // rebuild twice for one change.
            if (!isNew) continue;
            cacheProperties[id] = store.SetProperty(property);
            property.OnChange += OnItemModified;
        }
    }

    void OnItemModified(IStoreProperty property)
    {
        // Ids that are being loaded are not in the list yet, so their Fetch causes no rebuild;
        // Refresh does one for them all at its end.
        if (currentIndexes.Contains(property.Id)) Rebuild();
    }

    void Rebuild()
    {
        // A new dictionary instead of a cleared one, so a loop that is still running over the old
        // one isn't disturbed.
        mainDictionary = [];
        secondaryDict = null;
        // Records without a value are left out. If two ids hold the same key, the later one in the
        // index wins.
        foreach (var id in currentIndexes)
            if (cacheProperties[id].Value is { } record) mainDictionary[record.GetKey()] = record;
        OnChange?.Invoke();
    }

    /// <summary>
    /// Gives the place to the new batch if it is free. Otherwise the caller gets null and false,
    /// and the running batch stays.
    /// </summary>
    bool TryStart<TBatch>(TBatch started, out TBatch? batch) where TBatch : class
    {
        batch = currentBatch == null ? started : null;
        currentBatch ??= started;
        if (batch == null) Log.Error("Current busy, another batch is on progress.");
        return batch != null;
    }

    async Task Write(List<TResponse> records)
    {
        if (records.Exists(record => ContainsKey(record.GetKey())))
            throw new InvalidOperationException("Can not add an existed item to NetworkDictionary.");
        // With the highest suffix 4, two records get 5 and 6. The numbers stay used if the saving
        // fails, which just leaves a gap.
        var ids = records.ConvertAll(_ => $"{prefixPropertyId}_{++maxIdSuffix}");
        await Save([.. ids.Zip(records, DataOf), IndexOf(currentIndexes.Concat(ids))]);
    }

    /// <summary>
    /// Replaces records under the ids they already have, so the index needs no change. One unknown
    /// key refuses the whole batch before anything is saved.
    /// </summary>
    async Task Modify(List<TResponse> records)
    {
        var ids = IdsByKey();
        if (!records.TrueForAll(record => ids.ContainsKey(record.GetKey())))
            throw new InvalidOperationException("Can not modify a none existed item in NetworkDictionary.");
        await Save([.. records.Select(record => DataOf(ids[record.GetKey()], record))]);
    }

    async Task Delete(List<TKey> keys)
    {
        var known = IdsByKey();
        // Taking the key out of the map makes a repeated key fail like an unknown one, before
        // anything is saved.
        var ids = keys.ConvertAll(key => known.Remove(key, out var id)
            ? id
            : throw new InvalidOperationException($"Can not find property id to delete item with id: {key}"));
        // The index first: cut short, this leaves unused records instead of an index that names missing ones.
        await Save([IndexOf(currentIndexes.Except(ids))]);
        var deleting = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(database.Delete([.. ids], deleting));
        // A failure here comes after the index was saved: the batch fails, although the records
        // are no longer listed.
        if (!(await deleting).IsSuccess) throw new InvalidOperationException(deleting.Message);
    }

    Dictionary<TKey, string> IdsByKey() => currentIndexes.Where(id => cacheProperties[id].Value != null).ToDictionary(id => cacheProperties[id].Value!.GetKey());

    /// <summary>
    /// Uses a temporary property to get the bytes, so the cached one keeps its value until the
    /// reload.
    /// </summary>
    Data DataOf(string id, TResponse record) => new()
    {
        Id = id,
        ByteData = new NetworkProperty<TResponse>(id, null) { Value = record }.Data,
        Reference = TimeConverter.TimestampMiliseconds,
        SubCollection = prefixPropertyId,
    };

    /// <summary>
    /// Joins with the comma at which Refresh splits, so an id must not contain one.
    /// </summary>
    Data IndexOf(IEnumerable<string> ids) => new()
    {
        Id = collectionIndexes.Id,
        ByteData = new StringProperty(collectionIndexes.Id, "") { Value = string.Join(',', ids) }.Data,
        Reference = TimeConverter.TimestampMiliseconds,
    };

    async Task Save(Data[] data)
    {
        var saving = new AsyncAction<Data?[]>();
        GlobalCoroutine.I.StartCoroutine(database.Save(data, saving));
        // One null entry counts as a failure of the whole save, as does a missing result.
        if ((await saving).Result?.Contains(null) ?? true) throw new InvalidOperationException("Failed to add new item to dictionary.");
        if (await store.Reload() is { IsSuccess: false } reload) throw new InvalidOperationException(reload.Message);
    }

    /// <summary>Changes that are collected and then made together, once.</summary>
    public abstract class Batch<TItem>(NetworkDictionary<TKey, TResponse, TSecondary> target, Func<List<TItem>, Task> change)
    {
        readonly List<TItem> commands = [];
        /// <summary>
        /// Null while items may be added. Once set, it is the result that repeated Commit calls
        /// share.
        /// </summary>
        AsyncAction? pushCommand;

        public bool IsCompleted => pushCommand is { IsDone: true };

        public bool IsSuccessed => IsCompleted && pushCommand!.IsSuccess;

        public AsyncAction Commit() => pushCommand ??= Run(async () =>
        {
            try
            {
                if (commands.Count > 0) await change(commands);
            }
            finally
            {
                // Freed after a failure too, and before the result is reported, so whoever waits
                // for it can start the next batch at once.
                target.currentBatch = null;
            }
        });

        private protected void Append(TItem? item, string refusal)
        {
            // From Commit on, the list belongs to the running change and must stay as it is.
            if (pushCommand != null) throw new InvalidOperationException("Batch is done or on commiting.");
            commands.Add(item ?? throw new InvalidOperationException(refusal));
        }
    }

    public sealed class WriteBatch(NetworkDictionary<TKey, TResponse, TSecondary> target) : Batch<TResponse>(target, target.Write)
    {
        public WriteBatch Add(TResponse? record)
        {
            Append(record, "Can not add a null item to NetworkDictionary.");
            return this;
        }
    }

    public sealed class ModifyBatch(NetworkDictionary<TKey, TResponse, TSecondary> target) : Batch<TResponse>(target, target.Modify)
    {
        public ModifyBatch Modify(TResponse? record)
        {
            Append(record, "Can not add a null item to NetworkDictionary.");
            return this;
        }
    }

    public sealed class DeleteBatch(NetworkDictionary<TKey, TResponse, TSecondary> target) : Batch<TKey>(target, target.Delete)
    {
        public DeleteBatch Delete(TKey? key)
        {
            Append(key, "Can not delete a null key from NetworkDictionary.");
            return this;
        }
    }
}
