using Newtonsoft.Json;

namespace Tolvix.Protocol;

public interface ITLMN2CardData
{
    /// <summary>As on the wire.</summary>
    int Id { get; }

    int Kind { get; }
    int Value { get; }

    /// <summary>As in the rules and the artwork.</summary>
    int LegacyId { get; }

    bool IsSelected { get; set; }

    /// <summary>Throws for an id that names no card.</summary>
    Card ToLegacy(string? owner, bool isUsed);
}

/// <summary>Somebody at the table.</summary>
public interface ITLMN2PlayerData
{
    /// <summary>Null until it is known.</summary>
    IPublicProfile? Profile { get; set; }

    string? Id { get; }

    /// <summary>The seat, from 1.</summary>
    int Position { get; }

    /// <summary>The seat, from 0.</summary>
    int PositionIndex { get; }

    string? Status { get; }
    bool IsDisconnected { get; }

    /// <summary>Whether the player goes when the match is over.</summary>
    bool IsLeaving { get; set; }

    bool IsLeader { get; }
    bool IsGuest { get; }

    /// <summary>Plays from the next match on.</summary>
    bool IsWaiting { get; }

    bool IsPlaying { get; }

    /// <summary>Whether it is the one whose hand lies open.</summary>
    bool IsMainPlayer { get; set; }

    int Stamina { get; }
    ITLMN2CardData[] Cards { get; }
    int CardCount { get; }

    /// <summary>Once the player has finished.</summary>
    ITLMN2PlayerResult? Result { get; }

    void OnStartGame(TLMN2Modals.PlayerCardData dealt);

    /// <summary>Takes cards out of the hand. False when the main player does not hold them.</summary>
    bool OnPlayCards(int[] cardIds);

    void OnFinished(TLMN2Modals.PlayerResult? result);
    void OnDisconnect();
    void OnReconnect();

    // The main player's hand; cards by their ids in the rules.

    /// <summary>Selects these cards and no others.</summary>
    List<Card> SelectCards(int[]? legacyIds);

    /// <summary>The first set, from the lowest card on, that beats the target.</summary>
    ICardSet? SuggestedSet(ICardSet? targetSet);

    /// <summary>A set with that card that beats the target.</summary>
    ICardSet? SuggestedSet(ICardSet targetSet, int legacyId);

    /// <summary>A set to lead with: what is hard to get rid of first, twos and what chops last.</summary>
    /// <param name="refreshTable">Only the lowest card counts.</param>
    ICardSet? SuggestFirstTurn(bool refreshTable);

    /// <summary>What the selected cards form.</summary>
    ICardSet? GetCurrentSet();

    List<Card> GetUnUsedCards();
    List<Card> GetSelectedCards();

    /// <summary>Whether the hand chops that set even when it is not the player's turn.</summary>
    bool CanForceTakenTurn(ICardSet? target);

    /// <summary>The highest chain of four pairs in the hand.</summary>
    ICardSet? TryGetFourPairsChain();
}

public static partial class TLMN2Modals
{
    public sealed class CardData : ITLMN2CardData
    {
        public int id;

        [JsonIgnore] public bool IsSelected { get; set; }

        int ITLMN2CardData.Id => id;
        int ITLMN2CardData.Kind => id % 10;
        int ITLMN2CardData.Value => id / 10;

        [JsonIgnore] public int LegacyId => TLMN2Utils.ToLegacy_CardId(id);

        public Card ToLegacy(string? owner, bool isUsed) => new(owner, isUsed, id / 10, id % 10, -1) { IsSelected = IsSelected };

        internal static CardData[] From(IEnumerable<int> ids) => [.. ids.Select(static id => new CardData { id = id })];
    }

    /// <summary>Somebody's hand, or only its size.</summary>
    public sealed class PlayerCardData
    {
        public string? id;
        public int cardsCount;

        /// <summary>Absent when the receiver may not see them.</summary>
        public int[]? cards;

        /// <summary>The cards, face down where they are not known.</summary>
        internal CardData[] ToHand() => CardData.From(cards ?? Enumerable.Repeat(TLMN2Utils.FaceDown, Math.Max(0, cardsCount)));
    }

    public sealed partial class PlayerData : ITLMN2PlayerData
    {
        public string? id;
        public int position;

        /// <summary>A <see cref="TLMN2PlayerStatus"/>.</summary>
        public string? status;

        public bool isDisconnected, isLeaving;

        /// <summary>In a table's copy only when the receiver's hands are to be replaced.</summary>
        public CardData[]? cards;

        public UserWallet? wallet;

        /// <summary>Leads the table.</summary>
        public bool isTableOwner;

        public PlayerResult? result;
        public int stamina;

        [JsonIgnore] public IPublicProfile? Profile { get; set; }

        [JsonIgnore] public bool IsMainPlayer { get; set; }

        string? ITLMN2PlayerData.Id => id;
        int ITLMN2PlayerData.Position => position;
        int ITLMN2PlayerData.PositionIndex => position - 1;
        string? ITLMN2PlayerData.Status => status;
        bool ITLMN2PlayerData.IsDisconnected => isDisconnected;
        bool ITLMN2PlayerData.IsLeaving { get => isLeaving; set => isLeaving = value; }
        bool ITLMN2PlayerData.IsLeader => isTableOwner;
        bool ITLMN2PlayerData.IsGuest => status == TLMN2PlayerStatus.Guest;
        bool ITLMN2PlayerData.IsWaiting => status == TLMN2PlayerStatus.Waiting;
        bool ITLMN2PlayerData.IsPlaying => status == TLMN2PlayerStatus.Playing;
        int ITLMN2PlayerData.Stamina => stamina;
        ITLMN2CardData[] ITLMN2PlayerData.Cards => cards ?? [];
        int ITLMN2PlayerData.CardCount => cards?.Length ?? 0;
        ITLMN2PlayerResult? ITLMN2PlayerData.Result => result;

        public void OnStartGame(PlayerCardData dealt) => cards = dealt.ToHand();

        public bool OnPlayCards(int[] cardIds)
        {
            CardData[] hand = cards ?? [];
            CardData[] rest = [.. hand.Where(card => !cardIds.Contains(card.id))];
            if (rest.Length + cardIds.Length != hand.Length)
            {
                if (IsMainPlayer) return false;
                // Of a hand that lies face down only the size is known.
                rest = [.. hand.Skip(cardIds.Length)];
            }
            cards = rest;
            return true;
        }

        public void OnFinished(PlayerResult? result) => this.result = result;

        public void OnDisconnect() => isDisconnected = true;

        public void OnReconnect() => isDisconnected = false;

        /// <summary>Takes the hand as it is when the user comes to the table.</summary>
        public void JoinNormalTable(PlayerCardData? held) => cards = held?.ToHand() ?? [];

        /// <inheritdoc cref="TableData.Migrate"/>
        public void Migrate(PlayerData from, string mainPlayerId, string context)
        {
            var isDeal = context == TLMN2Event.GameStarted;
            (id, position, status, stamina) = (from.id, from.position, from.status, from.stamina);
            (isDisconnected, isLeaving, isTableOwner) = (from.isDisconnected, from.isLeaving, from.isTableOwner);
            IsMainPlayer = id == mainPlayerId;
            if (isDeal) wallet = from.wallet;
            if (from.cards != null || isDeal || context == TLMN2Event.JoinSpecificTable)
                cards = IsMainPlayer && context == TLMN2Event.JoinSpecificTable ? [] : from.cards;
            if (context != TLMN2Event.PlayCard && (from.cards != null || isDeal)) result = from.result;
        }
    }
}
