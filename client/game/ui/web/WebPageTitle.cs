/*
 * Fetches at most the first 64 KiB of a page in Read and lets Find pick the title out of that
 * text, so that a failed request and a page without a title both end as null.
 */
using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Vostrel.Game;

/// <summary>Looks up what a web page calls itself.</summary>
static partial class WebPageTitle
{
    const int ReadLength = 64 << 10;
    const int LongestTitle = 120;

    static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(10) };

    /// <summary>Null when the page can't be reached or has no title near its beginning.</summary>
    public static async Task<string?> Read(Uri page)
    {
        try
        {
            using var response = await client.GetAsync(page, HttpCompletionOption.ResponseHeadersRead);
            if (!response.IsSuccessStatusCode) return null;
            var beginning = new byte[ReadLength];
            await using var content = await response.Content.ReadAsStreamAsync();
            // A page shorter than the buffer is no error: false lets the read stop at its end, and
            // length keeps the unused bytes out of the text.
            var length = await content.ReadAtLeastAsync(beginning, ReadLength, false);
            return Find(Encoding.UTF8.GetString(beginning, 0, length));
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            return null;
        }
    }

    static string? Find(string page)
    {
        // Without a match the group is empty, which ends as null. Entities are decoded first, so
        // that spaces written as entities collapse too.
        var title = Spaces().Replace(WebUtility.HtmlDecode(Title().Match(page).Groups[1].Value), " ").Trim();
        return title == "" ? null : title.Length > LongestTitle ? $"{title[..LongestTitle]}…" : title;
    }

    [GeneratedRegex(@"<title[^>]*>([^<]*)<", RegexOptions.IgnoreCase)]
    private static partial Regex Title();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
