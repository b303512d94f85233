using System.Globalization;

namespace Tolvix.Game;

/// <summary>
/// A web page as a newspaper: its first heading is the paper's name, with today's date beside it. Stories with their
/// pictures follow below, and what the page lists are the short news at their side.
/// </summary>
public sealed class NewsPaper : Component
{
    static readonly string[] folders = ["news/", "icons/"];

    readonly List<SceneObject> shown = [];

    public Label Masthead { get; set; } = null!;

    public Label Date { get; set; } = null!;

    public SceneObject Stories { get; set; } = null!;

    public SceneObject Shorts { get; set; } = null!;

    /// <summary>These are copied, as often as the page needs them.</summary>
    public Image Picture { get; set; } = null!;

    public Label Headline { get; set; } = null!;

    public Label Paragraph { get; set; } = null!;

    public NewsItem Short { get; set; } = null!;

    public void Show(IReadOnlyList<PageBlock> page)
    {
        foreach (var old in shown) old.Destroy();
        shown.Clear();
        Masthead.Text = page.FirstOrDefault(static block => block.Kind == "h1")?.Words ?? "";
        Date.Text = Today();
        foreach (var block in page)
        {
            var picture = FindSprite(block.Picture);
            if (block.Kind == "li") Add(Short, Shorts).Show(block.Words, picture);
            else if (picture != null) Add(Picture, Stories).Sprite = picture;
            if (block.Kind is not ("h1" or "li") && block.Words != "") Add(block.Kind == "p" ? Paragraph : Headline, Stories).Text = block.Words;
        }
    }

    /// <summary>The program's own drawing of that name, if there is one.</summary>
    internal static Sprite? FindSprite(string? name) =>
        name != null && Array.Find(folders, folder => Sprites.Exists(folder + name)) is { } found ? Sprites.Get(found + name) : null;

    static string Today()
    {
        var isEnglish = LocalizationManager.I?.CurrentLanguage == Language.English_Us;
        var culture = CultureInfo.GetCultureInfo(isEnglish ? "en-GB" : "vi-VN");
        var today = DateTimeOffset.FromUnixTimeMilliseconds(GlobalApp.Resolve<ITime>().Timestamp).LocalDateTime;
        var text = today.ToString("dddd, dd/MM/yyyy", culture);
        return char.ToUpper(text[0], culture) + text[1..];
    }

    T Add<T>(T template, SceneObject parent) where T : Component
    {
        var made = template.Host.Clone(parent);
        made.SetActive(true);
        shown.Add(made);
        return made.Get<T>()!;
    }
}

/// <summary>A picture, what it is about, and a sentence.</summary>
public sealed class NewsItem : Component
{
    const string EndOfTitle = "</b>";

    public Image Icon { get; set; } = null!;

    public Label Title { get; set; } = null!;

    public Label Details { get; set; } = null!;

    /// <param name="words">What is bold at the beginning is the title.</param>
    public void Show(string words, Sprite? icon)
    {
        var end = words.StartsWith("<b>", StringComparison.Ordinal) ? words.IndexOf(EndOfTitle, StringComparison.Ordinal) : -1;
        Title.Text = end < 0 ? "" : words["<b>".Length..end].TrimEnd('.', ' ');
        Title.Host.SetActive(end >= 0);
        Details.Text = end < 0 ? words : words[(end + EndOfTitle.Length)..].Trim();
        if (icon != null) Icon.Sprite = icon;
    }
}
