using System.Net;
using Microsoft.AspNetCore.Http;

namespace Tolvix.Server;

/// <summary>What people are asked to accept, and the news, to be read in a browser.</summary>
static class AboutPages
{
    public const string Path = "about/";

    public static IResult Show(string assets, string name) => name switch
    {
        "terms" or "privacy" or "news" => Results.File(System.IO.Path.Combine(assets, "pages", name + ".html"), "text/html; charset=utf-8"),
        "style.css" => Results.File(System.IO.Path.Combine(assets, "pages", name), "text/css"),
        _ when FindDrawing(assets, name) is { } drawing => Results.File(drawing, "image/svg+xml"),
        _ => Results.NotFound(),
    };

    /// <summary>What the news are illustrated with, here as in the game.</summary>
    static string? FindDrawing(string assets, string name) =>
        name.EndsWith(".svg", StringComparison.Ordinal) && name[..^4].All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-')
            ? Array.Find([System.IO.Path.Combine(assets, "art", "news", name), System.IO.Path.Combine(assets, "art", "icons", name)], File.Exists)
            : null;

    /// <summary>A page that is made for somebody, in both languages.</summary>
    /// <param name="title">Any text; the others are HTML.</param>
    public static string Write(string title, string vietnamese, string english) => $"""
        <!doctype html><html lang="vi"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Tolvix</title><link rel="stylesheet" href="../{Path}style.css">
        <h1>{WebUtility.HtmlEncode(title)}</h1>
        <p>{vietnamese}</p>
        <hr>
        <p lang="en">{english}</p>
        </html>
        """;
}
