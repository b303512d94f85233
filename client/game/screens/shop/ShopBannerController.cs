namespace Tolvix.Game;

/// <summary>Advertises one of several things; its data says which. Their contents are loaded when they are needed.</summary>
public class ShopBannerController : UIController
{
    readonly OrderedDictionary<string, ResourcePlaceholder> banners = [];

    [UIOutlet("Banners")] public SceneObject AutoLoadContainer { get; set; } = null!;

    [UIOutlet("Banner")] public ResourcePlaceholder Template { get; set; } = null!;

    /// <summary>Names of banners, which are those of their templates.</summary>
    public List<string> AutoLoadBanners { get; set; } = [];

    public override void OnUIManagerPreload()
    {
        base.OnUIManagerPreload();
        if (banners.Count == 0) foreach (var key in AutoLoadBanners) banners[key] = Make(key);
        foreach (var banner in banners.Values) banner.SmartPreload();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (banners.Count == 0) return;
        var shown = DataContext is string key && banners.ContainsKey(key) ? key : banners.GetAt(0).Key;
        foreach (var (name, banner) in banners) banner.Host.SetActive(name == shown);
    }

    ResourcePlaceholder Make(string key)
    {
        var banner = Template.Host.Clone(AutoLoadContainer, key).Get<ResourcePlaceholder>()!;
        (banner.HolderName, banner.ResourceId) = (key, key);
        banner.OnLoaded += content =>
        {
            if (content.GetInChildren<UIAnyPopupContainer>(true) is { } popup) popup.OnClickClose = HideThis;
        };
        return banner;
    }
}

/// <summary>The same under another name, so that banners can open by themselves. Whoever is new here is left in peace.</summary>
public sealed class ShopBannerAutoPopupController : ShopBannerController
{
    public override Task<bool> IsDirtyForAutoPopup() => Task.FromResult(LevelData.I.GetCurrentLevel > 1);
}
