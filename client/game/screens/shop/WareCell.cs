/*
 * Gives shop cells their shared look: a subclass calls the Show methods from its refresh, and they
 * fill whichever optional views the layout has, with ownership kept as the state of the cell
 * itself.
 */
namespace Tolvix.Game;

/// <summary>Something on a shelf: what it costs, or that the player has it already.</summary>
public abstract class WareCell : UICell
{
    const string STATE_VORA = "@[State] Vora";
    const string STATE_GOLD = "@[State] Gold";
    const string STATE_BUY = "@[State] Buy";
    const string STATE_OWNED = "@[State] Owned";

    /// <summary>Shines in the colour of the rarity.</summary>
    [UIOutlet("Rarity", true)] public Image? ImgRarity { get; set; }

    [UIOutlet("@[Text] Price", true)] public Label? TextPrice { get; set; }

    [UIOutlet("@Money", true)] public UIResolver? StateMoneyIcon { get; set; }

    protected void ShowPrice(PriceType currency, string price, bool isOwned)
    {
        TextPrice?.Text = price;
        // Whatever is neither None nor Gold gets the Vora icon, so a new currency needs an arm of
        // its own here.
        StateMoneyIcon?.State = currency switch { PriceType.None => "@[State] None", PriceType.Gold => STATE_GOLD, _ => STATE_VORA };
        State = isOwned ? STATE_OWNED : STATE_BUY;
    }

    protected void ShowItemRarity(int itemId)
    {
        // Without loaded visuals or a known item the colour stays as it was.
        if (VisualConst.I is { } visuals && GlobalApp.Resolve<IConfigAll>().ConfigItem.GetConfigItemById(itemId) is { } item) ImgRarity?.Color = visuals.GetRarityColor(item.Rarity);
    }

    protected void ShowSkinRarity(int skinId) => ImgRarity?.Color = GlobalApp.Resolve<IConfigAll>().ConfigSkin.GetSkinRarityColor(skinId);
}
