namespace Tolvix.Core;

public delegate void OnPropertyChanged(IStoreProperty property);

public interface IDictionaryStoreSupport
{
    Dictionary<string, object?> ToDictionary();

    /// <summary>False when the map holds no value for the property.</summary>
    bool Fetch(Dictionary<string, object?>? map, double reference);
}

public interface IStoreProperty : IDictionaryStoreSupport
{
    event OnPropertyChanged? OnChange;

    IStore? Store { get; set; }

    string Id { get; }

    /// <summary>The plain bytes of the value. Setting a new value saves it.</summary>
    byte[] Data { get; set; }

    byte[] DefaultData { get; }

    /// <summary>When the value was stored, as far as the last reload told; 0 for never.</summary>
    double Reference { get; }

    /// <summary>Tells of a change and saves, whatever the value.</summary>
    void Invalidate();

    /// <summary>Takes a value from the database, without saving it again. Tells whether anything changed.</summary>
    bool Fetch(byte[]? data, double reference);

    /// <summary>Back to the default.</summary>
    void Flush();
}

/// <summary>A value that outlives the program. Memory holds it scrambled only.</summary>
public abstract class StoreProperty : IStoreProperty
{
    public const string KEY_VALUE = "Value";

    readonly byte[] defaultData;
    byte[]? data;

    protected StoreProperty(string id, byte[] defaultValue)
    {
        Id = id;
        defaultData = ByteProtect.EncryptBytes(defaultValue);
    }

    public event OnPropertyChanged? OnChange;

    /// <summary>Whether the value stays when the store is emptied.</summary>
    public bool IsDontNeedFlush { get; set; }

    public IStore? Store { get; set; }

    public string Id { get; }

    public double Reference { get; private set; }

    public byte[] Data
    {
        get => ByteProtect.DecryptBytes(data ?? defaultData);
        set
        {
            if (Fetch(value, Reference)) Store?.SyncProperty(this);
        }
    }

    public byte[] DefaultData => ByteProtect.DecryptBytes(defaultData);

    public void Invalidate()
    {
        OnChange.Tell(listener => listener(this));
        Store?.SyncProperty(this);
    }

    public bool Fetch(byte[]? data, double reference)
    {
        var scrambled = data == null ? null : ByteProtect.EncryptBytes(data);
        if (!HasChanged(scrambled, reference)) return false;
        this.data = scrambled;
        Reference = reference;
        OnChange.Tell(listener => listener(this));
        return true;
    }

    public void Flush()
    {
        Reference = 0;
        if (!IsDontNeedFlush) data = defaultData;
    }

    public abstract Dictionary<string, object?> ToDictionary();

    public abstract bool Fetch(Dictionary<string, object?>? map, double reference);

    // The default does not count as a value: the first one set is a change even when it equals the default.
    bool HasChanged(byte[]? scrambled, double reference) =>
        reference != Reference || (scrambled == null || data == null ? scrambled != data : !data.AsSpan().SequenceEqual(scrambled));
}
