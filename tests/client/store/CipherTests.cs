/*
 * Checks that Cipher reads back what it wrote, and that RSAService's signatures verify with the
 * platform's own RSA.
 */
using System.Security.Cryptography;

namespace Tolvix.Tests;

public sealed class CipherTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(11, 32)]
    [InlineData(12, 48)]
    public void What_was_encrypted_reads_back(int length, int encryptedLength)
    {
        var (key, iv, data) = (Cipher.GenerateKey(), Cipher.GenerateIv(), new byte[length]);
        var encrypted = Cipher.Encrypt(data, key, iv)!;
        // The sizes fit 20 added bytes plus padding to blocks of 16: 11 + 20 = 31 fits into 32,
        // while 12 + 20 = 32 leaves no room for padding and takes 48.
        Assert.Equal(encryptedLength, encrypted.Length);
        Assert.Equal(data, Cipher.Decrypt(encrypted, key, iv));
        if (length > 0) Assert.ThrowsAny<CryptographicException>(() => Cipher.Decrypt(encrypted, key, [.. iv.Reverse()]));
    }

    [Fact]
    public void Signatures_verify_with_the_public_key()
    {
        using var key = RSA.Create(1024);
        var service = new RSAService { PrivateKey = key.ToXmlString(true) };
        Assert.True(key.VerifyData("né"u8.ToArray(), service.CreateSignature("né"u8.ToArray()), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
        // The text overload signs ASCII, where "é" becomes "?". This padding has no random part,
        // so equal signatures mean equal bytes.
        Assert.Equal(service.CreateSignature("n?"), service.CreateSignature("né"));
    }
}
