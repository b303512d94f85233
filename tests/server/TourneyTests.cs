/*
 * Plays short tournaments against a real server and checks registration, seating, points,
 * elimination and prizes. Nearly every test finds the "quick" tournament with NextOne, registers
 * while it is open, moves the server's clock to the start and checks in, after which a
 * "match.available" notification names the table. The order matters, because check-in is refused
 * before the start. Time is moved by MoveTo in one jump or by Pass in steps of a second, and where
 * the server acts on its own the tests poll with a limit or move the clock on until the result
 * shows.
 */
using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class TourneyTests
{
    /// <summary>
    /// Follows one guest through a whole tournament: fee, check-in, two seats, final ranking and
    /// prize. The gold is compared before and after each step that may change it.
    /// </summary>
    [Fact]
    public async Task Sixteen_play_a_tournament_to_its_end_and_the_best_are_paid()
    {
        await using var server = await TestServer.Start();
        // On a busy machine the seats would change in the middle of the match.
        server.Tests.StopClock();
        var guest = await server.Guest();
        await using var lobby = await guest.Connect();
        var heard = new ConcurrentQueue<JToken>();
        // The callback runs on the socket's read loop while the test takes news out elsewhere,
        // hence the concurrent queue. With it set, lobby.Next would find nothing.
        lobby.Received = (_, news) => heard.Enqueue(news);
        var tourney = await NextOne(server, guest);
        await using var client = await TienLenClient.Connect(server, guest);

        var gold = await Gold();
        await guest.Ask(new TourneyRegister { id = tourney.id });
        // Registering again succeeds but costs nothing more: the check below expects the price to
        // be gone once.
        await guest.Ask(new TourneyRegister { id = tourney.id });
        Assert.Equal(gold - tourney.settings!.register_price!.gold, await Gold());
        Assert.Equal("TOURNEY_EARLY_CHECKIN", await guest.Refused(new TourneyCheckIn { id = tourney.id }));
        Assert.Equal("TOURNEY_NOT_ELIMINATED", await guest.Refused(new TourneyRejoin { id = tourney.id }));

        await MoveTo(server, guest, tourney.start_timestamp);
        await guest.Ask(new TourneyCheckIn { id = tourney.id });
        var seat = await Notified("match.available");
        Assert.Equal(tourney.id, (string)seat["tourneyId"]!);
        var joined = await client.Send<JoinSpecificTableOutput>("joinSpecificTable", new JoinSpecificTableInput { tableId = (string)seat["matchId"]! });
        // At a tournament table the player's wallet shows the starting points in place of gold.
        Assert.Equal((TLMN2Category.Tourney, tourney.settings.starting_points), (joined.table!.settings!.category, joined.player!.wallet!.gold));
        // Points for those who try things out, and only for them.
        var points = new TourneyTool { type = "point.update", payload = new() { tourneyId = tourney.id, userId = guest.Id, points = 1_000_000 } };
        Assert.Equal("api.auth.forbidden", await guest.Refused(points));
        server.Tests.MakeStaff(guest.Id);
        // With a million points the guest can't run out during the test and ends up first, which
        // the checks on the prize rely on.
        await guest.Ask(points);

        client.Take(await client.Send<TableInfo>("tableInfo", new { }));
        var before = await Standing();
        var end = await TienLenClient.Play(client);
        var after = await Standing();
        // The points must move by just what the client saw: its chops and its share of the final
        // money flows. The 16 are the guest and 15 others, though nobody else in this test
        // registered.
        Assert.Equal((before.points + client.Chops + end.moneyFlows!.Sum(client.Change), 16), (after.points, after.rankTotal));

        // Nobody else may sit down there.
        var stranger = await server.Guest();
        await using var intruder = await TienLenClient.Connect(server, stranger);
        Assert.Equal("error.player_not_in_table", await intruder.Refused("joinSpecificTable", new JoinSpecificTableInput { tableId = (string)seat["matchId"]! }));

        // Before long everybody gets another seat.
        var next = await Notified("match.available");
        Assert.NotEqual((string)seat["matchId"]!, (string)next["matchId"]!);
        await client.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = (string)next["matchId"]! });
        client.Take(await client.Send<TableInfo>("tableInfo", new { }));

        // Read again before the end, so that the prize is the only difference left to check.
        gold = await Gold();
        Assert.Equal(tourney.id, (string)(await Notified("tourney.ended"))["tourneyId"]!);
        var ranking = await guest.Ask(new TourneyTopRanking { id = tourney.id });
        // More come only when somebody had nobody left to play with.
        Assert.InRange(ranking.Length, 16, 25);
        // Ranks run from 1 without gaps or ties, in the order of the rows.
        Assert.Equal(Enumerable.Range(1, ranking.Length), ranking.Select(static row => row.rank));
        var mine = ranking.Single(row => row.user_id == guest.Id);
        // Gold in the wallet grows by the gold among the rewards, or by 0 if there is none.
        Assert.Equal(gold + (mine.rewards!.FirstOrDefault(static item => item.item_id == ItemIds.Gold)?.item_quantity ?? 0), await Gold());
        Assert.Equal((1, true), (mine.rank, mine.rewards![0].item_quantity > 50_000));
        // Fee and prize have both gone through the books: no gold vanished and none came from
        // nowhere.
        Assert.Equal(0, server.MissingGold);
        Assert.Equal(QuestStatus.Completed, (await guest.Ask(new QuestsRequest())).Single(static quest => quest.id == "TOURNAMENT_1").status);

        async Task<RpcTourneyMeResponse> Standing() => WireJson.Read<RpcTourneyMeResponse>((await lobby.Ask("tourney.me", new { tourneyId = tourney.id }))["data"]!.ToString())!;

        async Task<long> Gold() => (await guest.Ask(new MeWalletRequest())).wallet!.gold;

        // Waits for news of one type and returns its payload. News of other types is thrown away
        // on the way, so the calls must follow the order in which the server sends them.
        async Task<JToken> Notified(string type)
        {
            for (var waited = 0; waited < 3000; waited++)
            {
                while (heard.TryDequeue(out var news))
                    if ((string?)news["type"] == type) return news["payload"]!;
                // The answer isn't used; waiting for it spaces the rounds by a trip to the server.
                // The client then plays on, so that its table doesn't stand still while the test
                // waits. After 3000 rounds the wait fails with the type's name.
                await lobby.Ask("tourney.profile.find_many", new { tourneyId = tourney.id, userIds = Array.Empty<string>() });
                await client.PlayOn();
            }
            throw new TimeoutException(type);
        }
    }

    /// <summary>
    /// The clock jumps an hour from the opening of registration, past the start, so the guest never
    /// had a chance to check in.
    /// </summary>
    [Fact]
    public async Task Who_missed_a_tournament_because_the_server_slept_gets_the_fee_back()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var tourney = await NextOne(server, guest);
        var gold = (await guest.Ask(new MeWalletRequest())).wallet!.gold;
        await guest.Ask(new TourneyRegister { id = tourney.id });
        server.Tests.MoveClock(TimeSpan.FromHours(1));
        // The refund is the server's own work and not part of an answer, so the wallet is polled,
        // up to 1000 times with 5 ms between.
        for (var waited = 0; waited < 1000 && (await guest.Ask(new MeWalletRequest())).wallet!.gold != gold; waited++) await Task.Delay(5);
        Assert.Equal((gold, 0), ((await guest.Ask(new MeWalletRequest())).wallet!.gold, server.MissingGold));
    }

    /// <summary>
    /// Twenty guests register and stay away, and one comes. Neither the ranking nor the prize may
    /// count the twenty.
    /// </summary>
    [Fact]
    public async Task Fees_of_those_who_never_come_raise_no_prize_and_who_does_come_finds_opponents()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var tourney = await NextOne(server, guest);
        TestPlayer[] absent = [.. await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => server.Guest()))];
        foreach (var player in absent.Append(guest)) await player.Ask(new TourneyRegister { id = tourney.id });
        await MoveTo(server, guest, tourney.start_timestamp);
        await guest.Ask(new TourneyCheckIn { id = tourney.id });
        server.Tests.MakeStaff(guest.Id);
        await guest.Ask(new TourneyTool { type = "point.update", payload = new() { tourneyId = tourney.id, userId = guest.Id, points = 1_000_000 } });
        await using var lobby = await guest.Connect();
        // The socket opened only after the check-in, and the seat must still be the first
        // notification on it.
        var seat = await lobby.Next("notification");
        Assert.Equal("match.available", (string)seat["type"]!);
        await using var client = await TienLenClient.Connect(server, guest);
        await client.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = (string)seat["payload"]!["matchId"]! });
        client.Take(await client.Send<TableInfo>("tableInfo", new { }));
        // The first match may be won with the deal, before anybody moves.
        for (var i = 0; i < 2; i++) await TienLenClient.Play(client);
        // At least one opponent, and at most 16 in all: with the 20 absent counted, the total
        // would be above that.
        Assert.InRange((int)(await lobby.Ask("tourney.me", new { tourneyId = tourney.id }))["data"]!["rankTotal"]!, 2, 16);

        await MoveTo(server, guest, tourney.end_timestamp);
        // The ranking stays empty until the tournament has been settled, so the clock moves on a
        // second after each empty answer.
        TourneyLocalRank[] ranking;
        while ((ranking = await guest.Ask(new TourneyTopRanking { id = tourney.id })).Length == 0) server.Tests.MoveClock(TimeSpan.FromSeconds(1));
        // 1000 * 80 / 100 is 800, and 800 * 50 / 100 is 400, so the winner gets 50,400. Counting
        // the 1000 for all 21 who registered would give 58,400.
        Assert.Equal((guest.Id, 50_000 + 1000 * 80 / 100 * 50 / 100), (ranking[0].user_id, ranking[0].rewards!.Single(static item => item.item_id == ItemIds.Gold).item_quantity));
        Assert.DoesNotContain(ranking, row => absent.Any(player => player.Id == row.user_id));
    }

    /// <summary>
    /// Each player waits for a seat before the next one checks in, which is the case where the
    /// server might find new company for everyone.
    /// </summary>
    [Fact]
    public async Task Who_comes_one_after_the_other_sits_together_instead_of_each_with_company_of_his_own()
    {
        await using var server = await TestServer.Start();
        var (players, tourney) = await BeginWithSixteen(server);
        var total = 0;
        foreach (var player in players)
        {
            await using var lobby = await player.Connect();
            await player.Ask(new TourneyCheckIn { id = tourney.id });
            // Other notifications may come first and are skipped. The socket closes at the end of
            // each round, but the player stays in the tournament.
            while ((string)(await lobby.Next("notification"))["type"]! != "match.available") { }
            total = (int)(await lobby.Ask("tourney.me", new { tourneyId = tourney.id }))["data"]!["rankTotal"]!;
        }
        // The 16 players and between one and ten others. Had each been given even one opponent of
        // his own, there would be 32.
        Assert.InRange(total, 17, 26);
    }

    /// <summary>
    /// The limit on registrations counts by address: 32 guests from the shared one get in and the
    /// next is refused, while a guest from another address still finds a place.
    /// </summary>
    [Fact]
    public async Task Thirty_play_together_from_one_address_but_it_takes_nobody_elsewhere_the_place()
    {
        // The server's own limit of people per address is set to 100, well above the 33 guests
        // here, so that the refusal comes from the tournament.
        await using var server = await TestServer.Start(null, people: 100);
        var elsewhere = await server.GuestFromElsewhere();
        var tourney = await NextOne(server, elsewhere);
        var register = new TourneyRegister { id = tourney.id };
        for (var i = 0; i < 32; i++) await (await server.Guest()).Ask(register);
        var late = await server.Guest();
        var gold = (await late.Ask(new MeWalletRequest())).wallet!.gold;
        Assert.Equal("TOURNEY_FULL_FOR_NETWORK", await late.Refused(register));
        // A refused registration takes no fee.
        Assert.Equal(gold, (await late.Ask(new MeWalletRequest())).wallet!.gold);
        await elsewhere.Ask(register);
    }

    /// <summary>
    /// Sixteen register, four check in and none of them plays a card. The tournament must still end
    /// with a full ranking, but without rewards for these players and without credit for the quest.
    /// </summary>
    [Fact]
    public async Task Who_checks_in_and_never_plays_wins_nothing_however_many_stay_away()
    {
        await using var server = await TestServer.Start();
        var (players, tourney) = await BeginWithSixteen(server);
        foreach (var player in players[..4]) await player.Ask(new TourneyCheckIn { id = tourney.id });
        TourneyLocalRank[] ranking;
        while ((ranking = await players[0].Ask(new TourneyTopRanking { id = tourney.id })).Length == 0) server.Tests.MoveClock(TimeSpan.FromSeconds(0.5));
        // The house's own have filled the places.
        Assert.Equal(16, ranking.Length);
        // Also holds for a player who isn't in the ranking at all; what counts is that no row of
        // theirs carries a reward.
        Assert.All(ranking.Where(row => players.Any(player => player.Id == row.user_id)), static row => Assert.Empty(row.rewards!));
        Assert.Equal(QuestStatus.Active, (await players[0].Ask(new QuestsRequest())).Single(static quest => quest.id == "TOURNAMENT_1").status);
    }

    /// <summary>
    /// The guest checks in while still seated at a casual table for two, so no tournament seat can
    /// be given yet. Ten seconds of waiting must not bring in ever more opponents.
    /// </summary>
    [Fact]
    public async Task Nobody_else_is_called_while_who_checked_in_still_plays_elsewhere()
    {
        await using var server = await TestServer.Start();
        var (guest, friend) = (await server.Guest(), await server.Guest());
        var tourney = await NextOne(server, guest);
        await guest.Ask(new TourneyRegister { id = tourney.id });
        await using var client = await TienLenClient.Connect(server, guest);
        await using var other = await TienLenClient.Connect(server, friend);
        var duel = await client.Send<CreateTableOutput>("createCasualTable", new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, name = "Tay đôi", maxPlayers = 2 });
        await other.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = duel.table!.id });
        await MoveTo(server, guest, tourney.start_timestamp);
        await guest.Ask(new TourneyCheckIn { id = tourney.id });
        await using var lobby = await guest.Connect();
        await Pass(server, 10);
        // Still 16 after ten rounds of the tournament's work; calling others again each second
        // would have raised it.
        Assert.Equal(16, (int)(await lobby.Ask("tourney.me", new { tourneyId = tourney.id }))["data"]!["rankTotal"]!);
    }

    /// <summary>
    /// A seat at the other game holds back the tournament seat just as long as it lasts: none in
    /// ten seconds at the table, and one within sixty after leaving.
    /// </summary>
    [Fact]
    public async Task Who_sits_at_Xi_Dach_gets_a_seat_in_the_tournament_once_he_has_left()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        await using var lobby = await guest.Connect();
        var seats = 0;
        // Counts seats on the read loop as they are announced; other notifications add 0.
        lobby.Received = (_, news) => seats += (string?)news["type"] == "match.available" ? 1 : 0;
        var tourney = await NextOne(server, guest);
        await guest.Ask(new TourneyRegister { id = tourney.id });
        await MoveTo(server, guest, tourney.start_timestamp);
        // The same guest on a second connection, in the namespace of the other game, while the
        // lobby keeps listening.
        await using var xiDach = await guest.Connect("/xidach");
        Assert.Equal(AppResponseDto.Success, (string?)(await xiDach.Ask(XDCommands.JoinMatchingTable, new { betLevel = 1 }))["code"]);
        await guest.Ask(new TourneyCheckIn { id = tourney.id });
        await Pass(server, 10);
        Assert.Equal(0, seats);

        await xiDach.Ask(XDCommands.RequestLeaveTable, new { });
        // Leaving may take effect only later, so the clock goes on a second at a time until a seat
        // is announced, up to 60 times.
        for (var waited = 0; waited < 60 && seats == 0; waited++) await Pass(server, 1);
        Assert.NotEqual(0, seats);
    }

    /// <summary>
    /// Being short of points puts nobody out by itself here: the guest is cut to 700 points while
    /// seated and then asks to leave, and only after that does the test expect the elimination.
    /// </summary>
    [Fact]
    public async Task Who_leaves_a_table_with_too_few_points_is_out_and_can_buy_back_in()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var tourney = await NextOne(server, guest);
        await guest.Ask(new TourneyRegister { id = tourney.id });
        await using var lobby = await guest.Connect();
        await MoveTo(server, guest, tourney.start_timestamp);
        await guest.Ask(new TourneyCheckIn { id = tourney.id });
        // The points are changed only once the lobby has been notified, so that there is a table
        // to leave.
        await lobby.Next("notification");
        server.Tests.MakeStaff(guest.Id);
        await guest.Ask(new TourneyTool { type = "point.update", payload = new() { tourneyId = tourney.id, userId = guest.Id, points = 700 } });
        await using var client = await TienLenClient.Connect(server, guest);
        await client.Send("requestLeaveTable", new { });
        // The state changes some time after the request is answered, so it is polled up to 100
        // times, 50 ms apart.
        for (var waited = 0; waited < 100 && await State() == TourneyJoinState.Active; waited++) await Task.Delay(50);
        Assert.Equal(TourneyJoinState.Eliminated, await State());
        // Ask fails on any refusal, so this also shows that an eliminated player may buy back in,
        // unlike the active one in the first test.
        await guest.Ask(new TourneyRejoin { id = tourney.id });
        Assert.Equal(TourneyJoinState.Active, await State());

        async Task<string?> State() => (await guest.Ask(new TourneyListGet()))["quick"].participation;
    }

    [Fact]
    public async Task Who_may_not_play_enters_no_tournament_either()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var tourney = await NextOne(server, guest);
        // Laid on only after the clock has moved to the registration, since that jump could
        // outlast the four minutes.
        server.Tests.Ban(guest.Id, UserBanCode.BAN_MATCH_JOIN, TimeSpan.FromMinutes(4));
        Assert.Equal("api.user.banned", await guest.Refused(new TourneyRegister { id = tourney.id }));
    }

    /// <summary>Moves on to where a short tournament begins, for which everybody has registered.</summary>
    static async Task<(TestPlayer[] Players, TourneyResponse Tourney)> BeginWithSixteen(TestServer server)
    {
        TestPlayer[] players = [.. await Task.WhenAll(Enumerable.Range(0, 16).Select(_ => server.Guest()))];
        var tourney = await NextOne(server, players[0]);
        // All must be registered before the clock moves to the start below.
        foreach (var player in players) await player.Ask(new TourneyRegister { id = tourney.id });
        await MoveTo(server, players[0], tourney.start_timestamp);
        return (players, tourney);
    }

    /// <summary>Lets the tournament do each second's work.</summary>
    static async Task Pass(TestServer server, int seconds)
    {
        // Small steps with a real pause of 20 ms after each give the server time to work between
        // them; one jump of ten seconds would not.
        for (; seconds > 0; seconds--)
        {
            server.Tests.MoveClock(TimeSpan.FromSeconds(1));
            await Task.Delay(20);
        }
    }

    /// <summary>Moves on to where a short tournament opens its registration.</summary>
    static async Task<TourneyResponse> NextOne(TestServer server, TestPlayer guest)
    {
        // The list is asked twice: first for the time when the next registration opens, then, with
        // the clock there, for the tournament itself with its ID and start.
        await MoveTo(server, guest, (await guest.Ask(new TourneyListGet()))["quick"].next_tourney_timestamp);
        return (await guest.Ask(new TourneyListGet()))["quick"];
    }

    /// <summary>
    /// Takes Unix seconds and moves the server's clock by the distance from its own present time,
    /// landing 100 ms past the mark so that it has surely been reached. For second 1000 with the
    /// server at 940,000 ms, that is 1,000,100 - 940,000 = 60,100 ms.
    /// </summary>
    static async Task MoveTo(TestServer server, TestPlayer guest, long seconds) =>
        server.Tests.MoveClock(TimeSpan.FromMilliseconds(seconds * 1000 + 100 - (await guest.Ask(new TrustedTimeRequest())).time));
}
