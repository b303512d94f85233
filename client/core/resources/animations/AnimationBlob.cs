using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Core;

/// <summary>
/// A packed animation once it is readable again. Its texts are enciphered, its pictures scrambled; a header that is kept
/// apart tells the lengths of the parts.
/// </summary>
sealed record AnimationBlob(string Atlas, string Skeleton, IReadOnlyList<(string Name, byte[] Image)> Pictures)
{
    const int VectorLength = 16;

    /// <summary>Throws whatever goes wrong with a damaged blob or another pass phrase.</summary>
    public static AnimationBlob Read(byte[] blob, string header, string passPhrase)
    {
        var fields = Encoding.UTF8.GetString(Decipher(Convert.FromBase64String(header), Key(passPhrase))).Split('|');
        var bodyLength = int.Parse(fields[2], CultureInfo.InvariantCulture);
        var texts = Cut(Decipher(blob.AsSpan(0, bodyLength), Key($"{passPhrase}.{fields[0]}")), fields[0]);
        var pictures = Cut(ByteProtect.DecryptBytes(blob[bodyLength..]), fields[1]);
        return new AnimationBlob(
            Encoding.UTF8.GetString(texts[0]),
            Encoding.UTF8.GetString(texts[1]),
            [.. pictures.Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (Encoding.UTF8.GetString(pair[0]), pair[1]))]);
    }

    public static byte[] Key(string phrase) => MD5.HashData(Encoding.UTF8.GetBytes(phrase));

    /// <summary>The initialisation vector comes first.</summary>
    public static byte[] Decipher(ReadOnlySpan<byte> data, byte[] key)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.DecryptCbc(data[VectorLength..], data[..VectorLength]);
    }

    /// <inheritdoc cref="Decipher"/>
    public static byte[] Encipher(byte[] data, byte[] key, byte[] vector)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return [.. vector, .. aes.EncryptCbc(data, vector)];
    }

    static List<byte[]> Cut(byte[] data, string lengths)
    {
        var parts = new List<byte[]>();
        var at = 0;
        foreach (var text in lengths.Split('_', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var end = at + int.Parse(text, CultureInfo.InvariantCulture);
            parts.Add(data[at..end]);
            at = end;
        }
        return parts;
    }
}
