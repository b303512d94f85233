/*
 * Keeps the money and energy of one table, filed under its id in the escrow and in the stake
 * table. Admit checks a newcomer; before each match Open holds what it may cost and writes a stake
 * row, Pay settles debts during it, and Close settles the rest and frees the escrow. In a series,
 * Offer and Stake fill a pot that PayPot hands out, and the pot is nothing but the gold summed
 * over the table's stake rows. BreakOff undoes a match that nobody finishes, and ReturnStakes does
 * the same for all tables after the server went down. Record files the match for the history.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Server;

/// <summary>A Tien Len table's entries in the server's file.</summary>
/// <param name="place">The table's id.</param>
sealed class TienLenBooks(Ledger ledger, string place) : ITienLenBooks
{
    /// <summary>The house's share of what is won, in per cent. Friends play among themselves.</summary>
    const int Tax = 5;

    /// <summary>What places bring in a ranked match, from the first to the last.</summary>
    static readonly int[] rankedPoints = [25, 10, -10, -25];

    /// <summary>
    /// Checks in this order: bans, escrow, currency, energy; the first that fails decides what the
    /// player is told. It holds and spends nothing itself, which is left to Open, and the purse it
    /// returns shows 0 energy.
    /// </summary>
    public Purse Admit(TableSettings table, string player) => ledger.Do(work =>
    {
        var isRanked = table.category == TLMN2Category.Ranked;
        // A ban from ranked play matters only at ranked tables; a ban from matches counts at both
        // kinds.
        Bans.Check(work, player, isRanked ? [UserBanCode.BAN_MATCH_JOIN, UserBanCode.BAN_RANK_JOIN] : [UserBanCode.BAN_MATCH_JOIN]);
        var wallet = Player.Find(work, player).Wallet;
        var needed = Needed(work, table);
        Escrow.RequireFree(work, player, Item(table), needed);
        if (Items.Spendable(work, player, Item(table)) < needed) throw new Refusal("error.not_enough_currency", "That isn't enough for this table.") { Details = new { minCurrencyRequired = needed } };
        var (energy, cost) = Energy(work, table);
        // A series is played to its end.
        if (table.category == TLMN2Category.SatPhat) cost *= PotSeries.LastMatch + 1;
        // Open spends the cost of a single match each time, so without the higher cost for a
        // series somebody could be admitted and run dry halfway. Categories without energy have a
        // null kind and skip this.
        if (energy != null && !Stamina.IsEnough(work, player, energy, cost)) throw new Refusal("api.stamina.insufficient", "You are out of energy.");
        return new Purse(wallet, 0);
    });

    public long Needed(TableSettings table) => ledger.Do(work => Needed(work, table));

    /// <summary>
    /// The caller has to compare counts: a result with fewer entries than players means that no
    /// match begins and that nothing was held or spent. Its keys are then those who could have
    /// played, and their purses are blank.
    /// </summary>
    public IReadOnlyDictionary<string, Purse> Open(TableSettings table, IReadOnlyList<string> players) => ledger.Do(work =>
    {
        var (energy, cost) = Energy(work, table);
        // The bar is only a plain loss, far below what is held afterwards. At a bet of 100 in
        // Normal mode it is 200, while Stakes.Most is 200 + 100 × 15 = 1,700. Whoever has
        // something in between still plays, and Pay later takes no more than can be reached.
        var able = players.Where(player =>
            Player.FindOrNone(work, player) != null && Items.Spendable(work, player, Item(table)) >= LeastToGoOn(table) && (energy == null || Stamina.IsEnough(work, player, energy, cost))).ToArray();
        // Nobody pays for a match that can't begin.
        if (able.Length < players.Count) return able.ToDictionary(static player => player, static _ => new Purse(new UserWallet(), 0));
        return players.ToDictionary(static player => player, player =>
        {
            Escrow.Hold(work, place, player, Item(table), new Stakes(table.mode, table.betAmount).Most);
            // Also who stakes nothing but what is held, so that somebody can be told should the server end in the middle.
            var spent = energy == null ? 0 : Stamina.Spend(work, player, energy, cost);
            // In a series the row outlives the match, so energy adds up: three matches at 5 leave
            // 15 to give back should it break off. The gold already staked in the row isn't
            // touched.
            work.Db.Run($"""
                insert into stake (place, player, kind, energy) values ({place}, {player}, {energy ?? ""}, {spent})
                on conflict (place, player) do update set kind = excluded.kind, energy = energy + excluded.energy
                """);
            return new Purse(Player.Find(work, player).Wallet, energy == null ? 0 : (int)Stamina.Of(work, player, energy));
        });
    });

    /// <summary>
    /// Meant for chops while a match runs: each debt counts as one chop for whoever it goes to.
    /// Other debts belong in the private overload, which Close uses and which counts nothing. The
    /// counting is a ledger call of its own, after the money has moved.
    /// </summary>
    public MergedMoneyFlow[] Pay(TableSettings table, IEnumerable<Debt> debts)
    {
        var flows = ledger.Do(work => Pay(work, table, debts));
        ledger.Try(work =>
        {
            foreach (var chop in debts)
            {
                Achievements.Count(work, chop.To, Feat.Chop);
                Deeds.Count(work, chop.To, Deed.Chop);
            }
        });
        return flows;
    }

    /// <summary>
    /// Frees what is held and then gives back the staked gold, with the energy only if asked. These
    /// are two ledger calls, so the holds are already released if the second one fails.
    /// </summary>
    public void BreakOff(bool withEnergy)
    {
        // Needs no room on the disk, other than the rest.
        ledger.Do(work => Escrow.Free(work, place));
        ledger.Do(work =>
        {
            // ReturnStakes gives back whatever energy the rows still show, so it has to be cleared
            // before.
            if (!withEnergy) work.Db.Run($"update stake set energy = 0 where place = {place}");
            ReturnStakes(work, place);
        });
    }

    /// <summary>
    /// Asks to hold most on top of what is held already for each player, and returns the smallest
    /// answer, capped at most, so that nobody is asked for a bet that another can't match. There
    /// must be at least one player, as Min throws on an empty sequence.
    /// </summary>
    public long Offer(IReadOnlyCollection<string> players, long most) => ledger.Do(work =>
        players.Min(player => Math.Min(most, Escrow.Hold(work, place, player, ItemIds.Gold, Escrow.HeldAt(work, place, player) + most))));

    public BetMoneyFlow[] Stake(IReadOnlyCollection<string> players, long amount) => ledger.Do(work =>
    {
        // Everybody pays the same, so the poorest sets the amount: asked for 500 with 800 and 300
        // in reach, each pays 300. If somebody has nothing left, nobody pays and the result is
        // empty.
        var paid = Math.Min(amount, players.Min(player => Escrow.Reach(work, place, player, ItemIds.Gold)));
        if (paid <= 0) return [];
        return players.Select(player =>
        {
            Escrow.Take(work, place, player, ItemIds.Gold, paid);
            work.Db.Run($"""
                insert into stake (place, player, gold) values ({place}, {player}, {paid})
                on conflict (place, player) do update set gold = gold + excluded.gold
                """);
            // The pot is read again after each row is written, so two players paying 300 into an
            // empty pot report 300 and then 600. ToArray makes the lazy query run inside the
            // ledger call.
            return new BetMoneyFlow { fromId = player, toId = PotId, beforeTax = paid, afterTax = paid, netAmount = Player.FindOrNone(work, player)?.Gold ?? 0, potAmount = Pot(work) };
        }).ToArray();
    });

    public BetMoneyFlow PayPot(string winner) => ledger.Do(work =>
    {
        var pot = Pot(work);
        // Whole-number division rounds in the winner's favour: a pot of 1,990 gives a tax of 99,
        // and 1,891 is paid out.
        var tax = pot * Tax / 100;
        // The pot has to be summed before this. The energy noted in the rows goes with them, so a
        // later BreakOff finds nothing of this series to return.
        work.Db.Run($"delete from stake where place = {place}");
        var gold = Player.FindOrNone(work, winner)?.Gold;
        Items.Give(work, winner, ItemIds.Gold, pot - tax);
        // Null gold means that the winner no longer exists; the till then books the whole pot
        // instead of the tax, and the flow reports a net amount of 0.
        Till.Add(work, gold == null ? pot : tax);
        return new BetMoneyFlow { fromId = PotId, toId = winner, beforeTax = pot, tax = tax, afterTax = pot - tax, netAmount = gold + pot - tax ?? 0 };
    });

    /// <summary>Gives everybody back what was put into matches that nobody ends.</summary>
    /// <param name="place">Null for all tables, which went down with the server.</param>
    public static void ReturnStakes(Work work, string? place = null)
    {
        // Deleting and reading are one statement, so a row that was paid back can't be found a
        // second time.
        foreach (var (player, gold, kind, energy) in work.Db.List(
            $"delete from stake where {place} is null or place = {place} returning player, gold, kind, energy", static row => (row.Text(0)!, row.Long(1), row.Text(2)!, row.Long(3))))
        {
            if (Player.FindOrNone(work, player) == null) Till.Add(work, gold);
            else Items.Give(work, player, ItemIds.Gold, gold);
            if (energy > 0 && Player.FindOrNone(work, player) != null) Stamina.Change(work, player, kind, energy);
            // Only after the server went down: BreakOff passes a place, so nobody gets mail for a
            // single table. The house's own players get none either.
            if (place == null && Player.FindOrNone(work, player) != null && !OwnPlayers.Has(work, player)) Mailbox.Send(work, player, "MAIL_BROKEN_TITLE", "MAIL_BROKEN_CONTENT", []);
        }
    }

    public MatchResult Close(TableSettings table, ScoreboardData scores, IEnumerable<Debt> debts)
    {
        var flows = ledger.Do(work =>
        {
            // Debts come before Escrow.Free, because Pay draws on what this table can reach.
            var paid = Pay(work, table, debts);
            Escrow.Free(work, place);
            // A series goes on, and so does its pot.
            if (table.category != TLMN2Category.SatPhat) work.Db.Run($"delete from stake where place = {place}");
            return paid;
        });
        // What people get for playing, and think of each other, has no part in who pays.
        var result = ledger.Try(work => Reward(work, table, scores, flows)) ?? new MatchResult(flows, [], []);
        ledger.Try(work => Neighbours.Meet(work, [.. scores.results!.Select(static one => one.playerId!)]));
        return result;
    }

    /// <summary>
    /// Runs after the money is settled; if it fails, Close still returns the flows, only without
    /// rewards. Players who no longer exist are passed over.
    /// </summary>
    static MatchResult Reward(Work work, TableSettings table, ScoreboardData scores, MergedMoneyFlow[] flows)
    {
        var rewards = new List<PlayerReward>();
        var ranks = new List<(bool, RankedTournamentRankUpDown_Emit)>();
        foreach (var result in scores.results!.Where(result => Player.FindOrNone(work, result.playerId) != null))
        {
            var player = result.playerId!;
            rewards.Add(Levels.PlayedTienLen(work, player, result.rank));
            Achievements.Count(work, player, result.rank == 1 ? Feat.Win : Feat.Loss);
            rewards.AddRange(Deeds.PlayedTienLen(work, player, result.rank == 1));
            // The credit goes to whoever jailed this player, not to the player of this round of
            // the loop. Only twos count, so a hand caught with bombs alone adds nothing.
            if (result.jailedById != null && Penalties.CountTwos(result.jailCardSets) is > 0 and var jailed) Achievements.Count(work, result.jailedById, Feat.Jail, jailed);
            if (table.category != TLMN2Category.Ranked) continue;
            var before = Ranked.Of(work, player);
            // Ranks must lie between 1 and 4. The loser of two usually has rank 4 and so loses 25
            // points, not the second place's gain.
            rewards.AddRange(Ranked.Played(work, player, rankedPoints[result.rank - 1]).Select(item => new PlayerReward { playerId = player, itemId = item.item_id, quantity = item.item_quantity }));
            var after = Ranked.Of(work, player)!;
            // The elo from before is read ahead of Ranked.Played, or the difference would be 0.
            // Without an earlier record the whole elo counts as gained.
            rewards.Add(new PlayerReward { playerId = player, itemId = ItemIds.Elo, quantity = after.elo - (before?.elo ?? 0) });
            var (rank, previous) = (after.current_rank!.rank_id, before?.current_rank?.rank_id ?? 0);
            // True stands for a rise. A player without an earlier rank starts from 0, so a first
            // rank above that is announced as one.
            if (rank != previous) ranks.Add((rank > previous, new RankedTournamentRankUpDown_Emit { playerId = player, currentRank = after.current_rank, elo = after.elo, publicElo = after.public_elo }));
        }
        return new MatchResult(flows, [.. rewards], [.. ranks]);
    }

    public void Meet(string[] players) => ledger.Do(work => Neighbours.Meet(work, players));

    public void Record(MatchRecord match)
    {
        // The others needn't wait while it is packed.
        var data = Matches.Pack(match.Data);
        ledger.Do(work => Record(work, match, data));
    }

    static void Record(Work work, MatchRecord match, byte[] data)
    {
        var settings = match.Table.settings!;
        // The settings are kept with the match, so the password must be gone before. This empties
        // it in the match's own table object, not in a copy.
        settings.password = "";
        var players = match.Table.players!.Values.OrderBy(static player => player.position).ToArray();
        var metadata = new
        {
            serializer = MatchHistorySerializer.TLMN2, startedAt = match.StartedAt, match.Table.id, match.Table.gameId, settings.name,
            mainPlayerId = players[0].id, settings, scoreBoard = match.End.scoreboard,
            players = players.Select(player => Describe(work, player, match.Dealt[player.id!])),
            moneyFlows = match.End.moneyFlows, penatiesMoneyFlows = match.Penalties, match.End.rewards,
        };
        Matches.Keep(work, match.Table.gameId!, players.Select(static player => player.id!), metadata, data);
    }

    /// <summary>
    /// Wallet and cards are those of the match, while name, rank and outfit are looked up when it
    /// is recorded. A player who is gone since is kept with null or zero in those places.
    /// </summary>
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

    long Pot(Work work) => work.Db.Value<long>($"select coalesce(sum(gold), 0) from stake where place = {place}");

    MergedMoneyFlow[] Pay(Work work, TableSettings table, IEnumerable<Debt> debts)
    {
        var item = Item(table);
        var flows = new List<MergedMoneyFlow>();
        foreach (var debt in debts)
        {
            // Debts are paid in their order, each from what is left: with 300 in reach and two
            // debts of 200, the first gets 200 and the second 100. The flow shows what was paid,
            // not what was owed.
            var paid = Math.Min(debt.Amount, Escrow.Reach(work, place, debt.From, item));
            // Who is gone wins nothing.
            if (paid <= 0 || Player.FindOrNone(work, debt.To) == null) continue;
            // Only gold is taxed, rounded down: 1,000 gives 50 and 19 gives 0. The loser pays the
            // full amount, and the tax comes off what the winner gets.
            var tax = item == ItemIds.Gold ? paid * Tax / 100 : 0;
            Escrow.Take(work, place, debt.From, item, paid);
            Items.Give(work, debt.To, item, paid - tax);
            Till.Add(work, tax);
            flows.Add(new MergedMoneyFlow { fromId = debt.From, toId = debt.To, beforeTax = paid, tax = tax, afterTax = paid - tax });
        }
        return [.. flows];
    }

    /// <summary>
    /// Whatever isn't exactly "silver" is played for gold, null included.
    /// </summary>
    static int Item(TableSettings table) => table.currency == "silver" ? ItemIds.Silver : ItemIds.Gold;

    static long Needed(Work work, TableSettings table)
    {
        // Only the out value is used here; Admit compares it with what the player has.
        work.Tables.Constants.CheckGoldJoinMatch(TLMN2Utils.ToLegacy_GameMode(table.mode), 0, table.betAmount, out var needed);
        return needed;
    }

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
