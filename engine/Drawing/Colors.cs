/*
 * Reads colours from text: what begins with # is brought to eight hex digits and split into bytes,
 * anything else is looked up among the static properties of Color. Parse throws where TryParse
 * returns false.
 */
using System.Globalization;
using System.Reflection;

namespace Tolvix.Engine;

public static class Colors
{
    /// <summary>
    /// Gathered once by reflection; case doesn't matter, so "red" finds Red.
    /// </summary>
    static readonly Dictionary<string, Color> named = typeof(Color).GetProperties(BindingFlags.Public | BindingFlags.Static)
        .Where(property => property.PropertyType == typeof(Color))
        .ToDictionary(property => property.Name, property => (Color)property.GetValue(null)!, StringComparer.OrdinalIgnoreCase);

    /// <summary>"#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a colour's English name.</summary>
    public static bool TryParse(string text, out Color color)
    {
        if (!text.StartsWith('#')) return named.TryGetValue(text, out color);
        color = default;
        var digits = text[1..];
        // Each digit is doubled: "F80" becomes "FF8800", and then "FF8800FF" with the full alpha
        // added below.
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 6) digits += "FF";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
        color = new Color((int)(value >> 24), (int)(value >> 16 & 255), (int)(value >> 8 & 255), (int)(value & 255));
        return true;
    }

    public static Color Parse(string text) => TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour");
}
