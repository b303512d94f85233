/*
 * Computes MD5 and HMAC-SHA1 digests and checks signatures. The text and byte variants of MD5 lead
 * through HashMd5 to ToHexString, while files are hashed as a stream.
 */
using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Protocol;

/// <summary>Digests as the server announces them: MD5 as 32 lower-case hexadecimal digits. No input, no digest.</summary>
public interface IChecksum
{
    byte[]? HmacSha1(byte[]? secret, byte[]? data);

    bool VerifyHmacSha1(byte[]? secret, byte[]? data, byte[]? signature);

    byte[]? HashMd5(byte[]? data);

    string? HashMd5Data(byte[]? data);

    string? HashMd5String(string? data);

    string? HashMd5File(string path);

    string ToHexString(byte[] data);
}

public sealed class Checksum : IChecksum
{
    public byte[]? HmacSha1(byte[]? secret, byte[]? data) =>
        secret is { Length: > 0 } && data is { Length: > 0 } ? HMACSHA1.HashData(secret, data) : null;

    /// <summary>
    /// A missing secret or missing data fails, whatever the signature. FixedTimeEquals takes time
    /// that doesn't depend on where the bytes differ, and returns false for unequal lengths.
    /// </summary>
    public bool VerifyHmacSha1(byte[]? secret, byte[]? data, byte[]? signature) =>
        signature != null && HmacSha1(secret, data) is { } expected && CryptographicOperations.FixedTimeEquals(expected, signature);

    public byte[]? HashMd5(byte[]? data) => data is { Length: > 0 } ? MD5.HashData(data) : null;

    public string? HashMd5Data(byte[]? data) => HashMd5(data) is { } hash ? ToHexString(hash) : null;

    /// <summary>
    /// The digest depends on the encoding: other bytes than UTF-8 would give another one for
    /// non-ASCII text.
    /// </summary>
    public string? HashMd5String(string? data) => string.IsNullOrEmpty(data) ? null : HashMd5Data(Encoding.UTF8.GetBytes(data));

    public string? HashMd5File(string path)
    {
        if (!File.Exists(path)) return null;
        using var file = File.OpenRead(path);
        // Reads the stream piece by piece, so a large file isn't loaded whole.
        return ToHexString(MD5.HashData(file));
    }

    public string ToHexString(byte[] data) => Convert.ToHexStringLower(data);
}
