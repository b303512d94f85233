/*
 * Checks the rules for trying on, sorting and buying outfits, and for what only VIPs may use. Some
 * tests call the rules directly with small made-up data, others sign in to the sample server and
 * work the screens as a player would. Where server data is needed, the answer is served first,
 * then loaded, and only then is the object under test made or filled, since it reads what has been
 * loaded.
 */
namespace Tolvix.Tests;

/// <summary>What the player tries on, and in which order shops show it.</summary>
public sealed class OutfitTests : UITest
{
    const int Tee = 1040002, Skirt = 1050001, Dress = 1060001, Hat = 1010010, Bob = 1020050;

    [Theory]
    [InlineData("+1060001", "1060001")]
    [InlineData("+1060001 +1040002", "1040002 1050000")]
    [InlineData("+1060001 +1050001", "1040000 1050001")]
    [InlineData("+1060001 -1060001", "1040000 1050000")]
    [InlineData("+1010010", "1010010 1040000 1050000")]
    [InlineData("+1010010 -1010010", "1040000 1050000")]
    [InlineData("+1040002 -1040002", "1040000 1050000")]
    public void Pieces_make_way_for_each_other_and_nobody_is_left_undressed(string changes, string worn)
    {
        SampleServer.SignIn();
        // The player owns nothing, so the pieces below are tried on without being owned.
        SampleServer.Serve("api/me/inventories", Array.Empty<UserInventoryItem>());
        InventoryData.I.Load(true);
        var outfit = new OutfitChoice();
        outfit.Reload();
        foreach (var change in changes.Split(' '))
        {
            var piece = int.Parse(change[1..]);
            // A dress takes the places of top and bottom. Putting on top 1040002 afterwards
            // removes the dress, and the empty bottom gets the default 1050000.
            if (change[0] == '+') outfit.PutOn(piece);
            else outfit.TakeOff(piece);
        }
        var slots = (SkinType[])[SkinType.Hat, SkinType.Top, SkinType.Bottom, SkinType.Clothes];
        // Only these four slots are compared, because the set also holds pieces such as hair that
        // the rows leave out.
        Assert.Equal(worn, string.Join(' ', outfit.VisibleSet.Where(skin => Utils.ExtractSkinId(skin, out var slot, out _) && slots.Contains(slot))));
        Assert.True(GlobalApp.Resolve<IConfigAll>().ConfigSkin.IsSkinSetValid(outfit.VisibleSet, out _, out var error), error);
        outfit.Reset();
        Assert.Equal(DefaultSkins.GetDefaultSet().Order(), outfit.VisibleSet.Order());
    }

    [Theory]
    [InlineData(ShopSkinPanel.Sort.None, "v1 V3 v5 g2 G4")]
    [InlineData(ShopSkinPanel.Sort.PriceInc, "G4 V3 g2 v1 v5")]
    [InlineData(ShopSkinPanel.Sort.PriceDes, "v5 v1 g2 V3 G4")]
    public void Wares_are_in_the_order_that_the_player_wants(ShopSkinPanel.Sort mode, string order)
    {
        // Vora or gold, in capitals what the player has.
        var wares = "g2 v5 G4 V3 v1".Split(' ').ToDictionary(static name => new UICellShopSkinItemData
        {
            config = new() { CurrencyType = char.ToLowerInvariant(name[0]) == 'v' ? PriceType.Vora : PriceType.Gold, CurrencyAmount = name[1] - '0' },
            IsOwned = char.IsUpper(name[0]),
        });
        // Without a sort mode Vora comes before gold, each by rising amount, and owning plays no
        // part. PriceInc puts owned wares first, then gold before Vora, then the lower amount;
        // PriceDes is its exact reverse.
        Assert.Equal(order, string.Join(' ', wares.Keys.Order(new ShopSkinPanel.SkinPriceComparer(mode)).Select(ware => wares[ware])));
    }

    [Theory]
    [InlineData(21, "1 2 12 5", "all")]
    [InlineData(21, "1 2", "some")]
    [InlineData(21, "2", null)]
    [InlineData(22, "1 2 12", null)]
    [InlineData(21, "", null)]
    public void A_purchase_opens_the_largest_pack_that_it_contains(int product, string items, string? pack)
    {
        var packs = new SceneObject("Packs").Add<GachaPackController>();
        // The smaller pack stands before the larger, so taking the first match would fail. The one
        // without items would fit every purchase, yet it must not be chosen even when nothing was
        // bought. An extra item such as 5 does not prevent a match.
        packs.GachaPacks = [new() { uuid = "some", ProductId = 21, Items = [1, 2] }, new() { uuid = "none", ProductId = 21 }, new() { uuid = "all", ProductId = 21, Items = [1, 2, 12] }];
        packs.TryGetPackInfo(product, [.. items.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)], out var info);
        Assert.Equal(pack, info?.uuid);
    }

    [Theory]
    [InlineData(2, 1, true)]
    [InlineData(3, -1, true)]
    [InlineData(3, 1, false)]
    public void A_control_is_closed_to_who_has_not_the_vip_for_it(int level, int lasts, bool isClosed)
    {
        SampleServer.SignIn();
        // The sign of lasts puts the end of the card after or before the present time. The control
        // needs level 3 and a card that is still valid; lacking either closes it.
        SampleServer.Serve("api/user-vip", new VIPResponse { configVipId = level, expireTime = TrustedTime.Instance.Timestamp + lasts * 1_000_000 });
        VIPData.I.Load(true);
        Templates.Instantiate("SampleVipLock", UI.Container);
        Play(0.1);
        Click(isClosed ? "Lock" : "Open");
        Play(0.1);
        // The toast is read only when its box is visible, so the open case does not need one.
        Assert.Equal(isClosed, Sees("Box") && UIToast.I!.Text.Text == "Cần thẻ VIP cấp 3 còn hạn.");
    }

    [Fact]
    public void A_question_is_answered_by_any_way_out_and_a_price_beyond_all_money_is_not_accepted()
    {
        SampleServer.SignIn();
        ShopItemData.I.Load();
        ShopItemData.I.TryGetConfig($"{ItemIds.HammerVIP}", out var hammer);
        var question = UI.Show<ConfirmPurchasedItemWithQuantityController>(UIMode.Overlay, hammer)!;
        // Asked for before Escape is pressed, so that closing the screen has a waiting answer to
        // complete.
        var answer = question.WaitForConfirmation();
        Play(0.1);
        Press(Microsoft.Xna.Framework.Input.Keys.Escape);
        Await(answer);
        Assert.False(answer.Result.Accepted);

        answer = UI.Show<ConfirmPurchasedItemWithQuantityController>(UIMode.Overlay, hammer)!.WaitForConfirmation();
        // The quantity starts at 1, so ten more and one less make 10. The calls on question below
        // reach this second showing too, because the same controller is used again.
        Click("@[Button] Inc10");
        Click("@[Button] Des");
        Assert.Equal("10", Read("@[Text] Quantity"));
        // The sum must stop at int.MaxValue. From there the later step of 2 - int.MaxValue leads
        // to exactly 2, whereas a sum that wrapped round would end at 12.
        question.IncQuantity(int.MaxValue);
        Click("@[Button] Price");
        Click("No");
        question.IncQuantity(2 - int.MaxValue);
        Click("@[Button] Price");
        Await(answer);
        // Two hammers at 12 Vora.
        Assert.Equal((true, 2, 24), (answer.Result.Accepted, answer.Result.Quantity, answer.Result.Cost!.GetVora()));
        // A product beyond the range of long must not turn negative, or a huge quantity would look
        // affordable.
        Assert.True(hammer!.Price.Mul(long.MaxValue).GetVora() > 0);
    }
}
