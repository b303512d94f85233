/*
 * Reads an SVG source as plain text just far enough to learn its size, origin and border, and
 * leaves the real parsing to Svg.Skia when the drawing is painted. Open takes the source from a
 * file, Read takes it as given. A missing file or malformed root element is logged and gives the
 * dashed placeholder, so callers needn't handle either. Draw first puts the colours of the
 * sprite's name into the source, so one object serves many colourings.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Tolvix.Engine;

/// <summary>
/// A drawing in assets/art. The root element's width and height are its size in canvas units, data-border names the
/// parts that keep their size, and colours written as "var(--main, #E23C4E)" can be chosen by the sprite's name.
/// </summary>
sealed partial class SvgArt : DrawnArt
{
    // Dashed, so that nobody takes it for something meant to be there.
    const string Placeholder = """
        <svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" data-border="30,30,30,30">
        <rect x="5" y="5" width="90" height="90" rx="16" fill="#FF5FD2" fill-opacity=".25" stroke="#FF5FD2" stroke-width="5" stroke-dasharray="14 8"/></svg>
        """;

    /// <summary>
    /// Files that have had their one message. Several threads may report, so it is used under a
    /// lock.
    /// </summary>
    static readonly HashSet<string> reported = [];

    /// <summary>
    /// Serves the messages and the check for repeats; a packed drawing has its name here, not a
    /// path.
    /// </summary>
    readonly string file;
    readonly string source;

    SvgArt(string file, string source)
    {
        this.file = file;
        this.source = source;
        var root = RootElement().Match(source);
        if (!root.Success) throw new FormatException("there is no <svg> element");
        // Without a viewBox the origin is 0, 0 and the size 100 by 100, unless width and height
        // say otherwise.
        var box = Numbers(Attribute(root.Value, "viewBox") ?? "0 0 100 100", 4);
        Origin = new Vector2(box[0], box[1]);
        Size = new Vector2(
            Attribute(root.Value, "width") is { } width ? Numbers(width, 1)[0] : box[2],
            Attribute(root.Value, "height") is { } height ? Numbers(height, 1)[0] : box[3]);
        if (Size.X <= 0 || Size.Y <= 0) throw new FormatException("width and height must be greater than 0");
        if (Attribute(root.Value, "data-border") is not { } border) return;
        var parts = Numbers(border, 4);
        Border = new Vector4(parts[0], parts[1], parts[2], parts[3]);
    }

    /// <summary>A sprite's name without its colours.</summary>
    public static string DrawingOf(string name) => name.IndexOf('?') is >= 0 and var end ? name[..end] : name;

    public static string PathOf(string name) => Assets.PathOf(Path.Combine("art", DrawingOf(name) + ".svg"));

    public static SvgArt Open(string name)
    {
        var file = PathOf(name);
        try
        {
            // Read deals with bad content itself, so the catch below is for trouble with the file.
            return Read(file, File.ReadAllText(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Report(file, $"The drawing {file} is missing");
            return new SvgArt(file, Placeholder);
        }
    }

    /// <param name="file">Named when something is wrong with the source.</param>
    public static SvgArt Read(string file, string source)
    {
        try
        {
            return new SvgArt(file, source);
        }
        catch (FormatException exception)
        {
            Report(file, $"{file}: {exception.Message}");
            return new SvgArt(file, Placeholder);
        }
    }

    public override string Describe(string name) => $"{name} {source}";

    public override void Draw(string name, SKCanvas canvas)
    {
        using var svg = new SKSvg();
        SKPicture? picture = null;
        try
        {
            Fonts.AddTo(svg.Settings);
            picture = svg.FromSvg(FillIn(source, name));
        }
        catch (Exception exception)
        {
            // This goes first because it has the reason; the general message below is then dropped
            // as a repeat for the same file.
            Report(file, $"{file}: {exception.Message}");
        }
        if (picture != null) canvas.DrawPicture(picture);
        // A placeholder that can't be parsed stops here; otherwise it would draw another
        // placeholder, and so on without end.
        if (picture != null || source == Placeholder) return;
        IsBroken = true;
        Report(file, $"{file} is no drawing that can be read");
        var marker = new SvgArt(file, Placeholder);
        // The marker is 100 by 100, so for a drawing of 50 by 200 it is scaled by 0.5 and 2 and
        // fills the same area.
        canvas.Scale(Size.X / marker.Size.X, Size.Y / marker.Size.Y);
        marker.Draw(name, canvas);
    }

    static string? Attribute(string element, string name)
    {
        // The white space before the name keeps "width" from being found inside "stroke-width".
        var match = Regex.Match(element, $"\\s{name}\\s*=\\s*[\"']([^\"']*)[\"']");
        return match.Success ? match.Groups[1].Value : null;
    }

    static float[] Numbers(string text, int count)
    {
        var parts = text.Replace("px", "").Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[count];
        // The count is compared before a part is read, so too few parts end in the FormatException
        // that Read expects, not in an index out of range.
        for (var i = 0; i < count; i++)
            if (parts.Length != count || !float.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]))
                throw new FormatException($"\"{text}\" should be {count} numbers");
        return numbers;
    }

    /// <summary>
    /// With "hair/long?main=#8A4B22", "var(--main, #E23C4E)" becomes "#8A4B22"; without the part
    /// after the question mark it becomes its own default, "#E23C4E". A colour named twice takes
    /// the later value, and parts without a name or "=" are skipped.
    /// </summary>
    static string FillIn(string source, string name)
    {
        var start = name.IndexOf('?');
        var colors = new Dictionary<string, string>();
        if (start >= 0)
            foreach (var part in name[(start + 1)..].Split('&'))
            {
                var equals = part.IndexOf('=');
                if (equals > 0) colors[part[..equals]] = part[(equals + 1)..];
            }
        return Parameter().Replace(source, match => colors.GetValueOrDefault(match.Groups[1].Value, match.Groups[2].Value.Trim()));
    }

    static void Report(string file, string message)
    {
        lock (reported)
            if (!reported.Add(file)) return;
        // Drawings are read on other threads, the log belongs to the main one.
        if (World.HasCurrent) World.Current.Post(() => Log.Error(message));
        else Log.Error(message);
    }

    [GeneratedRegex("<svg\\b[^>]*>")]
    private static partial Regex RootElement();

    /// <summary>
    /// The default runs to the first closing parenthesis, so it can't contain one.
    /// </summary>
    [GeneratedRegex(@"var\(\s*--([\w-]+)\s*,([^)]*)\)")]
    private static partial Regex Parameter();
}
