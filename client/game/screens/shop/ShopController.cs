namespace Tolvix.Game;

/// <summary>The shop. Each tab is a panel that renews itself when it is opened.</summary>
public sealed class ShopController : UIController
{
    public const string TabClothes = "clothes";

    /// <summary>Sells gold and Vora.</summary>
    public const string TabMoney = "concurrency";

    /// <summary>Sells packs and cards, for real money too.</summary>
    public const string TabSale = "sale";

    public const string TabEggs = "trung";

    /// <summary>The tabs by name.</summary>
    public ToggleStorage Toggles { get; set; } = [];

    /// <summary>A shop below other screens stays as it is.</summary>
    public static void OpenShopWithTab(string tabName)
    {
        if (UIManager.I?.GetTopController() is ShopController shop) shop.showTab(tabName);
        else UIManager.I?.Show<ShopController>(UIMode.FullScreen, tabName);
    }

    /// <summary>Does nothing for a name that no tab has.</summary>
    public void showTab(string tabName)
    {
        if (Toggles.TryGetValue(tabName, out var toggle)) toggle.IsOn = true;
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        BoughtProducts.Load().Forget();
        if (UIManager.I!.IsTutorialProcessing()) showTab(TabClothes);
        else if (DataContext is string tab) showTab(tab);
    }
}
