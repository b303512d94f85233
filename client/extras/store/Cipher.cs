/*
 * Encrypts and decrypts byte arrays with a key and an initialisation vector that the caller must
 * keep, as Decrypt needs both again. Encrypt puts a digest in front of the data, and Decrypt
 * recomputes it to tell whether the result is what went in. Both get their AES object from Open,
 * which checks the two lengths.
 */
using System.Security.Cryptography;

namespace Tolvix.Extras;

/// <summary>AES-128 in CBC mode over a payload behind its SHA-1 digest. The initialisation vector travels apart.</summary>
public static class Cipher
{
    const int KeySize = 16;

    public static byte[] GenerateKey() => RandomNumberGenerator.GetBytes(KeySize);

    public static byte[] GenerateIv() => RandomNumberGenerator.GetBytes(KeySize);

    public static byte[]? Encrypt(byte[]? data, byte[]? key, byte[]? iv)
    {
        // Null and empty data come back as they are, before the key is looked at.
        if (data is null or []) return data;
        using var aes = Open(key, iv);
        // The digest takes 20 bytes and the default padding fills the last block: 5 bytes of data
        // make 25, which encrypt to 32.
        byte[] plain = [.. SHA1.HashData(data), .. data];
        return aes.EncryptCbc(plain, iv!);
    }

    /// <summary>Fails when the data or the key are not those of the encryption.</summary>
    public static byte[]? Decrypt(byte[]? data, byte[]? key, byte[]? iv)
    {
        if (data is null or []) return data;
        using var aes = Open(key, iv);
        var plain = aes.DecryptCbc(data, iv!);
        if (plain.Length >= SHA1.HashSizeInBytes && plain.AsSpan(0, SHA1.HashSizeInBytes).SequenceEqual(SHA1.HashData(plain.AsSpan(SHA1.HashSizeInBytes))))
            return plain[SHA1.HashSizeInBytes..];
        throw new CryptographicException("Verify package fail");
    }

    static Aes Open(byte[]? key, byte[]? iv)
    {
        // A null key has no length, which also differs from 16, so it is refused here.
        if (key?.Length != KeySize) throw new ArgumentException("The key has 16 bytes", nameof(key));
        if (iv?.Length != KeySize) throw new ArgumentException("The initialisation vector has 16 bytes", nameof(iv));
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
