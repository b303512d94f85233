using System.Globalization;

namespace Tolvix.Engine;

/// <summary>
/// Reads the values that templates write as text. A program adds its own kinds, such as sounds by name, with
/// <see cref="Add"/>; their readers throw a <see cref="FormatException"/> that says what is wrong.
/// </summary>
public static class TemplateValues
{
    static readonly Dictionary<Type, Func<string, object?>> readers = new()
    {
        [typeof(string)] = text => text.Replace("\\n", "\n").Replace("\\t", "\t"),
        [typeof(bool)] = text => text switch { "true" => true, "false" => false, _ => throw new FormatException($"{text} is neither true nor false") },
        [typeof(int)] = text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : throw NoNumber(text, "whole "),
        [typeof(long)] = text => long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : throw NoNumber(text, "whole "),
        [typeof(float)] = text => Number(text),
        [typeof(double)] = text => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw NoNumber(text),
        [typeof(Vector2)] = text => Pair(text),
        [typeof(Vector3)] = text => Numbers(text, 1, 3) is [var x, var y, var z] ? new Vector3(x, y, z) : new Vector3(Number(text)),
        [typeof(Vector4)] = text => Margin(text),
        [typeof(Color)] = text => Colors.Parse(text),
        [typeof(object)] = text => text,
        [typeof(Sprite)] = text => Sprites.Get(text),
    };

    /// <summary>Teaches templates to read members of a type.</summary>
    public static void Add<T>(Func<string, T> read) where T : notnull => readers[typeof(T)] = text => read(text);

    internal static bool CanRead(Type type) => type.IsEnum || readers.ContainsKey(type);

    internal static object? Read(Type type, string text)
    {
        if (readers.TryGetValue(type, out var read)) return read(text);
        if (Enum.TryParse(type, text.Replace('-', '_'), true, out var value) && (Enum.IsDefined(type, value) || type.IsDefined(typeof(FlagsAttribute), false))) return value;
        // Names of several words may be written as the templates write anchors: "top-left" for TopLeft.
        if (Enum.TryParse(type, text.Replace("-", ""), true, out value) && Enum.IsDefined(type, value)) return value;
        throw new FormatException($"{text} is none of {string.Join(", ", Enum.GetNames(type))}");
    }

    internal static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw NoNumber(text);

    internal static float[] Numbers(string text, int fewest, int most)
    {
        var numbers = text.Split(',').Select(Number).ToArray();
        return numbers.Length == fewest || numbers.Length == most ? numbers : throw new FormatException($"{text} should be {fewest} or {most} numbers");
    }

    internal static Vector2 Pair(string text) => Numbers(text, 1, 2) is [var x, var y] ? new Vector2(x, y) : new Vector2(Number(text));

    /// <summary>One number for all sides, two for the directions, four for left, bottom, right, top.</summary>
    internal static Vector4 Margin(string text) => text.Split(',').Select(Number).ToArray() switch
    {
        [var all] => new Vector4(all),
        [var x, var y] => new Vector4(x, y, x, y),
        [var left, var bottom, var right, var top] => new Vector4(left, bottom, right, top),
        _ => throw new FormatException($"{text} should be one, two or four numbers"),
    };

    static FormatException NoNumber(string text, string kind = "") => new($"{text} is no {kind}number");
}
