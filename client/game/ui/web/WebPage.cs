using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Vostrel.Game;

/// <summary>
/// What a web page says: what it calls itself, and its headings, paragraphs and lists as rich text. Of a page that rules
/// divide into languages only the reader's part counts.
/// </summary>
sealed partial record WebPage(string? Title, string Text)
{
    const int ReadLength = 64 << 10;
    const int LongestTitle = 120;

    static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(10) };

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
            var html = Encoding.UTF8.GetString(beginning, 0, length);
            return new(FindTitle(html), FindText(html, language));
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            return null;
        }
    }

    static string? FindTitle(string html)
    {
        var title = Plain(TitleTag().Match(html).Groups[1].Value);
        return title == "" ? null : title.Length > LongestTitle ? $"{title[..LongestTitle]}…" : title;
    }

    static string FindText(string html, string language)
    {
        var parts = Rule().Split(html);
        var own = Array.Find(parts, part => part.Contains($"lang=\"{language}\"", StringComparison.OrdinalIgnoreCase)) ?? parts[0];
        var text = new StringBuilder();
        foreach (Match block in Block().Matches(own))
        {
            var words = Plain(OtherTag().Replace(block.Groups[2].Value, ""));
            if (words == "") continue;
            text.Append(block.Groups[1].Value.ToLowerInvariant() switch
            {
                "h1" => $"<size=170%><b><color=#D02C43>{words}</color></b></size>\n",
                "h2" or "h3" => $"\n<size=125%><b>{words}</b></size>\n",
                "li" => $"\n•  {words}\n",
                _ => $"\n{words}\n",
            });
        }
        return text.ToString().Trim();
    }

    static string Plain(string html) => Spaces().Replace(WebUtility.HtmlDecode(html), " ").Trim();

    [GeneratedRegex(@"<title[^>]*>([^<]*)<", RegexOptions.IgnoreCase)]
    private static partial Regex TitleTag();

    [GeneratedRegex(@"<hr\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Rule();

    [GeneratedRegex(@"<(h[1-3]|p|li)\b[^>]*>(.*?)</\1>", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Block();

    /// <summary>All but bold type.</summary>
    [GeneratedRegex(@"<(?!/?b>)[^>]*>")]
    private static partial Regex OtherTag();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
