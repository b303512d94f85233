/*
 * Keeps typed values as byte arrays in the Data of StoreProperty. ValueProperty<T> turns the bytes
 * into a value at each read and a value into bytes at each change, with the pair of functions that
 * its subclass hands over. The program sets through Value, while the database comes in through
 * Fetch, which passes encoded bytes to the base without touching that setter. The read-only
 * classes rest on this: they empty the setter and leave Fetch as it is.
 */
using System.Buffers.Binary;
using System.Text;

namespace Tolvix.Core;

/// <summary>A stored value of a plain type. Setting the value that it has does nothing.</summary>
public abstract class ValueProperty<T>(string id, T defaultValue, Func<T, byte[]> encode, Func<byte[], T> decode)
    : StoreProperty(id, encode(defaultValue)) where T : notnull
{
    public virtual T Value
    {
        get => decode(Data);
        set
        {
            // Equals takes NaN as equal to NaN, so a stored NaN is not encoded anew each time it
            // is set.
            if (!Value.Equals(value)) Data = encode(value);
        }
    }

    public override Dictionary<string, object?> ToDictionary() => new() { [KEY_VALUE] = Value };

    public override bool Fetch(Dictionary<string, object?>? map, double reference)
    {
        if (map == null || !map.TryGetValue(KEY_VALUE, out var value)) return false;
        // The cast unboxes, so the map must hold exactly T: for a long, a boxed int throws.
        Fetch(encode((T)value!), reference);
        return true;
    }
}

/// <summary>
/// Any first byte but 0 reads as true.
/// </summary>
public class BoolProperty(string id, bool defaultValue)
    : ValueProperty<bool>(id, defaultValue, static value => [value ? (byte)1 : (byte)0], static data => data[0] != 0);

public class LongProperty(string id, long defaultValue)
    : ValueProperty<long>(id, defaultValue, Encode, static data => BinaryPrimitives.ReadInt64LittleEndian(data))
{
    /// <summary>
    /// Eight bytes, lowest first, whatever the machine: 258 becomes 02 01 and six zeros.
    /// </summary>
    static byte[] Encode(long value)
    {
        var data = new byte[8];
        BinaryPrimitives.WriteInt64LittleEndian(data, value);
        return data;
    }
}

public class DoubleProperty(string id, double defaultValue)
    : ValueProperty<double>(id, defaultValue, Encode, static data => BinaryPrimitives.ReadDoubleLittleEndian(data))
{
    /// <summary>
    /// Tests the type before the base casts: null or a boxed long gives false here and leaves the
    /// value as it was.
    /// </summary>
    public override bool Fetch(Dictionary<string, object?>? map, double reference) =>
        map?.GetValueOrDefault(KEY_VALUE) is double && base.Fetch(map, reference);

    static byte[] Encode(double value)
    {
        var data = new byte[8];
        BinaryPrimitives.WriteDoubleLittleEndian(data, value);
        return data;
    }
}

/// <summary>A stored text; null is kept as the empty one.</summary>
public class StringProperty(string id, string defaultValue) : ValueProperty<string>(id, defaultValue, Encoding.UTF8.GetBytes, Encoding.UTF8.GetString)
{
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public override string Value { get => base.Value; set => base.Value = value ?? ""; }
}

// Read-only for the program: the value comes from the database alone.

public sealed class ReadOnlyBoolProperty(string id, bool defaultValue) : BoolProperty(id, defaultValue)
{
    public override bool Value { get => base.Value; set { } }
}

public sealed class ReadOnlyLongProperty(string id, long defaultValue) : LongProperty(id, defaultValue)
{
    public override long Value { get => base.Value; set { } }
}

public sealed class ReadOnlyDoubleProperty(string id, double defaultValue) : DoubleProperty(id, defaultValue)
{
    public override double Value { get => base.Value; set { } }
}

public sealed class ReadOnlyStringProperty(string id, string defaultValue) : StringProperty(id, defaultValue)
{
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public override string Value { get => base.Value; set { } }
}
