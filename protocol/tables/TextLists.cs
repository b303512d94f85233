using System.Globalization;
using System.Numerics;

namespace Tolvix.Protocol;

/// <summary>Lists that stand in one cell of a table, parted by semicolons.</summary>
public static class TextLists
{
    /// <summary>The numbers in their order. What is none is left out: one bad entry must not cost the others.</summary>
    public static T[] SplitNumbers<T>(this string? text) where T : struct, INumber<T> =>
        [.. text.SplitTexts().Select(static part => T.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : (T?)null).OfType<T>()];

    public static string[] SplitTexts(this string? text) =>
        text?.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [];
}
