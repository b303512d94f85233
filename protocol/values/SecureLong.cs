using System.Globalization;

namespace Tolvix.Protocol;

/// <summary>A whole number that memory holds masked only. Wallets are made of these.</summary>
public partial struct SecureLong(long defaultValue) : IComparable, IComparable<SecureLong>
{
    byte[]? data = Masking.Mask(defaultValue);

    public static SecureLong Default => new(0);

    public static SecureLong MinValue => new(long.MinValue);

    public static SecureLong MaxValue => new(long.MaxValue);

    public long Value
    {
        get => Masking.Unmask<long>(ref data);
        set => data = Masking.Mask(value);
    }

    public static implicit operator SecureLong(long value) => new(value);

    public static implicit operator SecureLong(int value) => new(value);

    public static implicit operator long(SecureLong value) => value.Value;

    public int CompareTo(SecureLong other) => Value.CompareTo(other.Value);

    public int CompareTo(object? other) => CompareTo((SecureLong)other!);

    /// <summary>Equal to a plain long only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => other is long plain && Value.Equals(plain);

    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
