/*
 * Throws malformed requests and socket messages at a server and checks that they are refused
 * without an internal error and leave a bystander's account as it was. The first half calls the
 * endpoints found by reflection, from eight tasks at once; the second half sends frames one by one
 * over the victim's own socket. Both build their input from Pick, Fill and Mangle with one seeded
 * Random. State is taken before and after, and the two texts must be equal.
 */
using System.Net.WebSockets;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

public sealed class NonsenseTests
{
    /// <summary>
    /// These are raw JSON texts, not values: they go into a body or frame unquoted, so "null"
    /// arrives as a null and "[]" as an empty array.
    /// </summary>
    static readonly string[] Oddities =
        ["null", "-1", "1e999", "99999999999999999999", "\"\"", "\"'; drop table player; --\"", "[]", "{}", "[[[[[[]]]]]]", "\"\\ud800\"", "true", "\"../../x\"", "{\"$type\":\"System.Object\"}"];

    /// <summary>Five thousand requests and as many socket messages, none of which a sound client would send.</summary>
    [Fact]
    public async Task Mangled_input_is_refused_and_changes_nothing()
    {
        await using var server = await TestServer.Start();
        var victim = await server.Guest();
        var before = await State(victim);
        var random = new Random(7);
        // The signed-in requests come from a second account, so whatever they achieve cannot be
        // mistaken for a change to the victim's.
        var vandal = await server.Guest();

        // A default instance of each request type, written as JSON, supplies the member names that
        // Fill and Mangle work on.
        var calls = typeof(EndpointAttribute).Assembly.GetTypes().Where(type => type.IsDefined(typeof(EndpointAttribute), false))
            .Select(type => (EndpointAttribute.Of(type), Fields: WireJson.Write(Activator.CreateInstance(type)))).ToArray();
        await Parallel.ForAsync(0, 5000, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (_, _) =>
        {
            string path, method, body;
            bool signedIn;
            // Random is not made for several threads. One request's draws are made under a single
            // lock, so the seed yields the same requests on each run, though they may arrive in
            // another order.
            lock (random)
            {
                signedIn = random.Next(2) == 0;
                var (endpoint, fields) = calls[random.Next(calls.Length)];
                method = endpoint.Method.ToString();
                // Escaping keeps an oddity within its path segment: the slashes of "../../x"
                // become %2F.
                path = System.Text.RegularExpressions.Regex.Replace(endpoint.Path.Trim(), @"\{.*?\}", _ => Uri.EscapeDataString(Pick(random)));
                body = random.Next(3) == 0 ? Mangle(random, fields) : Fill(random, fields);
            }
            // A request of a signed-in player may happen to make sense, but only to that player.
            var sender = signedIn ? vandal : server.Visitor();
            var code = (string?)(await sender.Send(method, path, method is "GET" or "DELETE" ? null : body))["code"];
            Assert.False(string.IsNullOrEmpty(code));
            Assert.NotEqual(ApiCode.ServerError, code);
            // Signing in with odd words just opens another account.
            if (!signedIn && path is not ("time" or "api/bootstrap") && !path.StartsWith("api/auth/"))
                Assert.NotEqual((path, ApiCode.Success), (path, code));
        });

        var socket = await victim.Connect();
        string[] events = ["chat.join", "chat.send", "chat.list", "chat.leave", "friend.list.online", "50", "tlmn.playCard"];
        for (var i = 0; i < 5000; i++)
        {
            if (i % 50 == 0) server.Tests.MoveClock(TimeSpan.FromSeconds(1));
            if (random.Next(4) > 0)
            {
                var name = events[random.Next(events.Length)];
                // Nothing catches a failing Ask here, so a well-formed frame must get an answer
                // however odd its data.
                var answer = await socket.Ask(name, new JRaw(Pick(random)));
                if (name != "friend.list.online") Assert.NotEqual("success", (string?)answer["code"]);
                continue;
            }
            await socket.SendRaw(Mangle(random, """421["chat.send",{"channelId":"x","content":5}]"""), random.Next(5) == 0 ? WebSocketMessageType.Binary : WebSocketMessageType.Text);
            // Either it was let pass or the line was cut; the next one opens as ever.
            if (await Answers(socket)) continue;
            await socket.DisposeAsync();
            socket = await victim.Connect();
        }
        await socket.DisposeAsync();

        Assert.Equal(before, await State(victim));
    }

    /// <summary>
    /// Any answer will do, even a refusal of the unknown event. The listed exceptions mean a lost
    /// line; others fail the test.
    /// </summary>
    static async Task<bool> Answers(TestSocket socket)
    {
        try
        {
            await socket.Ask("nothing", new { });
            return true;
        }
        catch (Exception error) when (error is IOException or WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            return false;
        }
    }

    static async Task<string> State(TestPlayer player) =>
        WireJson.Write(await player.Ask(new MeRequest())) + WireJson.Write(await player.Ask(new InventoryRequest { limit = 100 }))
        + WireJson.Write(await player.Ask(new MailsGetRequest { limit = 100 }));

    static string Pick(Random random) => Oddities[random.Next(Oddities.Length)];

    /// <summary>
    /// Joined by hand because the oddities must go in as they are, which a JSON writer would not
    /// allow for all of them.
    /// </summary>
    static string Fill(Random random, string fields)
    {
        var members = JObject.Parse(fields).Properties().Select(member => $"\"{member.Name}\":{Pick(random)}");
        return $"{{{string.Join(",", members)}}}";
    }

    /// <summary>
    /// Makes one to five edits, each removing a character or overwriting it with one from code 32
    /// to 399, and stops early if the text runs empty.
    /// </summary>
    static string Mangle(Random random, string text)
    {
        var letters = new StringBuilder(text);
        for (var i = random.Next(1, 6); i > 0 && letters.Length > 0; i--)
        {
            var at = random.Next(letters.Length);
            if (random.Next(2) == 0) letters.Remove(at, 1);
            else letters[at] = (char)random.Next(32, 400);
        }
        return letters.ToString();
    }
}
