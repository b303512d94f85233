namespace Tolvix.Protocol;

/// <summary>What a card is worth. Tien Len plays with three (the lowest) to two.</summary>
public enum CardValue : sbyte
{
    None,

    /// <summary>Lies face down.</summary>
    Anonymous,

    Joker, Ba, Bon, Nam, Sau, Bay, Tam, Chin, Muoi, J, Q, K, A, Heo,
}

/// <summary>The suits, spades the lowest. They only decide between cards of one value.</summary>
public enum CardKind : sbyte { Anonymous, Bich, Chuon, Ro, Co }

/// <summary>How one card or set does against another.</summary>
public enum CompareResult
{
    /// <summary>The two don't meet.</summary>
    Invalid = -99,

    Smaller = -1,
    Equally = 0,
    Bigger = 1,
}

public interface IIdentify
{
    int Identify { get; }
}

/// <summary>A playing card, in somebody's hand or on the table. Its id is suit × 100 + value: 415 is the two of hearts.</summary>
public sealed partial class Card : IIdentify
{
    /// <param name="incrementalId">What a card that lies face down is revealed by.</param>
    public Card(string? owner, bool isUsed, int value, int kind, int incrementalId)
    {
        (Owner, IsUsed, Index, KindIndex, IncrementalId) = (owner, isUsed, value, kind, incrementalId);
        if ((byte)value > (byte)CardValue.Heo) throw new InvalidOperationException($"Card value range is: [0..15] but received: {value}");
        if ((byte)kind > (byte)CardKind.Co) throw new InvalidCastException($"Card kind range is: [0..4] but received: {kind}");
    }

    public Card(int value, int kind) : this(null, false, value, kind, -1) { }

    public int IncrementalId { get; }

    /// <summary>The player who holds or played it.</summary>
    public string? Owner { get; }

    /// <summary>Whether it has been played.</summary>
    public bool IsUsed { get; set; }

    public bool IsSelected { get; set; }

    /// <summary>The <see cref="Value"/> as a number.</summary>
    public int Index { get; set; }

    /// <summary>The <see cref="Kind"/> as a number.</summary>
    public int KindIndex { get; set; }

    public CardValue Value => (CardValue)Index;

    public CardKind Kind => (CardKind)KindIndex;

    public int Identify => GetCardId(KindIndex, Index);

    public bool IsAnonymoust => Value == CardValue.Anonymous || Kind == CardKind.Anonymous;

    public static int GetCardId(int kind, int value) => kind * 100 + value;

    public static int GetCardId(CardKind kind, CardValue value) => GetCardId((int)kind, (int)value);

    public static Card FromId(int id) => new(id % 100, id / 100);

    public static void GetCardId(int id, out CardKind kind, out CardValue value) => (kind, value) = ((CardKind)(id / 100), (CardValue)(id % 100));

    /// <summary>False when it was played before.</summary>
    public bool MarkAsUsed()
    {
        if (IsUsed)
        {
            GameLogger.I.LogError("This card is already used.");
            return false;
        }
        return IsUsed = true;
    }

    /// <summary>Turns a card face up, if it is the one that is meant.</summary>
    public void UnMaskAnonymoustCard(int incrementalId, int value, int kind)
    {
        var problem = incrementalId == -1 ? "unlock incremental id is invalid."
            : IncrementalId == -1 ? "this card's incremental id is invalid."
            : IncrementalId != incrementalId ? "the incremental identify does not match."
            : !IsAnonymoust ? ""
            : value is < (int)CardValue.Ba or > (int)CardValue.Heo ? "Value to unmask is not on range [Ba..Heo]."
            : kind is < (int)CardKind.Bich or > (int)CardKind.Co ? "Value to unmask is not on range [Bich..Co]."
            : null;
        if (problem == null) (Index, KindIndex) = (value, kind);
        else if (problem != "") GameLogger.I.Log($"Card.UnMaskAnonymoustCard: {problem}");
    }

    /// <param name="acceptEqually">Otherwise a card compared with itself is invalid.</param>
    public CompareResult CompareCard(Card? other, bool acceptEqually)
    {
        if (!IsValidForTLMN(this) || !IsValidForTLMN(other)) return CompareResult.Invalid;
        var result = CardComparer.TryCompareCard(this, other);
        return result == CompareResult.Equally && !acceptEqually ? CompareResult.Invalid : result;
    }

    public override string ToString() => $"{Value} {Kind}";
}
