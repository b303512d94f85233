using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Tolvix.Server;

/// <summary>What a display name may look like, so that no two players seem to have the same one.</summary>
static partial class PlayerNames
{
    /// <summary>One spelling for each letter, without what only says how a symbol is to be drawn.</summary>
    public static string Tidy(string name) =>
        Gaps().Replace(string.Concat(name.EnumerateRunes().Where(static rune => rune.Value is < 0xFE00 or > 0xFE0F)).Normalize(), " ").Trim();

    /// <summary>Every letter shows, and none changes the direction or the look of others.</summary>
    public static bool IsAllowed(string name) => name.EnumerateRunes().All(IsVisible) && name.IsNormalized(NormalizationForm.FormKC) && !Disguise().IsMatch(name);

    /// <summary>For searches: many write without accents, and not every keyboard has them.</summary>
    public static string WithoutAccents(string name) =>
        string.Concat(name.Normalize(NormalizationForm.FormD).Where(static letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark))
            .ToLowerInvariant().Replace('đ', 'd');

    /// <summary>For whatever else others read in one line: nothing breaks it, turns its direction or towers over it.</summary>
    public static string OneLine(string text) => Unruly().Replace(text, " ").Trim();

    static bool IsVisible(Rune rune) => Rune.GetUnicodeCategory(rune) switch
    {
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator => false,
        UnicodeCategory.SpaceSeparator => rune.Value == ' ',
        // Letters by name, but blank.
        _ => rune.Value is not ('<' or '>' or 0x034F or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or 0x2800 or 0x3164 or 0xFFA0 or 0xFFFD or (>= 0xE0100 and <= 0xE01EF)),
    };

    [GeneratedRegex(" {2,}")]
    private static partial Regex Gaps();

    [GeneratedRegex(@"([\p{Cc}\u2028\u2029\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]|\p{M}{3,})+")]
    private static partial Regex Unruly();

    /// <summary>Accents without a letter or towers of them, and letters of other scripts that pass for Latin ones among them.</summary>
    [GeneratedRegex(@"^\p{M}|\p{M}{3}|(?=.*[A-Za-z\u00C0-\u024F\u1E00-\u1EFF]).*[\p{IsGreek}\p{IsCyrillic}\p{IsCyrillicSupplement}\p{IsArmenian}\p{IsCherokee}]")]
    private static partial Regex Disguise();
}
