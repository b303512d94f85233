/*
 * Tests how UIWebViewPanel loads, names and shows web pages, and that a link button refuses
 * anything but a web address. HttpPeer plays the web server: it gives its prepared answers in
 * order and keeps the requests it got. Loading takes real time, so results are awaited, while what
 * must hold at once is asserted straight after Show.
 */
namespace Tolvix.Tests;

public sealed class WebPagePanelTests : UITest
{
    [Fact]
    public void A_page_is_called_what_it_calls_itself_once_that_is_known()
    {
        using var peer = new HttpPeer();
        peer.Then("<html><head>\n<TITLE lang=vi>\n Chợ &amp; bài\n</TITLE>").Then("gone", 404);
        // Made inactive on purpose: Show only remembers the address, and the request goes out once
        // the panel is active.
        var panel = Templates.Instantiate("UIWebViewPanel", active: false).Get<UIWebViewPanel>()!;
        panel.Show($"{peer.Url}/news");
        World.Step();
        Assert.Empty(peer.Requests);
        panel.Host.SetActive(true);
        World.Step();
        Assert.Equal((true, "127.0.0.1"), (panel.Page.ActiveInTree, panel.Title.Text));
        // The title is found despite its capitals and attribute, trimmed of line breaks, and its
        // entity decoded.
        Await(() => panel.Title.Text == "Chợ & bài");

        panel.Show($"{peer.Url}/other");
        // A new address drops the old page's title at once and shows the host again.
        Assert.Equal("127.0.0.1", panel.Title.Text);
        Await(() => peer.Requests.Count == 2);
        panel.Show("file:///etc/passwd");
        Assert.False(panel.Page.ActiveSelf);
    }

    [Fact]
    public void A_page_is_read_in_the_players_language_and_named_while_it_says_nothing()
    {
        using var peer = new HttpPeer();
        peer.Then("""
            <html lang="vi"><title>Chợ</title><h1>Báo</h1><p>Xin chào</p><hr>
            <h1 lang="en">News</h1><p class="a">Two <i>games</i>,
            <b>one</b> market</p><script>alert(1)</script><ul><li>A &amp; B</li></ul></html>
            """);
        // The page holds both languages, so the English setting decides that only the part marked
        // "en" is shown.
        LocalizationManager.I!.CurrentLanguage = Language.English_Us;
        LocalizationManager.I.ApplyChanged(true);
        var panel = Templates.Instantiate("UIWebViewPanel").Get<UIWebViewPanel>()!;
        panel.Show($"{peer.Url}/news");
        // The card stands in until the page has been read, then the sheet replaces it.
        Assert.Equal((true, false), (panel.Card.ActiveInTree, panel.Sheet.ActiveInTree));
        Await(() => panel.Sheet.ActiveInTree);
        Assert.False(panel.Card.ActiveSelf);
        // The script, the rule and the Vietnamese part are gone, the line break within the
        // paragraph has become a space, and of the inline tags only bold survives.
        Assert.Equal("<size=170%><b><color=#D02C43>News</color></b></size>\n\nTwo games, <b>one</b> market\n\n•  A & B", panel.Words.Text);
    }

    [Fact]
    public void The_news_are_laid_out_as_a_paper()
    {
        var panel = Templates.Instantiate("NewsPanel").Get<UIWebViewPanel>()!;
        const string page = """<h1>Báo</h1><p><img src="market.svg" alt=""></p><h2>Tin</h2><p>Chữ</p><ul><li><img src="nothing.svg"><b>Quà.</b> Mỗi ngày</li></ul>""";
        // A page that is read again takes the old one's place.
        for (var i = 0; i < 2; i++) panel.Show(WebPage.Parse(page, "vi"));
        World.Step();
        var paper = panel.Paper!;
        Assert.Equal(("Báo", 3, 1), (paper.Masthead.Text, paper.Stories.Children.Count, paper.Shorts.Children.Count));
        var item = paper.Shorts.GetInChildren<NewsItem>(true)!;
        // The bold start of a list item becomes its title, without the full stop, and the rest its
        // details.
        Assert.Equal(("Quà", "Mỗi ngày"), (item.Title.Text, item.Details.Text));
    }

    [Fact]
    public void A_link_opens_web_pages_only()
    {
        Templates.Add("TestLink", "test", """<Button with="UIWebButton" url="file:///etc/passwd"/>""");
        var warnings = new List<string>();
        void Note(LogEntry entry) => warnings.Add(entry.Text);
        var link = Templates.Instantiate("TestLink");
        World.Step();
        // Listens only during the click. Note takes log entries of each kind, so Assert.Single
        // also demands that the click logs nothing else.
        Log.Written += Note;
        link.Get<Button>()!.Click();
        Log.Written -= Note;
        Assert.Contains("is no web address", Assert.Single(warnings));
        Templates.Remove("TestLink");
    }
}
