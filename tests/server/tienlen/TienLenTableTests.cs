/*
 * Plays whole matches at Tiến lên tables, most of them through a test server and the same commands
 * and events a player's client uses. TienLenClient sends commands, waits for named events and
 * plays hands to their end, while the tests compare wallets, histories and refusals around it.
 * Where time matters, server.Tests moves the clock, and one test drives a DealtTable directly with
 * chosen cards. Events are awaited in the order in which the table sends them, and wallets are
 * read before the money moves, so the order of the lines is part of each test.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TienLenTableTests
{
    [Theory]
    [InlineData("nhatantat")]
    [InlineData("demla")]
    [InlineData("ranked")]
    public async Task A_person_who_wants_to_play_soon_has_played_and_the_money_adds_up(string category)
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var client = await TienLenClient.Connect(server, guest);
        if (category == "ranked")
        {
            // A new guest can't pay for a ranked table. The refusal has to be seen before the gold
            // is given, since afterwards the same request goes through.
            Assert.Equal("error.not_enough_currency", await client.Refused("joinRankedTable", new JoinNormalTableInput { category = category }));
            server.Tests.Give(client.Id, ItemIds.Gold, 5_000_000);
        }
        var joined = await client.Send<JoinNormalTableOutput>(category == "ranked" ? "joinRankedTable" : "joinNormalTable", new JoinNormalTableInput { category = category, minBet = 1000, maxBet = 2000 });
        Assert.Equal((client.Id, "initial"), (joined.player!.id, joined.table!.state));
        await client.Next("joinTable");
        await client.Next("countDownToStart");

        // Read before the match is played, so that everything it moves, chops included, falls
        // between this reading and the one after the end.
        var before = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        var end = await TienLenClient.Play(client);
        // The client's money comes from three places: chops paid during play, the flows at the
        // end, and rewards in gold. Rewards also carry other items, such as Elo, which must not be
        // counted as money.
        var changes = client.Chops + end.moneyFlows!.Sum(client.Change) + end.rewards!.Where(reward => reward.playerId == client.Id && reward.itemId == ItemIds.Gold).Sum(static reward => reward.quantity);
        // Without this the comparison of the wallets would also hold for a match in which no money
        // moved.
        Assert.NotEqual(0, changes);
        Assert.Equal(before + changes, (await guest.Ask(new MeWalletRequest())).wallet!.gold);

        var recorded = Assert.Single(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20, user_id = client.Id }));
        Assert.True(recorded.IsTlmn2);
        // From the deal with all hands to the settlement; between them only what a move has changed.
        var commands = ((JToken)(await guest.Ask(new MatchSaveDataRequest { id = recorded.id })).match_data!)["commands"]!;
        // The first command is the deal and the record shows all hands in full, unlike what a
        // player sees during the match.
        Assert.All(commands[0]!["data"]!["cards"]!, static hand => Assert.Equal(13, hand["cards"]!.Count()));
        // The key must be there with a JSON null in it. If it were left out, reading its Type
        // would throw instead of passing.
        Assert.All(commands.Skip(1), static command => Assert.Equal(JTokenType.Null, command["data"]!["table"]!["settings"]!.Type));
        Assert.Equal(end.scoreboard!.winnerId, (string)commands.Last!["data"]!["gameEnd"]!["scoreboard"]!["winnerId"]!);

        if (category == "ranked")
        {
            var standing = (await guest.Ask(new RankedV1Request())).ranked_tournament_user!;
            var points = end.rewards!.Single(reward => reward.playerId == client.Id && reward.itemId == ItemIds.Elo).quantity;
            // Rating and points of the match are equal only because this is the first ranked match
            // of a new guest. The check has to stay before the next Play, which would add to both
            // the games and the rating.
            Assert.Equal((1, standing.elo), (standing.total_games, points));
        }

        // And again, without a word.
        await TienLenClient.Play(client);
        await client.Send("requestLeaveTable", new { });
    }

    [Fact]
    public async Task Two_play_five_matches_for_a_pot_and_bet_before_the_last()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var client = await TienLenClient.Connect(server, guest);
        // Read before joining, because the stake for the pot leaves the wallet by the start of the
        // first match, and the sum at the end has to cover it.
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = "satphat", minBet = 1000, maxBet = 2000 });
        long change = 0;
        for (var match = 0; match < 5; match++)
        {
            var end = await TienLenClient.Play(client);
            // Money moves in three lists here: the flows of the match itself and the passive and
            // active flows of the pot. Leaving one out would break the comparison with the wallet
            // after the fifth match.
            var flows = end.moneyFlows!.Concat(client.Pot!.potPassiveMoneyFlows!).Concat(client.Pot.potActiveMoneyFlows!);
            // Chops are added once for each match, so the sum relies on client.Chops holding those
            // of the match just played and not of the whole series.
            change += client.Chops + flows.Sum(client.Change);
            // The pot pays out in the last match only: for the indexes 0 to 3 no passive flow
            // comes from PotId, for index 4 at least one does.
            Assert.Equal((match, match == 4), (client.Pot.matchIndex, client.Pot.potPassiveMoneyFlows!.Any(static flow => flow.fromId == PotId)));
        }
        Assert.Equal(gold + change, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        // The five matches are one entry in the history, and its commands hold one item for each
        // match, in order.
        var recorded = Assert.Single(await guest.Ask(new MatchHistoryRequest { page = 1, per_page = 20 }));
        var matches = ((JToken)(await guest.Ask(new MatchSaveDataRequest { id = recorded.id })).match_data!)["commands"]!;
        Assert.Equal([0, 1, 2, 3, 4], matches.Select(static match => (int)match["matchIndex"]!));
        // Another series only for who wants it, even when the other one has left. Who was cut off when he was asked is asked again, and has as much time as before.
        Assert.Equal([guest.Id], (await client.Next("playerContinueDecision", "gameStarted"))["players"]?.Values<string>());
        await using var watcher = await TienLenClient.Connect(server, await server.Guest());
        await watcher.Send("viewNormalTable", new JoinNormalTableInput { category = "satphat", minBet = 1000, maxBet = 2000 });
        await client.DisposeAsync();
        // The watcher is there to hear that the server has noticed the lost connection. Moving the
        // clock before that would spend the time of a player who still counts as connected.
        await watcher.Now("disconnect");
        server.Tests.MoveClock(TimeSpan.FromSeconds(20));
        await using var again = await TienLenClient.Connect(server, guest);
        // The new connection knows nothing of the table, so it asks which one was left and takes
        // the id for joining from there.
        var left = (await again.Send<TableInfo>("tableInfo", new { })).table!;
        await again.Send("joinSpecificTable", new JoinSpecificTableInput { category = "satphat", tableId = left.id });
        await again.Send("tableInfo", new { });
        await again.Next("playerContinueDecision");
        // With the 20 seconds spent away, 30 have gone by since the connection was lost, and the
        // answer is still taken because the question was asked anew after the return.
        server.Tests.MoveClock(TimeSpan.FromSeconds(10));
        await again.Send("playerContinueDecision", new SatPhatNextSet5Input { continuePlaying = true });
        await again.Next("gameStarted");
    }

    [Fact]
    public async Task Who_loses_the_connection_in_the_middle_of_a_hand_comes_back_and_plays_on()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var watcher = await server.Guest();
        await using var friend = await TienLenClient.Connect(server, watcher);
        string? table;
        // The end of this block disposes the client, which is the lost connection of this test.
        // The id of the table is kept outside, as it is needed for coming back.
        await using (var client = await TienLenClient.Connect(server, guest))
        {
            table = (await client.Send<JoinNormalTableOutput>("joinNormalTable", new JoinNormalTableInput { category = "demla", minBet = 1000, maxBet = 1000 })).table!.id;
            await client.PlayUntil(moves: 3);
            // The same category and the same bet lead the friend to the table of the guest, where
            // he can hear the disconnect and the reconnect.
            await friend.Send("viewNormalTable", new JoinNormalTableInput { category = "demla", minBet = 1000, maxBet = 1000 });
        }
        Assert.Equal(guest.Id, (string)(await friend.Now("disconnect"))["playerId"]!);

        await using var again = await TienLenClient.Connect(server, guest);
        // Asked before the seat is taken again: the table must still know the guest and let him
        // resume.
        var left = await again.Send<TableInfo>("tableInfo", new { });
        Assert.True(left.CanResume(guest.Id));
        await again.Send("joinSpecificTable", new JoinSpecificTableInput { category = "demla", tableId = table, password = "" });
        Assert.Equal(guest.Id, (string)(await friend.Now("reconnect"))["player"]!["id"]!);
        // The new client has seen neither the deal nor the three moves, so it takes them from the
        // table's state before it can play on.
        again.Take(await again.Send<TableInfo>("tableInfo", new { }));
        Assert.NotNull(await TienLenClient.Play(again));
    }

    [Fact]
    public async Task Friends_play_behind_a_password_and_their_leader_rules()
    {
        await using var server = await TestServer.Start();
        await using var leader = await TienLenClient.Connect(server, await server.Guest());
        await using var friend = await TienLenClient.Connect(server, await server.Guest());
        await using var stranger = await TienLenClient.Connect(server, await server.Guest());
        var wish = new CreateTableInput { category = "casual", mode = "1234", betAmount = 100, currency = "silver", name = "Nhà mình", password = "tám bốn", maxPlayers = 4 };
        var table = (await leader.Send<CreateTableOutput>("createCasualTable", wish)).table!;
        // The owner gets the password back in clear text; those who merely find or watch the table
        // get HiddenPassword instead.
        Assert.Equal("tám bốn", table.settings!.password);

        // Everybody finds it, and nobody learns the password from it.
        var listed = (await stranger.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!.Single(listed => listed.id == table.id);
        var found = (await stranger.Send<FindCasualTableByNumberOutput>("findCasualTableByNumber", new FindCasualTableByNumberInput { numberId = table.numberId })).table!;
        Assert.Equal((table.id, CreateTableInput.HiddenPassword, CreateTableInput.HiddenPassword), (listed.id, listed.settings!.password, found.settings!.password));
        // Among the wrong words is the placeholder itself, which everybody can read in the list,
        // and "tám", the beginning of the right one. Watching and sitting down are both refused
        // for each of them.
        foreach (var password in (string?[])["", null, CreateTableInput.HiddenPassword, "tám"])
        {
            Assert.Equal("error.wrong_password", await stranger.Refused("viewCasualTable", new ViewCasualTableInput { tableId = table.id, password = password }));
            Assert.Equal("error.wrong_password", await stranger.Refused("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = password }));
        }

        // Who watches takes a seat with what he was told of the password.
        var seen = await friend.Send<ViewCasualTableOutput>("viewCasualTable", new ViewCasualTableInput { tableId = table.id, password = "tám bốn" });
        Assert.Equal((CreateTableInput.HiddenPassword, friend.Id), (seen.table!.settings!.password, Assert.Single(seen.guestsIds!)));
        // Here the placeholder is enough, because the friend is already among the guests after
        // giving the real password. The stranger sent the same word above and was refused.
        var sits = await friend.Send<JoinSpecificTableOutput>("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = seen.table.settings.password });
        // With the seat comes the real password, but not the ownership.
        Assert.Equal(("tám bốn", false), (sits.table!.settings!.password, sits.player!.isTableOwner));

        Assert.Equal("error.not_table_owner", await friend.Refused("startGame", new { }));
        Assert.Equal("error.not_table_owner", await friend.Refused("kickPlayer", new KickPlayerInput { playerId = leader.Id }));
        await leader.Send("kickPlayer", new KickPlayerInput { playerId = friend.Id });
        Assert.Equal("kicked", (string)(await friend.Now("kickPlayer"))["leavingPlayers"]![0]!["reason"]!);
        // The table no longer knows the friend once he is kicked, so there is nothing to leave.
        Assert.Equal("error.table_not_found", await friend.Refused("requestLeaveTable", new { }));

        // Being kicked also ends what he had as a watcher: the placeholder that gave him a seat
        // before is refused now, while the real password still works.
        Assert.Equal("error.wrong_password", await friend.Refused("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = seen.table.settings.password }));
        await friend.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = "tám bốn" });
        await leader.Send("startGame", new { });
        await TienLenClient.Play(leader, friend);
        // The next match needs no word from the leader; who wants to go waits for its end.
        await friend.PlayUntil(moves: 1);
        // During a match the wish to leave is only noted, so the answer is false. It can be taken
        // back, and the second request is the one that counts when the match ends.
        Assert.False((bool)(await friend.Send("requestLeaveTable", new { }))["leaveImmediately"]!);
        Assert.Equal(friend.Id, (string)(await friend.Send("cancelLeaveTable", new { }))["playerId"]!);
        Assert.False((bool)(await friend.Send("requestLeaveTable", new { }))["leaveImmediately"]!);
        await TienLenClient.Play(leader, friend);
        // Heard by the leader after the match in which the friend asked, with the reason "leave"
        // where the kick had "kicked".
        Assert.Equal("leave", (string)(await leader.Now("playerLeave"))["leavingPlayers"]![0]!["reason"]!);
        // Between matches nothing holds the leader, so he goes at once. With him the last person
        // is gone, and the table must vanish from the list.
        Assert.True((bool)(await leader.Send("requestLeaveTable", new { }))["leaveImmediately"]!);
        Assert.DoesNotContain((await stranger.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!, listed => listed.id == table.id);
    }

    [Fact]
    public async Task At_a_table_for_two_there_is_time_to_ask_a_friend_before_somebody_else_comes()
    {
        await using var server = await TestServer.Start();
        await using var leader = await TienLenClient.Connect(server, await server.Guest());
        // From here on time passes only by MoveClock, so the wait can be measured: after 25
        // seconds the leader still sits alone, after 35 somebody has come.
        server.Tests.StopClock();
        await leader.Send("createCasualTable", new CreateTableInput { category = "casual", mode = "1234", betAmount = 100, currency = "silver", name = "Tay đôi", maxPlayers = 2 });
        server.Tests.MoveClock(TimeSpan.FromSeconds(25));
        // Real time for the server to do what the moved clock may have set off. Without it the
        // check could pass merely because nobody had the chance to sit down yet.
        await Task.Delay(200);
        Assert.Single((await leader.Send<TableInfo>("tableInfo", new { })).table!.players!);
        server.Tests.MoveClock(TimeSpan.FromSeconds(10));
        await leader.Now("joinTable");
    }

    [Fact]
    public async Task Whoever_looks_for_friends_finds_a_table_with_somebody_at_it()
    {
        await using var server = await TestServer.Start();
        await using var client = await TienLenClient.Connect(server, await server.Guest());
        var listed = (await client.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!;
        // Each table has somebody to play with and at least one free seat, so with four places the
        // count lies between 1 and 3.
        Assert.All(listed, static table => Assert.InRange(table.currentPlayersCount, 1, table.settings!.maxPlayers - 1));
        foreach (var table in listed)
        {
            var seen = await client.Send<ViewCasualTableOutput>("viewCasualTable", new ViewCasualTableInput { tableId = table.id });
            // The number in the list must agree with the players that a watcher then sees at the
            // table.
            Assert.Equal(table.currentPlayersCount, seen.table!.players!.Count);
            await client.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id });
            await TienLenClient.Play(client);
            await client.Send("requestLeaveTable", new { });
        }
        // Playing at each table and leaving it again changes neither which tables are listed nor
        // their order.
        Assert.Equal(listed.Select(static table => table.id), (await client.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!.Select(static table => table.id));
    }

    [Fact]
    public async Task Nonsense_at_a_table_is_refused_and_the_match_goes_on()
    {
        // Each one is valid JSON but fits badly: 1e999 is beyond a double, the long row of nines
        // beyond a 64-bit integer, and "[null]" is a list without a usable item.
        string[] oddities = ["null", "-1", "[]", "{}", "true", "\"x\"", "1e999", "[null]", "99999999999999999999"];
        string[] fields = ["turnId", "cards", "playerId", "tableId", "category", "mode", "minBet", "maxBet", "betAmount", "maxPlayers", "numberId", "action", "amount", "chatType", "content", "name", "password"];
        // The commands are read from the constants of TLMN2Event, so a new constant is tried here
        // without further work. requestLeaveTable is left out because it is granted even with an
        // empty body and would take a vandal from the table.
        var commands = typeof(TLMN2Event).GetFields().Select(static field => ((string)field.GetRawConstantValue()!)["tlmn.".Length..]).Except(["requestLeaveTable"]).ToArray();
        await using var server = await TestServer.Start();
        await using var victim = await TienLenClient.Connect(server, await server.Guest());
        // One alone would have to take his time.
        TienLenClient[] vandals = [await TienLenClient.Connect(server, await server.Guest()), await TienLenClient.Connect(server, await server.Guest()), await TienLenClient.Connect(server, await server.Guest())];
        foreach (var client in vandals.Prepend(victim)) await client.Send("joinNormalTable", new JoinNormalTableInput { category = "nhatantat", minBet = 1000, maxBet = 1000 });
        await victim.PlayUntil(moves: 2);
        // The fixed seed gives the same bodies and commands in each run, so a failure can be
        // repeated. Changing the length of one of the lists changes the sequence.
        var random = new Random(5);
        for (var i = 0; i < 1400; i++)
        {
            // Each third body is a bare value such as "[]"; the others are objects in which each
            // field appears with a chance of one in three, for example {"turnId":-1,"cards":{}}.
            // As the vandals also take turns by i, the first one sends the bare values and the
            // other two the objects.
            var body = i % 3 == 0 ? oddities[random.Next(oddities.Length)] : $"{{{string.Join(",", fields.Where(_ => random.Next(3) == 0).Select(field => $"\"{field}\":{oddities[random.Next(oddities.Length)]}"))}}}";
            var code = await vandals[i % vandals.Length].Refused(commands[random.Next(commands.Length)], new JRaw(body));
            // A refusal must have a code, and not the one for an error within the server. The body
            // is passed as the message, so that a failing one can be read.
            Assert.False(string.IsNullOrEmpty(code) || code == ApiCode.ServerError, body);
        }
        // The vandals were at it in the middle of his match, and it must still come to an end for
        // him.
        Assert.NotNull(await TienLenClient.Play(victim));
        foreach (var vandal in vandals) await vandal.DisposeAsync();
    }

    [Fact]
    public async Task A_pot_goes_back_when_the_server_goes_down()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await using (var client = await TienLenClient.Connect(server, guest))
        {
            await client.Send("joinNormalTable", new JoinNormalTableInput { category = "satphat", minBet = 1000, maxBet = 1000 });
            await client.Next("gameStarted");
            // The stake of 1000 for the pot is gone from the wallet as soon as the series starts,
            // before any card is played.
            Assert.Equal(gold - 1000, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
            // What is played for can't be saved by spending it.
            Assert.Equal(ApiCode.MoneyInPlay, await guest.Refused(new GoldToSilverRequest { gold = gold - 1000 }));
            // The server goes down while the client is still connected and the series runs, so the
            // pot is neither won nor lost.
            await server.Restart();
        }
        Assert.Equal(gold, (await guest.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Single((await guest.Ask(new MailsGetRequest { limit = 10 })).items!, static mail => mail.title == "MAIL_BROKEN_TITLE");
        await using var again = await TienLenClient.Connect(server, guest);
        // The money comes back, but the table doesn't: there is nothing to resume after the
        // restart.
        Assert.Equal("no_unfinished_table", await again.Refused("tableInfo", new { }));
    }

    [Fact]
    public async Task Who_sleeps_is_asked_and_loses_the_seat_and_nobody_moves_for_another()
    {
        await using var server = await TestServer.Start();
        await using var client = await TienLenClient.Connect(server, await server.Guest());
        await using var watcher = await TienLenClient.Connect(server, await server.Guest());
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = "nhatantat", minBet = 1000, maxBet = 1000 });
        var deal = await client.Next<GameStarted_Emit>("gameStarted");
        var mine = deal.cards!.Single(hand => hand.id == client.Id).cards!;
        // All hands are listed in the deal, but only the player's own comes with its cards; the
        // others have null.
        Assert.Equal((13, 1), (mine.Length, deal.cards!.Count(static hand => hand.cards != null)));

        var seen = await watcher.Send<JoinNormalTableOutput>("viewNormalTable", new JoinNormalTableInput { category = "nhatantat", minBet = 1000, maxBet = 1000 });
        Assert.All(seen.cards!, static hand => Assert.Null(hand.cards));
        // The watcher gets the same refusal for the right turn id as for the wrong ones, so
        // guessing it gains him nothing.
        foreach (var turn in (int[])[0, 1, deal.table!.turn!.id, 99])
            Assert.Equal("error.player_not_in_table", await watcher.Refused("playCard", new PlayCardsInput { turnId = turn, cards = mine }));
        // Tried only when somebody else begins. If the client had the first turn, this card could
        // be accepted, or refused for another reason.
        if (deal.table.turn.playerId != client.Id) Assert.Equal("error.not_your_turn", await client.Refused("playCard", new PlayCardsInput { turnId = deal.table.turn.id, cards = [mine[0]] }));

        // The client sends no move at all. First he is asked, and since he doesn't answer, he
        // loses the seat with the reason "idle"; the two events must come in this order.
        Assert.Equal(client.Id, (string)(await client.Next("idleCheck"))["idlePlayers"]![0]!);
        Assert.Equal("idle", (string)(await client.Next("playerLeave"))["leavingPlayers"]!.Single(gone => (string)gone["playerId"]! == client.Id)["reason"]!);
    }

    [Fact]
    public async Task Who_was_about_to_leave_for_sleeping_and_plays_a_card_stays()
    {
        await using var server = await TestServer.Start();
        var (one, other) = (await server.Guest(), await server.Guest());
        // Three cards for each of the two, without clients in between. The 3♠ lies with the first,
        // so he is the first to be asked for sleeping.
        var game = new DealtTable(server, TLMN2Category.NhatAnTat, 1000, "3♠ 4♠ 5♠ | 3♥ 9♥ J♥");
        game.Table.Join(one.Id);
        game.Table.Join(other.Id);
        foreach (var (player, isThere) in ((TestPlayer, bool)[])[(one, false), (other, true)])
        {
            // Both are asked one after the other. The first answers that he isn't there, which is
            // what would cost him the seat, and the second that he is.
            Assert.Equal(player.Id, (string)game.WaitFor(TLMN2Event.IdleCheck)["idlePlayers"]![0]!);
            game.Table.AnswerIdleCheck(player.Id, isThere);
        }
        game.Play(one, "5♠");
        // The rest of the match runs by letting time pass. Both keep answering that they are
        // there, so that a later question can't take the seat and blur what is tested.
        while (game.Table.Describe(true).state == TLMN2TableState.Playing)
        {
            game.PassTime(game.Table);
            foreach (var player in (TestPlayer[])[one, other]) game.Table.AnswerIdleCheck(player.Id, true);
        }
        Assert.True(game.Table.Has(one.Id));
    }
}
