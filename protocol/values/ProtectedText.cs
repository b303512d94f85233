using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Protocol;

/// <summary>How texts travel that nobody should read or change in passing.</summary>
public static class ProtectedText
{
    public static string Protect(string content) => Convert.ToBase64String(ByteProtect.EncryptBytes(Encoding.UTF8.GetBytes(content)));

    public static string UnProtect(string content) => Encoding.UTF8.GetString(ByteProtect.DecryptBytes(Convert.FromBase64String(content)));

    /// <summary>The checksum by which such a text is announced.</summary>
    public static string Md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
