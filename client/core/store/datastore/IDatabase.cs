using System.Collections;

namespace Tolvix.Core;

/// <summary>One stored property on its way between the store and its database.</summary>
public sealed class Data
{
    public required string Id;

    /// <summary>When the value was stored, in milliseconds since 1970; 0 for never.</summary>
    public double Reference;

    /// <summary>For databases that group their records.</summary>
    public string? SubCollection;

    /// <summary>The plain value.</summary>
    public byte[]? ByteData;

    /// <summary>The value by member, for databases that keep it that way.</summary>
    public Dictionary<string, object?>? MapData;
}

/// <summary>Where a store keeps its properties. Every operation is a routine that completes the result it is given.</summary>
public interface IDatabase
{
    /// <summary>Gives what was written, in the same order, with null for what could not be.</summary>
    IEnumerator Save(Data[] properties, AsyncAction<Data?[]>? callback);

    IEnumerator Delete(string[] rmKeys, AsyncAction? callback);

    /// <summary>
    /// Gives the stored data in the order asked for. What was never stored, or is damaged, comes back as it was given;
    /// null stands for no answer in time.
    /// </summary>
    /// <param name="lastRef">The newest reference that the caller knows of.</param>
    IEnumerator Load(Data[] properties, double lastRef, AsyncAction<Data?[]>? callback);

    IEnumerator Load(Data property, AsyncAction<Data>? callback);

    /// <summary>Deletes everything at once.</summary>
    void Flush();

    /// <summary>
    /// Has written these, and whatever else is still on its way, when it returns: for the end of the program, when no
    /// more frames come.
    /// </summary>
    void SaveNow(Data[] properties);
}

/// <summary>The database on this device.</summary>
public interface ILocalDatabase : IDatabase;
