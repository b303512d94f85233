/*
 * Keeps the state of a series of matches played for one pot, and answers questions about its bets
 * and money. SatPhatData holds what the server sent last and is replaced field by field through
 * Migrate. Its bet history runs from the oldest to the newest, and the last bet, the folded player
 * and the totals are all worked out from it. Call GetBetInfo to reach the betting, because it
 * links the pot that IsFirstBet depends on. GetMoneyFlows turns payments to and from the pot into
 * changes of gold.
 */
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>The money in the middle.</summary>
public interface IPot
{
    bool IsCollected { get; }
    long Pot { get; }

    /// <summary>Whether nobody bets any more.</summary>
    bool IsFinished { get; }
}

/// <summary>Whose bet it is, and what may be bet.</summary>
public interface IBetInfo
{
    string? ActorId { get; }
    string? UniqueKey { get; }
    long ExpiredAt { get; }
    long StartedAt { get; }
    /// <summary>
    /// Set by SatPhatData.GetBetInfo, not by the server.
    /// </summary>
    IPot? Pot { get; set; }
    long LastBet { get; }
    long MinBet { get; }
    bool IsFirstBet { get; }

    /// <summary>Of the last one to bet among those the filter takes.</summary>
    IPlayerTotalBet? GetTotalBet(Predicate<string?> filterId);

    long MaxBet(string? userId);
    bool CanRaiseMore(string? userId);
}

/// <summary>The last bet.</summary>
public interface IBetResponse
{
    string? ActorId { get; }
    int Set5Index { get; }
    bool IsAccepted { get; set; }
    bool IsGiveup { get; }
    string? Error { get; set; }
    bool IsRaised { get; }
    bool IsAllIn { get; }
    bool IsFinished { get; }
    long Bet { get; }

    /// <summary>Player by player, the last to bet first.</summary>
    IPlayerTotalBet[] TotalBets { get; }

    IPot Pot { get; }
}

public interface IPlayerTotalBet
{
    string? UserId { get; }
    long TotalBet { get; }
    bool IsAllIn { get; }

    /// <summary>The number of the bet, from 1.</summary>
    int BetTurnCount { get; }
}

public interface IBetMoneyFlow : IMoneyFlow
{
    /// <summary>What the player has afterwards.</summary>
    long NetAmount { get; }

    /// <summary>What the pot has afterwards.</summary>
    long PotAmount { get; }
}

/// <summary>A series of matches for one pot, with bets between them.</summary>
public interface ITLMN2SatPhatData : IPot
{
    long OrigialBet { get; }

    /// <summary>The present match of the series, from 0.</summary>
    int MatchIndex { get; }

    IBetInfo? GetBetInfo();

    /// <summary>Who has just given up, if anybody.</summary>
    string? GetFoldedPlayer();

    /// <param name="converted">The same as changes of gold, the pot's and the players'.</param>
    IBetMoneyFlow[] GetMoneyFlows(Predicate<IBetMoneyFlow> condition, out List<IItemChange> converted);

    IBetResponse GetResponse();
}

public static partial class TLMN2Modals
{
    /// <summary>The pot among payers and receivers.</summary>
    public const string PotId = "pot";

    /// <summary>
    /// Implements IPot itself, so the pot handed to bet infos and responses is this object and
    /// follows later changes to it.
    /// </summary>
    public sealed class SatPhatData : ITLMN2SatPhatData
    {
        public int matchIndex;
        public SaphatPot? pot;

        /// <summary>The stake of the series.</summary>
        public long originalBetAmount;

        /// <summary>
        /// Null when there is no betting; the pot then counts as unfinished and the history as
        /// empty.
        /// </summary>
        public SatPhatPockerBetInfo? pokerBetting;

        /// <summary>What everybody paid at the deal, and what the pot paid out.</summary>
        public BetMoneyFlow[]? potPassiveMoneyFlows;

        /// <summary>What players have bet.</summary>
        public BetMoneyFlow[]? potActiveMoneyFlows;

        long ITLMN2SatPhatData.OrigialBet => originalBetAmount;
        int ITLMN2SatPhatData.MatchIndex => matchIndex;
        /// <summary>
        /// Only the exact word "claimed" counts. A missing pot is not collected and holds 0.
        /// </summary>
        bool IPot.IsCollected => pot is { status: "claimed" };
        long IPot.Pot => pot?.amount ?? 0;

        [JsonIgnore] public bool IsFinished => pokerBetting is { phase: TLMN2BetPhase.Ended };

        /// <summary>
        /// The newest entry, as the history is in order of time. Null for a missing or empty
        /// history.
        /// </summary>
        internal SatPhatPockerBetHistoryItem? LastBet => pokerBetting?.history is { Length: > 0 } history ? history[^1] : null;

        public IBetInfo? GetBetInfo()
        {
            // The link is kept out of the JSON, and Migrate brings in another betting object.
            // Taking pokerBetting directly could therefore leave Pot null, and IsFirstBet would be
            // false.
            if (pokerBetting != null) pokerBetting.Pot = this;
            return pokerBetting;
        }

        /// <summary>
        /// Looks at the newest bet alone: as soon as somebody bets after the fold, this is null
        /// again.
        /// </summary>
        public string? GetFoldedPlayer() => LastBet is { action: TLMN2BetAction.Fold } fold ? fold.playerId : null;

        public IBetResponse GetResponse() => new SatPhatPockerBetResponse(this);

        public IBetMoneyFlow[] GetMoneyFlows(Predicate<IBetMoneyFlow> condition, out List<IItemChange> converted)
        {
            // Passive flows come before active ones, each group in the order received.
            BetMoneyFlow[] flows = [.. ((BetMoneyFlow[])[.. potPassiveMoneyFlows ?? [], .. potActiveMoneyFlows ?? []]).Where(flow => condition(flow))];
            // Made from the filtered flows only, with two changes for each flow that touches the
            // pot and none for others.
            converted = [.. flows.SelectMany(static flow => flow.ToChanges())];
            return flows;
        }

        /// <summary>
        /// Takes over the references without copying, so both objects share the pot, betting and
        /// flows afterwards.
        /// </summary>
        public void Migrate(SatPhatData from) =>
            (matchIndex, pot, originalBetAmount, pokerBetting, potPassiveMoneyFlows, potActiveMoneyFlows) =
            (from.matchIndex, from.pot, from.originalBetAmount, from.pokerBetting, from.potPassiveMoneyFlows, from.potActiveMoneyFlows);
    }

    public sealed class SaphatPot
    {
        public long amount;

        /// <summary>"unclaimed" or "claimed".</summary>
        public string? status;
    }

    /// <summary>A flow from or to <see cref="PotId"/>.</summary>
    public sealed class BetMoneyFlow : MergedMoneyFlow, IBetMoneyFlow
    {
        public long netAmount, potAmount;

        long IBetMoneyFlow.NetAmount => netAmount;
        long IBetMoneyFlow.PotAmount => potAmount;

        /// <summary>
        /// The payer loses the amount before tax and the receiver gains the one after it. With 1000
        /// before and 950 after, paying in gives the pot +950 and the player -1000; paying out
        /// takes 1000 from the pot, whose remaining amount is stated as 0, and gives the player
        /// +950.
        /// </summary>
        internal IItemChange[] ToChanges() =>
            toId == PotId ? [Change(potAmount, afterTax, PotId, fromId), Change(netAmount, -beforeTax, fromId, fromId)]
            : fromId == PotId ? [Change(0, -beforeTax, PotId, PotId), Change(netAmount, afterTax, toId, PotId)]
            : [];

        /// <summary>
        /// Quantity is what the owner has afterwards, delta the change that led there. A missing id
        /// becomes an empty string.
        /// </summary>
        static ItemChangeDefault Change(long quantity, long delta, string? owner, string? source) => new(ItemIds.Gold, quantity, delta, owner ?? "", source ?? "");
    }

    public sealed class SatPhatPockerBetInfo : IBetInfo
    {
        /// <summary>A <see cref="TLMN2BetPhase"/>.</summary>
        public string? phase;

        /// <summary>
        /// Null when it is nobody's turn; the actor is then null and both times are 0.
        /// </summary>
        public SatPhatPockerBetTurn? turn;
        public long maxBet, minBet;

        /// <summary>The oldest first.</summary>
        public SatPhatPockerBetHistoryItem[]? history;

        [JsonIgnore] public IPot? Pot { get; set; }

        string? IBetInfo.ActorId => turn?.playerId;
        string? IBetInfo.UniqueKey => null;
        long IBetInfo.ExpiredAt => turn?.endTimestamp ?? 0;
        long IBetInfo.StartedAt => turn?.startTimestamp ?? 0;
        /// <summary>
        /// The amount of the newest bet alone, not the player's total; 0 before the first bet.
        /// </summary>
        long IBetInfo.LastBet => history is { Length: > 0 } ? history[^1].amount : 0;
        long IBetInfo.MinBet => minBet;
        /// <summary>
        /// Needs a linked pot that is still being bet for, and a history that is missing or empty.
        /// </summary>
        bool IBetInfo.IsFirstBet => Pot is { IsFinished: false } && history is not { Length: > 0 };

        /// <summary>
        /// Totals come newest first, so this is the most recent bettor that the filter accepts, not
        /// the one with the highest total.
        /// </summary>
        public IPlayerTotalBet? GetTotalBet(Predicate<string?> filterId) => GetTotalBets().FirstOrDefault(total => filterId(total.UserId));

        /// <summary>
        /// One limit holds for the whole table; the id makes no difference.
        /// </summary>
        public long MaxBet(string? userId) => maxBet;

        /// <summary>
        /// Reads the actions allowed to the one whose turn it is. The id is not compared, so check
        /// ActorId to learn whom the answer concerns. Without a turn it is false.
        /// </summary>
        public bool CanRaiseMore(string? userId) => turn?.allowActions?.Contains(TLMN2BetAction.Raise) == true;

        /// <inheritdoc cref="IBetResponse.TotalBets"/>
        internal IPlayerTotalBet[] GetTotalBets() =>
        [
            .. (history ?? []).Index().Reverse().DistinctBy(static bet => bet.Item.playerId)
                .Select(static bet => new TLMN2PockerPlayerTotalBet(bet.Item.playerId, bet.Item.total, bet.Item.action == TLMN2BetAction.AllIn, bet.Index + 1)),
        ];
    }

    public sealed class SatPhatPockerBetTurn
    {
        public string? playerId;
        public long startTimestamp, endTimestamp;

        /// <summary>Some of <see cref="TLMN2BetAction"/>.</summary>
        public string[]? allowActions;
    }

    public sealed class SatPhatPockerBetHistoryItem
    {
        public string? playerId;
        public long startTimestamp, endTimestamp;
        public string? action;
        public string[]? allowActions;

        /// <summary>Of this bet, and of all that the player has bet.</summary>
        public long amount, total;
    }

    /// <summary>
    /// A view of the newest bet. The bet and the totals are fixed when it is made, while
    /// IsFinished, Pot and GetHistory read the present state, so get a new one after each change.
    /// </summary>
    public sealed class SatPhatPockerBetResponse(SatPhatData satphat) : IBetResponse
    {
        readonly SatPhatPockerBetHistoryItem? last = satphat.LastBet;

        public string? ActorId => last?.playerId;
        public int Set5Index => 4;
        /// <summary>
        /// Not derived from the history: true until a caller sets it, as Error is null until then.
        /// </summary>
        public bool IsAccepted { get; set; } = true;
        public bool IsGiveup => CheckLastAction(TLMN2BetAction.Fold);
        public string? Error { get; set; }
        public bool IsRaised => CheckLastAction(TLMN2BetAction.Raise);
        public bool IsAllIn => CheckLastAction(TLMN2BetAction.AllIn);
        public bool IsFinished => satphat.IsFinished;
        public long Bet => last?.amount ?? 0;
        public IPlayerTotalBet[] TotalBets { get; } = satphat.pokerBetting?.GetTotalBets() ?? [];
        public IPot Pot => satphat;

        public SatPhatPockerBetHistoryItem[]? GetHistory() => satphat.pokerBetting?.history;

        public SatPhatPockerBetHistoryItem? GetLastHistory() => last;

        /// <summary>
        /// Without a bet the action is null and equals no word, so folding, raising and going all
        /// in are all false.
        /// </summary>
        public bool CheckLastAction(string action) => last?.action == action;
    }

    /// <summary>
    /// Built from a player's newest entry. If A bets 100, B 200 and A 300 more, the result is A
    /// with 400 as number 3, then B with 200 as number 2.
    /// </summary>
    sealed record TLMN2PockerPlayerTotalBet(string? UserId, long TotalBet, bool IsAllIn, int BetTurnCount) : IPlayerTotalBet;

    public sealed class SatPhatBetActionInput
    {
        public long amount;
        public string? action;
    }

    /// <summary>The server asks who goes on with the series.</summary>
    public sealed class SatPhatContinueAsk_Emit
    {
        public string[]? players;

        /// <summary>With "startTimestamp" and "endTimestamp".</summary>
        public Dictionary<string, long>? timer;

        /// <summary>The question's text key.</summary>
        public string? message;

        /// <summary>
        /// False when the message has no list of players.
        /// </summary>
        public bool HasPlayer(string playerId) => players?.Contains(playerId) == true;

        public bool TryGet_startTimestamp(out long value) => TryGet("startTimestamp", out value);

        public bool TryGet_endTimestamp(out long value) => TryGet("endTimestamp", out value);

        bool TryGet(string name, out long value)
        {
            // Gives the out parameter a value for the case of a missing timer, where the lookup
            // below doesn't run.
            value = 0;
            return timer?.TryGetValue(name, out value) == true;
        }
    }

    public sealed class SatPhatNextSet5Input
    {
        /// <summary>
        /// False unless it is set, so going on has to be chosen.
        /// </summary>
        public bool continuePlaying;
    }
}
