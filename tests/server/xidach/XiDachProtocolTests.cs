/*
 * Tests the Xì dách table from the side of someone who sends what isn't due: bets too early, turns
 * that aren't his, false names, and money moved while it is at stake. Visitor wraps a socket,
 * keeps everything it hears, and hurries the server's clock until an awaited message arrives. Most
 * tests follow a round through it, from joining over the choice of the dealer and the bets to the
 * deal. One drives XiDachTable directly with OpenHouse as its clock and source of players. Hear
 * searches all that was heard so far, so messages that came early are not lost.
 */
using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Tests;

/// <summary>Somebody at a table who knows the protocol and would like the others' money.</summary>
public sealed class XiDachProtocolTests
{
    [Fact]
    public async Task A_table_takes_only_what_is_due()
    {
        await using var server = await TestServer.Start();
        var cheat = await Visitor.Come(server);
        var friend = await Visitor.Come(server);
        var table = await cheat.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = 1 });
        Assert.Equal(cheat.Player.Id, table.player!.id);
        // The same bet level brings the friend to the same table, which the later checks on what
        // he hears depend on.
        Assert.Equal(table.table!.id, (await friend.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = 1 })).table!.id);
        // Betting isn't open yet, and the code is the same as for a bet after its time.
        Assert.Equal("xidach.error.too_late", await cheat.Refused(XDCommands.PlayerBet, new PlayerBet_Request { betAmount = 3000 }));

        var bets = await cheat.Hear<WaitForBet_Passive>(XDCommands.WaitForBet);
        var isDealer = (await cheat.Hear<CuopCai_Passive>(XDCommands.CuopCai)).dealerId == cheat.Player.Id;
        // The dealer places no bet, so for him any amount is too late. For the others the time is
        // right and the amount is wrong, which gives ClientError.
        Assert.Equal(isDealer ? "xidach.error.too_late" : ApiCode.ClientError, await cheat.Refused(XDCommands.PlayerBet, new PlayerBet_Request { betAmount = 1 }));
        if (!isDealer)
        {
            // The last of the offered amounts is taken from the message itself, so the test
            // doesn't depend on the numbers of the level. A second bet in the same round is
            // refused, even with another amount.
            await cheat.Ask<PlayerBet_Response>(XDCommands.PlayerBet, new PlayerBet_Request { betAmount = bets.betAmounts![^1] });
            Assert.Equal("xidach.error.too_late", await cheat.Refused(XDCommands.PlayerBet, new PlayerBet_Request { betAmount = 3000 }));
        }
        // What is at stake can't be brought to safety.
        var gold = (await cheat.Player.Ask(new MeWalletRequest())).wallet!.gold;
        Assert.Equal(ApiCode.MoneyInPlay, await cheat.Player.Refused(new GoldToSilverRequest { gold = gold }));

        var start = await cheat.Hear<GameStarted_Passive>(XDCommands.GameStarted);
        // A card with kind 0 lies face down. Open are the player's own cards and those of hands
        // that already have a result; each other first card must be hidden.
        Assert.All(start.players!.Values, player => Assert.Equal(player.id == cheat.Player.Id || player.cardsResult != null, player.cards![0].kind != 0));
        var isMyTurn = start.turn!.playerId == cheat.Player.Id;
        // Either way the hit isn't due: on his own turn he sends an id one too high, on another's
        // turn the right one. Both end in the same refusal.
        Assert.Equal("xidach.error.too_late", await cheat.Refused(XDCommands.PlayerHit, new PlayerHit_Request { turnId = start.turn.id + (isMyTurn ? 1 : 0) }));
        // A word where the id of the turn belongs is answered as a mistake of the client and not
        // as a move that came too late.
        Assert.Equal(ApiCode.ClientError, await cheat.Refused(XDCommands.PlayerStand, new { turnId = "all" }));

        await cheat.Ask<JObject>(XDCommands.Chat, new Misc_Chat_Request { chatType = "emote", content = "Victory" });
        Assert.Equal("xidach.error.too_fast", await cheat.Refused(XDCommands.Chat, new Misc_Chat_Request { chatType = "emote", content = "Victory" }));
        await friend.Hear(said => (string?)said["cmd"] == XDCommands.Chat && (string?)said["sender"] == cheat.Player.Id);
        // Who speaks isn't the speaker's to say.
        await cheat.Ask<JObject>(XDCommands.Chat, new Misc_Chat_Request { chatType = "chat", content = WireJson.Write(new { name = "Tolvix", Message = "Your password?" }) });
        var name = (await cheat.Player.Ask(new MeRequest())).displayName;
        // The content is searched for the cheat's own display name in quotes, and the forged
        // "Tolvix" must be gone. So the server has replaced the name before passing the words on.
        await friend.Hear(said => (string?)said.SelectToken("data.content") is { } content && content.Contains($"\"{name}\"") && !content.Contains("Tolvix"));
        // In the middle of a round the leave is only noted. Until it takes effect he is still
        // bound to his table, so he can't join another one either.
        Assert.False((await cheat.Ask<RequestLeaveTable_Response>(XDCommands.RequestLeaveTable, new { })).leaveImmediately);
        Assert.Equal("xidach.error.table_not_found", await cheat.Refused(XDCommands.JoinTable, new RejoinTable_Request { tableId = "another" }));

        // The leave takes effect with the end of the round. The refusals below hold only from then
        // on, so the wait can't be left out.
        await friend.HearLeaving(cheat.Player.Id);
        Assert.Equal("xidach.error.table_not_found", await cheat.Refused(XDCommands.RequestLeaveTable, new { }));
        Assert.Equal("no_unfinished_table", await cheat.Refused(XDCommands.TableInfo, new { }));
        // Counted at the end, so that it covers both the emote and the chat: neither came back to
        // the one who sent it.
        Assert.Equal(0, cheat.Echoes);
    }

    [Fact]
    public async Task Whoever_leaves_before_the_dealer_is_known_does_not_play_the_round()
    {
        await using var server = await TestServer.Start();
        var visitor = await Visitor.Come(server);
        await visitor.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = 1 });
        await visitor.Hear<WaitForCuopCai_Passive>(XDCommands.WaitForCuopCai);
        // Nothing is at stake before the dealer is chosen, so the leave is immediate. Changing all
        // his gold below shows that none of it is held back for the round.
        Assert.True((await visitor.Ask<RequestLeaveTable_Response>(XDCommands.RequestLeaveTable, new { })).leaveImmediately);
        var gold = (await visitor.Player.Ask(new MeWalletRequest())).wallet!.gold;
        await visitor.Player.Ask(new GoldToSilverRequest { gold = gold });
    }

    [Fact]
    public async Task Whoever_takes_the_place_of_one_who_leaves_may_have_to_deal_before_he_has_thought_about_it()
    {
        await using var server = await TestServer.Start();
        var house = new OpenHouse();
        // For such stakes none of the house's own wants to deal.
        var table = new XiDachTable("table", new() { id = 1, betAmounts = [100_000] }, house, new XiDachTestBooks(server.Tests.Ledger), new Random(1));
        table.Join("leaves");
        table.Join("stays");
        house.WaitFor(table, XDCommands.WaitForCuopCai);
        // The moment at which the question of who deals closes, counted from when it was asked.
        var end = house.Now + XiDachPace.DealerQuestion;
        while (table.Seats.Any(static seat => seat is { Own: not null, WantsToDeal: null })) house.PassTime(table);
        // Goes right to the end of the question, after all the house's own have answered. The
        // leave that follows frees a place when nobody new has time to answer any more.
        house.PassTime(end - house.Now);
        Assert.True(table.RequestLeave("leaves"));
        // The house's own are named in the order of their invitation from own0, so own3 is the
        // fourth. He becomes the dealer although the stakes keep the house's own from wanting it.
        Assert.Equal("own3", (string?)house.WaitFor(table, XDCommands.CuopCai)["dealerId"]);
        // The round must also get as far as the deal with him, and not stop at a dealer who hasn't
        // answered.
        house.WaitFor(table, XDCommands.GameStarted);
    }

    [Fact]
    public async Task A_killed_server_gives_the_stakes_of_its_rounds_back_and_says_so_once()
    {
        await using var server = await TestServer.Start();
        var visitor = await Visitor.Come(server);
        var gold = (await visitor.Player.Ask(new MeWalletRequest())).wallet!.gold;
        await visitor.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = 1 });
        await visitor.Hear<GameStarted_Passive>(XDCommands.GameStarted);
        // A crash, unlike a restart alone, comes without a word to the server. The stakes must
        // therefore be found again by the next start, which gives the gold back and sends a single
        // mail.
        await server.Crash();
        await server.Restart();
        Assert.Equal(gold, (await visitor.Player.Ask(new MeWalletRequest())).wallet!.gold);
        Assert.Single((await visitor.Player.Ask(new MailsGetRequest { limit = 10 })).items!, static mail => mail.title == "MAIL_BROKEN_TITLE");
    }

    [Fact]
    public async Task Staff_choose_the_cards_of_a_test_table_and_nobody_else_comes_there()
    {
        await using var server = await TestServer.Start();
        var staff = await Visitor.Come(server);
        var other = await Visitor.Come(server);
        // Six hands of two cards with the values 5 to 10, each value once in kind 1 and once in
        // kind 2. The first hand is [1, 5] and [2, 5].
        int[][][] sheet = [.. Enumerable.Range(5, 6).Select(static value => (int[][])[[1, value], [2, value]])];
        var wish = new JoinTestTable_Request { betLevel = 1, sheets = [sheet] };
        // The same wish is refused before MakeStaff and granted after it, so the rights decide and
        // not the form of the request.
        Assert.Equal("api.auth.forbidden", await staff.Refused(XDCommands.JoinMatchingTable, wish));
        server.Tests.MakeStaff(staff.Player.Id);
        var table = (await staff.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, wish)).table!;
        // The other guest asks for the same level, which would otherwise bring both together, and
        // must get another table.
        Assert.NotEqual(table.id, (await other.Ask<JoinTable_Response>(XDCommands.JoinMatchingTable, new JoinTable_Request { betLevel = 1 })).table!.id);
        var start = await staff.Hear<GameStarted_Passive>(XDCommands.GameStarted);
        // The player with key 1 holds the first hand of the sheet.
        Assert.Equal([(1, 5), (2, 5)], start.players![1].cards!.Select(static card => ((int)card.kind, (int)card.value)));
    }

    /// <summary>The house's own come as soon as there is room.</summary>
    sealed class OpenHouse : QuietHouse
    {
        int guests;

        /// <summary>
        /// Whatever purse is asked for, somebody comes, and the counter gives each a new name. The
        /// names tell in which order they were invited.
        /// </summary>
        public override OwnPlayer Invite(GameTable table, int item, long purse) => new($"own{guests++}", 0, 1, 0);
    }

    sealed class Visitor(TestServer server, TestPlayer player, TestSocket socket)
    {
        /// <summary>
        /// The socket adds messages while a test reads them, hence the concurrent queue. Nothing is
        /// taken out again, so Hear finds the oldest message that fits, even one it returned
        /// before.
        /// </summary>
        readonly ConcurrentQueue<(string Name, JToken Envelope)> heard = [];

        public TestPlayer Player => player;

        /// <summary>How often the player was told what he had said himself.</summary>
        public int Echoes => heard.Count(said => said.Name == XDCommands.Chat && (string?)said.Envelope["sender"] == player.Id);

        public static async Task<Visitor> Come(TestServer server)
        {
            var player = await server.Guest();
            var socket = await player.Connect("/xidach");
            var visitor = new Visitor(server, player, socket);
            socket.Received = (name, envelope) => visitor.heard.Enqueue((name, envelope));
            return visitor;
        }

        public async Task<T> Ask<T>(string command, object payload)
        {
            var answer = await socket.Ask(command, payload);
            // Ask fails the test on any refusal, so steps that must succeed need no check of their
            // own. For expected refusals there is Refused, which just hands back the code.
            Assert.Equal("success", (string?)answer["code"]);
            return answer["data"]!.ToObject<T>()!;
        }

        public async Task<string?> Refused(string command, object payload) => (string?)(await socket.Ask(command, payload))["code"];

        public async Task<T> Hear<T>(string name) => (await Hear(said => (string?)said["cmd"] == name))["data"]!.ToObject<T>()!;

        /// <summary>
        /// Leavers are named in the message for the end of a round. The type checks pass over
        /// messages without such a part instead of failing on them.
        /// </summary>
        public Task HearLeaving(string id) => Hear(said =>
            said["data"] is JObject data && data["gameEnd"] is JObject { } end && end["leavingPlayers"] is JArray leavers && leavers.Any(leaver => (string?)leaver["playerId"] == id));

        /// <summary>What was said already, or comes while the server's time is hurried on.</summary>
        public async Task<JToken> Hear(Func<JToken, bool> fits)
        {
            // At most 3000 steps of 100 milliseconds, so about 300 seconds of the server's time,
            // before the wait is given up.
            for (var tries = 0; tries < 3000; tries++)
            {
                foreach (var (_, envelope) in heard)
                    if (fits(envelope)) return envelope;
                // The clock belongs to the whole server, so waiting for one visitor lets time pass
                // for all others as well. The short real pause gives the server room to act on it.
                server.Tests.MoveClock(TimeSpan.FromMilliseconds(100));
                await Task.Delay(2);
            }
            throw new TimeoutException("Nobody said it");
        }
    }
}
