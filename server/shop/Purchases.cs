/*
 * Turns products into paid and delivered goods, with a row in the purchase table as the record.
 * Store purchases go from Begin to Confirm, those for gold or Vora from BeginInternal to
 * ConfirmInternal and Settle; Open writes the row as initial, and Finish delivers and marks it
 * done. BuyMany runs the internal path for a whole list, while BuyItem trades directly and leaves
 * no row. Rows are read back through Read and always filtered by the asking player.
 */
using System.Text;

namespace Tolvix.Server;

/// <summary>
/// Purchases begin with a transaction that costs nothing yet and are paid when it is confirmed, once. Who asks, the price
/// and the balance decide; the words that travel with a confirmation prove nothing.
/// </summary>
static class Purchases
{
    public const string Done = "done";
    const string Initial = "initial";
    const string Internal = "internal";

    /// <summary>Begun and never paid.</summary>
    const int MostOpen = 100;

    /// <summary>Opens a purchase that the platform's store takes the money for.</summary>
    public static ShopTransaction Begin(Work work, CreateTransaction request)
    {
        var product = Products.Find(work, request.productId);
        if (product.Category != ShopCategory.IAP) throw new Refusal(ApiCode.SHOP_NotFound, "This isn't sold for money.");
        Products.CheckLimit(work, product);
        // Several open ones could all be paid, and more would be bought than one may.
        var open = product.LimitType == LimitType.UnLimited ? null
            : work.Db.Value<string>($"select id from purchase where player = {work.User} and product = {product.Id} and status = {Initial} and vendor <> {Internal}");
        return open != null ? Find(work, open) : Open(work, product, "google", product.CurrencyAmount);
    }

    public static ShopTransaction Confirm(Work work, ValidateReceipt request)
    {
        var transaction = Find(work, request.id);
        // A transaction opened for gold or Vora can't be finished with a receipt.
        if (transaction.vendor == Internal) throw new Refusal(ApiCode.SHOP_TransactionNotFound);
        var text = Receipt(request.payload);
        var receipt = Tokens.Hash(text);
        // Whoever asks again learns whether this very receipt has been honoured.
        if (transaction.status == Done && work.Db.Value<string>($"select id from purchase where receipt = {receipt}") == transaction.id) return transaction;
        if (transaction.status == Done) throw new Refusal(ApiCode.SHOP_InvalidPayload, "That was paid with another receipt.");
        if (work.Db.Value<string>($"select id from purchase where receipt = {receipt}") != null)
            throw new Refusal(ApiCode.SHOP_InvalidPayloadUsed, "That receipt was used before.");
        // What is paid is delivered, even if it isn't on sale any more.
        var product = work.Tables.Products.GetValueOrDefault(transaction.productId) ?? throw new Refusal(ApiCode.SHOP_NotFound);
        if (ProductOf(text) is { } paid && paid != product.Sku) throw new Refusal(ApiCode.SHOP_InvalidPayload, "That receipt is for something else.");
        // Stored with the transaction so that the lookups above find it the next time this receipt
        // comes.
        work.Db.Run($"update purchase set receipt = {receipt} where id = {transaction.id}");
        // Runs before Finish, where Contents reads the player's VIP tier, so whatever changes
        // there already counts for this delivery.
        Vip.AddPurchase(work, product.CurrencyAmount);
        return Finish(work, transaction, product);
    }

    public static ShopTransaction BeginInternal(Work work, CreateTransactionInternal request)
    {
        var product = Products.Find(work, request.productId);
        if (product.Category != ShopCategory.Internal) throw new Refusal(ApiCode.SHOP_NotFound, "This is sold for money.");
        Products.CheckLimit(work, product);
        var price = request.location == ShopLocation.Personal ? PersonalShops.Price(work, product) : product.CurrencyAmount;
        // Only a check: nothing is taken or set aside until Settle.
        RequireMoney(work, product, price);
        return Open(work, product, Internal, price);
    }

    public static ShopTransaction ConfirmInternal(Work work, ValidateReceiptInternal request)
    {
        var transaction = Find(work, request.id);
        // A repeated confirmation returns the finished row and takes nothing more.
        if (transaction.status == Done) return transaction;
        if (transaction.vendor != Internal) throw new Refusal(ApiCode.SHOP_TransactionNotFound);
        return Settle(work, transaction);
    }

    /// <summary>All of it or nothing.</summary>
    public static PurchaseInternalProducts_Response BuyMany(Work work, PurchaseInternalProducts request)
    {
        // A null, empty or overlong list is refused before anything is bought.
        if (request.productIds is not { Length: > 0 and <= 50 } ids) throw Refusal.BadInput("Nothing to buy.");
        var bulk = Guid.NewGuid().ToString("N");
        foreach (var id in ids)
        {
            // Each product is paid before the next is begun, so limits and balance already include
            // the earlier ones; an id listed twice meets the limit like two separate purchases.
            var transaction = Settle(work, BeginInternal(work, new CreateTransactionInternal { productId = id }));
            work.Db.Run($"update purchase set bulk = {bulk} where id = {transaction.id}");
        }
        return Bulk(work, bulk);
    }

    public static PurchaseInternalProducts_Response BulkStatus(Work work, PurchaseInternalProducts_GetStatus request) => Bulk(work, request.id);

    public static ShopTransaction Status(Work work, TransactionStatus request) => Find(work, request.id);

    public static ShopTransaction[] History(Work work, TransactionHistory request) =>
        [.. Read(work, $"""
            select id, player, product, currency, price, items, status, vendor, created, updated from purchase where player = {work.User}
            order by created desc limit {Math.Clamp(request.limit, 0, 100)} offset {Math.Max(0, request.offset)}
            """)];

    /// <summary>Buys an item at the price that the item table gives it.</summary>
    public static UserWallet BuyItem(Work work, PurchaseInternalItemRequest request)
    {
        var item = work.Tables.Get<ConfigItem>().GetConfigItemById(request.itemId);
        // Only Vora and Gold may pass, because Currency turns everything that isn't Vora into
        // gold. An unknown item fails the pattern too.
        if (item is not { CurrencyAmount: >= 1, CurrencyType: PriceType.Vora or PriceType.Gold })
            throw new Refusal(ApiCode.SHOP_NotFound, "This item isn't on sale.");
        if (request.quantity is < 1 or > 10_000) throw new Refusal("SHOP_ITEM_QUANTITY_INVALID", "How many?");
        Items.Take(work, work.User, Currency(item.CurrencyType), item.CurrencyAmount * request.quantity);
        Items.Give(work, work.User, item.Id, request.quantity);
        Deeds.Count(work, work.User, Deed.Buy);
        return Player.Find(work, work.User).Wallet;
    }

    /// <summary>
    /// Looks for finished rows whose product id lies in the skin range; clothes bought through
    /// VipShops write no row and don't count.
    /// </summary>
    public static bool HasBoughtClothes(Work work) =>
        work.Db.Value<long>($"select count(*) from purchase where player = {work.User} and status = {Done} and product between {InventoryConst.MIN_SKIN_ID} and {InventoryConst.MAX_SKIN_ID}") > 0;

    static ShopTransaction Settle(Work work, ShopTransaction transaction)
    {
        var product = Products.Find(work, transaction.productId);
        // Checked again, since several transactions may have been opened before any was paid.
        Products.CheckLimit(work, product);
        // A special price holds as long as the offer.
        if (transaction.totalPrice != product.CurrencyAmount && transaction.totalPrice != PersonalShops.Price(work, product)) throw new Refusal(ApiCode.SHOP_ConfigOutdate, "That offer has ended.");
        Items.Take(work, work.User, Currency(product.CurrencyType), transaction.totalPrice);
        return Finish(work, transaction, product);
    }

    static ShopTransaction Open(Work work, ConfigShopRecord product, string vendor, long price)
    {
        var id = Guid.NewGuid().ToString("N");
        work.Db.Run($"""
            insert into purchase (id, player, product, currency, price, items, status, vendor, created, updated)
            values ({id}, {work.User}, {product.Id}, {product.CurrencyType.ToString()}, {price}, '[]', {Initial}, {vendor}, {work.Now}, {work.Now})
            """);
        // Drops open rows older than the 101st newest. With fewer rows the inner query yields
        // null, the comparison is never true and nothing goes. Finished rows are never touched.
        work.Db.Run($"""
            delete from purchase where player = {work.User} and status = {Initial} and created <
                (select created from purchase where player = {work.User} and status = {Initial} order by created desc limit 1 offset {MostOpen})
            """);
        return Find(work, id);
    }

    /// <summary>
    /// Callers must have settled the payment and ruled out a done transaction, because this
    /// delivers without asking. The time it writes is the one CheckLimit counts by.
    /// </summary>
    static ShopTransaction Finish(Work work, ShopTransaction transaction, ConfigShopRecord product)
    {
        var items = Products.Contents(work, product);
        Products.Deliver(work, product, items);
        Deeds.Count(work, work.User, Deed.Buy);
        work.Db.Run($"update purchase set status = {Done}, items = {Json.Write(items)}, updated = {work.Now} where id = {transaction.id}");
        return Find(work, transaction.id);
    }

    static void RequireMoney(Work work, ConfigShopRecord product, long price)
    {
        var wallet = Player.Find(work, work.User).Wallet;
        if (product.CurrencyType == PriceType.Gold && wallet.gold < price) throw new Refusal(ApiCode.SHOP_InsufficientGold);
        if (product.CurrencyType == PriceType.Vora && wallet.vora < price) throw new Refusal(ApiCode.SHOP_InsufficientVora);
    }

    static int Currency(PriceType type) => type == PriceType.Vora ? ItemIds.Vora : ItemIds.Gold;

    static string Receipt(string? payload)
    {
        // Base64 decodes to fewer bytes than it has characters, 8 into 6 at most, so the payload's
        // length is always room enough. Blank text decodes to nothing and is refused like null.
        var text = new byte[payload?.Length ?? 0];
        return payload?.Length is > 0 and <= 20_000 && Convert.TryFromBase64String(payload, text, out var length) && length > 0
            ? Encoding.UTF8.GetString(text, 0, length)
            : throw new Refusal(ApiCode.SHOP_InvalidPayload, "That isn't a receipt.");
    }

    /// <summary>The product in the store, when the receipt names one.</summary>
    static string? ProductOf(string receipt)
    {
        try
        {
            return Json.Parse(receipt) is Newtonsoft.Json.Linq.JObject named ? (string?)named["productId"] : null;
        }
        catch (Exception error) when (error is Refusal or ArgumentException)
        {
            return null;
        }
    }

    static PurchaseInternalProducts_Response Bulk(Work work, string? id)
    {
        var transactions = Read(work, $"select id, player, product, currency, price, items, status, vendor, created, updated from purchase where bulk = {id} and player = {work.User}");
        if (transactions.Count == 0) throw new Refusal(ApiCode.SHOP_TransactionNotFound);
        return new PurchaseInternalProducts_Response
        {
            id = id,
            items = [.. transactions.SelectMany(transaction => transaction.items!).Select(item => new ApiItem { id = item.id, quantity = item.quantity })],
            gameTransactions = [.. transactions],
        };
    }

    /// <summary>
    /// Another player's id is refused just like one that doesn't exist.
    /// </summary>
    static ShopTransaction Find(Work work, string? id) =>
        Read(work, $"select id, player, product, currency, price, items, status, vendor, created, updated from purchase where id = {id} and player = {work.User}").FirstOrDefault()
        ?? throw new Refusal(ApiCode.SHOP_TransactionNotFound, "There is no such purchase.");

    /// <summary>
    /// Columns are read by position, so the select lists in History, Bulk and Find must keep this
    /// order. A FormattableString carries the values apart from the text; a plain string would lose
    /// that. New rows store '[]' so that the items can always be parsed.
    /// </summary>
    static List<ShopTransaction> Read(Work work, FormattableString sql) => work.Db.List(sql, row => new ShopTransaction
    {
        id = row.Text(0),
        userId = row.Text(1),
        productId = row.Int(2),
        productQuantity = 1,
        currency = row.Text(3),
        totalPrice = row.Long(4),
        items = Json.Read<PurchasedItem[]>(Json.Parse(row.Text(5)!)),
        status = row.Text(6),
        vendor = row.Text(7),
        createTime = Times.Text(row.Long(8)),
        updateTime = Times.Text(row.Long(9)),
    });
}
