/*
 * Runs rounds inside the client and reports each step to an IXDActionHandler. JoinTable has to
 * come first, since it builds the table on which SetHandlerAndStartGame then loops: bets, deal,
 * turns, settlement, choice of the next dealer and a new table, until the user leaves. Stakes,
 * cards and winnings go into the table's data before the handler is told, so that it can read the
 * new state. Between rounds, setLeader carries the dealer over, tableId counts the tables since
 * the join, and the players' profiles keep their gold.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Plays rounds without a server, at a table with five made-up players, for whoever tries out the table. It takes the place
/// of <see cref="XDData"/>. The money is played for, but nobody's account changes.
/// </summary>
/// <param name="random">Decides about cards and players.</param>
/// <param name="rigged">Card ids that a seat gets first in the first round, by seat.</param>
public class XDDataFake : FeatureData, IXDData
{
    /// <summary>The preference by which testers turn it on, from the next start.</summary>
    public const string Switch = "XI_DACH_FAKE";

    const long TableBet = 3000;
    const long ThinkingTime = 10_000;
    const long LeaderAnswerTime = 4000;

    static readonly string[] names = ["Bảo", "Linh", "Tuấn", "Hà My", "Chú Tư"];

    readonly Random random;
    /// <summary>
    /// Kept after use: a new join starts at tableId 0 again and so deals these cards once more.
    /// </summary>
    int[][]? rigged;
    XDTableDataFake? data;
    IXDActionHandler? handler;
    /// <summary>
    /// The next dealer's id, on its way from ChooseNextLeader to BuildTable, which clears it. Null
    /// lets the table pick.
    /// </summary>
    string? setLeader;
    int tableId;

    public XDDataFake(Random? random = null, int[][]? rigged = null)
    {
        (this.random, this.rigged) = (random ?? Random.Shared, rigged);
        XDData.I = this;
    }

    public IXDTableData? Data => data;

    public IXDTableData? PrevData { get; private set; }

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public AsyncAction<string> GetUnFinishedGame() => AsyncAction<string>.FromResult(false);

    public AsyncAction<IXDTableData> ResumeTable(string? tableId) => throw new NotSupportedException("The simulator keeps no table");

    public AsyncAction<IXDTableData> JoinTable(IXDBet? bet, int tier, string context)
    {
        tableId = 0;
        return AsyncAction<IXDTableData>.FromResult(true, BuildTable(), "OK");
    }

    public AsyncAction<IXDTableData> JoinTestTable(int[][][][] sheets)
    {
        // Only the first sheet counts: by seat, then by card, each card a pair of numbers for
        // GetCardId. It must be set before JoinTable, which deals at once.
        rigged = [.. sheets[0].Select(static hand => hand.Select(static card => Card.GetCardId(card[0], card[1])).ToArray())];
        return JoinTable(null, 0, nameof(JoinTestTable));
    }

    /// <summary>The user goes when the round ends.</summary>
    public void RegisterLeaveTable(bool isLeaving)
    {
        if (handler == null || data?.GetMainPlayer() is not { } me) return;
        me.OnRegisterLeaveTable(isLeaving);
        // Runs beside the round's own routine, which looks at IsLeaving only after the settlement.
        handler.Context.StartRoutine(handler.OnRegisterLeaveTable(isLeaving, true));
    }

    public void OnLeavedAndBackToLobby()
    {
        if (data != null) PrevData = data;
        data = null;
        handler = null;
    }

    public void SendChat(string xdChatType, string content) { }

    public AsyncAction<long[]> GetManualMatchMakingBets() => AsyncAction<long[]>.FromResult(true, [5000, 100_000, 1_000_000], "OK");

    public long[]? GetBetArray(long bet) => null;

    public virtual IEnumerator SetHandlerAndStartGame(IXDActionHandler handler)
    {
        this.handler = handler;
        yield return handler.Construct(true, null);
        while (true)
        {
            yield return PlayRound(handler, data!);
            if (data!.GetMainPlayer() is { IsLeaving: true } me)
            {
                yield return handler.OnPlayerLeave(data.OnPlayerLeave(new XDLeaveInfo(me.Id, XDLeaveReason.Leave)));
                yield break;
            }
            yield return ChooseNextLeader(handler, data!);
            // Has to follow the choice, as it takes the new dealer from setLeader, and to come
            // before Construct, so that the handler finds the new table.
            BuildTable();
            yield return handler.Construct(true, null);
        }
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        callback.Invoke(true, "OK");
        yield break;
    }

    protected override void DoReset() { }

    XDTableDataFake BuildTable()
    {
        PrevData = data;
        // MakePeople still sees the last table here, because the field is set only after the
        // constructor has returned; that is how the gold carries over. The rigged cards go to the
        // first table alone.
        data = new XDTableDataFake(tableId, TableBet, setLeader, MakePeople(), random, tableId == 0 ? rigged : null);
        tableId++;
        setLeader = null;
        return data;
    }

    /// <summary>The user comes first. Copies, so that what is won here shows nowhere else; known faces keep their purse.</summary>
    private protected virtual IPublicProfile[] MakePeople()
    {
        if (data != null) return [.. data.Players.Select(static player => player.Profile!)];
        // The outfits go round in turn: with 3 records, the fourth name gets the first one again.
        // At least one record is needed.
        var outfits = GlobalApp.Resolve<IConfigAll>().ConfigBotClothes.Records;
        return
        [
            Make(AccountData.I.UserId, AccountData.I.DisplayName, AccountData.I.Gold, InventoryData.I.GetUserEquipedSkins(false)),
            .. names.Select((name, index) => Make($"fake-{name}", name, 500_000, outfits[index % outfits.Length].SkinSet.SplitNumbers<int>())),
        ];

        static IPublicProfile Make(string id, string name, long gold, int[] outfit) => PublicProfileImpl.FromApiProfile(new()
        {
            id = id,
            display_name = name,
            wallet = new() { gold = gold },
            metadata = new() { skinIds = outfit },
        });
    }

    IEnumerator PlayRound(IXDActionHandler handler, XDTableDataFake table)
    {
        yield return Bet(handler, table);
        yield return handler.Deal(null);
        yield return Wait.Seconds(0.5);

        var dealer = table.Players.First(static player => player.IsLeader);
        // The dealer comes last: with dealer.Order 3 at a table of six, the seats go 4, 5, 0, 1,
        // 2, 3. Skip and Take count places in the list, so this needs a table without gaps, in
        // seat order, as its constructor makes it.
        IXDPlayerData[] order = [.. table.Players.Skip(dealer.Order + 1), .. table.Players.Take(dealer.Order + 1)];
        for (var i = 0; i < order.Length; i++)
        {
            // Passes over hands that win by themselves, as their owners are never asked to draw.
            // The neighbour in the order is handed over separately, whatever the cards.
            var next = order.Skip(i + 1).FirstOrDefault(static player => !IsAutoWin(player));
            yield return TakeTurn(handler, table, order[i], order.ElementAtOrDefault(i + 1), next, IsAutoWin(dealer));
        }
        Settle(table, dealer);
        yield return handler.PlayEndGameAndReward(null);
    }

    IEnumerator Bet(IXDActionHandler handler, XDTableDataFake table)
    {
        var levels = table.BetLevels!;
        if (table.GetMainPlayer() is { IsLeader: false } me)
        {
            var answer = new AsyncAction<long>();
            yield return handler.AskBet(TrustedTime.Timestamp + ThinkingTime, levels, answer);
            // An answer of 0 becomes the table's bet, 3000.
            yield return Place(me, answer.Result == 0 ? table.Bet : answer.Result);
        }
        foreach (var player in table.Players)
            if (player is { IsMainPlayer: false, IsLeader: false }) yield return Place(player, levels[random.Next(levels.Length)]);

        // Not an iterator itself, so the stake is already in the player's data when the handler's
        // routine starts.
        IEnumerator Place(IXDPlayerData player, long bet)
        {
            player.OnPlayerBet(bet);
            return handler.OnPlayerBet(player, bet, null);
        }
    }

    IEnumerator TakeTurn(IXDActionHandler handler, XDTableDataFake table, IXDPlayerData player, IXDPlayerData? nextOrderPlayer, IXDPlayerData? nextPlayer, bool isDecided)
    {
        // The dealer's hand wins by itself, so the others draw nothing and the handler hears of no
        // turn. A player who also has such a hand goes on below, skips the loop and is still
        // reported as passing.
        if (isDecided && !IsAutoWin(player))
        {
            player.EndTurnAndFinish();
            yield break;
        }
        // Tested again after each card, since a card may turn the hand into one that wins by
        // itself. Each pass sets a new deadline.
        while (!IsAutoWin(player))
        {
            var now = TrustedTime.Timestamp;
            player.StartTurn(now, now + ThinkingTime);
            yield return handler.OnBeginTurn(player, now, now + ThinkingTime);
            bool hits;
            if (player.IsMainPlayer)
            {
                var answer = new AsyncAction();
                yield return handler.AskInput(player, null, answer);
                hits = answer.IsSuccess;
            }
            else
            {
                hits = WantsToDraw(player);
                yield return Wait.Seconds(hits ? random.Next(1, 4) : 0.5 + random.NextDouble() / 2);
            }
            // DealOneMoreCard gives null for a hand that can take no more or for an empty pack,
            // which ends the turn like a stand.
            if (!hits || table.DealOneMoreCard(player) is not { } card) break;
            yield return handler.OnPlayerTakeCard(player, card, null);
            yield return Wait.Seconds(0.5);
        }
        player.EndTurnAndFinish();
        yield return handler.OnPlayerPassTurn(player, nextOrderPlayer, nextPlayer, null);
    }

    bool WantsToDraw(IXDPlayerData player)
    {
        if (!player.CanDealMore()) return false;
        player.GetPoints(out var points, out var kind, out _);
        if (kind == XDSetKind.Bust) return true;
        var chance = points switch { <= 16 => 100, 17 => 80, 18 => 15, 19 => 5, _ => 0 };
        // Next(100) gives 0 to 99, so a chance of 100 draws for certain and 0 not at all; 17
        // points draw on 0 to 79.
        return random.Next(100) < chance;
    }

    IEnumerator ChooseNextLeader(IXDActionHandler handler, XDTableDataFake table)
    {
        var answer = new AsyncAction();
        yield return handler.AskTakeLeader(TrustedTime.Timestamp + LeaderAnswerTime, answer);
        var me = table.GetMainPlayer()!.Id;
        // After a yes the user is the only candidate. Otherwise everybody is, the user too, who
        // may therefore have to deal all the same.
        string[] volunteers = answer.IsSuccess ? [me] : [.. table.Players.Select(static player => player.Id)];
        setLeader = volunteers[random.Next(volunteers.Length)];
        yield return handler.Cleanup(null);
        yield return handler.OnPlayerBecomeLeader(setLeader, volunteers, answer.IsSuccess ? LeaderType.OnlyRegistered : LeaderType.Random, null);
    }

    static bool IsAutoWin(IXDPlayerData player)
    {
        player.GetPoints(out _, out _, out var isAutoWin);
        return isAutoWin;
    }

    /// <summary>Stakes change hands one to one. First the dealer takes in, then the dealer pays.</summary>
    private protected static void Settle(XDTableDataFake table, IXDPlayerData dealer)
    {
        var changes = new List<(long Amount, string From)>();
        // Two passes put the dealer's takings before the payments in changes. Any other outcome of
        // the comparison moves no gold.
        foreach (var outcome in (CompareResult[])[CompareResult.Bigger, CompareResult.Smaller])
        {
            foreach (var player in table.Players)
            {
                if (player == dealer || XDUtils.XDCompare(CardsOf(dealer), true, CardsOf(player), false) != outcome) continue;
                // Seen from the dealer: a stake of 3000 gives 3000 against a beaten player, whose
                // own change is -3000, and -3000 against a winner.
                var gain = outcome == CompareResult.Bigger ? player.CurrentBet : -player.CurrentBet;
                var payer = gain > 0 ? player.Id : dealer.Id;
                dealer.Profile!.Wallet!.gold += gain;
                player.Profile!.Wallet!.gold -= gain;
                changes.Add((gain, payer));
                player.OnWinLoseRewards([new ItemChangeDefault(ItemIds.Gold, player.Profile.Wallet.gold, -gain, player.Id, payer)]);
            }
        }
        // Read after both passes, so that each of the dealer's changes carries the final purse:
        // +3000 and -6000 on 500000 both come with 497000.
        var gold = dealer.Profile!.Wallet!.gold;
        dealer.OnWinLoseRewards([.. changes.Select(change => new ItemChangeDefault(ItemIds.Gold, gold, change.Amount, dealer.Id, change.From))]);

        static int[] CardsOf(IXDPlayerData player) => [.. player.Cards!.Select(static card => card.Identify)];
    }
}
