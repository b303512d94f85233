/*
 * Keeps a boolean as the masked form of one byte, 1 or 0, and unmasks it anew on each read.
 */
namespace Tolvix.Protocol;

/// <summary>A boolean that memory holds masked only.</summary>
public struct SecureBool(bool defaultValue) : IComparable, IComparable<SecureBool>
{
    byte[]? data = Mask(defaultValue);

    public bool Value
    {
        // In a default struct data is still null; Unmask then stores a masked zero in it and this
        // reads false. Because of that write the getter can't be readonly.
        get => Masking.Unmask<byte>(ref data) != 0;
        set => data = Mask(value);
    }

    public static implicit operator SecureBool(bool value) => new(value);

    public static implicit operator bool(SecureBool value) => value.Value;

    public int CompareTo(SecureBool other) => Value.CompareTo(other.Value);

    /// <summary>
    /// Unboxing needs the exact type, so null or a boxed plain bool throws here.
    /// </summary>
    public int CompareTo(object? other) => CompareTo((SecureBool)other!);

    /// <summary>Equal to a plain boolean only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => other is bool plain && Value.Equals(plain);

    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString();

    static byte[] Mask(bool value) => Masking.Mask(value ? (byte)1 : (byte)0);
}
