/*
 * Spends money in the shop against a server that runs as a process of its own, so that a test can
 * kill it in the middle of a purchase. Process.Start therefore comes before Launch. Purchases are
 * made by pressing the buttons of the screen, and balances, inventory and the clothes on the
 * character are compared with the figures from before. The helpers at the end find shop cells by
 * item and buttons by what they sell.
 */
namespace Tolvix.Tests;

/// <summary>A player with money to spend, in the whole program.</summary>
public sealed class ShopVisitTests : ServerProcessTest
{
    const int Vora1450 = 5, FireworkFrame = 11005, VioletDress = 1060003, Fox = 9007, RedTee = 1040000;

    [Fact]
    public void Money_buys_a_frame_clothes_to_wear_at_a_table_and_the_vip_card_that_opens_its_own_shop()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        var vora = (long)AccountData.I.Vora;
        Do("@[Button] Vip");
        Do("ShopTab");
        ChooseFox();
        Live(() => Sees("Ok"));
        // Without the VIP card the shop only explains itself with Ok. Once the card's level is
        // reached, the same press offers Yes further down.
        Assert.False(Sees("Yes"));
        Do("Ok");
        Do("MoneyTab");
        Buy<PaymentButton>(button => button.ProductId == Vora1450);
        Do("@[Button] Pay");
        Live(() => AccountData.I.Vora == vora + 1450);
        // The flying coins and the waiting screen must be gone before the next press.
        Live(static () => !VFXCollectAnyItems.I!.IsPlaying && !UIManager.I!.IsUIWaitingActive());

        Do("FramesTab");
        Choose<UICellAvatarFrameItemData>(cell => cell.config.Id == FireworkFrame);
        // The first press opens the confirmation, the second one, on the confirmation itself,
        // buys.
        Do("@[Button] Price");
        Do("@[Button] Price");
        Do("PositiveCustom");
        Live(() => AccountData.I.Me!.metadata.avatarFrame == $"{FireworkFrame}");

        Do("ClothesTab");
        ChooseDress();
        Do("@[Button] Price");
        Do("@[Button] Price");
        Do("@[Button] Accept");
        Live(() => InventoryData.I.GetUserEquipedSkins(false).Contains(VioletDress));
        // The frame costs 60 and the dress 85, so of the 1,450 bought 1,305 remain on top of the
        // old balance.
        Assert.Equal(vora + 1450 - 60 - 85, (long)AccountData.I.Vora);
        Do("@[Button] Close");
        Live(static () => UIManager.I!.GetTopController() is SVIPController);
        Do("@[Button] Close");
        Live(() => Worn().Contains(VioletDress));

        ChangeInto(RedTee);
        // Both halves matter: the new piece has to replace the other one and not be worn together
        // with it.
        Live(() => Worn().Contains(RedTee) && !Worn().Contains(VioletDress));
        ChangeInto(VioletDress);
        Live(() => Worn().Contains(VioletDress) && !Worn().Contains(RedTee));
        // Kept for the end of the test, where the character at the table must wear the same.
        var outfit = Worn();

        Do("@[Button] Vip");
        Do("BenefitTab");
        Live(() => Sees("@[Text] LevelTitle") && Read("@[Text] LevelTitle") == "What VIP 2 brings");
        var gold = (long)AccountData.I.Gold;
        Do("@[Button] ClaimUp");
        Live(() => AccountData.I.Gold == gold + 200_000 && !VFXCollectAnyItems.I!.IsPlaying);
        // Those of VIP 1 wait a page before.
        Assert.True(Sees("GiftsBack") && !Sees("GiftsNext"));
        Do("ShopTab");
        ChooseFox();
        Do("Yes");
        Live(() => InventoryData.I.TryGetFirstItemWithId(Fox, out _));
        Live(static () => !VFXCollectAnyItems.I!.IsPlaying);
        Do("@[Button] Close");

        Do("@[Button] QuickPlay");
        // Both sets are sorted, because only the pieces count and not their order.
        Live(() => TLMN2GameSceneComponents.I?.MyPlayerView.ViewHolder is { Host.ActiveInTree: true, View: { } character } && character.GetCurrentSet().Order().SequenceEqual(outfit.Order()));
    }

    [Fact]
    public void Two_eggs_cost_twice_as_much_as_one()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        var (vora, eggs) = ((long)AccountData.I.Vora, Eggs());
        Do("@[Button] Shop");
        Do("EggsTab");
        Buy<PaymentButtonItem>(static button => button.Uuid == $"{ItemIds.Egg}");
        // Raises the quantity from one to two before the single payment.
        Do("@[Button] Inc");
        Do("@[Button] Price");
        Live(() => Eggs() == eggs + 2);
        Assert.Equal(vora - 2 * GlobalApp.Resolve<IConfigAll>().ConfigItem.GetConfigItemById(ItemIds.Egg)!.CurrencyAmount, (long)AccountData.I.Vora);

        static int Eggs() => InventoryData.I.TryGetFirstItemWithId(ItemIds.Egg, out var owned) ? owned.itemQuantity : 0;
    }

    [Fact]
    public void A_server_that_dies_in_the_middle_costs_nothing_and_what_was_paid_arrives_once()
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        var vora = (long)AccountData.I.Vora;
        Do("@[Button] Shop");
        Do("MoneyTab");
        Buy<PaymentButton>(button => button.ProductId == Vora1450);
        Live(() => Sees("@[Button] Pay"));
        // The server dies after the payment screen has appeared and before the payment is
        // confirmed, so the purchase is made with nobody there to credit it.
        Process.Kill();
        Click("@[Button] Pay");
        EndProgram();

        Process.Start();
        Launch();
        ReturnToLobby();
        // The balance from before the crash is the measure: the new program has to deliver the
        // open purchase by itself.
        Live(() => AccountData.I.Vora == vora + 1450);
        Live(static () => !VFXCollectAnyItems.I!.IsPlaying);
        Do("@[Button] Setting");
        Do("@[Button] RestorePurchase");
        // Nothing is left to restore, so the unchanged balance checked below shows that the
        // purchase was credited only once.
        Live(() => Sees("Box") && UIToast.I!.Text.Text == "There are no open purchases.");
        Rest();
        Assert.Equal(vora + 1450, (long)AccountData.I.Vora);
        Click("@[Button] Close");

        Do("@[Button] Shop");
        ChooseDress();
        Do("@[Button] Price");
        Live(() => UIManager.I!.GetTopController() is ConfirmPurchasedItemController);
        Click("@[Button] Price");
        Process.Kill();
        Process.Start();
        // The loss has to be noticed first. Without this wait the next condition could hold before
        // reconnecting has begun.
        Live(() => Reconnector.I!.IsReconnecting);
        Live(() => !Reconnector.I!.IsReconnecting && !UIManager.I!.IsUIWaitingActive());
        // The kill may fall before or after the server has booked the sale, so both outcomes are
        // allowed: the dress for 85, or no dress and nothing paid.
        Assert.Equal(InventoryData.I.TryGetInventorySkin(VioletDress, out _) ? 85 : 0, vora + 1450 - (long)AccountData.I.Vora);
    }

    /// <summary>
    /// Empty while the lobby's character is hidden or not yet built, so a wait for a piece also
    /// waits for the character.
    /// </summary>
    static int[] Worn() => LobbyController.I?.Get<LobbyCharacterAutoAnim>()?.Placeholder is { Host.ActiveInTree: true, View: { } character } ? character.GetCurrentSet() : [];

    void ChangeInto(int piece)
    {
        Do("@[Button] Wardrobe");
        Choose<UICellInventoryItemData>(cell => cell.config.Id == piece);
        Do("Save");
    }

    void ChooseFox()
    {
        Choose<UICellShopVIPData>(static cell => cell.config.VisualItemId == Fox);
        Do("@[Button] Buy");
    }

    void ChooseDress()
    {
        // The clothes shelf has to be opened first, as the dress is looked for among its cells.
        Press(() => World.Roots.SelectMany(static root => root.GetAllInChildren<ToggleSkinCategory>()).FirstOrDefault(static shelf => shelf.Filter == ShopSkinPanel.Filter.Clothes)?.Host);
        Choose<UICellShopSkinItemData>(static cell => cell.Id == VioletDress);
    }

    /// <summary>
    /// Goes by the component and what it sells, since several buttons can share a name. The search
    /// gives null as long as there is no match.
    /// </summary>
    void Buy<T>(Func<T, bool> isIt) where T : Component =>
        Press(() => World.Roots.SelectMany(static root => root.GetAllInChildren<T>()).FirstOrDefault(isIt)?.Host);
}
