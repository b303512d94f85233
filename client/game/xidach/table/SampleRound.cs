/*
 * Puts a table into one named state and stops there, instead of playing round after round as the
 * base class does. The moment picks the rigged hands, and the fixed seed settles whatever is
 * shuffled besides. Once JoinTable has built the table, SetHandlerAndStartGame changes its data
 * and makes the handler calls for that moment, often through the local functions: Resume sets up a
 * round under way, Draw and End carry it on.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>One moment of a round, to be looked at. The cards are always the same.</summary>
sealed class SampleRound(string moment) : XDDataFake(new Random(7), moment switch { "bank-wins" => weakHands, "blackjack" => luckyHands, _ => hands })
{
    const long ThinkingTime = 9500;

    /// <summary>By seats, with what is drawn after the first two.</summary>
    static readonly int[][] hands =
    [
        [115, 404, 205, 306, 412],
        [309, 104],
        [207, 208],
        [305, 406, 203, 110],
        [114, 413],
        [103, 303, 403, 215],
    ];

    static readonly int[][] weakHands = [[110, 407], [309, 108], [207, 210], [305, 406, 310], [109, 413], [103, 313, 403]];

    // Has to stand below hands, since static fields are set in the order of the text. Only seat 0
    // differs.
    static readonly int[][] luckyHands = [[114, 412], .. hands[1..]];

    static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    public override IEnumerator SetHandlerAndStartGame(IXDActionHandler handler)
    {
        var table = (XDTableDataFake)Data!;
        var players = table.Players;
        // The user has seat 0, because MakePeople puts the user first. The table itself starts
        // with seat 1 as dealer, so moments that want seat 3 must say so through SetLeader or
        // Resume.
        var (me, dealer) = (players[0], players[3]);
        // A moment without a case ends the routine with no call to the handler.
        switch (moment)
        {
            case "waiting":
                table.SetLeader(null);
                // Leaves the user and seat 4. The array is complete before anybody is removed from
                // the list it reads.
                table.OnPlayerLeave([.. players.Skip(1).Where(static player => player.Order != 4).Select(static player => new XDLeaveInfo(player.Id, XDLeaveReason.Leave))]);
                yield return handler.Construct(true, null);
                break;
            case "take-bank":
                table.SetLeader(null);
                yield return handler.Construct(true, null);
                // Null in place of an answer, as in the other questions to the handler below:
                // nothing here acts on the choice.
                yield return handler.AskTakeLeader(Now + ThinkingTime, null);
                break;
            case "continue":
                yield return handler.Construct(true, null);
                yield return XDGameSceneComponents.I!.Host.GetInChildren<XDMyPlayerView>()!.AskContinue(Now + ThinkingTime, static _ => { });
                break;
            case "bottle":
                table.SetLeader(null);
                yield return handler.Construct(true, null);
                // Set only after Construct, so that the handler first builds the table without a
                // dealer.
                table.SetLeader(dealer.Id);
                yield return handler.OnPlayerBecomeLeader(dealer.Id, [dealer.Id, me.Id], LeaderType.Random, null);
                break;
            case "bet":
                table.SetLeader(dealer.Id);
                yield return handler.Construct(true, null);
                // The others have staked and the user has not, so the question that follows is
                // still open.
                yield return Bet(false);
                yield return handler.AskBet(Now + ThinkingTime, table.BetLevels!, null);
                break;
            case "deal":
                table.SetLeader(dealer.Id);
                yield return handler.Construct(true, null);
                yield return Bet(true);
                yield return handler.Deal(null);
                break;
            case "own-turn":
                yield return Resume(dealer, me, 2);
                yield return handler.AskInput(me, null, null);
                break;
            case "own-bank":
                yield return Resume(me, me, 2);
                yield return handler.AskInput(me, null, null);
                break;
            case "talk":
                yield return Resume(dealer, dealer, 0);
                yield return Say(players[4], TableChatType.Chat, new { Message = "Nhanh lên thầy ơi!" });
                yield return Say(players[2], TableChatType.Throw, new { UserId = players[5].Id, Message = "tomato" });
                break;
            case "moods" or "things":
                yield return Resume(dealer, dealer, 0);
                yield return null;
                yield return null;
                if (moment == "moods") XDGameSceneComponents.I!.Host.GetInChildren<InGameEmoji>()!.OnClickOpen();
                else XDGameSceneComponents.I!.Host.Find("UpperLeft")!.GetInChildren<InGameInteraction>()!.BtnOpen!.Click();
                break;
            case "bust":
                yield return Resume(dealer, me, 2);
                // The user held 115 and 404, and Resume has drawn 205 and 306, so this card is
                // 412.
                yield return Draw(me);
                break;
            case "their-turn":
                yield return Resume(dealer, players[5], 1);
                yield return Draw(players[5]);
                break;
            case "dealer-turn":
                yield return Resume(dealer, dealer, 1);
                // Resume has drawn 203 for the dealer, so this card is 110.
                yield return Draw(dealer);
                break;
            case "end" or "blackjack":
                // At the end the user has drawn 205 and 306; for blackjack the hand stays at 114
                // and 412.
                yield return Resume(dealer, me, moment == "end" ? 2 : 0);
                yield return End(me);
                break;
            case "bank-wins":
                yield return Resume(dealer, dealer, 1);
                yield return End(dealer);
                break;
        }

        IEnumerator Bet(bool withMe)
        {
            foreach (var player in players)
            {
                if (player.IsLeader || player.IsMainPlayer && !withMe) continue;
                // Spreads the four stakes over the seats: seat 5 gets index 1, which is 6000.
                player.OnPlayerBet(table.BetLevels![player.Order % 4]);
                yield return handler.OnPlayerBet(player, player.CurrentBet, null);
            }
        }

        // Wraps the message in a command with the player as sender, so that it takes the way
        // through HandleCommand instead of calling the handler directly.
        IEnumerator Say(IXDPlayerData player, string kind, object content) =>
            new XDCommandHandlers(table, handler, GlobalApp.Resolve<IXDGameServer>(), GlobalApp.Resolve<ITime>(), new XDPeople()).HandleCommand(new XDGameCommand
            {
                cmd = XDCommands.Chat,
                sender = player.Id,
                data = new XDServerModals.Misc_Chat_Emit { chatType = kind, content = WireJson.Write(content) },
            });

        IEnumerator Resume(IXDPlayerData dealer, IXDPlayerData actor, int draws)
        {
            table.SetLeader(dealer.Id);
            foreach (var player in players) player.OnPlayerBet(table.BetLevels![player.Order % 4]);
            actor.StartTurn(Now, Now + ThinkingTime);
            for (var i = 0; i < draws; i++) table.DealOneMoreCard(actor);
            // Stakes, turn and drawn cards are in the data by now, so that the handler builds a
            // round under way and need not be told of each card.
            yield return handler.Construct(false, null);
            yield return handler.OnBeginTurn(actor, Now, Now + ThinkingTime);
        }

        IEnumerator End(IXDPlayerData last)
        {
            yield return handler.OnPlayerPassTurn(last, null, null, null);
            // Settles against seat 3, whoever has the dealer's flag, so Resume must have been
            // given the same player. It comes before the last call because it records the wins and
            // losses.
            Settle(table, dealer);
            yield return handler.PlayEndGameAndReward(null);
        }

        IEnumerator Draw(IXDPlayerData player)
        {
            if (table.DealOneMoreCard(player) is { } card) yield return handler.OnPlayerTakeCard(player, card, null);
            // A hand that can take more gets a new deadline; otherwise the moment ends with the
            // card.
            if (player.CanDealMore()) yield return handler.OnBeginTurn(player, Now, Now + ThinkingTime);
        }
    }
}
