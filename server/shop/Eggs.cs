/*
 * Sells baskets of eggs that players break with hammers for prizes. Roll takes an egg pack and
 * stores one random seed for each new egg; Break takes the hammers, turns seeds into prizes
 * through Draw, or asks Legend for a set piece, and marks the eggs claimed. Both change the saved
 * Basket in memory, so nothing lasts until they call Save. Describe shapes the answers and leaves
 * out Luck, so the seeds stay on the server.
 */
namespace Tolvix.Server;

/// <summary>
/// A basket of five eggs. The luck of each is drawn with the basket and kept to ourselves; the hammer makes a prize of it.
/// Each golden hammer spent on a legendary set brings its next piece nearer.
/// </summary>
static class Eggs
{
    const string Feature = "eggs";
    const int BasketSize = 5;
    const int BreaksForLegend = 10;
    const int Remembered = 50;
    const string Active = "active";
    const string Claimed = "claimed";

    /// <summary>In a thousand, by rarity.</summary>
    static readonly int[] Wooden = [500, 300, 150, 45, 5];
    /// <summary>
    /// The position in a row is the rarity number. Both rows add up to 1000, so a seed makes the
    /// same first roll under either hammer and only the rarity it lands on differs. The leading 0
    /// keeps golden hammers from ever drawing the lowest rarity.
    /// </summary>
    static readonly int[] Golden = [0, 350, 400, 200, 50];

    sealed class Basket
    {
        public string Id = "";
        public EggInfo[] Eggs = [];
        public int[] Luck = [];
        /// <summary>
        /// Golden breaks counted towards each set, by set id; Legend keeps the numbers between 0
        /// and 9.
        /// </summary>
        public Dictionary<int, int> Legends = [];
        public List<GachaHistoryItem> History = [];
    }

    public static EggBasketResponse Show(Work work, EggBasketRequest _) => Describe(work, work.Load<Basket>(Feature));

    /// <summary>A new basket costs an egg pack. Of the old one the player learns what a plain hammer would have found.</summary>
    public static EggBasketRollResponse Roll(Work work, EggBasketRollRequest _)
    {
        var basket = work.Load<Basket>(Feature);
        // Described before the pack is taken and the basket refilled, so the id and wallet in it
        // are those from before the roll.
        var previous = Describe(work, basket);
        // Unbroken eggs are drawn from their stored seeds with the wooden odds, only to be shown:
        // nothing is given for them.
        previous.eggs = [.. basket.Eggs.Select((egg, index) => egg.status == Claimed ? egg : new EggInfo { status = Active, items = [Draw(work, Wooden, LuckOf(basket, index))] })];
        Items.Take(work, work.User, ItemIds.Egg, 1);
        basket.Id = Guid.NewGuid().ToString("N");
        basket.Eggs = [.. Enumerable.Range(0, BasketSize).Select(_ => new EggInfo { status = Active, items = [] })];
        basket.Luck = [.. basket.Eggs.Select(_ => work.Random.Next())];
        work.Save(Feature, basket);
        return new EggBasketRollResponse { previous = previous, updated = Describe(work, basket) };
    }

    public static EggBasketResponse Break(Work work, EggBasketBreakRequest request)
    {
        var basket = work.Load<Basket>(Feature);
        var indexes = (request.indexes ?? []).Distinct().ToArray();
        // Repeated indexes are refused, not merged: [1, 1] shrinks to one and the lengths differ.
        // A null list stops at the first test, and a player without a basket has no valid index.
        if (indexes.Length == 0 || indexes.Length != request.indexes!.Length || indexes.Any(index => index < 0 || index >= basket.Eggs.Length))
            throw Refusal.BadInput("There is no such egg.");
        if (indexes.Any(index => basket.Eggs[index].status == Claimed)) throw new Refusal("GACHA_ALL_EGGS_ALREADY_OPENED", "That egg is broken.");
        if (!InventoryConst.IsHammer(request.hammerId)) throw new Refusal("GACHA_WRONG_SELECT_HAMMER", "That isn't a hammer.");

        Items.Take(work, work.User, request.hammerId, indexes.Length);
        foreach (var index in indexes)
        {
            // Legend goes first because it also counts the break; only when it gives nothing is
            // the egg's own luck used. Prizes are handed over inside the loop, so a later egg in
            // the same request already sees them as owned.
            var prize = Legend(work, basket, request) ?? Draw(work, request.hammerId == ItemIds.Hammer ? Wooden : Golden, LuckOf(basket, index));
            if (prize.alternativeQuantity > 0) Items.Give(work, work.User, prize.alternativeId, prize.alternativeQuantity);
            else Items.Give(work, work.User, prize.id, prize.quantity);
            basket.Eggs[index] = new EggInfo { status = Claimed, items = [prize] };
            basket.History.Add(new GachaHistoryItem
            {
                id = prize.id, quantity = prize.quantity, altId = prize.alternativeId, altQuantity = prize.alternativeQuantity, time = work.Now,
            });
        }
        // New entries are appended, so the oldest stand in front: 48 kept and 5 added make 53, and
        // the first 3 go.
        if (basket.History.Count > Remembered) basket.History.RemoveRange(0, basket.History.Count - Remembered);
        work.Save(Feature, basket);
        return Describe(work, basket);
    }

    /// <summary>The latest last.</summary>
    public static GachaHistoryItem[] History(Work work, GetGachaHistory _) => [.. work.Load<Basket>(Feature).History];

    /// <summary>A piece of the chosen set once enough golden hammers went into it.</summary>
    static EggRewardItem? Legend(Work work, Basket basket, EggBasketBreakRequest request)
    {
        if (request.hammerId == ItemIds.Hammer || !work.Tables.Get<ConfigLegendSet>().GetLegendSets(request.configLegendSetId, out var pieces, out _) || pieces == null) return null;
        var missing = pieces.Where(piece => !Items.Owns(work, work.User, piece)).ToArray();
        // With the whole set owned the break isn't counted, and the egg pays an ordinary prize.
        if (missing.Length == 0) return null;
        // With 8 stored, the next break makes 9 and yields null; the one after makes 10, stores 0
        // and yields a missing piece. That piece comes from the shared random source, not from the
        // egg's seed.
        var done = basket.Legends.GetValueOrDefault(request.configLegendSetId) + 1;
        basket.Legends[request.configLegendSetId] = done % BreaksForLegend;
        return done < BreaksForLegend
            ? null
            : new EggRewardItem { id = missing[work.Random.Next(missing.Length)], quantity = 1, rarity = nameof(ItemRarity.Orange) };
    }

    /// <summary>
    /// A new generator each time restarts the seed's sequence, which is why Roll can show what
    /// Break would have drawn.
    /// </summary>
    static Random LuckOf(Basket basket, int index) => new(basket.Luck.ElementAtOrDefault(index));

    static EggRewardItem Draw(Work work, int[] odds, Random luck)
    {
        // A roll of 820 on the wooden odds loses 500, then 300, and the 20 left is under 150:
        // rarity 2. On the golden odds it loses 0, 350 and 400, and 70 is under 200: rarity 3. The
        // roll is below the sum, so the loop ends inside the row.
        var chance = luck.Next(odds.Sum());
        var rarity = 0;
        while (chance >= odds[rarity]) chance -= odds[rarity++];

        var gold = work.Tables.Constants.GetString(ConstantEnums.GachaGoldReferences).SplitNumbers<long>();
        var vora = work.Tables.Constants.GetString(ConstantEnums.GachaVoraReferences).SplitNumbers<long>();
        // Gold and Vora are always appended, so the list is never empty. The pick goes by
        // position, so changing the tables changes what a stored seed yields.
        var prizes = work.Tables.Get<ConfigSkin>().Records.Where(skin => skin.EggBasketActive && (int)skin.Rarity == rarity).Select(skin => (skin.Id, 1L))
            .Concat(work.Tables.Get<ConfigItem>().Records.Where(item => item.EggBasketActive && !InventoryConst.IsCurrency(item.Id) && (int)item.Rarity == rarity).Select(item => (item.Id, 1L)))
            .Append((ItemIds.Gold, gold[rarity]))
            .Append((ItemIds.Vora, vora[rarity]))
            .ToArray();
        var (id, quantity) = prizes[luck.Next(prizes.Length)];
        // Something already owned is still named as the prize, but carries the rarity's gold as
        // the alternative, which Break gives in its place.
        var duplicate = !InventoryConst.IsCurrency(id) && Items.Owns(work, work.User, id);
        return new EggRewardItem
        {
            id = id,
            quantity = quantity,
            rarity = ((ItemRarity)rarity).ToString(),
            alternativeId = duplicate ? ItemIds.Gold : 0,
            alternativeQuantity = duplicate ? gold[rarity] : 0,
        };
    }

    static EggBasketResponse Describe(Work work, Basket basket)
    {
        // Ids are made distinct before they become keys, since ToDictionary throws on a repeated
        // one.
        var tools = work.Tables.Get<ConfigItem>().Records.Select(item => item.Id).Where(item => item == ItemIds.Egg || InventoryConst.IsHammer(item));
        return new EggBasketResponse
        {
            id = basket.Id,
            userId = work.User,
            eggs = basket.Eggs,
            wallet = tools.Distinct().ToDictionary(Text, item => Items.Count(work, work.User, item)),
            progress = work.Tables.Get<ConfigLegendSet>().Records.DistinctBy(static set => set.Id).ToDictionary(set => Text(set.Id),
                set => new LegendSetProgress { current = basket.Legends.GetValueOrDefault(set.Id), target = BreaksForLegend }),
        };
    }

    static string Text(int id) => id.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
