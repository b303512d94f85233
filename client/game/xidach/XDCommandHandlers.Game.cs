/*
 * Plays one round of Xi Dach from the server's messages. Each routine first changes the table's
 * data and then yields to the handler, so that the view finds the new state when it shows the
 * step. Questions to the user go through Ask instead of being yielded here, and their answers go
 * back to the server through Send. The list of volunteers is filled while a dealer is sought, read
 * when one is chosen and emptied when the table is reset.
 */
using System.Collections;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

// A round: who deals, the bets, the deal, one turn after the other, the settlement.
public sealed partial class XDCommandHandlers
{
    /// <summary>
    /// The code of an answer that never came. It must match what the handler sets, or silence would
    /// be sent to the server as a refusal or a stand.
    /// </summary>
    const string Timeout = "timeout";
    const string NotEnoughGold = "xidach.error.not_enough_gold";

    IEnumerator OnNotEnoughReadyPlayers()
    {
        ResetToWaitingRoom();
        yield return handler.ResetToWaitingRoom(true);
    }

    IEnumerator OnWaitForCuopCai(WaitForCuopCai_Passive phase)
    {
        if (phase.players != null) UpdateWallets(phase.players.Values);
        // Who comes in the middle of it has not heard the first of them.
        volunteers = phase.players?.Values.Where(static player => player.cuopCai == true).Select(static player => player.id ?? "").ToArray() ?? [];
        // Who can't pay any stake only watches.
        var sittingOut = phase.players?.Values.Where(static player => player.status == XDPlayerStatus.Guest).Select(static player => player.id ?? "").ToArray() ?? [];
        yield return handler.OnPlayersPromoted(data.WaitForCuopCai(sittingOut));

        if (data.GetMainPlayer() is not { IsGuest: false } me || phase.timer == null) yield break;
        // Who comes back to the table may have answered already.
        if (phase.players?.Values.FirstOrDefault(player => player.id == me.Id)?.cuopCai == null) Ask(AskToDeal(EndOf(phase.timer)));
    }

    IEnumerator AskToDeal(long end)
    {
        var answer = new AsyncAction();
        yield return handler.AskTakeLeader(end, answer);
        // Silence sends nothing, while a refusal is sent as false.
        if (answer.CodeStr == Timeout) yield break;
        Send(XDCommands.PlayerCuopCai, new CuopCai_Request { cuopCai = answer.IsSuccess }, static response =>
        {
            if ((string?)response?["code"] == NotEnoughGold) GlobalApp.Resolve<IToasts>()?.Show_LOC("XIDACH_DEALER_NEEDS_GOLD");
        });
    }

    IEnumerator OnPlayerCuopCai(CuopCai_Emitted wish)
    {
        volunteers = wish.cuopCaiPlayerIds ?? [];
        yield return handler.OnPlayerWantToBeLeader(wish.playerId ?? "", volunteers);
    }

    IEnumerator OnCuopCai(CuopCai_Passive choice)
    {
        // Set before the lookup, so the data follows the server's choice even when the dealer
        // isn't found and nothing is shown.
        data.SetLeader(choice.dealerId);
        if (data.GetPlayer(choice.dealerId) is not { } dealer) yield break;
        // The reason isn't in the message but follows from the number of volunteers: none gives
        // BigWin, one OnlyRegistered, two or more Random.
        var reason = volunteers.Length switch { 0 => LeaderType.BigWin, 1 => LeaderType.OnlyRegistered, _ => LeaderType.Random };
        yield return handler.OnPlayerBecomeLeader(dealer.Id, volunteers, reason, null);
    }

    IEnumerator OnWaitForBet(WaitForBet_Passive phase)
    {
        if (data.GetMainPlayer() is not { IsGuest: false }) yield break;
        data.SetBetAmounts(phase.betAmounts);
        // Who comes back to the table may have bet already.
        if (phase.timer != null && data.GetMainPlayer() is { CurrentBet: 0 }) Ask(AskForBet(phase.betAmounts ?? [], EndOf(phase.timer)));
    }

    IEnumerator AskForBet(long[] stakes, long end)
    {
        var gold = people.Gold;
        var answer = new AsyncAction<long>();
        // Offers only what the user can pay: with 500 gold, stakes of 100, 500 and 1000 leave 100
        // and 500. A failed answer sends no bet.
        yield return handler.AskBet(end, [.. stakes.Where(stake => stake <= gold)], answer);
        if (answer.IsSuccess) Send(XDCommands.PlayerBet, new PlayerBet_Request { betAmount = answer.Result });
    }

    IEnumerator OnPlayerBet(PlayerBet_Emitted bet)
    {
        if (data.GetPlayer(bet.playerId) is not { } player) yield break;
        player.OnPlayerBet(bet.betAmount);
        yield return handler.OnPlayerBet(player, bet.betAmount, null);
    }

    IEnumerator OnGameStarted(GameStarted_Passive start)
    {
        if (start.players == null) yield break;
        UpdateWallets(start.players.Values);
        // The hands must be in the data before Deal shows them. They are stored even when the
        // first player isn't found and the routine ends early.
        HandOutCards(start.players.Values);
        if (data.GetPlayer(start.turn?.playerId) is not { } first) yield break;
        yield return handler.OnGameStarted();
        yield return handler.Deal(null);
        yield return StartTurn(first, null, start.timer, start.turn!.id);
    }

    IEnumerator OnPlayerHit(PlayerHit_Emitted hit)
    {
        if (data.GetPlayer(hit.playerId) is not { } player) yield break;
        // A hit without a card in the message still adds one to the hand, a hidden one.
        var card = hit.card?.ToTlmnCard(player.Id) ?? CardData.Hidden(player.Id);
        player.OnCardDealed(card);
        player.SetPointInfo(hit.cardsResult?.GetPontInfo());
        yield return handler.OnPlayerTakeCard(player, card, null);
        // A turn in the message means that the same player goes on, with a new deadline and turn
        // id.
        if (hit.turn != null) yield return StartTurn(player, hit.cardsResult, hit.timer, hit.turn.id);
    }

    IEnumerator OnPlayerStand(PlayerStand_Emitted stand)
    {
        if (data.GetPlayer(stand.playerId) is not { } player) yield break;
        var next = data.GetPlayer(stand.turn?.playerId);
        player.EndTurnAndFinish();
        // The neighbour by seat and the one who draws next are handed over separately, since they
        // can differ and the second may be null.
        yield return handler.OnPlayerPassTurn(player, data.GetNextToPlayer(player), next, null);
        if (next != null) yield return StartTurn(next, null, stand.timer, stand.turn!.id);
    }

    IEnumerator OnManualStartTurn(Manual_Utils_StartTurn resumed)
    {
        if (data.GetPlayer(resumed.turn?.playerId) is { } player) yield return StartTurn(player, resumed.cardsResult, resumed.timer, resumed.turn!.id);
    }

    IEnumerator StartTurn(IXDPlayerData player, CardsResult? info, XDServerModals.Timer? timer, int turnId)
    {
        // The start is the moment at which this client gets here, by the trusted clock; only the
        // end comes from the server's timer.
        var (startAt, endAt) = (trustedTime.Timestamp, EndOf(timer));
        player.StartTurn(startAt, endAt);
        yield return handler.OnBeginTurn(player, startAt, endAt);
        // Everybody's turn is shown, but only the user is asked. The turn id travels along, so
        // that the reply names the turn it was meant for.
        if (player.IsMainPlayer) Ask(AskToDraw(player, info, turnId));
    }

    IEnumerator AskToDraw(IXDPlayerData player, CardsResult? info, int turnId)
    {
        var answer = new AsyncAction();
        yield return handler.AskInput(player, info == null ? null : new TakeCardInfo(info.canHit, info.canStand), answer);
        // Success is a hit. A failure is a stand, except for "ignore" and a timeout, after which
        // nothing is sent.
        if (answer.IsSuccess) Send(XDCommands.PlayerHit, new PlayerHit_Request { turnId = turnId });
        else if (answer.CodeStr is not ("ignore" or Timeout)) Send(XDCommands.PlayerStand, new PlayerStand_Request { turnId = turnId });
    }

    IEnumerator OnGameEnded(GameEnded_Passive end)
    {
        if (end.gameEnd is not { players: { } hands } game) yield break;
        if (!game.isManual)
        {
            // It was decided at the deal, which nobody has seen yet.
            HandOutCards(hands.Values);
            yield return handler.OnGameStarted();
            yield return handler.Deal(null);
            yield return Wait.Seconds(0.5);
        }
        // Results are keyed by seat number and not by player id, so this map joins them to the
        // players. Whoever isn't at the table is left out of both the showing and the settlement.
        var seats = new Dictionary<int, IXDPlayerData>();
        foreach (var (seat, hand) in hands)
        {
            if (data.GetPlayer(hand.id) is not { } player) continue;
            seats[seat] = player;
            player.OnUnMaskAllCards(hand.cards?.Select(card => card.ToTlmnCard(player.Id)).ToArray());
        }
        var results = game.results ?? [];
        // Must come before the end is played, which shows the money from the results set here. The
        // shared account and profiles are told only afterwards, and the reset comes last because
        // it ends the round that the view is still showing.
        Settle(results, seats);
        yield return handler.PlayEndGameAndReward(null);
        foreach (var seat in results.Keys)
            if (seats.TryGetValue(seat, out var player)) people.OnSettled(player);
        ResetToWaitingRoom();
    }

    /// <summary>The winner of each pair gets the amount after tax, the loser pays it before tax.</summary>
    void Settle(Dictionary<int, EndGameResult> results, Dictionary<int, IXDPlayerData> seats)
    {
        if (data.Players.FirstOrDefault(static player => player.IsLeader) is not { } dealer) return;
        var changes = new List<(long Amount, string From)>();
        foreach (var (seat, result) in results)
        {
            // The dealer's own result is skipped, because the dealer's change is built from those
            // of the others. A result of zero moves no money.
            if (!seats.TryGetValue(seat, out var player) || player == dealer || result.goldBeforeTax == 0) continue;
            var hasWon = result.goldBeforeTax > 0;
            // With 100 before and 95 after tax, a winning player gets 95 and the dealer loses 100.
            // With -100 and -95, the player loses 100 and the dealer gets 95.
            var amount = hasWon ? result.goldAfterTax : result.goldBeforeTax;
            player.OnWinLoseRewards([new ItemChangeDefault(ItemIds.Gold, Pay(player, amount), amount, player.Id, dealer.Id)]);
            changes.Add((hasWon ? -result.goldBeforeTax : -result.goldAfterTax, player.Id));
        }
        // The dealer is paid once, with the sum: the two cases above give -100 + 95 = -5. Each
        // entry then carries the same final gold but its own amount and player.
        var gold = Pay(dealer, changes.Sum(static change => change.Amount));
        dealer.OnWinLoseRewards([.. changes.Select(change => new ItemChangeDefault(ItemIds.Gold, gold, change.Amount, dealer.Id, change.From))]);
    }

    /// <summary>Gives what the player has now.</summary>
    static long Pay(IXDPlayerData player, long amount) => player.Profile?.Wallet is { } wallet ? wallet.gold += amount : 0;

    void HandOutCards(IEnumerable<PlayerData> hands)
    {
        // Records of people who aren't at the table are passed over; a hand without cards is
        // handed on as null.
        foreach (var hand in hands) data.GetPlayer(hand.id)?.OnStartGame(hand.cards?.Select(static card => card.ToTlmnCard()));
    }

    void UpdateWallets(IEnumerable<PlayerData> records)
    {
        var updated = new List<IXDPlayerData>();
        foreach (var record in records)
        {
            if (data.GetPlayer(record.id) is not { } player) continue;
            updated.Add(player);
            // Replaces the gold with the server's figure, where a settlement adds to it. Players
            // without a wallet are still reported to the handler.
            if (player.Profile?.Wallet is { } wallet) wallet.gold = record.gold;
        }
        handler.OnWalletUpdated([.. updated]);
    }

    void ResetToWaitingRoom()
    {
        data.ResetToWaitingRoom();
        // Otherwise the volunteers of this round could decide the reason given for the next
        // dealer.
        volunteers = [];
    }
}
