/*
 * Shows one banner of its template and hides the others, chosen by the key in DataContext each
 * time the screen is about to appear; any banner's close button hides the whole screen.
 */
namespace Tolvix.Game;

/// <summary>One of several announcements that stand in its template; its data says which.</summary>
public sealed class ShopNewsController : UIController
{
    public BannerStorage Banners { get; set; } = [];

    protected override void OnStarted()
    {
        base.OnStarted();
        foreach (var banner in Banners.Values) banner.CloseButton.Clicked += HideThis;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // A missing or unknown key falls back to the first banner.
        var shown = DataContext is string key && Banners.ContainsKey(key) ? key : Banners.Keys.FirstOrDefault();
        foreach (var (name, banner) in Banners) banner.Container.SetActive(name == shown);
    }

    public sealed class BannerStorage : SerializableDictionary<string, BannerInfo>;

    [Authored]
    public sealed class BannerInfo
    {
        public SceneObject Container = null!;
        public Button CloseButton = null!;
    }
}
