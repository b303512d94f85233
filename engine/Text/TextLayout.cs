/*
 * Turns a text into placed glyphs, sprites, lines and caret positions. Build is the way in: it
 * strips tags when asked, has Shape make one flat list of items, then alternates between
 * EndOfLine, which picks a range of items, and Place, which writes that range into the public
 * lists. Items count glyphs while carets count characters, and Glyph.Char leads from one to the
 * other. The lists are reused, so a result holds only until the next Build.
 */
using System.Text;

namespace Tolvix.Engine;

/// <summary>What a text looks like where it has no tags of its own.</summary>
readonly record struct TextStyle(TextFace Face, float Size, Color? Color = null, int Sprite = -1);

/// <summary>A letter in its place: the pen's, from the upper left corner of the text, y downward, in canvas units.</summary>
readonly record struct PlacedGlyph(FontFace Face, ushort Id, int Line, float X, float Y, float Size, Color? Color);

readonly record struct PlacedSprite(int Number, float X, float Y, float Size);

/// <summary>Where a line begins and ends in the text, how wide it is and where it stands.</summary>
readonly record struct TextLine(int Start, int End, float Width, float Baseline, float Top, float Height);

/// <summary>Breaks a text into lines and places its letters.</summary>
sealed class TextLayout
{
    const string Ellipsis = "…";

    readonly List<Item> items = [];
    readonly List<ShapedGlyph> shaped = [];
    /// <summary>
    /// Empty unless a rich text holds a '&lt;'; while it is empty, the plain style counts for every
    /// character.
    /// </summary>
    readonly List<TextStyle> styles = [];

    public List<PlacedGlyph> Glyphs { get; } = [];

    public List<PlacedSprite> Sprites { get; } = [];

    public List<TextLine> Lines { get; } = [];

    /// <summary>Where the caret stands before each character, and after the last.</summary>
    public List<float> Carets { get; } = [];

    public Vector2 Size { get; private set; }

    public bool IsCut { get; private set; }

    /// <summary>Whether a line ends within a word, because the whole word has no room.</summary>
    public bool IsWordBroken { get; private set; }

    /// <param name="limit">The space there is; lines break at its width if <paramref name="wraps"/>.</param>
    public void Build(string text, bool isRich, TextStyle style, float lineSpacing, Vector2 limit, bool wraps, bool cuts)
    {
        styles.Clear();
        var plain = isRich ? RichText.Read(text, style, styles) : text;
        Shape(plain, style);
        Glyphs.Clear();
        Sprites.Clear();
        Lines.Clear();
        Carets.Clear();
        // One more than there are characters, for the caret after the last. A zero also marks what
        // Place has not reached.
        for (var i = 0; i <= plain.Length; i++) Carets.Add(0);
        IsCut = IsWordBroken = false;
        float top = 0, widest = 0;
        for (var start = 0; ;)
        {
            var end = EndOfLine(plain, start, wraps ? limit.X : float.PositiveInfinity, out var next);
            var height = LineHeight(start, end, style) * lineSpacing;
            var isLast = next < 0;
            var isCut = cuts && (!isLast && top + height + LineHeight(next, next, style) * lineSpacing > limit.Y + 0.5f || WidthOf(start, end) > limit.X + 0.5f);
            var width = Place(start, end, top, height, style, isCut ? limit.X : float.PositiveInfinity, plain.Length);
            widest = MathF.Max(widest, width);
            top += height;
            IsCut |= isCut;
            if (isLast || isCut) break;
            start = next;
        }
        Size = new Vector2(widest, top);
    }

    void Shape(string text, TextStyle plainStyle)
    {
        items.Clear();
        for (var start = 0; start < text.Length;)
        {
            var style = styles.Count > 0 ? styles[start] : plainStyle;
            if (style.Sprite >= 0)
            {
                items.Add(new Item(null, new ShapedGlyph(0, start, 1.2f, Vector2.Zero), style));
                start++;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(start), out var letter, out var length);
            var face = Fonts.For(letter, style.Face);
            var end = start + length;
            // A run lasts while style and face stay the same, as one face shapes it in one go.
            // Decoding whole runes keeps surrogate pairs together.
            while (end < text.Length && (styles.Count == 0 || styles[end] == style))
            {
                Rune.DecodeFromUtf16(text.AsSpan(end), out letter, out length);
                if (Fonts.For(letter, style.Face) != face) break;
                end += length;
            }
            shaped.Clear();
            face.Shape(text, start, end - start, shaped);
            foreach (var glyph in shaped)
                items.Add(new Item(face, text[glyph.Char] is '\n' or '\r' ? glyph with { Advance = 0 } : text[glyph.Char] == '\t' ? glyph with { Advance = 1.2f } : glyph, style));
            start = end;
        }
    }

    /// <summary>The item after the line's last, and the first of the next line; -1 when this is the last line.</summary>
    int EndOfLine(string text, int start, float limit, out int next)
    {
        var width = 0f;
        var breakAt = -1;
        for (var i = start; i < items.Count; i++)
        {
            var letter = text[items[i].Glyph.Char];
            if (letter == '\n')
            {
                next = i + 1;
                return i;
            }
            width += items[i].Width;
            // A space may hang over the edge, and the first item stays however wide it is, or
            // Build would never get past it. With items 10 wide and a limit of 40, "ab cd" reaches
            // 50 at d and goes back to break before c.
            if (width > limit + 0.5f && letter != ' ' && i > start)
            {
                IsWordBroken |= breakAt <= start;
                next = breakAt > start ? breakAt : i;
                return next;
            }
            // The line may break after these. U+FFFC, which stands for a sprite in rich text, lies
            // above 0x2E80 and so counts too.
            if (letter is ' ' or '-' or '\t' || letter >= 0x2E80 && !char.IsSurrogate(letter)) breakAt = i + 1;
        }
        next = -1;
        return items.Count;
    }

    float WidthOf(int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++) width += items[i].Width;
        return width;
    }

    float LineHeight(int start, int end, TextStyle style)
    {
        var face = Fonts.Get(style.Face);
        // Only an empty line takes the plain size; a line of smaller letters gets lower than that.
        var height = start >= end ? style.Size : 0;
        for (var i = start; i < end; i++) height = MathF.Max(height, items[i].Style.Size);
        return (face.Ascent + face.Descent) * height;
    }

    float Place(int start, int end, float top, float height, TextStyle style, float limit, int textLength)
    {
        var face = Fonts.Get(style.Face);
        // Centres ascent and descent in the spaced height. With ascent 0.9, descent 0.3, size 10
        // and spacing 1.5, the height is 18 and the baseline 9 + 3 = 12 below the top, leaving 3
        // free on either side.
        var baseline = top + height / 2 + (face.Ascent - face.Descent) / 2 * LineHeight(start, end, style) / (face.Ascent + face.Descent);
        float x = 0, visible = 0;
        shaped.Clear();
        if (limit < float.PositiveInfinity)
        {
            face.Shape(Ellipsis, 0, 1, shaped);
            limit -= shaped[0].Advance * style.Size;
        }
        var line = Lines.Count;
        var at = start;
        for (; at < end; at++)
        {
            var item = items[at];
            if (x + item.Width > limit) break;
            Carets[item.Glyph.Char] = x;
            if (item.Face == null) Sprites.Add(new PlacedSprite(item.Style.Sprite, x, baseline, item.Style.Size));
            else Glyphs.Add(new PlacedGlyph(item.Face, item.Glyph.Id, line, x + item.Glyph.Offset.X * item.Style.Size, baseline - item.Glyph.Offset.Y * item.Style.Size, item.Style.Size, item.Style.Color));
            x += item.Width;
            // Spaces at a line's end take no room.
            if (item.Face == null || item.Glyph.Advance > 0 && !IsSpace(item)) visible = x;
        }
        if (limit < float.PositiveInfinity)
        {
            // The ellipsis follows the last visible letter, not the spaces after it: "ab cd" cut
            // before c becomes "ab…".
            x = visible;
            Glyphs.Add(new PlacedGlyph(face, shaped[0].Id, line, x, baseline, style.Size, null));
            visible = x + shaped[0].Advance * style.Size;
        }
        var first = start < items.Count ? items[start].Glyph.Char : textLength;
        var last = end < items.Count ? items[end].Glyph.Char : textLength;
        // At a wrap this is the next line's first character, which goes back to 0 when that line
        // is placed. Below, a zero after the first character means no glyph began there: if one
        // glyph at 20 shows "fi", the i gets 20 too.
        Carets[last] = x;
        // Characters that share a shape share its place.
        for (var i = first + 1; i < last; i++)
            if (Carets[i] == 0) Carets[i] = Carets[i - 1];
        Lines.Add(new TextLine(first, last, visible, baseline, top, height));
        return visible;
    }

    static bool IsSpace(Item item) => item.Glyph.Id == item.Face!.Space;

    readonly record struct Item(FontFace? Face, ShapedGlyph Glyph, TextStyle Style)
    {
        /// <summary>
        /// Advance is a share of the letter size: 0.6 at size 20 makes 12.
        /// </summary>
        public float Width => Glyph.Advance * Style.Size;
    }
}
