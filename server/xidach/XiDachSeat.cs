using System.Runtime.InteropServices;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Server;

/// <summary>Somebody at a Xi Dach table.</summary>
/// <param name="own">Set for the house's own players.</param>
sealed class XiDachSeat(string player, int position, OwnPlayer? own)
{
    public string Player { get; } = player;

    /// <summary>From 1.</summary>
    public int Position { get; } = position;

    public OwnPlayer? Own { get; } = own;

    /// <summary>As of the last look into the purse.</summary>
    public long Gold { get; set; }

    /// <summary>Takes part in this round.</summary>
    public bool IsPlaying { get; set; }

    public bool IsDealer { get; set; }

    public bool IsConnected { get; set; } = true;

    /// <summary>Why the player goes when the round ends; null for whoever stays.</summary>
    public string? Leaves { get; set; }

    /// <summary>Null until the player has said whether to deal.</summary>
    public bool? WantsToDeal { get; set; }

    /// <summary>Null until it is placed.</summary>
    public long? Bet { get; set; }

    public List<int> Cards { get; } = [];

    public bool HasFinished { get; set; }

    /// <summary>Decisions in a row that time has made for the player.</summary>
    public int Missed { get; set; }

    /// <summary>Has been asked whether anybody is there, and has not answered yet.</summary>
    public bool IsAskedIfThere { get; set; }

    public ReadOnlySpan<int> Hand => CollectionsMarshal.AsSpan(Cards);

    public CardsResult Verdict => CardsResult.Judge(IsDealer, Hand);

    /// <summary>Won at the deal: it is laid open at once and gets no turn.</summary>
    public bool HasAutoWin => XDUtils.GetPoints(IsDealer, Hand).kind.IsAutoWin();

    public void Renew()
    {
        IsPlaying = IsDealer = HasFinished = false;
        WantsToDeal = null;
        Bet = null;
        Cards.Clear();
    }

    /// <summary>
    /// Players see their own cards and those that win at the deal. The dealer, who plays last, draws openly.
    /// </summary>
    public bool IsSeenBy(string reader, int card) => reader == Player || HasAutoWin || (IsDealer && card >= 2);

    /// <param name="reader">Null when all cards are on the table.</param>
    public PlayerData Describe(string? reader, bool isDrawing = false) => new()
    {
        id = Player,
        status = IsPlaying ? XDPlayerStatus.Playing : XDPlayerStatus.Guest,
        isDisconnected = !IsConnected,
        isDealer = IsDealer,
        isLeaving = Leaves == XDLeaveReason.Leave,
        position = Position,
        betAmount = Bet ?? 0,
        cards = Cards.Count == 0 ? null : [.. Cards.Select((card, index) => reader == null || IsSeenBy(reader, index) ? CardData.FromTlmnCard(card) : new CardData())],
        cardsResult = Cards.Count > 0 && (reader == null || IsSeenBy(reader, Cards.Count - 1)) ? Verdict : null,
        drawCardStatus = isDrawing ? XDDrawStatus.Drawing : HasFinished ? XDDrawStatus.Finished : XDDrawStatus.NotStarted,
        cuopCai = reader == Player || WantsToDeal == true ? WantsToDeal : null,
        gold = Gold,
    };
}
