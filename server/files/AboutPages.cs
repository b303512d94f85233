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
        _ => Results.NotFound(),
    };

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
