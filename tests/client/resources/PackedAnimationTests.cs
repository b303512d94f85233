/*
 * Builds animation packs in memory and reads them back through RTReader, checking either the
 * parser that comes out or the error code. Pack is the writing side: it joins the parts, encrypts
 * them and makes the header that tells the reader where each part ends. Read starts the reader,
 * steps the world until the reading is done and compares the code. The constructor serves
 * IChecksum before it adds the reader, and both need the graphics that the skip above them checks
 * for.
 */
using System.Text;

namespace Tolvix.Tests;

public sealed class PackedAnimationTests : ClientTest
{
    /// <summary>
    /// One atlas line. The first test reads it back as sprite "hats/cone" with size (1, 1) and
    /// origin (150, 20), the last four numbers.
    /// </summary>
    const string Hat = "hats/cone hat.png 0 0 1 1 150 20";
    static readonly byte[] onePixel = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");

    readonly RTReader reader;

    public PackedAnimationTests()
    {
        // Skipping ends the constructor here, so the renderer is never touched on a machine
        // without graphics.
        if (Headless.Missing != null) Assert.Skip(Headless.Missing);
        _ = Headless.Renderer;
        App.Serve<IChecksum>(new Checksum());
        reader = new SceneObject("Reader").Add<RTReader>();
    }

    [Fact]
    public void A_pack_gives_its_skeleton_with_its_own_pictures()
    {
        const string skeleton = """
            {"size":[400,640],"bones":[{"name":"root","at":[200,600]}],"slots":[{"name":"hat"}],
             "skins":[{"name":"default","attachments":{"hat":"hats/cone"}}]}
            """;
        // Pictures come as name and bytes in turn; "alone" is a name with no bytes behind it, and
        // the pack must load all the same.
        var parser = Read(Pack([Hat, skeleton], ["hat.png", onePixel, "alone"]))!;
        var sprite = parser.rtData!.DefaultSkin.Find(0, "hat")!.Sprite;
        Assert.Same(parser.rtAtlas["hats/cone"], sprite);
        Assert.Equal((new Vector2(1), new Vector2(150, 20)), (sprite.Size, sprite.Origin));
        Assert.Equal(new Checksum().HashMd5String("figure"), parser.Host.Name);

        // Text that holds no skeleton is no error: a parser comes back, only without rtData.
        Assert.Null(Read(Pack([Hat, "dummy"], ["hat.png", onePixel]))!.rtData);
    }

    [Theory]
    [InlineData("RTReader: failed with invalid name", "", true, Hat)]
    [InlineData("RTReader: failed to create texture", "hat.png", false, Hat)]
    [InlineData("RTReader: invalid parameters.", "hat.png", true, "")]
    public void What_is_missing_is_told(string code, string name, bool isPicture, string atlas) =>
        Read(Pack([atlas, "dummy"], [name, isPicture ? onePixel : new byte[9]]), code);

    [Fact]
    public void A_damaged_pack_fails()
    {
        var (blob, header) = Pack([Hat, "dummy"], ["hat.png", onePixel]);
        // The header still promises the full lengths, but just 20 bytes of the blob are left.
        Read((blob[..20], header), "RTReader: exception when parse bytes.");
        ExpectError("The animation figure");
        Read((blob, Convert.ToBase64String(new byte[48])), "RTReader: exception when parse bytes.");
        ExpectError("The animation figure");
        Assert.Empty(reader.Host.Children);
    }

    RTParser? Read((byte[] Blob, string Header) pack, string? code = null)
    {
        var reading = reader.DeserializeData("figure", pack.Blob, pack.Header);
        // The loop is bounded, so a reading that hangs can't hang the test run.
        for (var i = 0; i < 5000 && !reading.IsDone; i++)
        {
            World.Step();
            Thread.Sleep(1);
        }
        // An empty code and null both count as success.
        Assert.Equal(code, reading.CodeStr is "" ? null : reading.CodeStr);
        return reading.Result;
    }

    static (byte[] Blob, string Header) Pack(object[] texts, object[] pictures)
    {
        static byte[] Bytes(object part) => part as byte[] ?? Encoding.UTF8.GetBytes((string)part);
        // Each length is followed by an underscore, the last one too: Hat and "dummy" give
        // "32_5_".
        static string Lengths(object[] parts) => string.Join('_', parts.Select(part => Bytes(part).Length)) + "_";
        var vector = new byte[16];
        // The key for the texts contains their lengths, as in the pass phrase plus ".32_5_", so a
        // reader must decrypt the header first, which needs the pass phrase alone.
        var body = RTReader.Serialize([.. texts.SelectMany(Bytes)], RTReader.S2K($"{RTReader.PassPhrase}.{Lengths(texts)}"), vector);
        // The body's encrypted length comes last; the pictures start in the blob at that offset.
        var header = Encoding.UTF8.GetBytes($"{Lengths(texts)}|{Lengths(pictures)}|{body.Length}");
        return ([.. body, .. ByteProtect.EncryptBytes([.. pictures.SelectMany(Bytes)])],
            Convert.ToBase64String(RTReader.Serialize(header, RTReader.S2K(RTReader.PassPhrase), vector)));
    }
}
