using System.Text;
using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>Finds a typeface of the system for letters of other scripts.</summary>
static class SystemFonts
{
    /// <summary>Whoever writes in more scripts that no typeface has only wants others to wait while theirs are looked through.</summary>
    const int MostUnknownBlocks = 50;

    static readonly List<FontFace> opened = [];
    static readonly HashSet<int> unknownBlocks = [];
    static readonly Lazy<List<string>> files = new(ListFiles);

    public static FontFace? Find(Rune letter)
    {
        foreach (var face in opened)
            if (face.Contains(letter)) return face;
        // Looking through all typefaces takes a while, so one missing letter speaks for its neighbours.
        if (unknownBlocks.Count >= MostUnknownBlocks || unknownBlocks.Contains(letter.Value >> 7)) return null;
        var found = OperatingSystem.IsLinux() ? FindFile(letter) : SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, letter.Value);
        if (found == null)
        {
            unknownBlocks.Add(letter.Value >> 7);
            return null;
        }
        opened.Add(new FontFace(found));
        return opened[^1];
    }

    static SKTypeface? FindFile(Rune letter)
    {
        foreach (var file in files.Value)
        {
            var typeface = SKTypeface.FromFile(file);
            if (typeface == null) continue;
            using var font = new SKFont(typeface);
            if (font.ContainsGlyph(letter.Value)) return typeface;
            typeface.Dispose();
        }
        return null;
    }

    /// <summary>Bold ones first, as they go best with the program's own.</summary>
    static List<string> ListFiles()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".local/share/fonts"), Path.Combine(home, ".fonts")];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return
        [
            .. from folder in folders
               where Directory.Exists(folder)
               from file in Directory.EnumerateFiles(folder, "*.*", options)
               where Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc"
               let name = Path.GetFileNameWithoutExtension(file)
               orderby name.Contains("Mono") || name.Contains("Italic") || name.Contains("Oblique") || name.Contains("Serif"), !name.Contains("Bold"), name
               select file,
        ];
    }
}
