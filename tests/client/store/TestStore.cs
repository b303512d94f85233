/*
 * Gives the tests a store on a database of their choice, and a database whose troubles can be
 * switched on. Save and Load log the call, wait for Delay in real seconds and answer through the
 * callback, while SaveNow writes at once. The flags are read after the wait, so a test can still
 * change them while a call is running.
 */
using System.Collections;

namespace Tolvix.Tests;

sealed class TestStore(IDatabase database) : LocalBaseStore
{
    public override IDatabase Database => database;
}

/// <summary>Keeps its files in memory, and can be slow, full or broken.</summary>
sealed class TestDatabase : IDatabase
{
    public readonly Dictionary<string, Data> Files = [];
    public readonly List<string> Log = [];
    public double Delay = 0.02;
    public bool IsFull, Raises, LosesAnswers;

    public string TextOf(string id) => System.Text.Encoding.UTF8.GetString(Files[id].ByteData!);

    public IEnumerator Save(Data[] properties, AsyncAction<Data?[]>? callback)
    {
        Log.Add("save " + string.Join(',', properties.Select(property => property.Id)));
        yield return Wait.RealSeconds(Delay);
        // Thrown before anything is stored, and the callback is then never called.
        if (Raises) throw new IOException("disk");
        if (!IsFull) SaveNow(properties);
        callback?.Invoke(true, "OK", IsFull ? null : properties);
    }

    public void SaveNow(Data[] properties) => Array.ForEach(properties, property => Files[property.Id] = property);

    public IEnumerator Load(Data[] properties, double lastRef, AsyncAction<Data?[]>? callback)
    {
        Log.Add("load");
        // Looked up before the wait, so later saves don't show in the answer. A property without a
        // file is answered with the one passed in, which keeps the count equal.
        var loaded = Array.ConvertAll(properties, property => Files.GetValueOrDefault(property.Id, property));
        yield return Wait.RealSeconds(Delay);
        if (Raises) throw new IOException("disk");
        callback?.Invoke(true, "OK", LosesAnswers ? [] : loaded);
    }

    public void Flush() => Files.Clear();

    public IEnumerator Load(Data property, AsyncAction<Data>? callback) => throw new NotSupportedException();

    public IEnumerator Delete(string[] rmKeys, AsyncAction? callback)
    {
        yield return null;
        foreach (var key in rmKeys) Files.Remove(key);
        callback?.Invoke(true);
    }
}
