namespace Tolvix.Tests;

public sealed class WebPagePanelTests : ClientTest
{
    [Fact]
    public void A_page_is_called_what_it_calls_itself_once_that_is_known()
    {
        using var peer = new HttpPeer();
        peer.Then("<html><head>\n<TITLE lang=vi>\n Chợ &amp; bài\n</TITLE>").Then("gone", 404);
        var panel = Templates.Instantiate("UIWebViewPanel", active: false).Get<UIWebViewPanel>()!;
        panel.Show($"{peer.Url}/news");
        World.Step();
        Assert.Empty(peer.Requests);
        panel.Host.SetActive(true);
        World.Step();
        Assert.Equal((true, "127.0.0.1"), (panel.Page.ActiveInTree, panel.Title.Text));
        Await(() => panel.Title.Text == "Chợ & bài");

        panel.Show($"{peer.Url}/other");
        Assert.Equal("127.0.0.1", panel.Title.Text);
        Await(() => peer.Requests.Count == 2);
        panel.Show("file:///etc/passwd");
        Assert.False(panel.Page.ActiveSelf);
    }

    [Fact]
    public void A_link_opens_web_pages_only()
    {
        Templates.Add("TestLink", "test", """<Button with="UIWebButton" url="file:///etc/passwd"/>""");
        var warnings = new List<string>();
        void Note(LogEntry entry) => warnings.Add(entry.Text);
        var link = Templates.Instantiate("TestLink");
        World.Step();
        Log.Written += Note;
        link.Get<Button>()!.Click();
        Log.Written -= Note;
        Assert.Contains("is no web address", Assert.Single(warnings));
        Templates.Remove("TestLink");
    }
}
