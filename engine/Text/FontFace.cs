using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Tolvix.Engine;

/// <summary>A letter's shape with its place after the one before; lengths are shares of the type size.</summary>
readonly record struct ShapedGlyph(ushort Id, int Char, float Advance, Vector2 Offset);

/// <summary>One typeface: the measures of its letters and how they join.</summary>
sealed class FontFace
{
    const int Unit = 1 << 16;

    readonly Font font;
    readonly SKFont measuring;
    readonly Buffer buffer = new();

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        // The shaper reads the file's content for as long as the program runs, which is as long as its typefaces live.
        using var data = typeface.OpenStream(out var index);
        var content = Marshal.AllocHGlobal(data.Length);
        data.Read(content, data.Length);
        using var blob = new Blob(content, data.Length, MemoryMode.ReadOnly);
        font = new Font(new Face(blob, index));
        font.SetScale(Unit, Unit);
        measuring = new SKFont(typeface, 1000);
        Ascent = -measuring.Metrics.Ascent / 1000;
        Descent = measuring.Metrics.Descent / 1000;
        Space = measuring.GetGlyph(' ');
    }

    public SKTypeface Typeface { get; }

    public float Ascent { get; }

    public float Descent { get; }

    public ushort Space { get; }

    public bool Contains(Rune letter) => measuring.ContainsGlyph(letter.Value);

    public void Shape(ReadOnlySpan<char> text, int start, int length, List<ShapedGlyph> glyphs)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        font.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length; i++)
            glyphs.Add(new ShapedGlyph((ushort)infos[i].Codepoint, (int)infos[i].Cluster, places[i].XAdvance / (float)Unit,
                new Vector2(places[i].XOffset, places[i].YOffset) / Unit));
    }
}
