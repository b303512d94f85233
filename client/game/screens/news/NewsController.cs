namespace Tolvix.Game;

/// <summary>The service's news, a page of the web. It gives way to whatever else opens.</summary>
public sealed class NewsController : UIController
{
    [UIOutlet("News")] UIWebViewPanel news = null!;

    /// <summary>The page's address; without a host it belongs to the server that the game plays on.</summary>
    public string UrlPrd { get; set; } = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        news.Url = Utils.TryCreateUrl(UrlPrd, out _) ? UrlPrd : $"{GlobalApp.Resolve<INetworkApiConfig>().RootUrl.TrimEnd('/')}/{UrlPrd}";
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        UIManager.OnUIStackChanged += I_OnUIStackChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UIManager.OnUIStackChanged -= I_OnUIStackChanged;
    }

    void I_OnUIStackChanged(UIController? top)
    {
        if (!Host.ActiveInTree) return;
        if (top is NewsController) news.Show();
        else news.Hide();
    }
}
