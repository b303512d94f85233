using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tolvix.Protocol;

/// <summary>How the masked values turn a plain one into its masked bytes and back.</summary>
static class Masking
{
    public static byte[] Mask<T>(T value) where T : unmanaged
    {
        var data = new byte[Unsafe.SizeOf<T>()];
        MemoryMarshal.Write(data, value);
        ByteProtect.Encrypt(data, data);
        return data;
    }

    /// <summary>A value that was never assigned becomes the masked zero.</summary>
    public static T Unmask<T>(ref byte[]? data) where T : unmanaged
    {
        data ??= Mask(default(T));
        Span<byte> plain = stackalloc byte[Unsafe.SizeOf<T>()];
        ByteProtect.Decrypt(data.AsSpan(0, plain.Length), plain);
        return MemoryMarshal.Read<T>(plain);
    }

    // Whole numbers never fail: a division by zero gives 0 and leaves everything as the remainder.
    public static int Divide(int a, int b) => b switch { 0 => 0, -1 => unchecked(-a), _ => a / b };

    public static long Divide(long a, long b) => b switch { 0 => 0, -1 => unchecked(-a), _ => a / b };

    public static int Remainder(int a, int b) => b switch { 0 => a, -1 => 0, _ => a % b };

    public static long Remainder(long a, long b) => b switch { 0 => a, -1 => 0, _ => a % b };
}
