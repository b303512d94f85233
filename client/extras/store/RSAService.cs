using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Extras;

public interface IRSAService
{
    byte[] CreateSignature(byte[] data);

    /// <summary>Signs the text's ASCII form and gives the signature as Base64.</summary>
    string CreateSignature(string data);

    byte[] EncryptBytes(byte[] source);

    byte[] DecryptBytes(byte[] source);
}

/// <summary>Signs with a private key that its user configures, as an XML document.</summary>
public sealed class RSAService : IRSAService
{
    public string PrivateKey { get; init; } = "";

    public byte[] CreateSignature(byte[] data)
    {
        using var rsa = RSA.Create();
        rsa.FromXmlString(PrivateKey);
        return rsa.SignData(data, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
    }

    public string CreateSignature(string data) => Convert.ToBase64String(CreateSignature(Encoding.ASCII.GetBytes(data)));

    public byte[] EncryptBytes(byte[] source) => ByteProtect.EncryptBytes(source);

    public byte[] DecryptBytes(byte[] source) => ByteProtect.DecryptBytes(source);
}
