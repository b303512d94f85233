namespace Tolvix.Game;

/// <summary>A word at the corner of an offer, such as "Hot".</summary>
public sealed class ShopTagView : UIResolver
{
    [UIOutlet("Label")] Label label = null!;

    public void Show(ShopTag tag)
    {
        Host.SetActive(tag != ShopTag.None);
        if (tag != ShopTag.None) label.Text = LocalizationManager.I!.Get($"SHOP_TAG_{tag}");
    }
}
