/*
 * Fills one row of the gacha history from its data context: the local time, the reward in words,
 * its picture and, for a duplicate, the amount paid instead. Refresh writes it all and asks
 * Describe for the words, which depend on the kind of item id. With any other data context the row
 * keeps what it shows.
 */
namespace Tolvix.Game;

public sealed class UICellGachaHistory : UICell
{
    [UIOutlet("@[Text] Time")] Label textTime = null!;
    [UIOutlet("@[Text] Reward")] Label textReward = null!;
    [UIOutlet("@[Text] Duplicate")] Label textDuplicate = null!;
    [UIOutlet("Item")] UIItemId picture = null!;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellGachaHistoryData { Item: var item }) return;
        textTime.Text = $"{TimeConverter.TimestampToDateTime(item.time).ToLocalTime():hh:mm dd/MM/yyyy}";
        textReward.Text = Describe(item);
        textDuplicate.Text = item.altQuantity < 1 ? "" : Texts.Get("GACHA_DUPLICATE_CONVERT_TO_GOLD", Utils.FormatMoneyBKM(item.altQuantity));
        // From an altQuantity of 1 the amount is shown; at 0 or below the text is emptied and its
        // object switched off.
        textDuplicate.Host.SetActive(item.altQuantity > 0);
        picture.SetItem(item.id, item.quantity, false);
    }

    /// <summary>
    /// The arms are tried from the top. An id that none of them takes reads as its quantity and
    /// name, such as "x3" before the name.
    /// </summary>
    static string Describe(GachaHistoryItem item) => item.id switch
    {
        ItemIds.Gold => Texts.Get("GACHA_HISTORY_GOLD_REWARD", Utils.FormatMoneyBKM(item.quantity)),
        ItemIds.Vora => Texts.Get("GACHA_HISTORY_VORA_REWARD", Utils.FormatNumber(item.quantity)),
        var id when InventoryConst.IsSkin(id) => Texts.Get("GACHA_HISTORY_SKIN_REWARD", Texts.Get($"SKIN_{id}")),
        var id when InventoryConst.IsFrameRank(id) => Texts.Get("GACHA_HISTORY_FRAME_REWARD", Texts.Get($"ITEM_NAME_{id}")),
        var id => $"x{item.quantity} {Texts.Get($"ITEM_NAME_{id}")}",
    };
}
