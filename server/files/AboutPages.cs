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
}
