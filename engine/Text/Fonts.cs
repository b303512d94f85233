/*
 * Chooses the typeface for a letter: the program's own if it has the glyph, otherwise one that
 * SystemFonts finds, remembered per letter. The own faces are opened by the static initialiser,
 * which Prepare sets off on a worker thread. Provider gives drawings the same two faces, whatever
 * family they name.
 */
using System.Text;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

namespace Tolvix.Engine;

/// <summary>
/// The values index the array own, so both must keep the same order.
/// </summary>
public enum TextFace { Black, Bold }

/// <summary>The program's own typefaces, and the system's for letters that those lack.</summary>
static class Fonts
{
    static readonly FontFace[] own = [Open("Roboto-Black"), Open("Roboto-Bold")];
    static readonly Dictionary<Rune, FontFace> others = [];

    /// <summary>Opens them on another thread while the window is being made.</summary>
    public static void Prepare() => Task.Run(static () => Get(TextFace.Black));

    public static FontFace Get(TextFace face) => own[(int)face];

    public static FontFace For(Rune letter, TextFace face)
    {
        // Control characters such as line breaks stay with the own face and cause no search.
        if (own[(int)face].Contains(letter) || letter.Value < ' ') return own[(int)face];
        if (others.TryGetValue(letter, out var known)) return known;
        var found = SystemFonts.Find(letter);
        // A failed search is remembered too, as the own face, so it is not repeated.
        return others[letter] = found ?? own[(int)face];
    }

    /// <summary>Letters in drawings use the same faces.</summary>
    public static void AddTo(SKSvgSettings settings) => settings.TypefaceProviders!.Insert(0, new Provider());

    static FontFace Open(string name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, "fonts", name + ".ttf");
        var typeface = SKTypeface.FromFile(file);
        // A missing file is only logged; the default typeface keeps text visible.
        if (typeface == null) Log.Error($"The typeface {file} is missing");
        return new FontFace(typeface ?? SKTypeface.Default);
    }

    sealed class Provider : ITypefaceProvider
    {
        public SKTypeface FromFamilyName(string name, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant) =>
            Get((int)weight >= 800 ? TextFace.Black : TextFace.Bold).Typeface;
    }
}
