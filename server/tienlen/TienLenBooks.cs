using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>The Tien Len tables' entries in the server's file.</summary>
sealed class TienLenBooks(Ledger ledger) : ITienLenBooks
{
    /// <summary>The house's share of what is won, in per cent. Friends play among themselves.</summary>
    const int Tax = 5;

    /// <summary>What places bring in a ranked match, from the first to the last.</summary>
    static readonly int[] rankedPoints = [25, 10, -10, -25];

    /// <summary>By player; used only while the ledger works.</summary>
    readonly Dictionary<string, long> held = [];

    public Purse Admit(TableSettings table, string player) => ledger.Do(work =>
    {
        var isRanked = table.category == TLMN2Category.Ranked;
        Bans.Check(work, player, isRanked ? [UserBanCode.BAN_MATCH_JOIN, UserBanCode.BAN_RANK_JOIN] : [UserBanCode.BAN_MATCH_JOIN]);
        var wallet = Player.Find(work, player).Wallet;
        var needed = Needed(work, table);
        if (Money(table, wallet) < needed) throw new Refusal("error.not_enough_currency", "That isn't enough for this table.") { Details = new { minCurrencyRequired = needed } };
        var (energy, cost) = Energy(work, table);
        // A series is played to its end.
        if (table.category == TLMN2Category.SatPhat) cost *= PotSeries.LastMatch + 1;
        if (energy != null && !Stamina.IsEnough(work, player, energy, cost)) throw new Refusal("api.stamina.insufficient", "You are out of energy.");
        return new Purse(wallet, 0);
    });

    public long Needed(TableSettings table) => ledger.Do(work => Needed(work, table));

    public IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players) => ledger.Do(work =>
    {
        var (energy, cost) = Energy(work, table);
        var able = players.Where(player =>
            Player.FindOrNone(work, player) != null && Items.Spendable(work, player, Item(table)) >= LeastToGoOn(table) && (energy == null || Stamina.IsEnough(work, player, energy, cost))).ToArray();
        // Nobody pays for a match that can't begin.
        if (able.Length < players.Count) return able.ToDictionary(static player => player, static _ => new Purse(new UserWallet(), 0));
        return players.ToDictionary(static player => player, player =>
        {
            var wallet = Player.Find(work, player).Wallet;
            // What can be lost isn't spent elsewhere meanwhile.
            if (Item(table) == ItemIds.Gold) Hold(work, player, Needed(work, table));
            return new Purse(wallet, energy == null ? 0 : Stamina.Spend(work, player, energy, cost));
        });
    });

    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts) => ledger.Do(work =>
    {
        foreach (var chop in debts)
        {
            Achievements.Count(work, chop.To, Feat.Chop);
            Deeds.Count(work, chop.To, Deed.Chop);
        }
        return Pay(work, table, debts);
    });

    public void Release(IEnumerable<string> players) => ledger.Do(work =>
    {
        foreach (var player in players) Hold(work, player, 0);
    });

    public BetMoneyFlow[] Stake(string table, IReadOnlyDictionary<string, long> amounts) => ledger.Do(work =>
    {
        var flows = new List<BetMoneyFlow>();
        foreach (var (player, wanted) in amounts)
        {
            var gold = Player.FindOrNone(work, player)?.Gold ?? 0;
            var paid = Lose(work, player, ItemIds.Gold, wanted);
            if (paid <= 0) continue;
            work.Db.Run($"""
                insert into pot (place, player, gold) values ({table}, {player}, {paid})
                on conflict (place, player) do update set gold = gold + excluded.gold
                """);
            flows.Add(new BetMoneyFlow { fromId = player, toId = PotId, beforeTax = paid, afterTax = paid, netAmount = gold - paid, potAmount = PotOf(work, table) });
        }
        return flows.ToArray();
    });

    public BetMoneyFlow PayPot(string table, string winner) => ledger.Do(work =>
    {
        var pot = PotOf(work, table);
        var tax = pot * Tax / 100;
        work.Db.Run($"delete from pot where place = {table}");
        Items.Give(work, winner, ItemIds.Gold, pot - tax);
        return new BetMoneyFlow { fromId = PotId, toId = winner, beforeTax = pot, tax = tax, afterTax = pot - tax, netAmount = Player.FindOrNone(work, winner)?.Gold ?? 0 };
    });

    /// <summary>Gives everybody back what lies in pots whose tables went down with the server.</summary>
    public static void ReturnPots(Work work)
    {
        foreach (var (player, gold) in work.Db.List($"delete from pot returning player, gold", static row => (row.Text(0)!, row.Long(1))))
            Items.Give(work, player, ItemIds.Gold, gold);
    }

    public MatchResult Close(TableSettings table, ScoreboardData scores, IEnumerable<Debt> debts) => ledger.Do(work =>
    {
        var flows = Pay(work, table, debts);
        foreach (var result in scores.results!) Hold(work, result.playerId!, 0);
        var rewards = new List<PlayerReward>();
        var ranks = new List<(bool, RankedTournamentRankUpDown_Emit)>();
        foreach (var result in scores.results!.Where(result => Player.FindOrNone(work, result.playerId) != null))
        {
            var player = result.playerId!;
            rewards.Add(Levels.PlayedTienLen(work, player, result.rank));
            Achievements.Count(work, player, result.rank == 1 ? Feat.Win : Feat.Loss);
            rewards.AddRange(Deeds.PlayedTienLen(work, player, result.rank == 1));
            if (result.jailedById != null && Penalties.CountTwos(result.jailCardSets) is > 0 and var jailed) Achievements.Count(work, result.jailedById, Feat.Jail, jailed);
            if (table.category != TLMN2Category.Ranked) continue;
            var before = Ranked.Of(work, player)?.current_rank?.rank_id ?? 0;
            rewards.AddRange(Ranked.Played(work, player, rankedPoints[result.rank - 1]).Select(item => new PlayerReward { playerId = player, itemId = item.item_id, quantity = item.item_quantity }));
            var after = Ranked.Of(work, player)!;
            if (after.current_rank!.rank_id is var rank && rank != before)
                ranks.Add((rank > before, new RankedTournamentRankUpDown_Emit { playerId = player, currentRank = after.current_rank, elo = after.elo, publicElo = after.public_elo }));
        }
        Neighbours.Meet(work, [.. scores.results!.Select(static result => result.playerId!)]);
        return new MatchResult(flows, [.. rewards], [.. ranks]);
    });

    public void Record(MatchRecord match) => ledger.Do(work =>
    {
        var settings = match.Table.settings!;
        settings.password = "";
        var players = match.Table.players!.Values.OrderBy(static player => player.position).ToArray();
        var metadata = new
        {
            serializer = MatchHistorySerializer.TLMN2, startedAt = match.StartedAt, match.Table.id, match.Table.gameId, settings.name,
            mainPlayerId = players[0].id, settings, scoreBoard = match.End.scoreboard,
            players = players.Select(player => Describe(work, player, match.Dealt[player.id!])),
            moneyFlows = match.End.moneyFlows, penatiesMoneyFlows = match.Penalties, match.End.rewards,
        };
        Matches.Keep(work, match.Table.gameId!, players.Select(static player => player.id!), metadata, match.Data);
    });

    static object Describe(Work work, PlayerData seat, int[] cards)
    {
        var player = Player.FindOrNone(work, seat.id);
        return new
        {
            seat.id, name = player?.Name, configVipId = player?.Vip ?? 0, isVip = player != null && Vip.IsActive(work, player),
            tournamentRankId = player == null ? 0 : Ranked.Of(work, player.Id)?.current_rank?.rank_id ?? 0,
            avatar = player?.Avatar, avatarFrame = player?.Frame, skinIds = player == null ? [] : Outfits.Worn(work, player.Id), seat.wallet, cards,
        };
    }

    static long PotOf(Work work, string table) => work.Db.Value<long>($"select coalesce(sum(gold), 0) from pot where place = {table}");

    /// <summary>Takes as much as there is, from what was held for the match first.</summary>
    long Lose(Work work, string player, int item, long amount)
    {
        var before = held.GetValueOrDefault(player);
        Hold(work, player, 0);
        var paid = Math.Min(amount, Items.Spendable(work, player, item));
        if (paid > 0) Items.Take(work, player, item, paid);
        Hold(work, player, before - paid);
        return paid;
    }

    /// <summary>Keeps so much for the match, as far as it is there.</summary>
    void Hold(Work work, string player, long gold)
    {
        if (held.Remove(player, out var before)) Items.Free(work, player, before);
        gold = Math.Min(gold, Items.Spendable(work, player, ItemIds.Gold));
        if (gold <= 0) return;
        held[player] = gold;
        Items.Hold(work, player, gold);
    }

    MergedMoneyFlow[] Pay(Work work, TableSettings table, IEnumerable<Debt> debts)
    {
        var item = Item(table);
        var flows = new List<MergedMoneyFlow>();
        foreach (var debt in debts)
        {
            var paid = Lose(work, debt.From, item, debt.Amount);
            if (paid <= 0) continue;
            var tax = item == ItemIds.Gold ? paid * Tax / 100 : 0;
            Items.Give(work, debt.To, item, paid - tax);
            flows.Add(new MergedMoneyFlow { fromId = debt.From, toId = debt.To, beforeTax = paid, tax = tax, afterTax = paid - tax });
        }
        return [.. flows];
    }

    static int Item(TableSettings table) => table.currency == "silver" ? ItemIds.Silver : ItemIds.Gold;

    static long Money(TableSettings table, UserWallet wallet) => Item(table) == ItemIds.Silver ? wallet.silver : wallet.gold;

    static long Needed(Work work, TableSettings table) => table.betAmount * work.Tables.Constants.GetInt(table.mode switch
    {
        TLMN2Mode.DemLa => ConstantEnums.MIN_USER_GOLD_MUL_CARDCOUNT,
        TLMN2Mode.SatPhat => ConstantEnums.MIN_USER_GOLD_MUL_SOLO,
        _ => ConstantEnums.MIN_USER_GOLD_MUL_NORMAL,
    }, 10);

    /// <summary>What a plain loss costs.</summary>
    static long LeastToGoOn(TableSettings table) => table.betAmount * (table.mode == TLMN2Mode.DemLa ? 13 : 2);

    /// <summary>The kind of energy that a match takes, if any, and how much.</summary>
    static (string? Kind, int Cost) Energy(Work work, TableSettings table) => table.category switch
    {
        TLMN2Category.Ranked => (StaminaType.Rank, work.Tables.Constants.GetInt(ConstantEnums.StaminaRankCost, 5)),
        TLMN2Category.SatPhat => (StaminaType.SatPhat, work.Tables.Constants.GetInt(ConstantEnums.StaminaSatPhatCost, 5)),
        _ => (null, 0),
    };
}
