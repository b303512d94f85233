/*
 * Holds a double as its masked bytes, which each read of Value unmasks and each write replaces
 * with a new array. Comparison, hash and text all work on the unmasked number.
 */
using System.Globalization;

namespace Tolvix.Protocol;

/// <summary>A number that memory holds masked only.</summary>
public partial struct SecureDouble(double defaultValue) : IComparable, IComparable<SecureDouble>
{
    byte[]? data = Masking.Mask(defaultValue);

    public double Value
    {
        get => Masking.Unmask<double>(ref data);
        set => data = Masking.Mask(value);
    }

    public static implicit operator SecureDouble(double value) => new(value);

    public static implicit operator SecureDouble(float value) => new(value);

    /// <summary>
    /// Whole numbers beyond 2^53 may round: 9007199254740993 becomes 9007199254740992.
    /// </summary>
    public static implicit operator SecureDouble(long value) => new(value);

    public static implicit operator SecureDouble(int value) => new(value);

    public static implicit operator double(SecureDouble value) => value.Value;

    /// <summary>
    /// Unlike "&lt;", this gives NaN a place: below all other numbers and equal to itself.
    /// </summary>
    public int CompareTo(SecureDouble other) => Value.CompareTo(other.Value);

    public int CompareTo(object? other) => CompareTo((SecureDouble)other!);

    /// <summary>Equal to a plain double only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => other is double plain && Value.Equals(plain);

    public override int GetHashCode() => Value.GetHashCode();

    /// <summary>
    /// Writes 1.5 as "1.5" even where the current culture would write "1,5".
    /// </summary>
    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
