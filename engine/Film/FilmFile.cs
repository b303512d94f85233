/*
 * Writes an MP4 file front to back while only a small index stays in memory. The constructor
 * writes the file type box and the head of the data box, and Add appends a picture and notes its
 * place, size and tick. Close builds the movie index from those notes, puts it behind the data and
 * then fills in the data length. So Add must be called in tick order and Close once after the last
 * one; Dispose alone writes no index.
 */
using System.Buffers.Binary;
using System.Text;

namespace Tolvix.Engine;

/// <summary>An MP4 file with one video in it. It can be played once it is closed.</summary>
sealed class FilmFile : IDisposable
{
    readonly FileStream file;
    readonly int width, height, rate;
    readonly byte[] header;
    readonly List<(long Place, int Size, int Tick, bool IsWhole)> pictures = [];
    readonly long contentStart;

    public FilmFile(string path, int width, int height, int rate, byte[] header)
    {
        (this.width, this.height, this.rate, this.header) = (width, height, rate, header);
        file = File.Create(path);
        file.Write(Box("ftyp", "isom"u8.ToArray(), Int(512), "isomiso2mp41"u8.ToArray()));
        // The 28 bytes of the type box lie before it: 8 of head, 4 + 4 + 12 of content.
        contentStart = file.Position;
        // Its length is known at the end.
        file.Write([.. Int(1), .. "mdat"u8, .. new byte[8]]);
    }

    public void Add(byte[] picture, int tick, bool isWhole)
    {
        // The place counts from the start of the file and must be read before the write moves it
        // on.
        pictures.Add((file.Position, picture.Length, tick, isWhole));
        file.Write(picture);
    }

    /// <param name="endTick">So long the last picture is shown.</param>
    public void Close(int endTick)
    {
        var size = new byte[8];
        // Measured before the movie is appended, as the length covers just the data and its own
        // 16-byte head.
        BinaryPrimitives.WriteInt64BigEndian(size, file.Position - contentStart);
        file.Write(Movie(endTick));
        // Skips the 1, which announces a 64-bit length, and the name.
        file.Position = contentStart + 8;
        file.Write(size);
    }

    public void Dispose() => file.Dispose();

    byte[] Movie(int endTick)
    {
        byte[] matrix = [.. Int(0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000)];
        // A picture lasts until the next one's tick: ticks 0, 3, 5 with an end of 9 give 3, 2, 4.
        // Whole pictures are numbered from 1, and each picture is a chunk of its own, so there is
        // one 64-bit place for each.
        var samples = Box("stbl",
            Box("stsd", Int(0, 1), Box("mp4v", Int(0, 1, 0, 0, 0, 0), Short(width, height), Int(0x480000, 0x480000, 0), Short(1), new byte[32], Short(24, -1), Description())),
            Box("stts", Int(0, pictures.Count), Int([.. pictures.Select((picture, i) => new[] { 1, (i + 1 < pictures.Count ? pictures[i + 1].Tick : endTick) - picture.Tick }).SelectMany(static pair => pair)])),
            Box("stss", Int(0, pictures.Count(static picture => picture.IsWhole)), Int([.. pictures.Index().Where(static picture => picture.Item.IsWhole).Select(static picture => picture.Index + 1)])),
            Box("stsc", Int(0, 1, 1, 1, 1)),
            Box("stsz", Int(0, 0, pictures.Count), Int([.. pictures.Select(static picture => picture.Size)])),
            Box("co64", Int(0, pictures.Count), [.. pictures.SelectMany(static picture => Int((int)(picture.Place >> 32), (int)picture.Place))]));
        // The rate is the number of ticks in a second, for movie and track alike. Width and height
        // are 16.16 fixed point, hence the shift.
        return Box("moov",
            Box("mvhd", Int(0, 0, 0, rate, endTick, 0x10000, 0x1000000, 0, 0), matrix, new byte[24], Int(2)),
            Box("trak",
                Box("tkhd", Int(3, 0, 0, 1, 0, endTick, 0, 0, 0, 0), matrix, Int(width << 16, height << 16)),
                Box("mdia",
                    Box("mdhd", Int(0, 0, 0, rate, endTick), Short(0x55C4, 0)),
                    Box("hdlr", Int(0, 0), "vide"u8.ToArray(), new byte[13]),
                    Box("minf", Box("vmhd", Int(1, 0, 0)), Box("dinf", Box("dref", Int(0, 1), Box("url ", Int(1)))), samples))));
    }

    /// <summary>Says that it is MPEG-4 video, and hands over the encoder's header.</summary>
    byte[] Description()
    {
        // The parts nest, so they are built from the inside out. Each length is one byte with
        // seven usable bits: a header of 30 bytes gives 30, 45 and 53, and one above 104 would not
        // fit.
        byte[] specific = [5, (byte)header.Length, .. header];
        byte[] decoder = [4, (byte)(13 + specific.Length), 0x20, 0x11, 0, 0, 0, .. Int(0, 0), .. specific];
        byte[] whole = [3, (byte)(3 + decoder.Length + 3), 0, 1, 0, .. decoder, 6, 1, 2];
        return Box("esds", Int(0), whole);
    }

    /// <summary>
    /// The length counts its own four bytes and the name, so a box with one Int is 12 long.
    /// </summary>
    static byte[] Box(string name, params byte[][] content) => [.. Int(8 + content.Sum(static part => part.Length)), .. Encoding.ASCII.GetBytes(name), .. content.SelectMany(static part => part)];

    static byte[] Int(params int[] values)
    {
        var bytes = new byte[values.Length * 4];
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt32BigEndian(bytes.AsSpan(i * 4), values[i]);
        return bytes;
    }

    static byte[] Short(params int[] values)
    {
        var bytes = new byte[values.Length * 2];
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt16BigEndian(bytes.AsSpan(i * 2), (short)values[i]);
        return bytes;
    }
}
