using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.Unicode;

namespace Tolvix.Core;

public static partial class Utils
{
    /// <summary>"#" and the id; of a long one only both ends.</summary>
    public static string FormatId(string str, int maxLength) => str.Length < maxLength || str.Length < 3 ? $"#{str}" : $"#{str[..3]}...{str[^3..]}";

    public static string VectorToString(Vector2 self) => $"({self.X}, {self.Y})";

    public static string VectorToString(Vector3 self) => $"({self.X}, {self.Y}, {self.Z})";

    public static string ArrayToString<T>(T[]? val) => val == null ? "array_null" : WireJson.Write(val);

    public static string StringToBase64(string plainText) => Convert.ToBase64String(Encoding.UTF8.GetBytes(plainText));

    public static string Base64ToString(string base64EncodedData) => Encoding.UTF8.GetString(Convert.FromBase64String(base64EncodedData));

    public static byte[] Base64ToBytes(string base64) => Convert.FromBase64String(base64);

    public static string BytesToBase64(byte[] bytes) => Convert.ToBase64String(bytes);

    /// <summary>The form in which protected tables travel.</summary>
    public static string ProtectString(string content) => ProtectedText.Protect(content);

    public static string UnProtectString(string content) => ProtectedText.UnProtect(content);

    public static string StringToMD5(string input) => ProtectedText.Md5(input);

    /// <summary>How many letters must be changed, put in or taken out to turn one text into the other.</summary>
    public static int LevenshteinDistance(string s, string t)
    {
        var above = Enumerable.Range(0, t.Length + 1).ToArray();
        var row = new int[t.Length + 1];
        for (var i = 1; i <= s.Length; i++)
        {
            row[0] = i;
            for (var j = 1; j <= t.Length; j++)
            {
                var change = above[j - 1] + (s[i - 1] == t[j - 1] ? 0 : 1);
                row[j] = Math.Min(change, Math.Min(above[j], row[j - 1]) + 1);
            }
            (above, row) = (row, above);
        }
        return above[t.Length];
    }

    public static float CalculateSimilarityPercentage(string str1, string str2)
    {
        var length = Math.Max(str1.Length, str2.Length);
        return length == 0 ? 100 : (1 - LevenshteinDistance(str1, str2) / (float)length) * 100;
    }

    /// <summary>True only for web addresses; what else can be read as an address is handed out all the same.</summary>
    public static bool TryCreateUrl(string? source, [NotNullWhen(true)] out Uri? url) =>
        Uri.TryCreate(source, UriKind.Absolute, out url) && (url.Scheme == Uri.UriSchemeHttp || url.Scheme == Uri.UriSchemeHttps);

    /// <summary>Whether the bytes begin like a JPEG, GIF or PNG file.</summary>
    public static bool IsImage(byte[] data) =>
        data.AsSpan().StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8])
        || data.AsSpan().StartsWith("GIF"u8)
        || data.AsSpan().StartsWith((ReadOnlySpan<byte>)[0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A]);

    public static bool IsText(byte[] data) => data is [0xFF, 0xFE, ..] or [0xFE, 0xFF, ..] or [0xEF, 0xBB, 0xBF, ..] || Utf8.IsValid(data);
}
