/*
 * Holds an int as its masked bytes; reads go through Masking.Unmask, which turns a never assigned
 * value into a masked 0, and writes mask the number into a new array.
 */
using System.Globalization;

namespace Tolvix.Protocol;

/// <summary>A whole number that memory holds masked only.</summary>
public partial struct SecureInt(int defaultValue) : IComparable, IComparable<SecureInt>
{
    byte[]? data = Masking.Mask(defaultValue);

    public static SecureInt Default => new(0);

    public int Value
    {
        get => Masking.Unmask<int>(ref data);
        set => data = Masking.Mask(value);
    }

    public static implicit operator SecureInt(int value) => new(value);

    public static implicit operator int(SecureInt value) => value.Value;

    public int CompareTo(SecureInt other) => Value.CompareTo(other.Value);

    /// <summary>
    /// Takes a boxed SecureInt only; a boxed plain int or null throws at the cast.
    /// </summary>
    public int CompareTo(object? other) => CompareTo((SecureInt)other!);

    /// <summary>Equal to a plain int only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => other is int plain && Value.Equals(plain);

    /// <summary>
    /// Follows the current number, so changing Value while this is a dictionary key loses the
    /// entry.
    /// </summary>
    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
