/*
 * Carries the result of a match from JSON fields to callers, who read it through interfaces.
 * GameEndData is the root: it holds the scoreboard, the money flows and the rewards, and the
 * scoreboard in turn holds one result for each listed player and perhaps an instant win. Card
 * getters come in twos, one giving the ids as they arrived and one passing them through TLMN2Utils
 * for legacy ids. MoneyItemChanges is not part of the message and has to be set after reading.
 */
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>Money that goes from one player to another, or to or from a pot.</summary>
public interface IMoneyFlow
{
    string? FromId { get; }
    string? ToId { get; }

    /// <summary>What the payer loses.</summary>
    long BeforeTax { get; }

    /// <summary>What the receiver gets.</summary>
    long AfterTax { get; }

    long Tax { get; }
}

/// <summary>How a match ended.</summary>
public interface ITLMN2GameEndData
{
    /// <summary>What the money flows do to each player. Filled when the end is applied.</summary>
    Dictionary<string, ItemChangeGroup>? MoneyItemChanges { get; set; }

    IMoneyFlow[] GetMoneyFlows();
    ITLMN2ScoreBoardData? GetScoreBoard();
    IItem[] GetPlayerRewards(string? playerId);
}

public interface ITLMN2ScoreBoardData
{
    ITLMN2PlayerResult[] Results { get; }

    /// <summary>When somebody won with what was dealt.</summary>
    ITLMN2InstantWinData? InstantWin { get; }
}

public interface ITLMN2PlayerResult
{
    string? PlayerId { get; }

    /// <summary>1 for the first, 4 for the last.</summary>
    int Rank { get; }

    /// <summary>Never got to play a card.</summary>
    bool IsFrozen { get; }

    string? JailedById { get; }
    int[] GetCardsLeft();
    int[] GetLegacyCardsLeft();

    /// <summary>What the player pays extra for having kept.</summary>
    int[][] GetJailCardSets();

    int[][] GetLegacyJailCardSets();
}

public interface ITLMN2InstantWinData
{
    string? PlayerId { get; }
    string? WinType { get; }
    int[] GetCards();
    int[] GetLegacyCards();
}

public static partial class TLMN2Modals
{
    public sealed class GameEndData : ITLMN2GameEndData
    {
        public ScoreboardData? scoreboard;
        public MergedMoneyFlow[]? moneyFlows;
        public PlayerReward[]? rewards;

        /// <summary>
        /// Kept out of the JSON both ways, so it stays null after reading until the code that
        /// applies the end sets it.
        /// </summary>
        [JsonIgnore] public Dictionary<string, ItemChangeGroup>? MoneyItemChanges { get; set; }

        /// <summary>
        /// The array is the field itself, seen as IMoneyFlow[]: a write to it changes this object,
        /// and storing another kind of flow in it throws.
        /// </summary>
        public IMoneyFlow[] GetMoneyFlows() => moneyFlows ?? [];

        public ITLMN2ScoreBoardData? GetScoreBoard() => scoreboard;

        /// <summary>
        /// An empty id is turned away first, as a null one would otherwise match rewards that came
        /// without a player. The result is a new array holding the same reward objects.
        /// </summary>
        public IItem[] GetPlayerRewards(string? playerId) =>
            string.IsNullOrEmpty(playerId) ? [] : [.. (rewards ?? []).Where(reward => reward.playerId == playerId)];
    }

    public sealed class ScoreboardData : ITLMN2ScoreBoardData
    {
        public string? winnerId;
        public List<PlayerResult>? results;
        public InstantWinData? instantWin;

        /// <summary>
        /// Built anew at each read and in the order of the list, not sorted by rank. Changing the
        /// array leaves the list alone, but the results in it are shared.
        /// </summary>
        ITLMN2PlayerResult[] ITLMN2ScoreBoardData.Results => [.. results ?? []];
        ITLMN2InstantWinData? ITLMN2ScoreBoardData.InstantWin => instantWin;
    }

    public sealed class PlayerResult : ITLMN2PlayerResult
    {
        public string? playerId;
        public int rank;

        /// <summary>What is left of the hand.</summary>
        public int[]? cards;

        public bool isFrozen;
        public JailCardData[]? jailCardSets;
        public string? jailedById;

        string? ITLMN2PlayerResult.PlayerId => playerId;
        int ITLMN2PlayerResult.Rank => rank;
        bool ITLMN2PlayerResult.IsFrozen => isFrozen;
        string? ITLMN2PlayerResult.JailedById => jailedById;

        /// <summary>
        /// Hands out the field's own array, which GameStarted_Emit.ApplyAutoWin then puts into the
        /// open hands.
        /// </summary>
        public int[] GetCardsLeft() => cards ?? [];

        public int[] GetLegacyCardsLeft() => TLMN2Utils.ToLegacy_CardIds(cards);

        /// <summary>
        /// A set without ids becomes an empty array instead of being dropped, so index i here is
        /// still index i in jailCardSets, where its kind and multiplier are.
        /// </summary>
        public int[][] GetJailCardSets() => [.. (jailCardSets ?? []).Select(static set => set.cardIds ?? [])];

        public int[][] GetLegacyJailCardSets() => [.. (jailCardSets ?? []).Select(static set => TLMN2Utils.ToLegacy_CardIds(set.cardIds))];
    }

    public sealed class JailCardData
    {
        public float multiplier;

        /// <summary>A <see cref="TLMN2JailKind"/>.</summary>
        public string? kind;

        public int[]? cardIds;
    }

    public sealed class InstantWinData : ITLMN2InstantWinData
    {
        public string? playerId;
        public int[]? cards;

        /// <summary>A name that <see cref="TLMN2Utils.ToLegacy_InstantWinType"/> knows.</summary>
        public string? winType;

        string? ITLMN2InstantWinData.PlayerId => playerId;
        string? ITLMN2InstantWinData.WinType => winType;

        public int[] GetCards() => cards ?? [];

        public int[] GetLegacyCards() => TLMN2Utils.ToLegacy_CardIds(cards);
    }

    /// <summary>
    /// Left unsealed because ChatHeoPenalty derives from it, so a chop during play carries the same
    /// fields as a flow at the end.
    /// </summary>
    public class MergedMoneyFlow : IMoneyFlow
    {
        public string? fromId, toId;
        public long beforeTax, tax, afterTax;

        string? IMoneyFlow.FromId => fromId;
        string? IMoneyFlow.ToId => toId;
        long IMoneyFlow.BeforeTax => beforeTax;
        long IMoneyFlow.AfterTax => afterTax;
        long IMoneyFlow.Tax => tax;
    }

    /// <summary>
    /// Is itself an IItem, so rewards need no conversion. IItem does not show the player, which is
    /// why GetPlayerRewards filters before handing them out.
    /// </summary>
    public sealed class PlayerReward : IItem
    {
        public string? playerId;
        public int itemId;
        public long quantity;

        public int GetId() => itemId;

        public long GetQuantity() => quantity;
    }
}
