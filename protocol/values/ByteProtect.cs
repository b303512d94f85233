namespace Tolvix.Protocol;

/// <summary>
/// Replaces every byte by another, always the same one. Keeps values from being read at a glance, in memory, in the
/// local store, in protected tables and in animation files; it is no encryption.
/// </summary>
public static class ByteProtect
{
    // Stored files, the server's tables and the animation files hold bytes in this order: it can never change.
    static readonly byte[] EncryptMap = Convert.FromHexString("""
        E14B4E336AC6F6A192D00C78A7A8B6AB8942FD203761966921709DAF2F9F8D1C
        C5EFB3A9503A6F255E30BBC3DC1F05131B5399B1410647D4321EBA3962F5C184
        E05638ED82EA00360DD5460B8CCC8B4D011A743E52724A5D55DA2BE4E85A0265
        7F31AE58ECE3AC6DB09008F4730AD2687C5BAA7EDFCEDED1FF9307636797D6C9
        40E7232C1614FA182E3DD822126451D7C2E63C8A8E8357B56C4829A245F7A675
        9880C41DC819878FE9117AB9D3446EC74F0F8154DD5FEB9A9E0ED9B828BC6BFB
        887B0379F035F9B4345CCFCACD15ADBDA44359E591242766A385B717952AF8E2
        A04CEE9CCB10C04926F3FE71609BBE043FA53B2DF294B27677867DFCDBBFF109
        """.ReplaceLineEndings(""));

    static readonly byte[] DecryptMap = Invert(EncryptMap);

    public static byte[] EncryptBytes(byte[] inputBytes)
    {
        var output = new byte[inputBytes.Length];
        Encrypt(inputBytes, output);
        return output;
    }

    public static byte[] DecryptBytes(byte[] inputBytes)
    {
        var output = new byte[inputBytes.Length];
        Decrypt(inputBytes, output);
        return output;
    }

    /// <summary>Without an allocation; the output may be the input.</summary>
    internal static void Encrypt(ReadOnlySpan<byte> input, Span<byte> output) => Replace(EncryptMap, input, output);

    internal static void Decrypt(ReadOnlySpan<byte> input, Span<byte> output) => Replace(DecryptMap, input, output);

    static void Replace(byte[] map, ReadOnlySpan<byte> input, Span<byte> output)
    {
        for (var i = 0; i < input.Length; i++) output[i] = map[input[i]];
    }

    static byte[] Invert(byte[] map)
    {
        var inverse = new byte[256];
        for (var i = 0; i < 256; i++) inverse[map[i]] = (byte)i;
        return inverse;
    }
}
