/*
 * Holds a size in pixels, reads it from a command-line option and converts it to a Point.
 */
using System.CommandLine.Parsing;
using System.Globalization;
using Microsoft.Xna.Framework;

namespace Tolvix.Desktop;

/// <summary>Width and height in pixels, written "1280x720".</summary>
readonly record struct WindowSize(int Width, int Height)
{
    public static implicit operator Point(WindowSize size) => new(size.Width, size.Height);

    public static WindowSize? Parse(ArgumentResult result)
    {
        var parts = result.Tokens[0].Value.Split('x');
        if (parts.Length == 2 && TryRead(parts[0], out var width) && TryRead(parts[1], out var height)) return new WindowSize(width, height);
        result.AddError($"{result.Tokens[0].Value} is no size such as 1280x720");
        return null;
    }

    /// <summary>
    /// NumberStyles.None takes digits only, so signs and spaces fail. 99 is refused, while 100 and
    /// 8192 pass.
    /// </summary>
    static bool TryRead(string text, out int length) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out length) && length is >= 100 and <= 8192;
}
