/*
 * Turns the catalogue's calls into HTTP routes and answers them with one JSON envelope of code,
 * message, data and time. Map binds the routes to Answer, which checks the allowances, gathers the
 * request and runs Decide as one piece of the ledger's work. Decide finds out who asks, gives a
 * kept answer to a repeated request or makes a new one, and returns it as JSON text. Refusals are
 * thrown from anywhere on this path and become envelopes in Answer alone. The fault taken at the
 * start can delay, drop or spoil the exchange at fixed points.
 */
using System.Diagnostics;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Routing;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>Answers the catalogue's calls over HTTP, each with an envelope that says how it went.</summary>
sealed class RestApi(Ledger ledger, ServerClock clock, Limits limits, Faults? faults)
{
    /// <summary>Longer answers tell what is kept anyway. Who asks twice for those may have them twice.</summary>
    const int LongestKeptAnswer = 20_000;
    /// <summary>
    /// Counted for each asker, the newest staying.
    /// </summary>
    const int KeptAnswers = 50;

    /// <summary>Who is signed in may send more.</summary>
    public const int LongestOfStranger = 20_000;
    const int LongestRequest = 200_000;

    /// <summary>Until it is complete, a long request takes up memory.</summary>
    readonly SemaphoreSlim longRequests = new(50);

    /// <summary>A client that repeats a request sends the same value again, and gets the first answer.</summary>
    public const string RequestIdHeader = "tolvix-request";

    public void Map(IEndpointRouteBuilder routes)
    {
        foreach (var call in ApiCatalogue.Calls)
            routes.MapMethods(call.Path, [call.Endpoint.Method.ToString()], http => Answer(http, call));
        routes.MapFallback("{*path}", http =>
            Write(http, new Refusal(Refusal.NotFound, $"There is no {http.Request.Method} {http.Request.Path}."), StatusCodes.Status404NotFound));
    }

    async Task Answer(HttpContext http, ApiCall call)
    {
        var fault = faults?.Take(call.Path);
        try
        {
            if (fault != null) await fault.Apply(http.RequestAborted);
            // This wait ends only when the client gives up; the cancellation then lands in the
            // handler below that writes nothing.
            if (fault?.Kind == FaultKind.Silence) await Task.Delay(Timeout.Infinite, http.RequestAborted);
            if (fault?.Kind == FaultKind.Drop)
            {
                http.Abort();
                return;
            }
            var from = Limits.NameOf(http.Connection.RemoteIpAddress);
            // The token isn't looked up yet, so even an unknown one has its own allowance here.
            // Decide charges the address once it turns out to belong to nobody.
            var isHeard = Bearer(http) is { } bearer ? limits.Requests.Take(bearer, clock.Now) : limits.StrangersRequests.Take(from, clock.Now);
            if (!isHeard || !limits.Attention.IsLeft(from, clock.Now)) throw new Refusal(Refusal.TooFast, "Not so fast.");
            var request = Json.Read(await ReadRequest(http), call.Request);
            var data = await ledger.DoWithAsides(work =>
            {
                var begun = Stopwatch.GetTimestamp();
                try
                {
                    work.From = from;
                    return Decide(work, http, call, request);
                }
                finally
                {
                    // Work that ends in a refusal costs attention too. The clock starts inside the
                    // work, so time spent before the ledger begins it isn't charged.
                    limits.SpendAttention(from, work.Now, Stopwatch.GetElapsedTime(begun));
                }
            });
            // By now the ledger's work is done. The client merely doesn't learn of it, and may ask
            // again with the same request id.
            if (fault?.Kind == FaultKind.LoseAnswer) http.Abort();
            else if (fault?.Kind == FaultKind.Garble) await http.Response.WriteAsync("<html>Bad gateway</html>", http.RequestAborted);
            else await Write(http, ApiCode.Success, "", data, StatusCodes.Status200OK);
        }
        catch (BadHttpRequestException)
        {
            // This exception is an IOException as well, so its handler must stand before the next
            // one, which would leave the client without an answer.
            await Write(http, Refusal.BadInput("The request can't be read."), StatusCodes.Status400BadRequest);
        }
        catch (Exception error) when (error is OperationCanceledException or IOException)
        {
            // The client no longer waits.
        }
        catch (Exception error)
        {
            var refusal = Refusal.From(error, call.Path);
            await Write(http, refusal, refusal.Code switch
            {
                ApiCode.TokenExpired => StatusCodes.Status401Unauthorized,
                ApiCode.ServerError => StatusCodes.Status500InternalServerError,
                Refusal.NotSupported => StatusCodes.Status501NotImplemented,
                _ => StatusCodes.Status400BadRequest,
            });
        }
    }

    string Decide(Work work, HttpContext http, ApiCall call, object request)
    {
        work.Root = $"{http.Request.Scheme}://{http.Request.Host}";
        if (work.Notice.IsMaintained && !call.IsAlwaysOpen) throw new Refusal(ApiCode.Maintain, "Back soon.");
        var bearer = Bearer(http);
        var player = Tokens.Owner(work, bearer);
        if (player != null) http.Features.Get<Doors.Visitor>()?.SignIn();
        // A made-up token makes nobody known.
        else if (bearer != null && work.IsFirstTry && !limits.StrangersRequests.Take(work.From, work.Now)) throw new Refusal(Refusal.TooFast, "Not so fast.");
        var id = (string?)http.Request.Headers[RequestIdHeader];
        var isRepeatable = bearer != null && id is { Length: > 0 and <= 100 } && call.Endpoint.Method != ApiMethod.GET && !call.IsSecret;
        // With the path in front, one id used for two different calls doesn't fetch the wrong
        // answer.
        id = $"{call.Path} {id}";
        // This comes before the check for being signed in, so that a repeated sign-out, whose
        // token has no owner any more, still finds its answer under the token's hash.
        if (isRepeatable && work.Db.Value<string>($"select data from answer where asker = {player ?? Tokens.Hash(bearer!)} and request = {id}") is { } given) return given;

        if (player != null) work.User = player;
        else if (!call.IsOpen) throw Refusal.NotSignedIn();
        if (call.Answer == null) throw new Refusal(Refusal.NotSupported, $"{call.Request.Name} isn't answered here.");
        var data = Json.Write(call.Answer(work, request));
        if (!isRepeatable || player == null || data.Length > LongestKeptAnswer) return data;
        // Who has signed out or deleted the account is known by the old token only.
        var asker = Tokens.Owner(work, bearer) ?? Tokens.Hash(bearer!);
        work.Db.Run($"delete from answer where time < {work.Now - Times.Hour}");
        // Leaves the 49 newest, so that the insert below makes 50.
        work.Db.Run($"delete from answer where asker = {asker} and request not in (select request from answer where asker = {asker} order by time desc limit {KeptAnswers - 1})");
        work.Db.Run($"insert into answer (asker, request, data, time) values ({asker}, {id}, {data}, {work.Now})");
        return data;
    }

    static string? Bearer(HttpContext http)
    {
        const string scheme = "Bearer ";
        var header = (string?)http.Request.Headers.Authorization;
        return header?.StartsWith(scheme, StringComparison.Ordinal) == true ? header[scheme.Length..] : null;
    }

    /// <summary>The request record's members, wherever they travelled: body, query or path.</summary>
    async Task<JObject> ReadRequest(HttpContext http)
    {
        var members = new JObject();
        if (http.Request.Method is "POST" or "PUT")
        {
            var body = await ReadBody(http);
            if (body.Length > 0) members = Json.Parse(body) as JObject ?? throw Refusal.BadInput("A request is a JSON object.");
        }
        // Later sources win: a query value replaces the body's member of the same name, and a path
        // value replaces both. A name given twice in the query arrives joined by a comma.
        foreach (var (name, value) in http.Request.Query) members[name] = value.ToString();
        foreach (var (name, value) in http.Request.RouteValues) members[name] = (value as string)?.TrimEnd();
        return members;
    }

    async Task<string> ReadBody(HttpContext http)
    {
        using var reader = new StreamReader(http.Request.Body, Encoding.UTF8);
        // A missing length counts as long, since null is not <= 20,000. So 20,000 is read at once
        // without a lookup, while 20,001 or an unknown length has the token's owner looked up
        // first.
        var mayBeLong = http.Request.ContentLength is not <= LongestOfStranger && ledger.Do(work => Tokens.Owner(work, Bearer(http))) != null;
        if (!mayBeLong) return await reader.ReadToEndAsync(http.RequestAborted);
        if (!limits.LongRequests.Take(Limits.NameOf(http.Connection.RemoteIpAddress), clock.Now)) throw new Refusal(Refusal.TooFast, "Not so fast.");
        // Must happen before the first read of the body, after which the limit can't be changed.
        http.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LongestRequest;
        // Waiting stands outside the try: a wait that is cancelled has taken no place, and must
        // not release one.
        await longRequests.WaitAsync(http.RequestAborted);
        try
        {
            return await reader.ReadToEndAsync(http.RequestAborted);
        }
        finally
        {
            longRequests.Release();
        }
    }

    Task Write(HttpContext http, Refusal refusal, int status) => Write(http, refusal.Code, refusal.Message, "null", status);

    async Task Write(HttpContext http, string code, string message, string data, int status)
    {
        // Once a response has started, its status and headers are fixed, so a late refusal is
        // dropped.
        if (http.Response.HasStarted || http.RequestAborted.IsCancellationRequested) return;
        http.Response.StatusCode = status;
        http.Response.ContentType = "application/json; charset=utf-8";
        // Milliseconds become seconds, 1500 giving 1.5. The invariant culture keeps the decimal
        // point, without which the JSON would break.
        var time = (clock.Now / 1000.0).ToString(System.Globalization.CultureInfo.InvariantCulture);
        // Code and message are encoded here, but data goes in as it is and must already be valid
        // JSON.
        await http.Response.WriteAsync($$"""{"code":{{Json.Write(code)}},"message":{{Json.Write(message)}},"data":{{data}},"time":{{time}}}""", http.RequestAborted);
    }
}
