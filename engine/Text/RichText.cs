using System.Globalization;
using System.Text;

namespace Tolvix.Engine;

/// <summary>Reads the tags color, b, size and sprite. What is no such tag stays text.</summary>
static class RichText
{
    /// <summary>Nothing is written larger, and a letter of any size would have to be drawn.</summary>
    const float LargestSize = 500;

    /// <summary>The text without its tags, and the style of each of its characters; none when there are no tags.</summary>
    public static string Read(string text, TextStyle style, List<TextStyle> styles)
    {
        if (!text.Contains('<')) return text;
        var plain = new StringBuilder(text.Length);
        var open = new Stack<(string Name, TextStyle Outer)>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && Apply(text[(i + 1)..end]))
            {
                i = end;
                continue;
            }
            plain.Append(text[i]);
            styles.Add(style);
        }
        return plain.ToString();

        bool Apply(string tag)
        {
            if (tag.StartsWith('/'))
            {
                if (open.Count == 0 || open.Peek().Name != tag[1..]) return false;
                style = open.Pop().Outer;
                return true;
            }
            var equals = tag.IndexOf('=');
            var name = equals < 0 ? tag : tag[..equals];
            var value = equals < 0 ? "" : tag[(equals + 1)..].Trim('"');
            switch (name)
            {
                case "sprite" when int.TryParse(value, CultureInfo.InvariantCulture, out var number) && number >= 0:
                    plain.Append('\uFFFC');
                    styles.Add(style with { Sprite = number });
                    return true;
                case "b" when value == "":
                    open.Push((name, style));
                    style = style with { Face = TextFace.Black };
                    return true;
                case "color" when Colors.TryParse(value, out var color):
                    open.Push((name, style));
                    style = style with { Color = color };
                    return true;
                case "size" when float.TryParse(value.TrimEnd('%'), CultureInfo.InvariantCulture, out var size) && size > 0:
                    open.Push((name, style));
                    style = style with { Size = Math.Min(value.EndsWith('%') ? style.Size * size / 100 : size, LargestSize) };
                    return true;
                default:
                    return false;
            }
        }
    }
}
