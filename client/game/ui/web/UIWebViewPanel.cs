namespace Tolvix.Game;

/// <summary>
/// Stands for a web page inside a screen: shows what it says, or at least what it is called, and opens it in the system's
/// browser.
/// </summary>
public sealed class UIWebViewPanel : Component
{
    bool isDirty;
    string readIn = "";

    /// <summary>The page to show.</summary>
    public string Url { get; set; } = "";

    public SceneObject Page { get; set; } = null!;

    public Label Title { get; set; } = null!;

    public Label Address { get; set; } = null!;

    /// <summary>There once the page's words are known; until then a card names the page.</summary>
    public SceneObject Sheet { get; set; } = null!;

    public SceneObject Card { get; set; } = null!;

    public Label Words { get; set; } = null!;

    /// <summary>Shows the words with more care than plain text could.</summary>
    public NewsPaper? Paper { get; set; }

    /// <summary>Shows a page, the last one if none is named. On an inactive object it appears as soon as that is active.</summary>
    public void Show(string? url = null)
    {
        if (!string.IsNullOrEmpty(url)) Url = url;
        if (!Host.ActiveInTree) return;
        isDirty = false;
        var isPage = Utils.TryCreateUrl(Url, out var page);
        Page.SetActive(isPage);
        if (isPage) Describe(page!).Forget();
    }

    public void Hide() => Page.SetActive(false);

    public void OpenInBrowser() => Device.OpenLink(Url);

    protected override void OnActivated() => isDirty = true;

    protected override void OnLateUpdate()
    {
        if (isDirty) Show();
    }

    protected override void OnDeactivated() => Hide();

    async Task Describe(Uri page)
    {
        var language = LocalizationManager.I?.CurrentLanguage == Language.English_Us ? "en" : "vi";
        if (Address.Text == page.AbsoluteUri && readIn == language && Words.Text != "") return;
        Title.Text = page.Host;
        Address.Text = page.AbsoluteUri;
        readIn = language;
        ShowWords("");
        if (await WebPage.Read(page, language) is not { } read || !this.Exists() || Address.Text != page.AbsoluteUri) return;
        Show(read);
    }

    internal void Show(WebPage read)
    {
        if (read.Title != null) Title.Text = read.Title;
        ShowWords(read.Text);
        Paper?.Show(read.Blocks);
    }

    void ShowWords(string words)
    {
        Words.Text = words;
        Sheet.SetActive(words != "");
        Card.SetActive(words == "");
    }
}
