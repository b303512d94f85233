/*
 * Puts the shop's screens, questions and banners on a gallery stage, one for each named state.
 * Every entry signs in to the sample server first, then picks by the state's name what to open.
 * The tabs also need their answers served before the shop is shown, because panels may ask for
 * them as soon as they open.
 */
namespace Tolvix.Game;

static class ShopEntries
{
    /// <summary>
    /// Lies ahead of the game's clock, so ShopPersonalPanel takes the offers as current: it counts
    /// down and lets them be bought.
    /// </summary>
    static long NextDay => GlobalApp.Resolve<ITime>().Timestamp + 20_000_000;

    /// <summary>Each tab; the personal one also without offers, and without a server.</summary>
    [GalleryEntry("shop", "clothes", "clothes-chosen", "frames", ShopController.TabMoney, $"{ShopController.TabMoney}-vip", ShopController.TabSale, ShopController.TabEggs, "personal", "personal-empty", "personal-offline")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // The empty list and the error lead to different texts in ShopPersonalPanel: the first
        // says there are no items, the second that fetching failed.
        SampleServer.Serve("api/me/shop", state switch
        {
            "personal-empty" => new PersonalShop { expireTime = NextDay, products = [] },
            "personal-offline" => new NetResponse(ApiCode.ServerError, "", null, 0),
            _ => new PersonalShop { expireTime = NextDay, products = [.. ((int[])[1060003, 1110030, 1010080, 1070050, 1040050, 1010051]).Select(Offer)] },
        });
        if (state.EndsWith("-vip", StringComparison.Ordinal))
        {
            SampleServer.Serve("api/user-vip", new VIPResponse { configVipId = 3, expireTime = long.MaxValue });
            VIPData.I.Load(true);
        }
        // The starter pack is bought once.
        SampleServer.Serve("api/me/transactions", (ShopTransaction[])[new() { productId = 21, status = "done", updateTime = "2026-12-01T08:00:00.000Z" }]);
        // The part before the dash is the tab, so "personal-offline" opens "personal" and
        // "clothes-chosen" opens "clothes".
        SampleApp.Show<ShopController>(stage, state.Split('-')[0]);
        if (state != "clothes-chosen") return;
        var clothes = ShopSkinPanel.I!.CollectionItems;
        // The cells are read inside the callback, not before the wait, so the selection works on
        // what the panel holds by then.
        GlobalCoroutine.I.WaitFor(0.3f, () =>
        {
            foreach (var cell in clothes.GetData().Where(static cell => ((UICellShopSkinItemData)cell).Id is 1060003 or 1010051 or 1110030)) clothes.SelectCell(cell, true);
        });
    }

    [GalleryEntry("shop-questions", "price", "items", "many", "quantity", "store")]
    static void Ask(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        var price = new ItemPrice { gold = 120_000, vora = 85 };
        // The list has seven ids, so "many" shows them all, while the other states get the first
        // two.
        IItem[] items = [.. ((int[])[1060001, 1110030, 1070050, 1010051, 1100030, 1080030, 11006]).Take(state == "many" ? 7 : 2).Select(static id => new ApiItem { id = id, quantity = 1 })];
        switch (state)
        {
            case "price": SampleApp.Show<ConfirmPriceController>(stage, new ConfirmPriceController.Modal(null, price, "", "POPUP_BUY_ANY_ITEM")); break;
            case "quantity":
                // Comes before the lookup, which reads from ShopItemData; an id that isn't found
                // there opens the question with null.
                ShopItemData.I.Load();
                SampleApp.Show<ConfirmPurchasedItemWithQuantityController>(stage, ShopItemData.I.TryGetConfig("14010", out var hammer) ? hammer : null);
                break;
            case "store":
                SampleApp.OpenUI(stage);
                new StoreDialogs().AskToPay("pack.market");
                break;
            default: SampleApp.Show<ConfirmPurchasedItemController>(stage, new ConfirmPurchasedItemControllerData(new(items, price), "POPUP_BUY_ITEM")); break;
        }
    }

    [GalleryEntry("shop-banners", "BannerStarterPack", "BannerMarketPack", "vip", "eggs", "pack")]
    static void Advertise(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        switch (state)
        {
            case "pack":
                SampleApp.OpenUI(stage);
                var packs = Templates.Instantiate(nameof(GachaPackController), stage).Get<GachaPackController>()!;
                GlobalCoroutine.I.StartCoroutine(packs.Play(packs.GachaPacks[0], static _ => { }));
                break;
            // These two are keys of ShopNewsController. The names left for the default are passed
            // to ShopBannerController, which falls back to its first banner for a key it lacks.
            case "vip" or "eggs": SampleApp.Show<ShopNewsController>(stage, state); break;
            default: SampleApp.Show<ShopBannerController>(stage, state); break;
        }
    }

    /// <summary>
    /// Makes a quarter off: a skin at 1000 is offered for 750, with 1000 as its old price. A skin
    /// missing from the config costs 0 in both.
    /// </summary>
    static PersonalShopProduct Offer(int id)
    {
        var price = GlobalApp.Resolve<IConfigAll>().ConfigSkin.Map.TryGet(id, out var skin) ? skin.PriceAmount : 0;
        return new() { id = $"{id}", totalPrice = price * 3 / 4, lastTotalPrice = price };
    }
}
