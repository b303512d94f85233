/*
 * Gives typed access to a record that the base property keeps as bytes. Reading decodes the bytes
 * and caches the object, while writing encodes the object and leaves the cache to the next read.
 * Because unchanged bytes return the cached object, it can be changed in place and then stored
 * with SetDirty.
 */
namespace Tolvix.Extras;

/// <summary>A stored record, which brings its own byte form. Without stored bytes it reads as the default.</summary>
public class NetworkProperty<T>(string id, T? defaultValue) : StoreProperty(id, []) where T : class
{
    /// <summary>
    /// The bytes from which cache was made.
    /// </summary>
    byte[]? decoded;
    T? cache;

    /// <summary>Setting null does nothing.</summary>
    public T? Value
    {
        get
        {
            var data = Data;
            if (data.Length == 0) return defaultValue;
            // Compares the content, so fetching equal bytes again keeps the same object.
            if (decoded != null && data.AsSpan().SequenceEqual(decoded)) return cache;
            try
            {
                cache = DataConverter.FromBinary<T>(data);
                // Set after decoding has succeeded, so bytes that can't be read are tried again at
                // the next read, which gives the default meanwhile.
                decoded = data;
                return cache;
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
                return defaultValue;
            }
        }
        set
        {
            if (value == null) return;
            try
            {
                Data = DataConverter.ToBinary(value) ?? [];
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
        }
    }

    /// <summary>Stores the value again after it was changed in place.</summary>
    public void SetDirty() => Value = Value;

    public override Dictionary<string, object?> ToDictionary() => Value is { } value ? DataConverter.ToDictionary(value) : [];

    /// <summary>
    /// Turns the map into a record and then into bytes, so both kinds of Fetch end in the same
    /// stored form.
    /// </summary>
    public override bool Fetch(Dictionary<string, object?>? map, double reference)
    {
        if (map == null) return false;
        Fetch(DataConverter.ToBinary(DataConverter.FromDictionary<T>(map)), reference);
        return true;
    }
}

public interface IUniqueNetworkData<out TKey>
{
    TKey GetKey();
}

public sealed class NetworkUniqueProperty<TKey, T>(string id, T? defaultValue) : NetworkProperty<T>(id, defaultValue)
    where T : class, IUniqueNetworkData<TKey>;
