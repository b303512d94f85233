namespace Tolvix.Game;

/// <summary>Advertises one of several things; its data says which. Their contents are loaded when they are needed.</summary>
public class ShopBannerController : UIController
{
    readonly OrderedDictionary<string, ResourcePlaceholder> banners = [];

    [UIOutlet("Banners")] public SceneObject AutoLoadContainer { get; set; } = null!;

    [UIOutlet("Banner")] public ResourcePlaceholder Template { get; set; } = null!;

    /// <summary>Names of banners, which are those of their templates.</summary>
    public List<string> AutoLoadBanners { get; set; } = [];

    protected IEnumerable<ResourcePlaceholder> Banners => banners.Values;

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

/// <summary>
/// The same under another name, so that a banner can open by itself. Whoever is new here is left in peace, and so is who can't buy what it
/// offers.
/// </summary>
public sealed class ShopBannerAutoPopupController : ShopBannerController
{
    public override async Task<bool> IsDirtyForAutoPopup()
    {
        if (LevelData.I.GetCurrentLevel <= 1) return false;
        await BoughtProducts.Load();
        // Where memory is short, they are not there yet.
        foreach (var banner in Banners.ToArray()) await banner.Load();
        return this.Exists() && Banners.Any(static banner => banner.LoadedObject?.GetInChildren<PaymentButton>(true) is { } offer && BoughtProducts.IsOffered(offer.ProductId));
    }
}
