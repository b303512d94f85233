namespace Tolvix.Core;

/// <summary>A collection that lives in a store and follows its reloads.</summary>
public interface INetworkDictionary
{
    /// <summary>Rebuilds the content from the store's properties.</summary>
    AsyncAction Refresh();

    void Flush();
}

/// <summary>Properties that are written to a database soon after they change.</summary>
public interface IStore : IDisposable
{
    IDatabase Database { get; }

    /// <summary>Milliseconds between writes. Counts from the next start of the timer.</summary>
    long SyncInterval { get; set; }

    /// <summary>Null when no property has the key.</summary>
    T? GetProperty<T>(string key) where T : class, IStoreProperty;

    /// <summary>Adds a property. Its id must be new to the store.</summary>
    T SetProperty<T>(T property) where T : IStoreProperty;

    void SetDictionary(INetworkDictionary dictionary);

    /// <summary>Back to the defaults, in memory and on disk.</summary>
    void Flush();

    void Logout();

    /// <summary>Reads all properties again, after everything changed so far has been written. Starts the writing timer.</summary>
    AsyncAction Reload();

    /// <summary>Like <see cref="Reload"/>, also for databases that otherwise give news only.</summary>
    AsyncAction ReloadAll();

    /// <summary>Has a property written with the next batch.</summary>
    void SyncProperty(IStoreProperty? property);
}
