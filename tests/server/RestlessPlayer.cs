/*
 * Simulates a player who acts at random on two game sockets and in the shop, to put a server under
 * disorderly load. A caller runs Act again and again; each call makes one draw and goes to one
 * game, drops a connection or shops. What the player does at a table rests on the state asked for
 * at that moment, and refusals are expected and passed over, while an internal server error fails
 * the test. Gifts keeps the books on gold moved outside tables and tournaments. Calls of Act must
 * not overlap, as the sockets, Gifts and the Random are used without a lock.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// Somebody who does anything at any time: sits down at several tables at once, leaves, comes back, claims everything twice,
/// and spends money that is being played for.
/// </summary>
sealed class RestlessPlayer(TestPlayer player, Random random) : IAsyncDisposable
{
    /// <summary>
    /// Booked in Gifts for each accepted purchase, so it must equal the price the server charges.
    /// </summary>
    const long HammerPrice = 20_000;

    static readonly string[] categories = [TLMN2Category.NhatAnTat, TLMN2Category.DemLa, TLMN2Category.SatPhat, TLMN2Category.Ranked];

    /// <summary>
    /// Null until the game is first played and again after Drop; the next turn at that game then
    /// connects anew.
    /// </summary>
    TestSocket? tienLen, xiDach;

    public string Id => player.Id;

    /// <summary>Gold that gifts have brought, less what was spent elsewhere than at tables and for tournaments.</summary>
    public long Gifts { get; private set; }

    public async Task Act()
    {
        // Of 40 draws, 22 go to tienLen, 10 to xiDach, 2 drop a connection and 6 go shopping.
        switch (random.Next(40))
        {
            case < 22:
                await PlayTienLen();
                break;
            case < 32:
                await PlayXiDach();
                break;
            case < 34:
                // Only the connection goes; no request to leave the table is sent, so the player
                // vanishes in the middle of things.
                if (random.Next(2) == 0) tienLen = await Drop(tienLen);
                else xiDach = await Drop(xiDach);
                break;
            default:
                await Shop();
                break;
        }
    }

    /// <summary>
    /// Asks to leave at both games but keeps the connections open, and does not look at whether the
    /// request was granted.
    /// </summary>
    public async Task Leave()
    {
        foreach (var (socket, name) in ((TestSocket?, string)[])[(tienLen, TLMN2Event.RequestLeaveTable), (xiDach, XDCommands.RequestLeaveTable)])
            if (socket != null) await Ask(socket, name, new { });
    }

    public async ValueTask DisposeAsync()
    {
        await Drop(tienLen);
        await Drop(xiDach);
    }

    /// <summary>
    /// Returns null so that the caller can close a socket and clear its field in one assignment.
    /// </summary>
    static async Task<TestSocket?> Drop(TestSocket? socket)
    {
        if (socket != null) await socket.DisposeAsync();
        return null;
    }

    async Task PlayTienLen()
    {
        // A second connection takes the place of the first now and then.
        if (tienLen == null || random.Next(50) == 0)
        {
            tienLen = await player.Connect("/tienlen");
            // Pushed messages are ignored, because the table's state is asked for at each act.
            tienLen.Received = static (_, _) => { };
        }
        var table = await Ask(tienLen, TLMN2Event.TableInfo, new { });
        var state = table?["table"];
        // Null means there is no table to act at, or that the line was cut. One time in thirty the
        // player tries to enter another table although he has one.
        if (table == null || random.Next(30) == 0)
        {
            await Enter(tienLen);
            return;
        }
        var satPhat = state!["satphat"];
        // Amounts run from -5000 to 49000, so negative and zero bets occur. "raise" is listed
        // twice to be drawn twice as often. There is no return, so the code below goes on with the
        // state read before the bet.
        if ((string?)satPhat?.SelectToken("pokerBetting.turn.playerId") == player.Id)
            await Ask(tienLen, TLMN2Event.PokerBetAction, new SatPhatBetActionInput { action = Any("bet", "call", "raise", "raise", "allin", "fold"), amount = random.Next(-5, 50) * 1000 });
        var cards = table["cards"]!.FirstOrDefault(hand => (string?)hand["id"] == player.Id)?["cards"]?.ToObject<int[]>();
        if (cards is { Length: > 0 } && (string?)state.SelectToken("turn.playerId") == player.Id)
        {
            // With nothing on the table the lowest-numbered card is led. Otherwise an empty list,
            // meaning a pass, is as likely as a random card, which may well be refused; the next
            // act simply tries again.
            var isFree = state.SelectToken("round.playedCards") is not JArray { Count: > 0 };
            await Ask(tienLen, TLMN2Event.PlayCard, new PlayCardsInput { turnId = (int)state["turn"]!["id"]!, cards = isFree ? [cards.Min()] : random.Next(2) == 0 ? [] : [cards[random.Next(cards.Length)]] });
            return;
        }
        // Draws 13 to 39 do nothing, so in 27 of 40 cases the player just waits.
        switch (random.Next(40))
        {
            case 0: await Ask(tienLen, TLMN2Event.RequestLeaveTable, new { }); break;
            case 1: await Ask(tienLen, TLMN2Event.CancelLeaveTable, new { }); break;
            // The last player listed may be this one himself.
            case 2: await Ask(tienLen, TLMN2Event.KickPlayer, new KickPlayerInput { playerId = (string?)state.SelectTokens("players.*.id").LastOrDefault() }); break;
            case < 6: await Ask(tienLen, TLMN2Event.PlayerContinueDecision, new SatPhatNextSet5Input { continuePlaying = random.Next(3) > 0 }); break;
            case < 8: await Ask(tienLen, TLMN2Event.IdleCheck, new Misc_IdleCheck_Input { stillPlaying = random.Next(4) > 0 }); break;
            case < 12: await Ask(tienLen, TLMN2Event.StartGame, new { }); break;
            // Asks to join the very table he is at.
            case 12: await Ask(tienLen, TLMN2Event.JoinSpecificTable, new JoinSpecificTableInput { tableId = (string?)state["id"] }); break;
        }
    }

    async Task Enter(TestSocket socket)
    {
        var bet = Any(100, 1000, 3000);
        // Equal bounds ask for exactly this bet.
        var wish = new JoinNormalTableInput { category = categories[random.Next(categories.Length)], minBet = bet, maxBet = bet };
        switch (random.Next(12))
        {
            case 0: await Ask(socket, TLMN2Event.QuickPlay, new { }); break;
            case 1: await Ask(socket, TLMN2Event.ViewNormalTable, wish); break;
            case 2: await Ask(socket, TLMN2Event.CreateCasualTable, new CreateTableInput { category = "casual", mode = Any("1234", "demla", "nhatantat"), betAmount = 100, currency = "silver", name = "x", maxPlayers = Any(2, 4) }); break;
            case < 5:
                // Without an open table this leaves the switch and nothing is entered.
                if ((await Ask(socket, TLMN2Event.ListCasualTables, new { }))?["tables"] is not JArray { Count: > 0 } tables) break;
                // The table may have filled or closed since it was listed; such a refusal comes
                // back as null and is ignored.
                var id = (string?)tables[random.Next(tables.Count)]["id"];
                if (random.Next(2) == 0) await Ask(socket, TLMN2Event.ViewCasualTable, new ViewCasualTableInput { tableId = id });
                else await Ask(socket, TLMN2Event.JoinSpecificTable, new JoinSpecificTableInput { tableId = id });
                break;
            default: await Ask(socket, TLMN2Event.JoinNormalTable, wish); break;
        }
    }

    async Task PlayXiDach()
    {
        if (xiDach == null || random.Next(50) == 0)
        {
            xiDach = await player.Connect("/xidach");
            xiDach.Received = static (_, _) => { };
        }
        var table = await Ask(xiDach, XDCommands.TableInfo, new { });
        if (table == null || random.Next(30) == 0)
        {
            await Ask(xiDach, XDCommands.JoinMatchingTable, new { betLevel = random.Next(1, 4) });
            return;
        }
        // Without a current turn 0 is sent, so the request goes out all the same.
        var turn = (int?)table.SelectToken("turn.id") ?? 0;
        switch ((string?)table["state"])
        {
            case XDTableState.CuopCai when random.Next(2) == 0: await Ask(xiDach, XDCommands.PlayerCuopCai, new { cuopCai = random.Next(2) == 0 }); break;
            // Picks from the amounts the table itself offers; half the time no bet is placed in
            // this act.
            case XDTableState.WaitingForBet when random.Next(2) == 0: await Ask(xiDach, XDCommands.PlayerBet, new { betAmount = (long)table["betAmounts"]![random.Next(((JArray)table["betAmounts"]!).Count)]! }); break;
            // Sent without checking whose turn it is.
            case XDTableState.WaitingForDrawCards: await Ask(xiDach, Any(XDCommands.PlayerHit, XDCommands.PlayerStand), new { turnId = turn }); break;
        }
        // These two come on top of whatever the switch did, so one act may send several requests.
        if (random.Next(30) == 0) await Ask(xiDach, Any(XDCommands.RequestLeaveTable, XDCommands.CancelLeaveTable), new { });
        if (random.Next(10) == 0) await Ask(xiDach, XDCommands.IdleCheck, new { stillPlaying = true });
    }

    /// <summary>Everything is asked for twice at the same time, and what counts are the answers.</summary>
    async Task Shop()
    {
        switch (random.Next(9))
        {
            case 0:
                var gold = random.Next(-1000, 20_000);
                // What is exchanged leaves the purse: 5000 gold turned into silver is booked as
                // -5000.
                await Twice(new GoldToSilverRequest { gold = gold }, _ => -gold);
                break;
            case 1:
                await Twice(new PurchaseInternalItemRequest { itemId = ItemIds.Hammer, quantity = 1 }, static _ => -HammerPrice);
                break;
            case 2:
                // The prize varies, so the gold is read from the answer.
                await Twice(new LuckyWheelSpin { type = LuckyWheelType.NORMAL }, static answer => Gold(answer["items"]!));
                break;
            case 3:
                await Twice(new DailyAdsRewardClaimRequest(), static answer => Gold(answer["rewards"]!));
                break;
            case 4:
                foreach (var mail in (await player.Ask(new MailsGetRequest { limit = 20 })).items!.Where(static mail => mail.status != "claimed"))
                {
                    await Task.WhenAll(player.Ask(new MailClaimRequest { id = mail.id }), player.Ask(new MailClaimRequest { id = mail.id }));
                    // Booked once, from the list read beforehand, though the mail is claimed
                    // twice. Gold paid out twice would thus exceed the books.
                    Gifts += mail.items!.Where(static item => item.id == ItemIds.Gold).Sum(static item => item.quantity);
                }
                break;
            case 5:
                foreach (var quest in (await player.Ask(new QuestsRequest())).Where(static quest => quest.status == QuestStatus.Completed))
                    await Twice(new QuestClaimRequest { id = quest.id }, static answer => Gold(answer["items"]!));
                break;
            default:
                // Draws 6 to 8 land here. Each tournament gets one of three requests, whether it
                // fits or not. The type argument is needed because the three have no common type
                // to infer.
                foreach (var tourney in (await player.Ask(new TourneyListGet())).Values)
                    await player.Send(Any<object>(new TourneyRegister { id = tourney.id }, new TourneyCheckIn { id = tourney.id }, new TourneyRejoin { id = tourney.id }));
                break;
        }
    }

    /// <summary>
    /// Sends the request twice at once and books gift for each success: two accepted hammers make
    /// -40000, one makes -20000. Both answers are in before Gifts changes, so the additions cannot
    /// collide.
    /// </summary>
    async Task Twice(object request, Func<JToken, long> gift)
    {
        foreach (var answer in await Task.WhenAll(player.Send(request), player.Send(request)))
        {
            Assert.NotEqual(ApiCode.ServerError, (string?)answer["code"]);
            if ((string?)answer["code"] == ApiCode.Success) Gifts += gift(answer["data"]!);
        }
    }

    /// <summary>
    /// Answers name the fields either id and quantity or item_id and item_quantity. Items other
    /// than gold are skipped, and an empty list gives 0.
    /// </summary>
    static long Gold(JToken items) => items.Where(static item => (int)(item["id"] ?? item["item_id"])! == ItemIds.Gold).Sum(static item => (long)(item["quantity"] ?? item["item_quantity"])!);

    /// <summary>
    /// All options are equally likely; repeating one raises its share.
    /// </summary>
    T Any<T>(params T[] options) => options[random.Next(options.Length)];

    /// <summary>
    /// A refusal and a cut line both give null, so callers treat them alike. Other exceptions pass
    /// through.
    /// </summary>
    async Task<JToken?> Ask(TestSocket socket, string name, object data)
    {
        try
        {
            var answer = await socket.Ask(name, data);
            Assert.DoesNotContain(ApiCode.ServerError, (string?)answer["code"]);
            return (string?)answer["code"] == "success" ? answer["data"] : null;
        }
        catch (IOException)
        {
            return null;
        }
    }
}
