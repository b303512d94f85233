using System.Globalization;

namespace Tolvix.Protocol;

/// <summary>A number that memory holds masked only, in the byte form of a double.</summary>
public partial struct SecureFloat(float defaultValue) : IComparable, IComparable<SecureFloat>
{
    byte[]? data = Masking.Mask((double)defaultValue);

    public static SecureFloat Default => new(0);

    public float Value
    {
        get => (float)Masking.Unmask<double>(ref data);
        set => data = Masking.Mask((double)value);
    }

    public static implicit operator SecureFloat(float value) => new(value);

    public static implicit operator SecureFloat(long value) => new(value);

    public static implicit operator SecureFloat(int value) => new(value);

    public static implicit operator float(SecureFloat value) => value.Value;

    public int CompareTo(SecureFloat other) => Value.CompareTo(other.Value);

    public int CompareTo(object? other) => CompareTo((SecureFloat)other!);

    /// <summary>Equal to a plain float only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => other is float plain && Value.Equals(plain);

    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
