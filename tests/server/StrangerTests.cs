/*
 * Plays clients that flood, guess or hoard, and checks that limits stop them while others are
 * still served. Most tests talk to a test server over HTTP or sockets; a few call server classes
 * such as `Doors` or the ledger directly. Where a limit depends on time, many stop the clock
 * first, so that nothing is given back until they move it. `Refused` returns the code of the
 * answer, even that of success, so it also serves to try whether something is still allowed.
 * Guests share one address unless they come from `GuestFromElsewhere`, which shows whom a limit
 * spares.
 */
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Connections;
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>People who know the protocol and mean no good: what they do, and that nobody else notices.</summary>
public sealed class StrangerTests
{
    /// <summary>
    /// Grows one player's stored data under ever new names, then writes often, and looks at the
    /// size of the server's folder.
    /// </summary>
    [Fact]
    public async Task Nobody_fills_the_disk()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        var refused = 0;
        for (var i = 0; i < 60; i++)
        {
            var value = new Dictionary<string, object?> { [$"junk{i}"] = new string('x', 19_000) };
            // Between 50 and 59 of the 60 writes must fail, so one to ten pass. At 19,000
            // characters each, that leaves a player at most some 190,000.
            if (await guest.Refused(new RemoteDataWrite { key = "playerprefs", value = value }) != ApiCode.Success) refused++;
        }
        Assert.InRange(refused, 50, 59);
        // Small writes must not pile up on disk either, so the size is measured over the whole
        // folder, with whatever files the server keeps beside the data.
        for (var i = 0; i < 300; i++) await guest.Ask(new RemoteDataWrite { key = "playerprefs", value = [] }, $"again{i}");
        Assert.InRange(Directory.GetFiles(server.Folder).Sum(static file => new FileInfo(file).Length), 0, 8_000_000);
    }

    [Fact]
    public async Task Made_up_devices_and_lines_to_everybody_are_forgotten_again()
    {
        await using var server = await TestServer.Start();
        var token = new string('x', 20);
        // Each sign-in brings a new device id, so 150 devices are made up. The newest, 149, must
        // still be known afterwards, so it is the older ones that go.
        for (var i = 0; i < 150; i++) await server.Visitor().Ask(new LoginGoogleRequest { token = token, deviceId = $"{i}" });
        await server.Visitor().Ask(new LoginAuto { deviceId = "149" });
        // Runs inside the ledger, where rows can be counted and lines written without the limits
        // on requests.
        server.Tests.Ledger.Do(static work =>
        {
            var (writer, others) = (Newcomers.Create(work), Enumerable.Range(0, 30).Select(_ => Newcomers.Create(work)).ToArray());
            // 1500 lines from one player, 50 to each of the thirty others. The lower bounds matter
            // as much as the upper ones: clearing up must not empty the tables.
            for (var i = 0; i < 1500; i++) work.Rooms.Write(work, writer, others[i % 30], ChatModel.TYPE_GLOBAL, $"{i}");
            Assert.InRange(work.Db.Value<long>($"select count(*) from device"), 50, 60);
            Assert.InRange(work.Db.Value<long>($"select count(*) from token"), 50, 60);
            Assert.InRange(work.Db.Value<long>($"select count(*) from chat"), 300, 600);
            var resident = OwnPlayers.Any(work);
            // For a player from `OwnPlayers` more is kept: exactly 800 of 1500 lines, counted for
            // him alone.
            for (var i = 0; i < 1500; i++) work.Rooms.Write(work, resident, others[i % 10], ChatModel.TYPE_GLOBAL, "Haha!");
            Assert.Equal(800, work.Db.Value<long>($"select count(*) from chat where player = {resident}"));
        });
    }

    [Fact]
    public async Task Open_connections_take_nobodys_place_who_is_here()
    {
        await using var server = await TestServer.Start(null, people: 3);
        var guest = await server.Guest();
        await using var lobby = await guest.Connect();
        var address = new Uri(server.Local.Address);
        var strangers = new List<TcpClient>();
        // These connections send nothing at all, so no request limit can stop them; only the count
        // of open connections can.
        for (var i = 0; i < 100; i++) strangers.Add(new TcpClient(address.Host, address.Port));
        var ended = strangers.ConvertAll(static async stranger =>
        {
            try
            {
                // The read ends only when the server closes the connection, so a finished task
                // means a stranger turned out.
                return await stranger.GetStream().ReadAsync(new byte[1]);
            }
            catch (IOException)
            {
                // Cut off rather than closed.
                return 0;
            }
        });
        while (ended.Count(static end => end.IsCompleted) < 70) await Task.Delay(20, TestContext.Current.CancellationToken);
        // At least 70 of the 100 are turned out, but some may stay: the address is limited, not
        // shut.
        Assert.Contains(ended, static end => !end.IsCompleted);

        // The lobby socket was open before the crowd came and must still answer. The sign-in from
        // another address is a check in itself, made while the remaining strangers are still
        // connected.
        Assert.Equal("success", (string)(await lobby.Ask("chat.join", new { type = "room", targetId = "GLOBAL_test" }))["code"]!);
        var elsewhere = await server.GuestFromElsewhere();
        foreach (var stranger in strangers) stranger.Dispose();
    }

    /// <summary>
    /// Tests `Doors` alone, with connections in memory, because many addresses are needed.
    /// </summary>
    [Fact]
    public async Task When_it_gets_crowded_those_go_first_who_hold_many_connections_that_nobody_signed_in_on()
    {
        var doors = new Doors(mostFromAddress: 30, most: 100);
        var players = Enumerable.Range(0, 10).Select(i => Come($"10.1.0.{i}", signsIn: true)).ToArray();
        // Thirty signed-in people behind one address, just the most it may have. With the ten
        // players, 40 of the 100 places are taken.
        var café = Enumerable.Range(0, 30).Select(_ => Come("10.2.0.1", signsIn: true)).ToArray();
        // Ten addresses would have room for three times as many as the whole server.
        for (var i = 0; i < 300; i++)
        {
            Come($"10.3.0.{i % 10}");
            // Gives the handlers of connections that were just closed time to finish before the
            // next one arrives.
            await Task.Delay(1);
        }
        // The server is crowded by now, yet a newcomer from a fresh address gets in, though he
        // hasn't signed in. Room is made at the cost of the ten busy addresses, not of the players
        // or the café.
        var late = Come("10.4.0.1");
        Assert.All((ConnectionContext[])[.. players, .. café, late], static one => Assert.False(one.ConnectionClosed.IsCancellationRequested));

        // Accounts cost nothing, so it helps little to have some.
        for (var i = 0; i < 300; i++)
        {
            // Now three addresses bring a hundred connections each, all signed in. Signing in
            // alone must not let them push out people with a single connection.
            Come($"10.3.0.{i % 3}", signsIn: true);
            await Task.Delay(1);
        }
        // The café isn't part of this check: only those who hold one connection per address are
        // promised their place here.
        Assert.All((ConnectionContext[])[.. players, late, Come("10.4.0.2")], static one => Assert.False(one.ConnectionClosed.IsCancellationRequested));

        // Brings one connection to the doors. It counts as open until `ConnectionClosed` is
        // cancelled, which is how the checks above tell who was turned out.
        ConnectionContext Come(string from, bool signsIn = false)
        {
            var connection = new DefaultConnectionContext { RemoteEndPoint = new IPEndPoint(IPAddress.Parse(from), 1) };
            // Not awaited, since `Pass` goes on for as long as the connection lasts.
            _ = doors.Pass(connection, async inside =>
            {
                // `Come` doesn't set this feature itself, so `Pass` must have added it before it
                // calls the handler.
                if (signsIn) inside.Features.Get<Doors.Visitor>()!.SignIn();
                // Holds the connection open until it is closed. The empty continuation swallows
                // the cancellation, so that the handler ends normally.
                await Task.Delay(Timeout.Infinite, inside.ConnectionClosed).ContinueWith(static _ => { });
            });
            return connection;
        }
    }

    [Fact]
    public async Task Only_who_is_signed_in_may_send_much_and_not_without_end()
    {
        await using var server = await TestServer.Start();
        // Five values of 15,000 characters make a body of some 75,000. The names stay the same, so
        // each write replaces the last and the limit on stored data isn't what stops the guest.
        var much = new RemoteDataWrite { key = "playerprefs", value = Enumerable.Range(0, 5).ToDictionary(static i => $"{i}", static _ => (object?)new string('x', 15_000)) };
        Assert.Equal(ApiCode.ClientError, await server.Visitor().Refused(much));
        // Stopped so that nothing of the allowance comes back between the writes. Ten bodies,
        // about 750,000 characters, pass and the eleventh doesn't.
        server.Tests.StopClock();
        var guest = await server.Guest();
        for (var i = 0; i < 10; i++) await guest.Ask(much);
        Assert.Equal("api.partial", await guest.Refused(much));
    }

    [Theory]
    [InlineData("made-up tokens")]
    [InlineData("pages")]
    [InlineData("sockets")]
    public async Task Who_is_nobody_is_soon_heard_no_more_whatever_he_tries(string way)
    {
        await using var server = await TestServer.Start(null, people: 3);
        var guest = await server.Guest();
        using var http = new HttpClient();
        var tries = 0;
        while (await Try()) Assert.InRange(++tries, 0, 1000);
        // The guest shares the address that has just been shut out, and is still served because he
        // is signed in.
        await guest.Ask(new MeRequest());

        // True while the server still deals with the attempt in the ordinary way, even by saying
        // no; false once it turns the caller away. The loop above fails if that takes more than
        // 1000 tries.
        async Task<bool> Try()
        {
            // An unknown invitation is normally "not found". Another status means that the page
            // wasn't even looked up.
            if (way == "pages") return (await http.GetAsync($"{server.Local.Address}/invite/{tries}")).StatusCode == HttpStatusCode.NotFound;
            if (way == "sockets")
            {
                try
                {
                    using var socket = await LobbyTests.Open(server);
                    // Twenty sign-ins with made-up tokens on one socket. Reading on until the
                    // close message shows that the server ends such a connection by itself.
                    for (var i = 0; i < 20; i++) await socket.SendAsync("40{\"token\":\"x\",\"bearer\":\"y\"}"u8.ToArray(), WebSocketMessageType.Text, true, default);
                    // It isn't listened to for long.
                    while ((await socket.ReceiveAsync(new ArraySegment<byte>(new byte[4096]), default)).MessageType != WebSocketMessageType.Close) { }
                    return true;
                }
                catch (WebSocketException)
                {
                    // Either the socket wasn't let in or it was cut off without a close message;
                    // both count as no longer heard.
                    return false;
                }
            }
            using var message = new HttpRequestMessage(HttpMethod.Get, server.Local.Address + "/api/me");
            // The token changes with each try, so a server that only remembered bad tokens
            // wouldn't pass.
            message.Headers.Authorization = new("Bearer", $"{tries}");
            return (await http.SendAsync(message)).StatusCode == HttpStatusCode.Unauthorized;
        }
    }

    [Fact]
    public async Task One_address_doesnt_keep_the_server_busy_for_all_others()
    {
        await using var server = await TestServer.Start(null, people: 3);
        TestPlayer[] guests = [await server.Guest(), await server.Guest(), await server.Guest()];
        // The fifty players are created in the ledger, without sign-ins that would use up the
        // address's allowance. Each request then asks for all fifty at once.
        var crowd = new FindUserMany { user_ids = [.. server.Tests.Ledger.Do(static work => Enumerable.Range(0, 50).Select(_ => Newcomers.Create(work)).ToArray())] };
        var refused = 0;
        // Three guests ask side by side for 200 rounds, 600 requests in all. At least 20 must be
        // turned away, and at least 10 must be served.
        for (var i = 0; i < 200; i++) refused += (await Task.WhenAll(guests.Select(guest => guest.Refused(crowd)))).Count(static answer => answer == "api.partial");
        Assert.InRange(refused, 20, 590);
        // Signing in from another address is the check: it would fail if the three had used up the
        // whole server.
        var elsewhere = await server.GuestFromElsewhere();
    }

    /// <summary>
    /// Each case repeats one kind of request until the address has no attention left. The number is
    /// the most that may be needed for that, so a password check must weigh far more than a refused
    /// line.
    /// </summary>
    [Theory]
    [InlineData("right passwords", 40)]
    [InlineData("refused lines", 400)]
    [InlineData("refused moves", 400)]
    public async Task What_takes_the_server_time_counts_also_when_nothing_comes_of_it(string what, int most)
    {
        await using var server = await TestServer.Start(null, people: 2);
        server.Tests.StopClock();
        var guest = await server.Guest();
        var link = await guest.Ask(new VostrelLinkRequest { username = "linh", password = "secret1", email = "linh@example.org" });
        server.Tests.MoveClock(TimeSpan.FromMinutes(1));
        // The account exists only once the six digits from the mail are confirmed. Without that,
        // the right password would be a wrong one.
        await guest.Ask(new VostrelLinkOTPConfirmationRequest { id = link.id, token = Regex.Match(server.Local.Outbox.Mails[0].Text, @"\d{6}").Value });
        await using var lobby = await guest.Connect();
        await using var tables = await guest.Connect("/tienlen");
        // With the clock stopped, this minute is what separates the cost of the preparations from
        // the requests counted below.
        server.Tests.MoveClock(TimeSpan.FromMinutes(1));
        var asked = 0;
        // Asks the limits themselves whether the address has anything left, and counts requests
        // until it hasn't. The cast in the last case gives the three kinds of task a common type
        // to await.
        for (; server.Tests.Ledger.Do(static work => work.Limits.Attention.IsLeft("127.0.0.1", work.Now)); asked++)
            await (what switch
            {
                "right passwords" => guest.Ask(new LoginVostrelRequest { username = "linh", password = "secret1", deviceId = guest.Device }),
                "refused lines" => lobby.Ask("chat.send", new { channelId = "nowhere" }),
                _ => (Task)tables.Ask("tlmn.playCard", new { }),
            });
        Assert.InRange(asked, 1, most);
        // Once the attention is used up, even a cheap request from a signed-in guest is turned
        // away.
        Assert.Equal("api.partial", await guest.Refused(new MeRequest()));
    }

    /// <summary>Sockets that ask without end and never read.</summary>
    [Fact, Trait("Speed", "Slow")]
    public async Task Deaf_clients_cost_no_memory_and_floods_no_time()
    {
        await using var server = await TestServer.Start();
        // Measured after a full collection, as is the later reading, so that garbage isn't taken
        // for growth.
        var before = GC.GetTotalMemory(true);
        var deaf = new List<ClientWebSocket>();
        // In Socket.IO's framing this is an event with an acknowledgement id, so it asks for an
        // answer. Its name alone has 50,000 characters.
        var question = Encoding.UTF8.GetBytes($"421[\"{new string('x', 50_000)}\"]");
        for (var i = 0; i < 50; i++)
        {
            var player = await server.Guest();
            var socket = await LobbyTests.Open(server);
            // The sockets sign in as real players, since nobody else would be listened to for
            // long.
            await socket.SendAsync(Encoding.UTF8.GetBytes("40" + WireJson.Write(new { token = player.Id, bearer = player.Token })), WebSocketMessageType.Text, true, default);
            deaf.Add(socket);
        }
        // Fifty sockets with 2000 questions of 50,000 characters would send some 5 GB. The tasks
        // aren't awaited, because they are expected to get stuck.
        var asking = deaf.ConvertAll(async socket =>
        {
            for (var i = 0; i < 2000; i++) await socket.SendAsync(question, WebSocketMessageType.Text, true, default);
        });
        await Task.Delay(1000, TestContext.Current.CancellationToken);
        // Memory may shrink as far as it likes but grow by 120 MB at most, little beside what the
        // sockets try to send.
        Assert.InRange(GC.GetTotalMemory(true) - before, long.MinValue, 120_000_000);
        // No sender may get through with its 2000 questions. One that was cut off counts as
        // stopped, too.
        Assert.DoesNotContain(asking, static all => all.IsCompletedSuccessfully);

        server.Tests.StopClock();
        var hasty = await server.Guest();
        // With the clock stopped nothing is given back: the sign-in took one of 400, so 399 of
        // these 1000 pass and 601 are refused.
        var answers = await Task.WhenAll(Enumerable.Range(0, 1000).Select(_ => hasty.Refused(new MeRequest())));
        // The sign-in was the first of the 400 that anybody has at once.
        Assert.Equal(601, answers.Count(static answer => answer == "api.partial"));
        // Another guest is served at once, so one player's flood isn't charged to the others.
        await (await server.Guest()).Ask(new MeRequest());
        // Drops the connections without a closing handshake, as the senders may still be stuck.
        foreach (var socket in deaf) socket.Abort();
    }

    [Fact, Trait("Speed", "Slow")]
    public async Task One_address_brings_no_crowd_of_guests_and_idle_ones_go_after_a_month()
    {
        await using var server = await TestServer.Start(null, people: 30);
        server.Tests.StopClock();
        var guests = new List<TestPlayer>();
        // Thirty new guests use up what one address may bring at a time. With the clock stopped,
        // the next one is refused whichever way he signs in.
        for (var i = 0; i < 30; i++) guests.Add(await server.Guest());
        var late = server.Visitor();
        Assert.Equal("api.auth.newcomers.too_many", await late.Refused(new LoginDeviceRequest { deviceId = late.Device }));
        Assert.Equal("api.auth.newcomers.too_many", await late.Refused(new LoginGoogleRequest { deviceId = late.Device, token = new string('x', 20) }));
        // Who has an account already isn't a newcomer. `create = false` makes sure that the
        // sign-in finds him instead of making him anew.
        await guests[0].SignIn(new LoginDeviceRequest { deviceId = guests[0].Device, create = false });
        server.Tests.MoveClock(TimeSpan.FromMinutes(1));
        await late.SignIn(new LoginDeviceRequest { deviceId = late.Device });

        // The first guest has given himself a name, the second has experience, and the third signs
        // in again after 29 days. The fourth does none of this, and only he may disappear.
        await guests[0].Ask(new UpdateUserMetadata { displayName = "An Bình" });
        server.Tests.AddExp(guests[1].Id, 5);
        server.Tests.MoveClock(TimeSpan.FromDays(29));
        await guests[2].SignIn(new LoginDeviceRequest { deviceId = guests[2].Device, create = false });
        // Now 31 days have passed for the fourth guest but only two since the third signed in.
        // Removal needn't be immediate, so the loop below waits until the fourth is gone.
        server.Tests.MoveClock(TimeSpan.FromDays(2));
        while (await guests[3].Refused(new LoginAuto { deviceId = guests[3].Device }) == ApiCode.Success) await Task.Delay(20);
        // With `create = false` a removed account would be refused here rather than quietly
        // replaced.
        for (var i = 0; i < 3; i++) await guests[i].SignIn(new LoginDeviceRequest { deviceId = guests[i].Device, create = false });
    }

    [Fact]
    public async Task Chat_has_the_same_manners_for_every_client()
    {
        await using var server = await TestServer.Start();
        server.Tests.StopClock();
        var (shouter, talker) = (await server.Guest(), await server.Guest());
        await using var loud = await shouter.Connect();
        await using var calm = await talker.Connect();
        foreach (var socket in (TestSocket[])[loud, calm]) await socket.Ask("chat.join", new { type = "room", targetId = "GLOBAL_test" });

        // One at the speed that clients allow, although the network brings three of his lines at once; the other as fast as he can.
        var passed = 0;
        for (var i = 0; i < 12; i++)
        {
            // Twenty lines at one moment, in each of twelve rounds. The calm player says one line
            // a round and must get through each time.
            for (var line = 0; line < 20; line++) if (await Say(loud, $"buy {i} {line}")) passed++;
            Assert.True(await Say(calm, $"line {i}"));
            // Nine seconds after each third round make one line in three seconds on average for
            // the calm player, sent in bursts of three.
            if (i % 3 == 2) server.Tests.MoveClock(TimeSpan.FromSeconds(9));
        }
        // Of 240 lines at most 16 pass, fewer than one in ten.
        Assert.InRange(passed, 4, 16);
        // The last round ended by moving the clock nine seconds, enough for the calm player to go
        // on, but the flooder is still refused.
        Assert.False(await Say(loud, "now?"));
        Assert.False(await Say(loud, "all", ChatModel.TYPE_GLOBAL_BROADCAST));
        Assert.False(await Say(calm, "all", ChatModel.TYPE_GLOBAL_BROADCAST));
        // Clients don't mind the spelling, and take the last of several.
        foreach (var said in (object[])[new { Type = ChatModel.TYPE_GLOBAL, TYPE = ChatModel.TYPE_GLOBAL_BROADCAST, Message = "all" }, new { Type = new { }, Message = "x" }, new { Message = 5 }])
            Assert.Equal(ApiCode.ClientError, (string)(await calm.Ask("chat.send", new { channelId = "GLOBAL_test", content = said }))["code"]!);

        // The third of the same is the last for fifteen seconds, then for six minutes.
        foreach (var seconds in (int[])[15, 360])
        {
            for (var i = 0; i < 3; i++)
            {
                Assert.True(await Say(calm, "hello?"));
                server.Tests.MoveClock(TimeSpan.FromSeconds(3));
            }
            // A different text is refused as well, so the pause is for the speaker and not just
            // for the repeated line.
            Assert.False(await Say(calm, "anybody?"));
            // Three seconds have already passed since the third line, so 12 or 357 more make the
            // 15 or 360.
            server.Tests.MoveClock(TimeSpan.FromSeconds(seconds - 3));
        }
        Assert.True(await Say(calm, "anybody?"));

        // The answers in this loop aren't looked at. The test claims only that the limit has been
        // reached after thirty rooms, not where exactly it lies.
        for (var i = 0; i < 30; i++) await loud.Ask("chat.join", new { type = "room", targetId = $"room{i}" });
        Assert.Equal("chat.too_many", (string)(await loud.Ask("chat.join", new { type = "room", targetId = "one more" }))["code"]!);
        // Each asks for the other, which makes them friends before the direct channel is opened.
        // It opens although no further room may be joined.
        await shouter.Ask(new AddFriend { friend_id = talker.Id });
        await talker.Ask(new AddFriend { friend_id = shouter.Id });
        var direct = await loud.Ask("chat.join", new { type = "direct", targetId = talker.Id });
        Assert.Equal("success", (string)direct["code"]!);
        passed = 0;
        // The same word a hundred times with the clock stopped. In a direct channel more than
        // three repetitions pass, but no more than 40.
        for (var i = 0; i < 100; i++) if (await Say(loud, "psst", channel: (string)direct["data"]!["channelId"]!)) passed++;
        Assert.InRange(passed, 20, 40);

        // Sends one line and tells whether it was accepted. An answer without a code counts as
        // refused.
        static async Task<bool> Say(TestSocket socket, string text, string type = ChatModel.TYPE_GLOBAL, string channel = "GLOBAL_test") =>
            (string?)(await socket.Ask("chat.send", new { channelId = channel, content = new { Message = text, Type = type } }))["code"] == "success";
    }

    [Fact]
    public async Task Words_keep_to_their_line_in_the_lobby_and_at_tables()
    {
        await using var server = await TestServer.Start();
        var (writer, reader) = (await server.Guest(), await server.Guest());
        await using var lobby = await writer.Connect();
        await lobby.Ask("chat.join", new { type = "room", targetId = "GLOBAL_test" });
        // Holds line breaks, a mark that reverses the direction of writing, stacked accents and a
        // line separator. Each such run leaves one space, next to the one already there, hence the
        // double spaces. Ordinary Vietnamese letters and the heart's variation selector must
        // survive.
        const string towering = "Hê lô\n\n\n\u202e a\u0301\u0301\u0301\u0301\u2028 nhé ❤\ufe0f", tidy = "Hê lô  a  nhé ❤\ufe0f";
        await lobby.Ask("chat.send", new { channelId = "GLOBAL_test", content = new { message = towering, Type = ChatModel.TYPE_GLOBAL } });
        Assert.Equal(tidy, (string?)(await lobby.Next("chat.send"))["data"]!["content"]!["message"]);

        await using var speaker = await TienLenClient.Connect(server, writer);
        await using var listener = await TienLenClient.Connect(server, reader);
        var table = (await speaker.Send<CreateTableOutput>("createCasualTable", new CreateTableInput { category = "casual", mode = "1234", betAmount = 100, currency = "silver", name = "Nhà mình", maxPlayers = 4 })).table!.id;
        await listener.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table });
        // At tables the content is JSON inside a string, so the text has to be tidied within it
        // and the result must still parse.
        await speaker.Send("chat", new Misc_Chat { chatType = "chat", content = WireJson.Write(new { Message = towering }) });
        Assert.Equal(tidy, (string?)JObject.Parse((string)(await listener.Now("chat"))["content"]!)["Message"]);
        // Lets some time pass after the first line, so that the next one is refused for its length
        // and not for its haste.
        server.Tests.MoveClock(TimeSpan.FromSeconds(5));
        Assert.Equal(ApiCode.ClientError, await speaker.Refused("chat", new Misc_Chat { chatType = "chat", content = WireJson.Write(new { Message = new string('x', 900) }) }));
    }

    [Fact]
    public async Task People_at_a_table_aren_t_flooded_with_news_of_who_comes_and_goes()
    {
        await using var server = await TestServer.Start();
        server.Tests.StopClock();
        await using var restless = await TienLenClient.Connect(server, await server.Guest());
        // Lowest and highest bet are the same, so that all who use this wish look for the same
        // kind of table.
        var wish = new JoinNormalTableInput { category = TLMN2Category.NhatAnTat, minBet = 100, maxBet = 100 };
        await using var calm = await TienLenClient.Connect(server, await server.Guest());
        var seat = new JoinSpecificTableInput { tableId = (await calm.Send<JoinNormalTableOutput>("joinNormalTable", wish)).table!.id };
        // Thirty visits pass while the clock stands still, and the next is too fast.
        for (var i = 0; i < 30; i++)
        {
            await restless.Send("viewNormalTable", wish);
            await restless.Send("requestLeaveTable", new { });
        }
        Assert.Equal("error.too_fast", await restless.Refused("viewNormalTable", wish));
        // Nor by many who take turns. Who sits there comes back at any time, and others still find in.
        var answer = "";
        for (var i = 0; i < 10; i++)
        {
            await using var another = await TienLenClient.Connect(server, await server.Guest());
            // Early visitors may still get in; only the answer to the tenth is checked. Each
            // connection is closed before the next guest comes.
            answer = await another.Refused("viewNormalTable", wish);
        }
        Assert.Equal(GameTable.Full, answer);
        // The calm player may return to his table by its id although its address is now refused as
        // a visitor.
        await calm.Send("joinSpecificTable", seat);
        var elsewhere = await server.GuestFromElsewhere();
        await using var friend = await TienLenClient.Connect(server, elsewhere);
        await friend.Send("viewNormalTable", wish);

        var table = new DealtTable(server, TLMN2Category.NhatAnTat, 100, "3♥ | 4♥").Table;
        // Tries the table's own limit without connections: fifty watchers fit and the next one is
        // refused.
        for (var i = 0; i < 50; i++) table.Watch($"{i}");
        Assert.Equal(GameTable.Full, Assert.Throws<Refusal>(() => table.Watch("one more")).Code);
    }

    [Fact]
    public async Task Who_isn_t_let_in_elsewhere_keeps_his_seat_and_leaves_no_empty_table_behind()
    {
        await using var server = await TestServer.Start();
        server.Tests.StopClock();
        await using var leader = await TienLenClient.Connect(server, await server.Guest());
        await using var restless = await TienLenClient.Connect(server, await server.Guest());
        var wish = new CreateTableInput { category = "casual", mode = "1234", betAmount = 100, currency = "silver", name = "Nhà mình", password = "0070", maxPlayers = 2 };
        // The request to join names the leader's table but no password, so it can only be refused.
        var closed = new JoinSpecificTableInput { tableId = (await leader.Send<CreateTableOutput>("createCasualTable", wish)).table!.id };
        var own = (await restless.Send<CreateTableOutput>("createCasualTable", wish)).table!.id;
        // Counted while both tables exist, to notice afterwards if a refused request left one more
        // or took one away.
        var tables = await Tables();
        Assert.Equal("error.wrong_password", await restless.Refused("joinSpecificTable", closed));
        // Repeats until the answer changes from a wrong password to too many tries. The refusals
        // themselves use up the allowance.
        while (await restless.Refused("joinSpecificTable", closed) != "error.too_fast") { }
        // Creating a table is now refused along with joining. The first letter of the name picks
        // the input that fits it.
        foreach (var name in (string[])["createCasualTable", "joinSpecificTable"]) Assert.Equal("error.too_fast", await restless.Refused(name, name[0] == 'c' ? wish : closed));
        Assert.Equal(tables, await Tables());
        // Neither the wrong passwords nor the refused creation made him leave the table he sits
        // at.
        Assert.Equal(own, (await restless.Send<TableInfo>("tableInfo", new { })).table!.id);

        async Task<int> Tables() => (await leader.Send<ListCasualTablesOutput>("listCasualTables", new { })).tables!.Length;
    }

    [Fact]
    public async Task A_tables_password_is_not_found_by_trying()
    {
        await using var server = await TestServer.Start();
        await using var leader = await TienLenClient.Connect(server, await server.Guest());
        await using var friend = await TienLenClient.Connect(server, await server.Guest());
        var wish = new CreateTableInput { category = "casual", mode = "1234", betAmount = 100, currency = "silver", name = "Nhà mình", password = "0070", maxPlayers = 4 };
        var table = (await leader.Send<CreateTableOutput>("createCasualTable", wish)).table!;
        await friend.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = "0070" });
        for (var guest = 0; guest < 10; guest++)
        {
            await using var stranger = await TienLenClient.Connect(server, await server.Guest());
            // The guesses run from 0000 to 0099, so the right one is among them: guest 7 begins
            // with 0070. Even that must fail, because by then so many have guessed that the table
            // no longer listens to strangers.
            for (var i = 0; i < 10; i++)
                Assert.StartsWith("error.", await stranger.Refused("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = $"{guest * 10 + i:0000}" }));
        }
        // Who was there already, or waits, isn't kept out.
        await friend.Send("requestLeaveTable", new { });
        // He gives no password this time; having been let in before is enough, even while
        // strangers are kept out.
        await friend.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id });
        // After two minutes the right password works again for someone new, so guessing doesn't
        // lock the table for good.
        server.Tests.MoveClock(TimeSpan.FromMinutes(2));
        await using var late = await TienLenClient.Connect(server, await server.Guest());
        await late.Send("joinSpecificTable", new JoinSpecificTableInput { tableId = table.id, password = "0070" });
    }

    [Fact]
    public async Task Who_guesses_passwords_and_codes_slows_only_himself()
    {
        await using var server = await TestServer.Start();
        server.Tests.StopClock();
        var owner = await server.GuestFromElsewhere();
        var link = await owner.Ask(new VostrelLinkRequest { username = "linh", password = "secret1", email = "linh@example.org" });
        await owner.Ask(new VostrelLinkOTPConfirmationRequest { id = link.id, token = Code() });

        // Thirty guesses at once, each from a new visitor but from one address. Exactly ten are
        // compared with the password, even though they race.
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(i => Guess($"guess{i}")));
        Assert.Equal(10, answers.Count(static answer => answer == "api.auth.vostrel.password.wrong"));
        // The right password is refused too, and so the guesser can't tell that he has found it.
        Assert.Equal("api.auth.vostrel.password.too_many", await Guess("secret1"));
        // The owner comes from another address and signs in while the guesser is shut out.
        await owner.SignIn(new LoginVostrelRequest { username = "linh", password = "secret1", deviceId = owner.Device });

        var mine = await owner.Ask(new VostrelForgotPasswordRequest { email = "linh@example.org" });
        // Taken now, before the strangers' requests send further mails.
        var code = Code();
        var guesses = 0;
        // Strangers ask for codes to the same mail address, spelled differently, until they are
        // refused. Each request gives them a new id to guess at.
        while (await Stranger().Send(new VostrelForgotPasswordRequest { email = "LINH@example.org" }) is var sent && (string?)sent["code"] == ApiCode.Success)
            for (var i = 0; i < 6; i++)
                if (await Stranger().Refused(new VostrelResetOTPConfirmationRequest { id = (string)sent["data"]!["id"]!, token = "000" }) == "api.auth.vostrel.otp.wrong") guesses++;
        // Fresh ids don't bring fresh guesses without end: 20 at most over all of them.
        Assert.InRange(guesses, 5, 20);
        // The owner's earlier id and code still work, so requests by others neither replace them
        // nor use up his tries.
        await owner.Ask(new VostrelUpdatePasswordRequest { id = mine.id, token = code, password = "secret2" });
        await owner.SignIn(new LoginVostrelRequest { username = "linh", password = "secret2", deviceId = owner.Device });

        TestPlayer Stranger() => server.Visitor();
        Task<string> Guess(string password) => Stranger().Refused(new LoginVostrelRequest { username = "linh", password = password, deviceId = "x" });
        // Used after the first and again after a later mail, so it relies on the newest one
        // standing first in the outbox.
        string Code() => Regex.Match(server.Local.Outbox.Mails[0].Text, @"\d{6}").Value;
    }
}
