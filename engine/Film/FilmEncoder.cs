/*
 * Turns RGBA pictures into MPEG-4 bits, square by square. Encode converts the pixels to one plane
 * of brightness and two of colour, skips squares that look as they did when last written, and
 * sends the others through Transform, WriteMean and WriteWaves. Changed squares are written
 * afresh, not as differences from earlier pictures. The bit writer, the planes and the last second
 * are kept between calls, so pictures must come one at a time with rising ticks.
 */
namespace Tolvix.Engine;

/// <summary>
/// Packs pictures as MPEG-4 video (Part 2, simple profile), which players on all systems know. Squares of 16 pixels that have not changed cost one bit,
/// and most of a card table doesn't change.
/// </summary>
sealed class FilmEncoder
{
    /// <summary>
    /// Written in five bits, and waves are divided by twice this. MeanScale depends on it: the
    /// standard has 8 for quantizers from 1 to 4 and other values above.
    /// </summary>
    const int Quantizer = 4;

    /// <summary>How the mean of a block is divided at that quantizer, in brightness and colour alike.</summary>
    const int MeanScale = 8;

    /// <summary>What a block's neighbours count as that are not there or have not changed.</summary>
    const int UnknownMean = 128;

    /// <summary>Changes that nobody sees.</summary>
    const int Tolerance = 3;

    /// <summary>
    /// Turns a place in the written order into row * 8 + column of the 8 by 8 waves. Slow waves
    /// come first, so the zeros gather at the end, where WriteWaves can leave them out.
    /// </summary>
    static readonly int[] zigzag =
    [
        0, 1, 8, 16, 9, 2, 3, 10, 17, 24, 32, 25, 18, 11, 4, 5, 12, 19, 26, 33, 40, 48, 41, 34, 27, 20, 13, 6, 7, 14, 21, 28,
        35, 42, 49, 56, 57, 50, 43, 36, 29, 22, 15, 23, 30, 37, 44, 51, 58, 59, 52, 45, 38, 31, 39, 46, 53, 60, 61, 54, 47, 55, 62, 63,
    ];

    /// <summary>
    /// Cosines by wave * 8 + position, scaled so that a flat block of 128 sums to 1024 after both
    /// passes of Transform; divided by MeanScale that is 128 again.
    /// </summary>
    static readonly float[] waves = [.. from wave in Enumerable.Range(0, 8) from at in Enumerable.Range(0, 8) select (wave == 0 ? MathF.Sqrt(0.125f) : 0.5f) * MathF.Cos((2 * at + 1) * wave * MathF.PI / 16)];

    readonly BitWriter bits = new();
    readonly int columns, rows, rate;
    /// <summary>
    /// Brightness, blue, red: PlaceOf relies on this order.
    /// </summary>
    readonly Plane[] planes;
    int lastSecond;

    /// <param name="width">Like the height a multiple of 16.</param>
    /// <param name="rate">Ticks a second, in which the pictures' times are told.</param>
    public FilmEncoder(int width, int height, int rate)
    {
        (columns, rows, this.rate) = (width / 16, height / 16, rate);
        planes = [new Plane(width, height), new Plane(width / 2, height / 2), new Plane(width / 2, height / 2)];
        Header = WriteHeader(width, height);
    }

    /// <summary>What a player must know before the first picture.</summary>
    public byte[] Header { get; }

    /// <param name="pixels">Red, green, blue and something else, from the upper left.</param>
    /// <param name="isWhole">A player can begin here; the first one must be.</param>
    public byte[] Encode(ReadOnlySpan<byte> pixels, int tick, bool isWhole)
    {
        Read(pixels);
        // Forgets the last picture's means, so that squares skipped in this one count as unknown
        // to their neighbours, as they do for the player.
        foreach (var plane in planes) Array.Fill(plane.Means, UnknownMean);
        bits.Write(0x1B6, 32);
        bits.Write(isWhole ? 0 : 1, 2);
        // One bit for each second begun since the last picture, then a 0 and the ticks within the
        // second. At rate 30, tick 65 after tick 40 gives one bit and then 5, in five bits.
        for (; lastSecond < tick / rate; lastSecond++) bits.Write(1, 1);
        bits.Write(0b01, 2);
        bits.Write(tick % rate, LengthOf(rate - 1));
        bits.Write(0b11, 2);
        if (!isWhole) bits.Write(0, 1);
        bits.Write(0, 3);
        bits.Write(Quantizer, 5);
        if (!isWhole) bits.Write(1, 3);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                Encode(column, row, isWhole);
        bits.Align();
        return bits.Take();
    }

    /// <summary>
    /// Players read these fields by position, so neither order nor lengths may change. The lone 1
    /// bits around the numbers are markers that the standard demands.
    /// </summary>
    byte[] WriteHeader(int width, int height)
    {
        // The sequence, with its profile; the object; its layer.
        bits.Write(0x1B0, 32);
        bits.Write(6, 8);
        bits.Write(0x1B5, 32);
        bits.Write(0b00001_0, 6);
        bits.Align();
        bits.Write(0x100, 32);
        bits.Write(0x120, 32);
        bits.Write("0" + "00000001" + "0" + "0001" + "0" + "00" + "1");
        bits.Write(rate, 16);
        bits.Write("1" + "0" + "1");
        // Thirteen bits hold at most 8191; the writer drops higher bits silently.
        bits.Write(width, 13);
        bits.Write(1, 1);
        bits.Write(height, 13);
        bits.Write("1" + "0" + "1" + "0" + "0" + "0" + "1" + "1" + "0" + "0");
        bits.Align();
        return bits.Take();
    }

    /// <summary>Brightness for every pixel, colour for every four.</summary>
    void Read(ReadOnlySpan<byte> pixels)
    {
        var width = columns * 16;
        var (light, blue, red) = (planes[0].Now, planes[1].Now, planes[2].Now);
        for (var y = 0; y < rows * 16; y += 2)
            for (var x = 0; x < width; x += 2)
            {
                int r = 0, g = 0, b = 0;
                for (var i = 0; i < 4; i++)
                {
                    var at = (y + i / 2) * width + x + i % 2;
                    var pixel = pixels.Slice(at * 4, 3);
                    // 4224 is 16 * 256 plus a half for rounding, so black becomes 16 and white
                    // 235.
                    light[at] = (byte)((66 * pixel[0] + 129 * pixel[1] + 25 * pixel[2] + 4224) >> 8);
                    (r, g, b) = (r + pixel[0], g + pixel[1], b + pixel[2]);
                }
                var half = y / 2 * width / 2 + x / 2;
                // The sums hold four pixels, hence a shift by 10 instead of 8. The constant is 128
                // * 1024 plus a half, so grey gives 128.
                blue[half] = (byte)((-38 * r - 74 * g + 112 * b + 131584) >> 10);
                red[half] = (byte)((112 * r - 94 * g - 18 * b + 131584) >> 10);
            }
    }

    void Encode(int column, int row, bool isWhole)
    {
        if (!isWhole)
        {
            // Compared with what was last written, not with the last picture, so slow fading adds
            // up: from 100, 102 is skipped, but 104 is written.
            var isSame = !planes[0].HasChanged(column * 16, row * 16, 16) && !planes[1].HasChanged(column * 8, row * 8, 8) && !planes[2].HasChanged(column * 8, row * 8, 8);
            bits.Write(isSame ? 1 : 0, 1);
            if (isSame) return;
        }
        Span<int> levels = stackalloc int[6 * 64];
        var filled = 0;
        for (var block = 0; block < 6; block++)
        {
            var own = levels.Slice(block * 64, 64);
            var (plane, x, y) = PlaceOf(block, column, row);
            plane.Keep(x, y);
            Transform(plane, x * 8, y * 8, own);
            // Block 0 ends in the highest of six bits, red in the lowest. If just these two have
            // waves, filled is 100001: the colours' code is number 1, the lights' number 8.
            filled = filled << 1 | (own[1..].ContainsAnyExcept(0) ? 1 : 0);
        }
        bits.Write((isWhole ? FilmCodes.ColoursOfWhole : FilmCodes.ColoursOfChange)[filled & 3]);
        bits.Write(0, 1);
        bits.Write(FilmCodes.Lights[filled >> 2]);
        // A second pass, because the codes above tell about all six blocks and must precede their
        // content.
        for (var block = 0; block < 6; block++)
        {
            var own = levels.Slice(block * 64, 64);
            var (plane, x, y) = PlaceOf(block, column, row);
            WriteMean(own[0] - plane.Expect(x, y), block < 4 ? FilmCodes.LightMeans : FilmCodes.ColourMeans);
            // Stored after Expect has used the neighbours, for the blocks to the right and below.
            plane.Means[y * plane.Blocks + x] = own[0];
            if ((filled >> (5 - block) & 1) != 0) WriteWaves(own);
        }
    }

    (Plane Plane, int X, int Y) PlaceOf(int block, int column, int row) =>
        block < 4 ? (planes[0], column * 2 + block % 2, row * 2 + block / 2) : (planes[block - 3], column, row);

    /// <summary>The block's mean and how strong each wave is in it, in the order in which they are written.</summary>
    static void Transform(Plane plane, int left, int top, Span<int> levels)
    {
        // Rows first, then columns of the result, which takes far fewer products than summing all
        // 64 pixels for every wave.
        Span<float> lines = stackalloc float[64];
        for (var y = 0; y < 8; y++)
        {
            var line = plane.Now.AsSpan((top + y) * plane.Width + left, 8);
            for (var wave = 0; wave < 8; wave++)
            {
                var sum = 0f;
                for (var x = 0; x < 8; x++) sum += line[x] * waves[wave * 8 + x];
                lines[y * 8 + wave] = sum;
            }
        }
        for (var i = 0; i < 64; i++)
        {
            var (wave, column) = (zigzag[i] / 8, zigzag[i] % 8);
            var sum = 0f;
            for (var y = 0; y < 8; y++) sum += lines[y * 8 + column] * waves[wave * 8 + y];
            // The mean is rounded and kept from 1 to 254, so differences need at most eight bits,
            // the last entry of the code tables. Waves are cut toward zero: anything weaker than 8
            // vanishes.
            levels[i] = i == 0 ? Math.Clamp((int)MathF.Round(sum / MeanScale), 1, 254) : (int)(sum / (2 * Quantizer));
        }
    }

    /// <summary>
    /// The code tells the number of bits, then the bits follow. 3 is written as 11 and -3 as 00,
    /// the low bits of -4; 0 needs no bits after its code.
    /// </summary>
    void WriteMean(int difference, string[] codes)
    {
        var length = LengthOf(Math.Abs(difference));
        bits.Write(codes[length]);
        bits.Write(difference < 0 ? difference - 1 : difference, length);
    }

    /// <summary>
    /// Needs at least one wave that isn't 0, which the caller's filled bit ensures. For levels 90,
    /// 0, 0, 3, 0, -1 it writes strength 3 after two silent waves, then strength 1 after one,
    /// marked as last.
    /// </summary>
    void WriteWaves(ReadOnlySpan<int> levels)
    {
        var last = levels.LastIndexOfAnyExcept(0);
        for (int i = 1, run = 0; i <= last; i++, run++)
        {
            if (levels[i] == 0) continue;
            var strength = Math.Abs(levels[i]);
            if (FilmCodes.Waves.TryGetValue((i == last, run, strength), out var code))
            {
                bits.Write(code.Code, code.Length);
                bits.Write(levels[i] < 0 ? 1 : 0, 1);
            }
            else
            {
                // Pairs without a code, such as strength 5 after three silent waves, take 30 bits:
                // the escape, last, run, and the signed level between two markers.
                bits.Write(0b0000011_11, 9);
                bits.Write(i == last ? 1 : 0, 1);
                bits.Write(run, 6);
                bits.Write(1, 1);
                bits.Write(levels[i], 12);
                bits.Write(1, 1);
            }
            // The loop's run++ makes this 0 for the next wave.
            run = -1;
        }
    }

    /// <summary>
    /// Bits needed for a value: 0 for 0, 5 for 29, 8 for 253. Negative values give 0, so pass the
    /// absolute one.
    /// </summary>
    static int LengthOf(int value)
    {
        var length = 0;
        for (; value > 0; value >>= 1) length++;
        return length;
    }

    sealed class Plane(int width, int height)
    {
        /// <summary>As players see it.</summary>
        readonly byte[] shown = new byte[width * height];

        public readonly byte[] Now = new byte[width * height];
        public readonly int[] Means = new int[width / 8 * (height / 8)];

        public int Width => width;

        public int Blocks => width / 8;

        /// <summary>
        /// Takes pixels, where Keep and Expect take blocks of 8. A difference of 3 passes as equal,
        /// 4 doesn't.
        /// </summary>
        public bool HasChanged(int left, int top, int size)
        {
            for (var y = top; y < top + size; y++)
            {
                var now = Now.AsSpan(y * width + left, size);
                var before = shown.AsSpan(y * width + left, size);
                if (now.SequenceEqual(before)) continue;
                for (var x = 0; x < size; x++)
                    if (Math.Abs(now[x] - before[x]) > Tolerance) return true;
            }
            return false;
        }

        public void Keep(int column, int row)
        {
            for (var y = row * 8; y < row * 8 + 8; y++) Now.AsSpan(y * width + column * 8, 8).CopyTo(shown.AsSpan(y * width + column * 8));
        }

        /// <summary>The mean that a player expects: that of the neighbour to which it runs more evenly.</summary>
        public int Expect(int column, int row)
        {
            // With left 100, corner 102 and above 140, left and corner differ least, so 140 is
            // expected. A tie takes the left one. Players choose by the same rule, so it can't be
            // altered here alone.
            var (left, corner, above) = (MeanAt(column - 1, row), MeanAt(column - 1, row - 1), MeanAt(column, row - 1));
            return Math.Abs(left - corner) < Math.Abs(corner - above) ? above : left;
        }

        /// <summary>
        /// Just the left and upper edges need the check, since Expect asks for no other neighbours.
        /// </summary>
        int MeanAt(int column, int row) => column < 0 || row < 0 ? UnknownMean : Means[row * Blocks + column];
    }
}
