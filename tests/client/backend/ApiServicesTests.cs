/*
 * Checks the client's HTTP calls against a scripted web server: which request goes out, what is
 * tried again, how results and failures come back, and what downloads and log text leave behind. A
 * test queues answers on the peer, makes a call through api and compares the outcome with what the
 * peer recorded. One request uses up one answer, and an empty queue gives a plain success, so a
 * surplus attempt shows up as an unexpected success or a higher count. Calls that need game time
 * between attempts are awaited through Follow.
 */
namespace Tolvix.Tests;

public sealed class ApiServicesTests : PeerTest
{
    readonly GameApiServices api = new();

    [Fact]
    public void Requests_go_where_the_catalogue_says()
    {
        // Nothing is queued, so the peer answers these calls with a plain success. Awaiting one
        // before making the next keeps the recorded order equal to the order of the calls.
        Await(api.EventClaimRequest(new() { id = "e7", checkpointIndex = 2 }));
        Await(api.MailsGetRequest(new() { limit = 20, sort = "createTime:desc x" }));
        Await(api.TransactionStatus(new() { id = "t1" }));
        Await(api.TourneyRegister(new() { id = "5" }));
        Await(api.MatchHighlightDeleteRequest(new() { id = "a/../b?c" }));
        Await(api.TrustedTimeRequest(new()));
        // An id is escaped as a single path segment, so a/../b?c becomes a%2F..%2Fb%3Fc, while a
        // space in a query becomes a plus. The %20 after register belongs to the address; the
        // space after it is the peer's separator before the body.
        Assert.Equal(
            [
                """POST /api/game/events/e7/claim {"checkpointIndex":2}""",
                "GET /api/me/mail?limit=20&offset=0&sort=createTime%3Adesc+x",
                "GET /api/transactions/t1",
                "POST /v1/tourneys/5/register%20 {}",
                "DELETE /v1/highlight_match_replays/a%2F..%2Fb%3Fc",
                "GET /time",
            ], peer.Requests);
        Assert.Equal("Bearer token-1", peer.LastHeaders["Authorization"]);
        Assert.Equal("1.0.21", peer.LastHeaders["tolvix-version"]);
        Assert.Equal("PC", peer.LastHeaders["tolvix-platform"]);

        // Dots need no escaping, so an id of ".." would climb up the path. The call logs an error
        // instead, and ExpectError has to take it off the list or Dispose fails the test. The
        // earlier request carried Authorization, so its absence shows that a new request arrived
        // without a login.
        Authentication.IsLogin = false;
        Await(api.MailClaimRequest(new() { id = ".." }));
        ExpectError("can't stand for {id}");
        Assert.DoesNotContain("/../", peer.Requests.Last());
        Assert.False(peer.LastHeaders.ContainsKey("Authorization"));
    }

    [Fact]
    public void What_never_arrived_is_sent_again_and_a_verdict_is_not()
    {
        // The dropped attempt is followed by a second one, which gets the gold.
        peer.ThenDrop().Then("""{"code":"api.success","data":{"gold":5}}""");
        var wallet = Follow(api.GoldToSilverRequest(new() { gold = 1 }));
        Assert.True(wallet.IsApiSuccess(out var data, out _, out _));
        Assert.Equal(5, data!.gold);

        // Both attempts are dropped. A third would meet the empty queue and succeed, so the
        // failure also shows that the client stops after two.
        peer.ThenDrop().ThenDrop();
        var lost = Follow(api.MeRequest(new()));
        Assert.Equal((false, 2, LangCode.code_network_connection), (lost.IsSuccess, lost.Code, lost.CodeStr));

        // A partial answer makes the client ask again: two of them are followed by the data on the
        // third request. With 1 in place of 3, as in the next call, the first partial answer
        // already ends in a time-out.
        peer.Then("""{"code":"api.partial"}""").Then("""{"code":"api.partial"}""").Then("""{"code":"api.success","data":[{"id":"q"}]}""");
        Assert.Equal("q", Follow(api.QuestsRequest(new(), 5, 3, 0.2f)).Result!.Object![0].id);

        peer.Then("""{"code":"api.partial"}""");
        Assert.Equal((-1, "Request timeout."), Outcome(Follow(api.QuestsRequest(new(), 5, 1))));

        // A readable verdict counts even with status 500. If it were sent again, the empty queue
        // would turn it into a success.
        peer.Then("""{"code":"api.wallet.gold.insufficient","message":"No"}""", 500);
        Assert.False(Follow(api.MeRequest(new())).IsApiSuccess(out _, out var message, out var code));
        Assert.Equal(("No", "api.wallet.gold.insufficient"), (message, code));

        var before = peer.Requests.Count;
        peer.ThenSilence();
        Assert.Equal((-1, "Request timeout."), Outcome(Follow(api.MeRequest(new(), 0.1f))));
        // The call can run out of game time before the peer has recorded the request, so the count
        // is awaited. This also makes sure that the silence is used up before the next answer is
        // queued.
        Await(() => peer.Requests.Count == before + 1);

        peer.Then("<html>");
        Assert.Equal((-1, "Request timeout."), Outcome(Follow(api.MeRequest(new()))));
        ExpectError("EXCEPTION RESPONSE");

        // Without a readable verdict the status decides. The second 502 is there for a repeated
        // attempt, which would otherwise find a plain success.
        peer.Then("<html>", 502).Then("<html>", 502);
        Assert.Equal((3, "Http service return status: ProtocolError."), Outcome(Follow(api.MeRequest(new()))));
    }

    [Fact]
    public void Maintenance_is_announced_before_the_call_ends()
    {
        var told = 0;
        void Note(NetResponse answer) => told++;
        ApiServices.OnServerMaintanance += Note;
        peer.Then("""{"code":"api.maintained"}""");
        var call = api.MeRequest(new());
        Await(() => told == 1);
        // The event belongs to the class and not to api, so a handler left on it would outlive
        // this test.
        ApiServices.OnServerMaintanance -= Note;
        Assert.Equal("api.maintained", Await(call).Result!.Code);
    }

    [Fact]
    public void Downloads_are_checked_tried_four_times_and_kept()
    {
        var md5 = new Checksum().HashMd5String("cards")!;
        // A new name for each run, so that no file kept from an earlier one is found.
        var name = $"{Guid.NewGuid():N}.bin";
        AsyncAction<byte[]> Fetch() => Await(api.CallDownload_CND($"{peer.Url}/file", name, md5, false, null, null, false));

        // Three failures and a success use four requests. The second Fetch is served from the kept
        // file, so the count stays at 4.
        peer.Then("", 500).Then("", 500).Then("", 500).Then("cards");
        Assert.Equal("cards"u8, Fetch().Result!);
        Assert.Equal("cards"u8, Fetch().Result!);
        Assert.Equal(4, peer.Requests.Count);

        // The kept file no longer matches the checksum, so it is fetched again. The new content
        // does not match either, which ends the call after one request and removes the file.
        File.WriteAllText(Path.Combine(CorePaths.FileService, name), "cut");
        peer.Then("other");
        Assert.StartsWith("File is broken: ", Fetch().Message);
        Assert.False(File.Exists(Path.Combine(CorePaths.FileService, name)));

        for (var i = 0; i < 4; i++) peer.Then("", 404);
        Assert.Equal("Download failed.", Fetch().Message);
        // 4 requests for the first download, 1 for the broken file and 4 for the missing one make
        // 9.
        Assert.Equal(9, peer.Requests.Count);
    }

    /// <summary>
    /// The value 1234 stands under differently spelled names, in a nested object, inside JSON that
    /// is itself a string, and within an address. It must be gone from the text in all of these
    /// cases.
    /// </summary>
    [Theory]
    [InlineData("""{"username":"lan","password":"1234"}""")]
    [InlineData("""{"data":{"accessToken":"1234"}}""")]
    [InlineData("""{"Message":"{\"GameId\":\"7\",\"Password\":\"1234\"}"}""")]
    [InlineData("""{"deviceId":"1234","redirectUrl":"http://x/1234"}""")]
    [InlineData("""{"device_id":"1234","fcm_token":"1234","bearer":"1234"}""")]
    public void The_log_keeps_secrets(string body) => Assert.DoesNotContain("1234", ApiLogText.Body(body));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_download_that_is_cut_begins_anew_and_leaves_no_half_file(bool breaksOff)
    {
        ((HttpService)GlobalApp.Resolve<IHttpService>()).LongestStall = 0.3;
        var name = $"{Guid.NewGuid():N}.bin";
        AsyncAction<byte[]> Fetch() => Await(api.CallDownload_CND($"{peer.Url}/file", name, new Checksum().HashMd5String("a pack"), false, null, null, false));

        // Of 6 bytes 3 arrive, and then the connection ends or falls silent; LongestStall ends the
        // silent case. Four such answers use up all attempts.
        for (var i = 0; i < 4; i++) peer.ThenHalf("a pack", breaksOff);
        Assert.Equal("Download failed.", Fetch().Message);
        // The star also finds files whose names merely begin with this one, such as a partial file
        // with an ending added.
        Assert.Empty(Directory.GetFiles(CorePaths.FileService, $"{name}*"));
        // The second attempt gets the whole body. Were it appended to the first half, the checksum
        // would not match. With the 4 requests from before this makes 6.
        peer.ThenHalf("a pack", breaksOff).Then("a pack");
        Assert.Equal("a pack"u8, Fetch().Result!);
        Assert.Equal(6, peer.Requests.Count);
    }

    /// <summary>Lets enough game time pass for the waits between attempts.</summary>
    AsyncAction<T> Follow<T>(AsyncAction<T> call)
    {
        // Await alone lets about one second of game time pass at most, in steps of 0.0001 s, which
        // can be too little for the pauses. The condition therefore plays another 2 ms per round
        // while the call runs, and looks again after that step.
        Await(() =>
        {
            if (!call.IsDone) World.Step(0.002);
            return call.IsDone;
        });
        return call;
    }

    static (int, string?) Outcome<T>(AsyncAction<T> call) => (call.Code, call.Message);
}
