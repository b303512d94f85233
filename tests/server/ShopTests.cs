/*
 * Buys from a test server and checks what is charged, what arrives and what is refused. A purchase
 * takes two requests: one opens a transaction, and a second one with its id and, for money, a
 * receipt settles it. The tests compare wallet, mail or status before and after, so the order of
 * the requests matters. `Ask` is for answers that should succeed, `Refused` gives back the code of
 * the answer. `server.Tests` reaches past the protocol to hand out items and move the clock.
 */
namespace Tolvix.Tests;

public sealed class ShopTests
{
    /// <summary>
    /// Product ids of the shop, not item ids. The amounts expected below depend on its table:
    /// Gold100K costs 10 vora and brings 100,000 gold.
    /// </summary>
    const int Gold100K = 11, EggPack = 23, Vora3000 = 6, StarterPack = 21, Fox = 9007;

    /// <summary>
    /// Covers purchases paid from the wallet: repeated confirmation, foreign transactions, a basket
    /// that can't be paid in full, and a product sold once.
    /// </summary>
    [Fact]
    public async Task A_purchase_is_paid_once_at_the_price_of_the_table()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var before = (await guest.Ask(new MeWalletRequest())).wallet!;
        // Opening a transaction only reserves an id, with the status "initial". Settling it below
        // is what moves gold and vora.
        var purchase = await guest.Ask(new CreateTransactionInternal { productId = Gold100K });
        Assert.Equal("initial", purchase.status);
        var confirm = new ValidateReceiptInternal { id = purchase.id, vendor = "internal", payload = "eA==" };
        // Three confirmations of one id race each other. Each is told "done", yet the wallet shows
        // 10 vora less and not 30, so a repeated confirmation must answer like the first without
        // paying again.
        foreach (var answer in await Task.WhenAll(guest.Ask(confirm), guest.Ask(confirm), guest.Ask(confirm))) Assert.Equal("done", answer.status);
        var after = (await guest.Ask(new MeWalletRequest())).wallet!;
        Assert.Equal((before.gold + 100_000, before.vora - 10), (after.gold, after.vora));

        var energy = (await guest.Ask(new StaminaV1Request { stamina_type = StaminaType.SatPhat })).value;
        await guest.Ask(new PurchaseInternalItemRequest { itemId = ItemIds.Stamina2, quantity = 3 });
        Assert.Equal(energy + 3, (await guest.Ask(new StaminaV1Request { stamina_type = StaminaType.SatPhat })).value);
        // Read anew, because the stamina has been bought since the last reading and the refused
        // basket below is measured against this one.
        after = (await guest.Ask(new MeWalletRequest())).wallet!;

        // A transaction is found only by the guest who opened it; to another its id doesn't exist.
        // Likewise a product sold for money isn't found among those paid from the wallet.
        Assert.Equal(ApiCode.SHOP_TransactionNotFound, await (await server.Guest()).Refused(new TransactionStatus { id = purchase.id }));
        Assert.Equal(ApiCode.SHOP_NotFound, await guest.Refused(new CreateTransactionInternal { productId = Vora3000 }));

        // The second of the two can't be paid, so neither is bought.
        Assert.Equal(ApiCode.SHOP_InsufficientVora, await guest.Refused(new PurchaseInternalProducts { productIds = [Gold100K, Fox] }));
        // Had Gold100K been charged before the Fox failed, 10 vora would be missing here.
        Assert.Equal(after.vora, (await guest.Ask(new MeWalletRequest())).wallet!.vora);
        server.Tests.Give(guest.Id, ItemIds.Vora, 1000);
        await guest.Ask(new PurchaseInternalProducts { productIds = [Gold100K, Fox] });
        // The limit of one Fox already applies when a transaction is opened, not only when it is
        // settled.
        Assert.Equal(ApiCode.SHOP_ProductLimited, await guest.Refused(new CreateTransactionInternal { productId = Fox }));
    }

    [Fact]
    public async Task Money_at_the_store_brings_goods_by_mail_and_a_vip_card()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var socket = await guest.Connect();
        var pack = await guest.Ask(new CreateTransaction { productId = StarterPack });
        await guest.Ask(new ValidateReceipt { id = pack.id, vendor = "google", payload = "cmVjZWlwdDE=" });
        Assert.Contains((await guest.Ask(new MailsGetRequest { limit = 10 })).items!, mail => mail.source == "shop" && mail.items!.Length == 3);
        // After delivery the pack can't even be opened for purchase again, so the case of several
        // open transactions needs a second guest.
        Assert.Equal(ApiCode.SHOP_ProductLimited, await guest.Refused(new CreateTransaction { productId = StarterPack }));

        // Opened often while it could still be bought, it is delivered once all the same.
        var keen = await server.Guest();
        // The five are opened before any is settled, so the limit at opening stops none of them
        // and settling has to check it again.
        var opened = await Task.WhenAll(Enumerable.Range(0, 5).Select(_ => keen.Ask(new CreateTransaction { productId = StarterPack })));
        // Each payload is a different single byte, so none fails as a used receipt. `Send` hands
        // back refusals as well, which lets the loop go on after the first delivery.
        for (var i = 0; i < opened.Length; i++) await keen.Send(new ValidateReceipt { id = opened[i].id, payload = Convert.ToBase64String([(byte)i]) });
        Assert.Single((await keen.Ask(new MailsGetRequest { limit = 10 })).items!, mail => mail.source == "shop");

        var vora = await guest.Ask(new CreateTransaction { productId = Vora3000 });
        // This payload has paid for the pack and can't pay for another transaction. The
        // transaction stays open, though, and the next line settles it with a new payload.
        Assert.Equal(ApiCode.SHOP_InvalidPayloadUsed, await guest.Refused(new ValidateReceipt { id = vora.id, payload = "cmVjZWlwdDE=" }));
        await guest.Ask(new ValidateReceipt { id = vora.id, payload = "cmVjZWlwdDI=" });
        // Of the pack's letter it was told, too.
        Assert.Equal("red_dot", (string)(await socket.Next("notification"))["type"]!);
        // Notifications are read in the order they came: first the red dot, then the VIP news.
        // Swapping the two reads would break the test.
        Assert.Equal("user.vip", (string)(await socket.Next("notification"))["type"]!);

        var vip = await guest.Ask(new VIPRequest());
        Assert.Equal(3, vip.configVipId);
        // The ids are gathered before claiming, since afterwards the rewards no longer count as
        // claimable and the second claim needs the same ids.
        var gifts = vip.rewards!.Where(reward => reward.status == "claimable").Select(reward => reward.id!).ToArray();
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await guest.Ask(new VIPClaim { ids = gifts });
        var richer = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        Assert.True(richer > gold);
        // Claiming again is no error: the rewards are reported as claimed, and the gold stays
        // where it was.
        Assert.All((await guest.Ask(new VIPClaim { ids = gifts })).rewards!, reward => Assert.Equal("claimed", reward.status));
        Assert.Equal(richer, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        // Whoever is a VIP finds more in the bag.
        await guest.Ask(new ValidateReceiptInternal { id = (await guest.Ask(new CreateTransactionInternal { productId = Gold100K })).id });
        // The usual 100,000 gold plus 15,000 for the VIP.
        Assert.Equal(richer + 115_000, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        // After 31 days the card has run out, so rewards left over can't be claimed any more.
        server.Tests.MoveClock(TimeSpan.FromDays(31));
        Assert.All((await guest.Ask(new VIPRequest())).rewards!, reward => Assert.NotEqual("claimable", reward.status));
        // What was paid for waits until it is taken.
        Assert.Contains((await guest.Ask(new MailsGetRequest { limit = 10 })).items!, mail => mail.source == "shop");
    }

    [Fact]
    public async Task A_receipt_pays_for_its_product_only_and_vips_have_a_shop_and_clothes_of_their_own()
    {
        const int Crown = 1010080;
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        // Builds a receipt that names a product and an order, in Base64. With it the tests can
        // vary one of the two and keep the other.
        static string Receipt(string sku, int number) => Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes($$"""{"productId":"{{sku}}","orderId":{{number}}}"""));

        var offers = await guest.Ask(new ShopVipConfigRequest());
        // Offers are listed for guests without a VIP card too, but buying one answers as if it
        // didn't exist.
        var crown = offers.Single(offer => offer.metadata!.items![0].item_id == Crown);
        Assert.Equal(ApiCode.SHOP_NotFound, await guest.Refused(new ShopVipBuyRequest { id = crown.id }));
        // The crown is handed over directly, so that the missing VIP card is the only reason left
        // to refuse the outfit.
        server.Tests.Give(guest.Id, Crown, 1);
        int[] royal = [.. DefaultSkins.GetDefaultSet(), Crown];
        Assert.Equal("SKIN_NOT_EQUIPED_BY_MISSING_VIP", await guest.Refused(new EquipSkinRequest { itemsId = royal }));

        var vora = await guest.Ask(new CreateTransaction { productId = Vora3000 });
        // The receipt names another product than the transaction, so it is refused and the
        // transaction stays open.
        Assert.Equal(ApiCode.SHOP_InvalidPayload, await guest.Refused(new ValidateReceipt { id = vora.id, payload = Receipt("vora.50", 1) }));
        // The same receipt may arrive twice and is answered "done" both times, but a different
        // order number for the settled transaction is refused.
        foreach (var _ in (int[])[1, 2]) Assert.Equal("done", (await guest.Ask(new ValidateReceipt { id = vora.id, payload = Receipt("vora.3000", 2) })).status);
        Assert.Equal(ApiCode.SHOP_InvalidPayload, await guest.Refused(new ValidateReceipt { id = vora.id, payload = Receipt("vora.3000", 3) }));

        Assert.True((await guest.Ask(new EquipSkinRequest { itemsId = royal })).success);
        var before = (await guest.Ask(new MeWalletRequest())).wallet!.vora;
        var wings = offers.Single(offer => offer.metadata!.items![0].item_id == 1100031);
        await guest.Ask(new ShopVipBuyRequest { id = wings.id });
        Assert.Equal(ApiCode.SHOP_ProductLimited, await guest.Refused(new ShopVipBuyRequest { id = wings.id }));
        // The price is gone once, so the refused second purchase cost nothing.
        Assert.Equal(before - wings.metadata!.price!.vora, (await guest.Ask(new MeWalletRequest())).wallet!.vora);
        // What was put on as a VIP may stay on.
        server.Tests.MoveClock(TimeSpan.FromDays(31));
        Assert.True((await guest.Ask(new EquipSkinRequest { itemsId = royal })).success);
    }

    [Fact]
    public async Task Eggs_break_once_each_for_a_hammer_each()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        server.Tests.Give(guest.Id, ItemIds.Hammer, 4);
        var basket = (await guest.Ask(new EggBasketRollRequest())).updated!;
        // Key 12 counts hammers, as its fall from 5 to 3 for two broken eggs shows. Key 13 is at 0
        // after the roll, and the next roll is refused until an egg is given.
        Assert.Equal((0, 5), (basket.wallet!["13"], basket.wallet["12"]));
        Assert.Equal(ApiCode.UserInventoryQuantityInsufficient, await guest.Refused(new EggBasketRollRequest()));
        // A basket has the places 0 to 4. Refused are one past the end, a negative one, the same
        // place twice and an empty list. None of these costs a hammer, or fewer than 3 would be
        // left below.
        foreach (var nonsense in (int[][])[[5], [-1], [0, 0], []])
            Assert.Equal(ApiCode.ClientError, await guest.Refused(new EggBasketBreakRequest { indexes = nonsense, hammerId = ItemIds.Hammer }));

        basket = await guest.Ask(new EggBasketBreakRequest { indexes = [1, 3], hammerId = ItemIds.Hammer });
        Assert.Equal(["active", "claimed", "active", "claimed", "active"], basket.eggs!.Select(egg => egg.status!));
        Assert.Equal(3, basket.wallet!["12"]);
        Assert.Equal("GACHA_ALL_EGGS_ALREADY_OPENED", await guest.Refused(new EggBasketBreakRequest { indexes = [1], hammerId = ItemIds.Hammer }));
        Assert.Equal(2, (await guest.Ask(new GetGachaHistory())).Length);

        server.Tests.Give(guest.Id, ItemIds.Egg, 1);
        // Only broken eggs show what was in them; the closed ones come with an empty list.
        Assert.Equal([0, 1, 0, 1, 0], basket.eggs!.Select(egg => egg.items!.Length));
        // A new roll is allowed while three eggs are still closed. It reveals the contents of the
        // old basket, but the missed eggs don't enter the history, which stays at two.
        var missed = (await guest.Ask(new EggBasketRollRequest())).previous!.eggs!;
        Assert.All(missed, egg => Assert.Single(egg.items!));
        Assert.Equal(2, (await guest.Ask(new GetGachaHistory())).Length);
    }

    [Fact]
    public async Task A_special_price_ends_with_its_offer_also_for_who_has_begun_to_buy()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        server.Tests.Give(guest.Id, ItemIds.Gold, 10_000_000);
        server.Tests.Give(guest.Id, ItemIds.Vora, 10_000_000);
        // Only offers below their former price are of interest. The test needs at least two: one
        // to settle in time and one to leave open. The gold and vora given above rule out a
        // refusal for lack of money.
        var offers = (await guest.Ask(new PersonalShopRequest())).products!.Where(static offer => offer.totalPrice < offer.lastTotalPrice).ToArray();
        var begun = new List<string>();
        foreach (var offer in offers) begun.Add((await guest.Ask(new CreateTransactionInternal { productId = int.Parse(offer.id!), location = ShopLocation.Personal })).id!);
        await guest.Ask(new ValidateReceiptInternal { id = begun[0] });
        server.Tests.MoveClock(TimeSpan.FromDays(1));
        // One outdated offer is enough, as the offers needn't end on the same day.
        Assert.Contains(ApiCode.SHOP_ConfigOutdate, await Task.WhenAll(begun[1..].Select(id => guest.Refused(new ValidateReceiptInternal { id = id }))));
    }
}
