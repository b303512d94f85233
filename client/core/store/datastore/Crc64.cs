using System.Buffers.Binary;

namespace Tolvix.Core;

/// <summary>The checksum of the local store's files: ECMA-182, most significant bit first, all ones at the start.</summary>
public static class Crc64
{
    const ulong Polynomial = 0x42F0E1EBA9EA3693;

    static readonly ulong[] Crc64Table = [.. Enumerable.Range(0, 256).Select(Reduce)];

    /// <summary>The complement of what the files hold.</summary>
    public static ulong Calculate(ReadOnlySpan<byte> bytes)
    {
        var register = ulong.MaxValue;
        foreach (var value in bytes) register = Crc64Table[(byte)(register >> 56) ^ value] ^ (register << 8);
        return ~register;
    }

    /// <summary>As the files hold it, most significant byte first.</summary>
    public static byte[] CalculateByte(ReadOnlySpan<byte> bytes)
    {
        var result = new byte[8];
        BinaryPrimitives.WriteUInt64BigEndian(result, ~Calculate(bytes));
        return result;
    }

    static ulong Reduce(int index)
    {
        var value = (ulong)index << 56;
        for (var bit = 0; bit < 8; bit++) value = (value << 1) ^ (value >> 63 == 1 ? Polynomial : 0);
        return value;
    }
}
