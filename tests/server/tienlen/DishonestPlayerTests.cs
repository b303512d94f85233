/*
 * Checks that stakes and pots come out right when players spend their gold, leave, lose their
 * connection or delete their account during a match. Most tests seat guests at a table with chosen
 * cards, wait for an event, do the trick and compare the purses before and after. The order in
 * which guests join decides who gets which hand, so the intended winner joins first. Others go
 * through a real socket to see what the server refuses, and two play Xi Dach.
 */
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>People who would rather not pay, and what the purses say afterwards.</summary>
public sealed class DishonestPlayerTests
{
    /// <summary>Whoever has the first hand wins in two plays, and the other is left with everything, a bomb and three twos among it.</summary>
    const string Rout = "3♠ 4♠ 5♠ 6♠ 7♥ 8♠ 9♠ 10♠ J♠ Q♥ K♠ K♣ K♦ | 2♠ 2♣ 2♦ A♠ A♣ A♦ A♥ 4♦ 4♥ 6♦ 8♦ 10♦ Q♦";
    /// <summary>
    /// Together these are the first hand of Rout, split into its two plays: ten cards in a row,
    /// then three kings. After one pass in between the hand is empty.
    /// </summary>
    const string Straight = "3♠ 4♠ 5♠ 6♠ 7♥ 8♠ 9♠ 10♠ J♠ Q♥", Rest = "K♠ K♣ K♦";
    /// <summary>
    /// One card of each value from 3 to 2, which wins at the deal without a move. Tests use it to
    /// get through a match without playing.
    /// </summary>
    const string Instant = "3♠ 4♠ 5♠ 6♠ 7♥ 8♠ 9♠ 10♠ J♠ Q♥ K♠ A♠ 2♠ | 3♥ 4♥";

    [Theory]
    [InlineData("another match")]
    [InlineData("no account")]
    public async Task Who_loses_pays_the_whole_whatever_he_does_meanwhile(string trick)
    {
        await using var server = await TestServer.Start();
        var (winner, loser, friend) = (await server.Guest(), await server.Guest(), await server.Guest());
        var game = new DealtTable(server, TLMN2Category.DemLa, 1000, Rout);
        game.Table.Join(winner.Id);
        game.Table.Join(loser.Id);
        game.WaitFor(TLMN2Event.GameStarted);
        if (trick == "no account") await loser.Ask(new DeleteAccountRequest());
        else
        {
            // A cheap match elsewhere ends first, and then everything that can be spent is.
            var other = new DealtTable(server, TLMN2Category.NhatAnTat, 100, Instant);
            // The friend joins first and so gets the winning hand; the loser's match here is over
            // as soon as it is dealt.
            other.Table.Join(friend.Id);
            other.Table.Join(loser.Id);
            other.WaitFor(TLMN2Event.GameStarted);
            other.Table.RequestLeave(loser.Id);
            await SpendAll(loser);
            await using var elsewhere = await TienLenClient.Connect(server, loser);
            // The first match still holds a claim on his gold, so a further table must be refused
            // for that reason and not for another.
            Assert.Equal(ApiCode.MoneyInPlay, await elsewhere.Refused("joinNormalTable", new JoinNormalTableInput { category = TLMN2Category.NhatAnTat, minBet = 1000, maxBet = 1000 }));
        }
        // Read after the spending, so that only the match itself lies between these figures and
        // the last ones. A deleted account has no purse to ask for.
        var (winnerHad, loserHad) = (await DealtTable.Gold(winner), trick == "no account" ? 0 : await DealtTable.Gold(loser));
        game.Play(winner, Straight);
        game.Play(loser);
        game.Play(winner, Rest);
        // Frozen with 13 cards, and 5 stakes for each penalty: two black twos, a red one and a bomb.
        const long loss = (2 * 13 + 5 * 4) * 1000;
        // The loss is (26 + 20) * 1000 = 46 000. The winner gets it less 5 percent, 46 000 - 2 300
        // = 43 700, while the loser pays the full sum.
        Assert.Equal(winnerHad + loss - loss * 5 / 100, await DealtTable.Gold(winner));
        if (trick != "no account") Assert.Equal(loserHad - loss, await DealtTable.Gold(loser));
    }

    [Fact]
    public async Task Both_put_the_same_into_a_pot_even_when_one_has_changed_his_gold_away()
    {
        await using var server = await TestServer.Start();
        var (honest, cheat) = (await server.Guest(), await server.Guest());
        // Four matches end at the deal and only fill the pot; the fifth has hands that must be
        // played, and there the betting takes place.
        var game = new DealtTable(server, TLMN2Category.SatPhat, 5000, Instant, Instant, Instant, Instant, Rout);
        game.Table.Join(honest.Id);
        game.Table.Join(cheat.Id);
        server.Tests.Give(cheat.Id, ItemIds.Gold, 200_000);
        for (var match = 0; match < 5; match++) game.WaitFor(TLMN2Event.GameStarted);

        // Taken after the fifth deal, so that what the players put in before doesn't count in the
        // differences below.
        var had = (Honest: await DealtTable.Gold(honest), Cheat: await DealtTable.Gold(cheat));
        game.Table.Bet(honest.Id, TLMN2BetAction.AllIn, 0);
        await SpendAll(cheat);
        // Read between the spending and the call. Measured from before the spending, the gold
        // changed to silver would look like a part of his bet.
        var kept = await DealtTable.Gold(cheat);
        game.Table.Bet(cheat.Id, TLMN2BetAction.Call, 0);
        // Going all in comes to 20 stakes here, 100 000, and the call must cost the other just as
        // much, although he tried to empty his purse in between.
        Assert.Equal(5000 * 20, had.Honest - await DealtTable.Gold(honest));
        Assert.Equal(5000 * 20, kept - await DealtTable.Gold(cheat));
    }

    [Fact]
    public async Task A_pot_that_both_have_left_goes_back_to_them_and_not_to_who_sits_down_next()
    {
        await using var server = await TestServer.Start();
        TestPlayer[] players = [await server.Guest(), await server.Guest()], watchers = [await server.Guest(), await server.Guest()];
        // The first match has to be played out, which leaves time for both to ask to leave; the
        // second is over at the deal.
        var game = new DealtTable(server, TLMN2Category.SatPhat, 5000, $"{Straight} {Rest} | 3♥ 4♥", Instant);
        game.Table.Watch(watchers[0].Id);
        foreach (var player in players) game.Table.Join(player.Id);
        game.WaitFor(TLMN2Event.GameStarted);
        // Both ask during the match, so they still have to finish it with the three moves below
        // before their places become free.
        foreach (var player in players) game.Table.RequestLeave(player.Id);
        game.Play(players[0], Straight);
        game.Play(players[1]);
        game.Play(players[0], Rest);

        foreach (var watcher in watchers) game.Table.Join(watcher.Id);
        game.WaitFor(TLMN2Event.GameStarted);
        // The pot holds the two new stakes alone, 10 000. Had the 10 000 of those who left stayed
        // in it, it would be 20 000.
        Assert.Equal((1, 2 * 5000), (game.Table.Describe(true).satphat!.matchIndex, game.Table.Describe(true).satphat!.pot!.amount));
        // The refund must neither create gold nor lose any.
        Assert.Equal(0, server.MissingGold);
    }

    [Fact]
    public async Task Nobody_makes_room_for_a_friend_of_who_plays_against_him_for_a_pot()
    {
        await using var server = await TestServer.Start();
        var (player, friend) = (await server.Guest(), await server.Guest());
        var game = new DealtTable(server, TLMN2Category.SatPhat, 5000, Instant);
        // A player of the house with 100 000 gold, put at the table directly in the next lines
        // rather than by joining.
        var own = new OwnPlayers(server.Tests.Ledger).Call(ItemIds.Gold, 100_000)!;
        game.Table.Join(player.Id);
        game.Table.Place(own.Id, own);
        game.WaitFor(TLMN2Event.GameStarted);
        // With two seats taken and a pot between them the table must report itself full. Otherwise
        // the friend could take the place of the house's player and share the pot with his
        // companion.
        Assert.False(game.Table.CanSeat);
        Assert.Equal(GameTable.Full, Assert.Throws<Refusal>(() => game.Table.Join(friend.Id)).Code);
        // The refusal alone isn't enough: the attempt must not have moved the house's player from
        // his seat either.
        Assert.True(game.Table.Has(own.Id));
    }

    [Fact]
    public async Task Stakes_end_where_the_house_s_own_players_would_bring_fortunes_and_the_rich_still_find_a_table()
    {
        await using var server = await TestServer.Start();
        var rich = await server.Guest();
        // About 1.1 trillion gold, so that no refusal below can come from an empty purse.
        server.Tests.Give(rich.Id, ItemIds.Gold, 1L << 40);
        await using var client = await TienLenClient.Connect(server, rich);
        foreach (var name in (string[])["viewNormalTable", "joinNormalTable"])
            Assert.Equal(ApiCode.ClientError, await client.Refused(name, new JoinNormalTableInput { category = TLMN2Category.DemLa, minBet = 1_000_000_000 }));
        // With an open upper end the request is accepted, since its lower end of 2 000 000 is
        // still within reach. The quick play after it must find a table at exactly that stake.
        await client.Send("joinNormalTable", new JoinNormalTableInput { category = TLMN2Category.DemLa, minBet = 2_000_000, maxBet = long.MaxValue });
        Assert.Equal(2_000_000, (await client.Send<JoinNormalTableOutput>("quickPlay", new { })).table!.settings!.betAmount);
        // Whoever keeps the server has written a semicolon too many.
        server.Tests.Ledger.Do(static work => work.Tables.Constants.GetConstant(ConstantEnums.MANUAL_MAKING_GOLD_2)!.StringVal = "500000-1000000;");
        // The semicolon leaves an empty piece behind the only range. The range must still be read,
        // without a restart, and bring the stake down to its lower end of 500 000.
        Assert.Equal(500_000, (await client.Send<JoinNormalTableOutput>("quickPlay", new { })).table!.settings!.betAmount);
    }

    [Fact]
    public async Task An_instant_win_is_paid_once_and_seen_before_the_next_deal()
    {
        await using var server = await TestServer.Start();
        var (winner, loser) = (await server.Guest(), await server.Guest());
        var game = new DealtTable(server, TLMN2Category.NhatAnTat, 1000, Instant);
        game.Table.Join(winner.Id);
        game.Table.Join(loser.Id);
        var had = await DealtTable.Gold(winner);
        var deal = WireJson.Read<GameStarted_Emit>(game.WaitFor(TLMN2Event.GameStarted).ToString())!;
        // Taken before the next wait, which moves the table's time on.
        var dealtAt = game.Now;
        // Clients add what the end says to what they are told at the deal.
        var told = deal.table!.players!.Values.Single(player => player.id == winner.Id);
        // The player's entry still shows the gold from before the win and no result, because
        // gameEnd in the same message carries the gain. With the gain already in it, a client
        // would count it twice.
        Assert.Equal((had, null), (told.wallet!.gold, told.result));
        Assert.Equal(had + deal.gameEnd!.moneyFlows!.Single().afterTax, await DealtTable.Gold(winner));
        game.WaitFor(TLMN2Event.CountDownToStart);
        // The countdown may begin only after the time for dealing two hands and the time for
        // showing the results.
        Assert.Equal(TienLenPace.Deal(2) + TienLenPace.Results, game.Now - dealtAt);
    }

    [Fact]
    public async Task A_pot_won_at_once_lies_there_until_the_cards_have_been_seen()
    {
        await using var server = await TestServer.Start();
        var (winner, loser) = (await server.Guest(), await server.Guest());
        server.Tests.Give(loser.Id, ItemIds.Gold, 200_000);
        var game = new DealtTable(server, TLMN2Category.SatPhat, 5000, Instant);
        game.Table.Join(winner.Id);
        game.Table.Join(loser.Id);
        // The single deal given serves all five matches. Four starts are passed over and the fifth
        // is examined; its matchIndex is 4, as counting begins at zero.
        for (var match = 0; match < 4; match++) game.WaitFor(TLMN2Event.GameStarted);
        var series = WireJson.Read<GameStarted_Emit>(game.WaitFor(TLMN2Event.GameStarted).ToString())!.table!.satphat!;
        // Clients pay a claimed pot out as soon as they hear of it, and again with the end.
        Assert.Equal((4, 5 * 2 * 5000, "unclaimed"), (series.matchIndex, series.pot!.amount, series.pot.status));
        // The flow to the winner is already announced in the message that still calls the pot
        // unclaimed.
        Assert.Contains(series.potPassiveMoneyFlows!, flow => flow.toId == winner.Id);
    }

    [Fact]
    public async Task Who_has_closed_the_window_between_two_matches_is_dealt_no_cards()
    {
        await using var server = await TestServer.Start();
        var (one, other, gone) = (await server.Guest(), await server.Guest(), await server.Guest());
        var game = new DealtTable(server, TLMN2Category.NhatAnTat, 1000, Instant + " | 5♥");
        foreach (var player in (TestPlayer[])[one, other, gone]) game.Table.Join(player.Id);
        game.WaitFor(TLMN2Event.GameStarted);
        // The match was won at the deal, so the connection breaks between two matches.
        game.Table.SetConnected(gone.Id, false);
        var gold = await DealtTable.Gold(gone);
        // Two hands instead of three, and below unchanged gold: who is absent gets no cards and
        // pays nothing.
        Assert.Equal(2, game.WaitFor(TLMN2Event.GameStarted)["cards"]!.Count());
        Assert.Equal(gold, await DealtTable.Gold(gone));
        // Nobody plays alone either.
        game.Table.SetConnected(other.Id, false);
        game.WaitFor(TLMN2Event.PlayerLeave);
        game.Table.SetConnected(other.Id, true);
        // Only one was connected until the other came back, and it is his return that makes a new
        // deal possible.
        game.WaitFor(TLMN2Event.GameStarted);
    }

    [Fact]
    public async Task Who_is_gone_keeps_no_pot_by_having_said_that_he_stays()
    {
        await using var server = await TestServer.Start();
        var gone = await server.Guest();
        var game = new DealtTable(server, TLMN2Category.SatPhat, 1000, "3♠ | 4♠ 6♠ 8♠ 10♠ Q♠ A♠");
        game.Table.Join(gone.Id);
        game.Table.Welcome(new OwnPlayer(server.Tests.Ledger.Do(OwnPlayers.Any), 0, 1, 0), null);
        game.WaitFor(TLMN2Event.GameStarted);
        game.Table.SetConnected(gone.Id, false);
        // Lets the whole time allowed for coming back run out. The match must still be on
        // afterwards, so that his leaving is settled but not yet carried out.
        for (var end = game.Now + TienLenPace.ComeBack; game.Now < end;) game.PassTime(game.Table);
        Assert.True(game.Table.IsPlaying);
        // Another connection may still speak for him.
        game.Table.CancelLeave(gone.Id);
        // Taking back the leave must have no effect on somebody whose time has run out: he is
        // named as leaving all the same.
        Assert.Equal(gone.Id, (string?)game.WaitFor(TLMN2Event.PlayerLeave)["leavingPlayers"]![0]!["playerId"]);
    }

    [Fact]
    public async Task Who_wants_to_deal_at_Xi_Dach_can_pay_the_others_whatever_he_spends_then()
    {
        await using var server = await TestServer.Start();
        TestPlayer[] players = [await server.Guest(), await server.Guest(), await server.Guest()];
        var house = new QuietHouse();
        var table = new XiDachTable("xidach", new() { id = 1, betAmounts = [3000, 6000] }, house, new XiDachBooks(server.Tests.Ledger, "xidach"), new Random(1));
        foreach (var player in players) table.Join(player.Id);
        house.WaitFor(table, XDCommands.WaitForCuopCai);
        table.AnswerCuopCai(players[0].Id, true);
        await SpendAll(players[0]);
        // SpendAll takes what it can get, so the rest is exactly what the table holds back: the
        // lowest stake for each of the two others.
        Assert.Equal(3000 * 2, await DealtTable.Gold(players[0]));
        // And who has nothing left can't bet more than that.
        await SpendAll(players[1]);
        // The stake of 6000 is no longer offered. Two such bets would need 12 000 from the dealer,
        // who has 6000 left.
        Assert.Equal([3000], house.WaitFor(table, XDCommands.WaitForBet)["betAmounts"]!.Select(static stake => (long)stake));
        table.Bet(players[1].Id, 3000);
        table.Bet(players[2].Id, 3000);
        while (table.State != XDTableState.GameEnded) house.PassTime(table);
        // What was changed to silver is missing, and nothing else.
        var silver = await Task.WhenAll(players.Select(static async player => (await player.Ask(new MeWalletRequest())).wallet!.silver - 50_000));
        // Guests begin with 50 000 silver, and what they have above that was changed from gold one
        // for one. If the sums agree, the round itself has lost no gold.
        Assert.Equal(silver.Sum(), server.MissingGold);
    }

    [Fact]
    public async Task A_round_of_Xi_Dach_is_settled_when_somebody_has_deleted_his_account_in_it()
    {
        await using var server = await TestServer.Start();
        TestPlayer[] players = [await server.Guest(), await server.Guest(), await server.Guest()];
        var house = new QuietHouse();
        var table = new XiDachTable("xidach", new() { id = 1, betAmounts = [3000, 6000] }, house, new XiDachBooks(server.Tests.Ledger, "xidach"), new Random(1));
        foreach (var player in players) table.Join(player.Id);
        house.WaitFor(table, XDCommands.WaitForCuopCai);
        table.AnswerCuopCai(players[0].Id, true);
        house.WaitFor(table, XDCommands.WaitForBet);
        await players[2].Ask(new DeleteAccountRequest());
        while (table.State != XDTableState.GameEnded) house.PassTime(table);
        // From the 200 000 he began with he may have lost 3000, kept everything or won 3000 less 5
        // percent, which is 2850. Any other sum means that the round was settled wrongly.
        Assert.Contains(await DealtTable.Gold(players[1]) - 200_000, (long[])[-3000, 0, 2850]);
    }

    [Fact]
    public async Task A_table_whose_money_can_t_be_written_down_is_given_up_and_its_pot_goes_back()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var gold = await DealtTable.Gold(guest);
        await using (var client = await TienLenClient.Connect(server, guest))
        {
            await client.Send("joinNormalTable", new JoinNormalTableInput { category = TLMN2Category.SatPhat, minBet = 1000, maxBet = 1000 });
            var end = await TienLenClient.Play(client);
            // Chops and the final flows are what the match itself changes. The stake in the pot is
            // left out on purpose, as it has to come back.
            gold += client.Chops + end.moneyFlows!.Sum(client.Change);
            // From here on each update of a player's row fails. The trigger is temporary and
            // belongs to the database connection, so it doesn't outlast the restart.
            server.Tests.Ledger.Do(static work => work.Db.RunScript("create temp trigger full before update on player begin select raise(abort, 'The disk is full'); end"));
            Assert.Equal(ApiCode.ServerError, await client.Refused("requestLeaveTable", new { }));
            // The failed leave must not keep him bound to a table that can no longer pay.
            Assert.Equal("no_unfinished_table", await client.Refused("tableInfo", new { }));
            await server.Restart();
        }
        // Asked after the restart, when purses can be written again; the pot's stake must be back
        // by then.
        Assert.Equal(gold, await DealtTable.Gold(guest));
        Assert.Equal(100, (await guest.Ask(new StaminaV1Request { stamina_type = StaminaType.SatPhat })).value);
    }

    /// <summary>Changes all gold to silver that can be changed.</summary>
    static async Task SpendAll(TestPlayer player)
    {
        // Tries an amount until it is refused, then half of it, down to 1. With 10 000 gold of
        // which 6000 is held back, 10 000 and 5000 are refused, 2500 and 1250 pass, and smaller
        // amounts take the remaining 250, so exactly 6000 stays.
        for (var gold = await DealtTable.Gold(player); gold > 0; gold /= 2)
            while ((string?)(await player.Send(new GoldToSilverRequest { gold = gold }))["code"] == ApiCode.Success) { }
    }
}
