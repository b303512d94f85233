using static Vostrel.Rules.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>The Tien Len tables' entries in the server's file.</summary>
sealed class TienLenBooks(Ledger ledger) : ITienLenBooks
{
    /// <summary>The house's share of what is won, in per cent. Friends play among themselves.</summary>
    const int Tax = 5;

    /// <summary>What places bring in a ranked match, from the first to the last.</summary>
    static readonly int[] rankedPoints = [25, 10, -10, -25];
    static readonly int[] exp = [20, 14, 10, 8];

    public Purse Admit(TableSettings table, string player) => ledger.Do(work =>
    {
        var isRanked = table.category == TLMN2Category.Ranked;
        Bans.Check(work, player, isRanked ? [UserBanCode.BAN_MATCH_JOIN, UserBanCode.BAN_RANK_JOIN] : [UserBanCode.BAN_MATCH_JOIN]);
        var wallet = Player.Find(work, player).Wallet;
        var needed = Needed(work, table);
        if (Money(table, wallet) < needed) throw new Refusal("error.not_enough_currency", "That isn't enough for this table.") { Details = new { minCurrencyRequired = needed } };
        return new Purse(wallet, Energy(work, table, player, 0));
    });

    public long Needed(TableSettings table) => ledger.Do(work => Needed(work, table));

    public IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players) => ledger.Do(work =>
    {
        var able = new Dictionary<string, Purse>();
        var cost = (int)(EnergyKind(table) switch
        {
            StaminaType.Rank => work.Tables.Constants.GetInt(ConstantEnums.StaminaRankCost, 5),
            StaminaType.SatPhat => work.Tables.Constants.GetInt(ConstantEnums.StaminaSatPhatCost, 5),
            _ => 0,
        });
        foreach (var id in players)
        {
            // Who can't cover a plain loss has to go.
            if (Player.FindOrNone(work, id) is not { } player || Money(table, player.Wallet) < table.betAmount * (table.mode == TLMN2Mode.DemLa ? 13 : 2)) continue;
            if (Energy(work, table, id, cost) is var left && left >= 0) able.Add(id, new Purse(player.Wallet, left));
        }
        return able;
    });

    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts) => ledger.Do(work => Pay(work, table, debts));

    public BetMoneyFlow[] Stake(string table, IReadOnlyDictionary<string, long> amounts) => ledger.Do(work =>
    {
        var flows = new List<BetMoneyFlow>();
        foreach (var (player, wanted) in amounts)
        {
            var gold = Player.FindOrNone(work, player)?.Gold ?? 0;
            var paid = Math.Min(wanted, Items.Spendable(work, player, ItemIds.Gold));
            if (paid <= 0) continue;
            Items.Take(work, player, ItemIds.Gold, paid);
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
        var rewards = scores.results!.Select(static result => new PlayerReward { playerId = result.playerId, itemId = ItemIds.Exp, quantity = exp[result.rank - 1] }).ToArray();
        foreach (var reward in rewards)
            if (Player.FindOrNone(work, reward.playerId) != null) Levels.AddExp(work, reward.playerId!, reward.quantity);
        var ranks = table.category == TLMN2Category.Ranked ? scores.results!.Select(result => Rank(work, result)).OfType<(bool, RankedTournamentRankUpDown_Emit)>().ToArray() : [];
        return new MatchResult(flows, rewards, ranks);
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

    static MergedMoneyFlow[] Pay(Work work, TableSettings table, IEnumerable<Debt> debts)
    {
        var item = Item(table);
        var flows = new List<MergedMoneyFlow>();
        foreach (var debt in debts)
        {
            var paid = Math.Min(debt.Amount, Items.Spendable(work, debt.From, item));
            if (paid <= 0) continue;
            var tax = item == ItemIds.Gold ? paid * Tax / 100 : 0;
            Items.Take(work, debt.From, item, paid);
            Items.Give(work, debt.To, item, paid - tax);
            flows.Add(new MergedMoneyFlow { fromId = debt.From, toId = debt.To, beforeTax = paid, tax = tax, afterTax = paid - tax });
        }
        return [.. flows];
    }

    static (bool, RankedTournamentRankUpDown_Emit)? Rank(Work work, PlayerResult result)
    {
        if (Player.FindOrNone(work, result.playerId) == null) return null;
        var before = Ranked.Of(work, result.playerId!)?.current_rank?.rank_id ?? 0;
        Ranked.Played(work, result.playerId!, rankedPoints[result.rank - 1]);
        var after = Ranked.Of(work, result.playerId!)!;
        var rank = after.current_rank!;
        return rank.rank_id == before ? null
            : (rank.rank_id > before, new RankedTournamentRankUpDown_Emit { playerId = result.playerId, currentRank = rank, elo = after.elo, publicElo = after.public_elo });
    }

    static int Item(TableSettings table) => table.currency == "silver" ? ItemIds.Silver : ItemIds.Gold;

    static long Money(TableSettings table, UserWallet wallet) => Item(table) == ItemIds.Silver ? wallet.silver : wallet.gold;

    static long Needed(Work work, TableSettings table) => table.betAmount * work.Tables.Constants.GetInt(table.mode switch
    {
        TLMN2Mode.DemLa => ConstantEnums.MIN_USER_GOLD_MUL_CARDCOUNT,
        TLMN2Mode.SatPhat => ConstantEnums.MIN_USER_GOLD_MUL_SOLO,
        _ => ConstantEnums.MIN_USER_GOLD_MUL_NORMAL,
    }, 10);

    static string? EnergyKind(TableSettings table) => table.category switch
    {
        TLMN2Category.Ranked => StaminaType.Rank,
        TLMN2Category.SatPhat => StaminaType.SatPhat,
        _ => null,
    };

    /// <summary>What is left of the energy that such a match takes; negative when there isn't enough.</summary>
    static int Energy(Work work, TableSettings table, string player, int cost) => EnergyKind(table) is { } kind ? Stamina.Use(work, player, kind, cost) : 0;
}
