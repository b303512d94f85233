using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Small settings that follow the user to other devices. They are read from memory; what changes is sent once a second.
/// </summary>
public sealed partial class RemoteData : FeatureData
{
    // An empty text would not come back from the server.
    const string NullText = "_null";
    const string EmptyText = "_empty";

    Dictionary<string, object?> perfs = [];
    Dictionary<string, object?> dirtyPrefs = [];
    Routine? syncing;

    public RemoteData() => I = this;

    public static RemoteData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    public void SetPref(string key, object? value)
    {
        if ((dirtyPrefs.TryGetValue(key, out var known) || perfs.TryGetValue(key, out known)) && Equals(known, value)) return;
        dirtyPrefs[key] = perfs[key] = value;
    }

    public void SetPrefString(string key, string? text) => SetPref(key, text switch { null => NullText, "" => EmptyText, _ => text });

    /// <summary>A value of another kind than asked for counts as missing.</summary>
    public T? GetPref<T>(string key, T? defaultValue = default)
    {
        if (!dirtyPrefs.TryGetValue(key, out var value) && !perfs.TryGetValue(key, out value)) return defaultValue;
        return value switch { null => default, T fitting => fitting, _ => defaultValue };
    }

    public string? GetPrefString(string key, string? defaultValue = null) => GetPref(key, defaultValue) switch
    {
        NullText => null,
        EmptyText => "",
        var text => text,
    };

    /// <summary>Starts sending what changes.</summary>
    public void StartIntervalSync()
    {
        if (syncing is { IsRunning: true }) return;
        syncing = GlobalCoroutine.I.StartCoroutine(SyncRegularly());
        GlobalApp.Resolve<IAuthentication>().OnLastWork += () => ActionRoutine.Start(SaveBeforeLogout);
    }

    /// <summary>Sends what has changed. What can't be sent is tried again with the next pass.</summary>
    public IEnumerator SaveToRemote()
    {
        if (!AccountData.I.IsValid || dirtyPrefs.Count == 0) yield break;
        var batch = dirtyPrefs;
        dirtyPrefs = [];
        var userId = AccountData.I.UserId;
        var call = Api.RemoteDataWrite(new() { key = RemoteDataKeys.PlayerPrefs, value = batch });
        yield return call;
        if (!AccountData.I.IsValid || AccountData.I.UserId != userId) yield break;
        // A fetch that was answered meanwhile may have brought the old values back.
        var home = call.IsApiSuccess(out _, out _) ? perfs : dirtyPrefs;
        foreach (var (key, value) in batch)
            if (!dirtyPrefs.ContainsKey(key)) home[key] = value;
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!AccountData.I.IsValid)
        {
            callback.Invoke(false, "Login Required!");
            yield break;
        }
        yield return Receive(Api.RemoteDataRead(new() { key = RemoteDataKeys.PlayerPrefs }), callback, data => perfs = data?.value ?? []);
    }

    protected override void DoReset()
    {
        perfs = [];
        dirtyPrefs = [];
    }

    IEnumerator SyncRegularly()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            yield return SaveToRemote();
        }
    }

    IEnumerator SaveBeforeLogout(AsyncAction result)
    {
        yield return SaveToRemote();
        result.Invoke(true);
    }
}
