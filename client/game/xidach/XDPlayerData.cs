/*
 * Holds what is known of one player at the table: seat, connection, bet, hand, turn and result. A
 * round starts with OnStartGame, which clears the last one through Renew. StartTurn then lets
 * OnCardDealed add cards, until EndTurnAndFinish closes the turn. GetPoints judges the hand from
 * its cards or from the server's verdict, and CanDealMore builds on that. Calls that don't fit the
 * state are mostly logged rather than thrown, so a stray command doesn't break the table.
 */
using System.Globalization;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

/// <inheritdoc cref="IXDPlayerData"/>
public class XDPlayerData : IXDPlayerData
{
    /// <summary>
    /// Null means that no hand is known, while a round started without cards has an empty list.
    /// </summary>
    List<Card>? cards;
    /// <summary>
    /// The server's verdict on the hand, needed where the cards alone don't settle it.
    /// </summary>
    XDPointInfo? pointInfo;

    protected XDPlayerData(string id, int order, bool isMainPlayer, bool isLeader) =>
        (Id, Order, IsMainPlayer, IsLeader) = (id, order, isMainPlayer, isLeader);

    public XDPlayerData(PlayerData source, int position, bool isMainPlayer, bool isLeader)
        : this(source.id ?? "", position, isMainPlayer, isLeader)
    {
        IsLeaving = source.isLeaving;
        IsDisconnected = source.isDisconnected;
        IsGuest = source.status == XDPlayerStatus.Guest;
        // A status that is neither drawing nor finished counts as not yet in turn. The turn's
        // times stay 0 until StartTurn.
        State = source.drawCardStatus switch
        {
            XDDrawStatus.Drawing => XDPlayerState.InTurn,
            XDDrawStatus.Finished => XDPlayerState.Stand,
            _ => XDPlayerState.Init,
        };
        CurrentBet = source.betAmount;
        cards = source.cards?.Select(static card => card.ToTlmnCard()).ToList();
        pointInfo = source.cardsResult?.GetPontInfo();
    }

    public string Id { get; }

    public int Order { get; }

    public bool IsMainPlayer { get; }

    public bool IsLeaving { get; private set; }

    public string? LeaveReason { get; private set; }

    public bool IsGuest { get; private set; }

    public IPublicProfile? Profile { get; set; }

    public XDPlayerState State { get; private set; }

    public IReadOnlyList<Card>? Cards => cards;

    public long CurrentBet { get; private set; }

    public bool IsLeader { get; private set; }

    public bool IsDisconnected { get; private set; }

    public long TurnStartAt { get; private set; }

    public long TurnTimeoutAt { get; private set; }

    public IItemChange[]? WinLose { get; private set; }

    public void SetPointInfo(XDPointInfo? info) => pointInfo = info;

    /// <summary>
    /// The player is a guest until WaitForCuopCai or a hand with cards brings them into a round.
    /// The marks for leaving and disconnection stay.
    /// </summary>
    public void ResetToWaitingRoom()
    {
        IsLeader = false;
        IsGuest = true;
        Renew(null);
        CurrentBet = 0;
    }

    public void WaitForCuopCai() => IsGuest = false;

    public void OnStartGame(IEnumerable<Card>? cards)
    {
        List<Card> hand = [.. cards ?? []];
        // An empty hand leaves the guest mark alone, so somebody who only watches the round
        // remains a guest.
        if (hand.Count > 0) IsGuest = false;
        Renew(hand);
    }

    public bool CanDealMore()
    {
        if (State != XDPlayerState.InTurn) return false;
        GetPoints(out var points, out var kind, out _);
        // The limit applies to both kinds, and a hand of exactly MaxPoints gets no more. With
        // fewer than two cards the kind is None, which gives false.
        return kind is XDSetKind.Bust or XDSetKind.Generic && points < XDUtils.MaxPoints;
    }

    public void OnPlayerBet(long currentBet) => CurrentBet = currentBet;

    public void OnCardDealed(Card? card)
    {
        if (card == null)
        {
            GameLogger.I.LogError("Deal card: card is null.");
            return;
        }
        cards ??= [];
        if (card.Owner != Id) GameLogger.I.LogError("Deal card: incorrect player.");
        // A duplicate, or a card outside the turn, is refused, while a wrong owner is only logged.
        // Cards that are face down skip the comparison with the held ones.
        if (!card.IsAnonymoust && cards.Exists(held => held.Identify == card.Identify)) GameLogger.I.LogError("Deal card: duplicate card.");
        else if (State != XDPlayerState.InTurn) GameLogger.I.LogError("Deal card: player is not in their turn.");
        else cards.Add(card);
    }

    public void StartTurn(long startedAt, long expired)
    {
        // Who has finished can't start again before Renew. A second start within a turn just
        // replaces the times.
        if (State == XDPlayerState.Stand) GameLogger.I.LogError("Star turn: already finished.");
        else (State, TurnStartAt, TurnTimeoutAt) = (XDPlayerState.InTurn, startedAt, expired);
    }

    public void EndTurnAndFinish() => State = XDPlayerState.Stand;

    public void OnUnMaskAllCards(IReadOnlyCollection<Card>? cards)
    {
        // Nothing to unmask means that the hand stays as it is.
        if (cards is { Count: > 0 }) this.cards = [.. cards];
    }

    public void OnWinLoseRewards(IItemChange[]? items) => WinLose = items;

    public void GetPoints(out int points, out XDSetKind kind, out bool isAutoWin)
    {
        (points, kind, isAutoWin) = (0, XDSetKind.None, false);
        if (cards is not { Count: >= 2 }) return;
        // Nobody can judge a hand that is partly face down, except the server.
        if (!cards.Exists(static card => card.IsAnonymoust))
            XDUtils.GetPoints(IsLeader, [.. cards.Select(static card => card.Identify)], out points, out kind);
        // An automatic win found from the cards stands. Otherwise the verdict replaces both
        // values: a counted 18 with a verdict of 20 gives 20. A hand partly face down and without
        // a verdict stays at 0 and None.
        if (!kind.IsAutoWin() && pointInfo is { } verdict) (points, kind) = verdict;
        isAutoWin = kind.IsAutoWin();
    }

    public void SetLeader(bool isLeader) => IsLeader = isLeader;

    public void OnDisconnect() => IsDisconnected = true;

    public void OnReconnect() => IsDisconnected = false;

    public void OnRegisterLeaveTable(bool isLeaving) => IsLeaving = isLeaving;

    public void OnLeaved(string reason)
    {
        LeaveReason = reason;
        State = XDPlayerState.Kicked;
    }

    public void LogPlayerState(string context)
    {
        var hand = cards == null ? "no_cards" : WireJson.Write(cards.Select(static card => $"{card.Value}_{card.Kind}"));
        GameLogger.I.Log(
            $"LogPlayerState, context: {context}, id: {Id}, isMainPlayer: {IsMainPlayer}, cards: {hand}, " +
            $"pointInfo.points: {pointInfo?.points.ToString(CultureInfo.InvariantCulture) ?? "null"}, pointInfo.kind: {pointInfo?.kind.ToString() ?? "null"}");
    }

    /// <summary>
    /// Drops the old verdict with the old cards, or GetPoints would judge the new hand by it.
    /// SetPointInfo must therefore come after this. The bet is kept, and ResetToWaitingRoom clears
    /// it itself.
    /// </summary>
    void Renew(List<Card>? hand)
    {
        State = XDPlayerState.Init;
        (TurnStartAt, TurnTimeoutAt) = (0, 0);
        WinLose = null;
        cards = hand;
        pointInfo = null;
    }
}
