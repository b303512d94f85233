using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Tolvix.Game;

/// <summary>
/// What a web page says: what it calls itself, and its headings, paragraphs and lists. Of a page that rules divide into
/// languages only the reader's part counts.
/// </summary>
public sealed partial record WebPage(string? Title, IReadOnlyList<PageBlock> Blocks)
{
    const int ReadLength = 64 << 10;
    const int LongestTitle = 120;

    static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>All of it as rich text.</summary>
    public string Text => string.Concat(Blocks.Where(static block => block.Words != "").Select(static block => block.Kind switch
    {
        "h1" => $"<size=170%><b><color=#D02C43>{block.Words}</color></b></size>\n",
        "h2" or "h3" => $"\n<size=125%><b>{block.Words}</b></size>\n",
        "li" => $"\n•  {block.Words}\n",
        _ => $"\n{block.Words}\n",
    })).Trim();

    /// <summary>Null when the page can't be reached.</summary>
    public static async Task<WebPage?> Read(Uri page, string language)
    {
        try
        {
            using var response = await client.GetAsync(page, HttpCompletionOption.ResponseHeadersRead);
            if (!response.IsSuccessStatusCode) return null;
            var beginning = new byte[ReadLength];
            await using var content = await response.Content.ReadAsStreamAsync();
            var length = await content.ReadAtLeastAsync(beginning, ReadLength, false);
            return Parse(Encoding.UTF8.GetString(beginning, 0, length), language);
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            return null;
        }
    }

    public static WebPage Parse(string html, string language) => new(FindTitle(html), FindBlocks(html, language));

    static string? FindTitle(string html)
    {
        var title = Plain(TitleTag().Match(html).Groups[1].Value);
        return title == "" ? null : title.Length > LongestTitle ? $"{title[..LongestTitle]}…" : title;
    }

    static List<PageBlock> FindBlocks(string html, string language)
    {
        var parts = Rule().Split(html);
        var own = Array.Find(parts, part => part.Contains($"lang=\"{language}\"", StringComparison.OrdinalIgnoreCase)) ?? parts[0];
        var blocks = new List<PageBlock>();
        foreach (Match block in Block().Matches(own))
        {
            var words = Plain(OtherTag().Replace(block.Groups[2].Value, ""));
            var picture = Drawing().Match(block.Groups[2].Value) is { Success: true } drawing ? drawing.Groups[1].Value : null;
            if (words != "" || picture != null) blocks.Add(new(block.Groups[1].Value.ToLowerInvariant(), words, picture));
        }
        return blocks;
    }

    static string Plain(string html) => Spaces().Replace(WebUtility.HtmlDecode(html), " ").Trim();

    [GeneratedRegex(@"<title[^>]*>([^<]*)<", RegexOptions.IgnoreCase)]
    private static partial Regex TitleTag();

    [GeneratedRegex(@"<hr\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Rule();

    [GeneratedRegex(@"<(h[1-3]|p|li)\b[^>]*>(.*?)</\1>", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Block();

    /// <summary>A picture that lies beside the page.</summary>
    [GeneratedRegex(@"<img\b[^>]*\ssrc=""([\w-]+)\.svg""", RegexOptions.IgnoreCase)]
    private static partial Regex Drawing();

    /// <summary>All but bold type.</summary>
    [GeneratedRegex(@"<(?!/?b>)[^>]*>")]
    private static partial Regex OtherTag();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}

/// <summary>A heading, a paragraph or a list's item, with the name of the drawing in it.</summary>
/// <param name="Kind">The element's name.</param>
/// <param name="Words">Plain but for bold type.</param>
public sealed record PageBlock(string Kind, string Words, string? Picture);
