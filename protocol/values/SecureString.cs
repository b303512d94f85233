/*
 * Holds a text as encrypted UTF-8 bytes, with a null array standing for no text. Value, "==" and
 * "+" accept that null, while the members that need a real text go through Text and throw. Each
 * access decrypts the whole text again.
 */
using System.Text;

namespace Tolvix.Protocol;

/// <summary>A text, or none, that memory holds masked only.</summary>
public struct SecureString(string? defaultValue) : IComparable, IComparable<SecureString>
{
    byte[]? data = Mask(defaultValue);

    public static SecureString Empty => new("");

    public string? Value
    {
        // Null is checked before decrypting, so a default struct reads as no text.
        readonly get => data == null ? null : Encoding.UTF8.GetString(ByteProtect.DecryptBytes(data));
        set => data = Mask(value);
    }

    public readonly int Length => Text.Length;

    /// <summary>
    /// Decrypts everything for one character; a loop should read Value once and index that.
    /// </summary>
    public readonly char this[int index] => Text[index];

    readonly string Text => Value ?? throw new NullReferenceException("The masked text was never set");

    public static implicit operator SecureString(string? value) => new(value);

    public static implicit operator string?(SecureString value) => value.Value;

    // A plain text on either side converts.
    public static bool operator ==(SecureString a, SecureString b) => a.Value == b.Value;

    public static bool operator !=(SecureString a, SecureString b) => a.Value != b.Value;

    /// <summary>
    /// Null counts as empty in a concatenation, so even null + null gives a text, not null.
    /// </summary>
    public static SecureString operator +(SecureString a, SecureString b) => a.Value + b.Value;

    /// <summary>
    /// The number joins through its ToString, hence in the invariant culture.
    /// </summary>
    public static SecureString operator +(SecureString a, SecureInt b) => a.Value + b;

    public static SecureString operator +(SecureString a, SecureLong b) => a.Value + b;

    public static SecureString operator +(SecureString a, SecureDouble b) => a.Value + b;

    public static SecureString operator +(SecureString a, SecureBool b) => a.Value + b;

    public static SecureString operator +(SecureString a, int b) => a + new SecureInt(b);

    public static SecureString operator +(SecureString a, long b) => a + new SecureLong(b);

    /// <summary>
    /// Goes through SecureFloat because as a double 0.1f would be written 0.10000000149011612
    /// instead of 0.1.
    /// </summary>
    public static SecureString operator +(SecureString a, float b) => a + new SecureFloat(b).ToString();

    public static SecureString operator +(SecureString a, double b) => a + new SecureDouble(b);

    public static SecureString operator +(SecureString a, bool b) => a + new SecureBool(b);

    public readonly bool Contains(string value) => Text.Contains(value);

    /// <summary>
    /// Compares by the current culture, whereas Contains compares ordinally.
    /// </summary>
    public readonly bool StartsWith(string value) => Text.StartsWith(value, StringComparison.CurrentCulture);

    /// <summary>
    /// A null on the other side sorts first, a null on this side throws. The order is the
    /// culture's, so 0 doesn't guarantee that "==" holds.
    /// </summary>
    public readonly int CompareTo(SecureString other) => string.Compare(Text, other.Value, StringComparison.CurrentCulture);

    public readonly int CompareTo(object? other) => CompareTo((SecureString)other!);

    /// <summary>Equal to a plain text only; masked values compare by "==".</summary>
    public override readonly bool Equals(object? other) => Text.Equals(other);

    public override readonly int GetHashCode() => Text.GetHashCode();

    public override readonly string ToString() => Text;

    static byte[]? Mask(string? text) => text == null ? null : ByteProtect.EncryptBytes(Encoding.UTF8.GetBytes(text));
}
