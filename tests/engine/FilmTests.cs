/*
 * Records four pictures into a temporary file and reads their stored sizes back from the finished
 * film's bytes.
 */
using System.Buffers.Binary;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class FilmTests : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    [Fact]
    public void A_film_keeps_its_pictures_and_what_stands_still_takes_no_room()
    {
        const int width = 80, height = 50;
        var film = new Film(path, width, height, 30);
        var pixels = new byte[width * height * 4];
        new Random(1).NextBytes(pixels);
        for (var i = 0; i < 4; i++)
        {
            // Ten pixels at the start of row 20 turn white for the last picture. Add gets a copy
            // each time, so this change can't reach the arrays handed over before.
            if (i == 3) Array.Fill(pixels, (byte)255, 20 * width * 4, 10 * 4);
            film.Add([.. pixels], width, height);
        }
        Assert.True(film.Stop());

        var content = File.ReadAllBytes(path);
        // Behind the type name stand version and flags, a common size and the count, four bytes
        // each; so index 2 is the count and the sizes begin at index 3.
        var sizes = content.AsSpan(content.AsSpan().IndexOf("stsz"u8) + 4);
        Assert.Equal(4, Number(sizes, 2));
        Assert.True(Number(sizes, 3) > 2000);
        Assert.Equal([9, 9], [Number(sizes, 4), Number(sizes, 5)]);
        Assert.InRange(Number(sizes, 6), 100, 800);
    }

    [Fact]
    public void A_film_without_pictures_is_none() => Assert.False(new Film(path, 320, 200, 30).Stop());

    static int Number(ReadOnlySpan<byte> numbers, int index) => BinaryPrimitives.ReadInt32BigEndian(numbers[(index * 4)..]);
}
