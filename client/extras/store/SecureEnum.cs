/*
 * Wraps an enumeration value so that its int form is kept as masked bytes. Setting masks the
 * number and reading unmasks it, with EnumToInt and IntToEnum converting at either end. The
 * implicit conversions let it stand where a plain T is expected.
 */
using System.Runtime.CompilerServices;

namespace Tolvix.Extras;

/// <summary>A value of an enumeration over int that memory holds masked only.</summary>
public struct SecureEnum<T>(T defaultValue) where T : struct, Enum
{
    /// <summary>
    /// The value with the number 0, masked. It differs from default(SecureEnum&lt;T&gt;), which
    /// runs no initialiser and leaves data null.
    /// </summary>
    public static readonly SecureEnum<T> Default = new() { data = Masking.Mask(0) };

    byte[]? data = Masking.Mask(EnumToInt(defaultValue));

    public T Value
    {
        get => IntToEnum(Masking.Unmask<int>(ref data));
        set => data = Masking.Mask(EnumToInt(value));
    }

    public static implicit operator SecureEnum<T>(T value) => new(value);

    public static implicit operator T(SecureEnum<T> value) => value.Value;

    /// <summary>
    /// Compares the unmasked numbers, because arrays would compare by reference.
    /// </summary>
    public static bool operator ==(SecureEnum<T> a, SecureEnum<T> b) => EnumToInt(a.Value) == EnumToInt(b.Value);

    public static bool operator !=(SecureEnum<T> a, SecureEnum<T> b) => !(a == b);

    public static bool operator ==(SecureEnum<T> a, T b) => EnumToInt(a.Value) == EnumToInt(b);

    public static bool operator !=(SecureEnum<T> a, T b) => !(a == b);

    public static bool operator ==(T a, SecureEnum<T> b) => b == a;

    public static bool operator !=(T a, SecureEnum<T> b) => !(b == a);

    /// <summary>Equal to a plain T only; masked values compare by "==".</summary>
    public override bool Equals(object? other) => Value.Equals(other);

    /// <summary>
    /// The hash of the plain value, to agree with Equals.
    /// </summary>
    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString();

    static int EnumToInt(T value)
    {
        CheckIsInt();
        return Unsafe.BitCast<T, int>(value);
    }

    static T IntToEnum(int value)
    {
        CheckIsInt();
        return Unsafe.BitCast<int, T>(value);
    }

    /// <summary>
    /// BitCast compares sizes alone, so an enumeration over uint would pass it unnoticed; here it
    /// throws, as does one over byte.
    /// </summary>
    static void CheckIsInt()
    {
        if (Enum.GetUnderlyingType(typeof(T)) != typeof(int))
            throw new InvalidCastException($"{typeof(T).Name} is no enumeration over int");
    }
}
