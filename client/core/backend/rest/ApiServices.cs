using System.Collections;
using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>
/// Calls the REST services: fills the path, adds who asks, sends again what never arrived, and hands over the server's
/// answer whatever its verdict. A call succeeds when the server answered at all; see <see cref="Response{T}.IsSuccess"/>.
/// </summary>
public partial class ApiServices
{
    public const int NoAnswer = -1;
    public const int InvalidMethod = -2;

    const float DelayAfterFailure = 0.5f;
    const string NoAnswerMessage = "Request timeout.";

    IHttpService HttpService => field ??= GlobalApp.Resolve<IHttpService>();
    INetworkApiConfig Config => field ??= GlobalApp.Resolve<INetworkApiConfig>();
    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();
    IChecksum Checksum => field ??= GlobalApp.Resolve<IChecksum>();
    ISystemInfo SystemInfo => field ??= GlobalApp.Resolve<ISystemInfo>();

    /// <summary>The services are closed for maintenance. Raised before the call that learned it ends.</summary>
    public static event Action<NetResponse>? OnServerMaintanance;

    /// <inheritdoc cref="CallApi{T}"/>
    public AsyncAction<Response<T>> CallApiDataObject<T>(bool isRails, ApiMethod method, string endpoint, object? request,
        float timeout, int retry, float retryDelaySeconds) =>
        CallApi<T>(isRails, method, endpoint, request == null ? null : WireJson.Write(request), timeout, retry, retryDelaySeconds);

    /// <param name="timeout">Seconds for one attempt; one that gets no answer in time ends the call.</param>
    /// <param name="retry">Attempts in all. The next one follows a failed connection or a partial answer.</param>
    /// <param name="retryDelaySeconds">The wait after a partial answer.</param>
    public AsyncAction<Response<T>> CallApi<T>(bool isRails, ApiMethod method, string endpoint, string? json,
        float timeout, int retry, float retryDelaySeconds)
    {
        var url = $"{(isRails ? Config.RootUrlRails : Config.RootUrl)}/{endpoint}";
        return ActionRoutine.Start<Response<T>>(result => Call(method, url, json, timeout, retry, retryDelaySeconds, result));
    }

    public Dictionary<string, string> GetAuthHeader()
    {
        var header = new Dictionary<string, string>();
        if (Authentication is { IsLogin: true }) header["Authorization"] = $"Bearer {Authentication.AccessToken}";
        header["tolvix-version"] = BuildInfo.Version;
        header["tolvix-platform"] = SystemInfo.Platform.ToString();
        return header;
    }

    /// <summary>
    /// Moves the members that the path names out of the request and into it, and for a query the others too.
    /// A request that can't be used so is logged; the address stays as far as it was filled.
    /// </summary>
    public string BuildResUrl(string url, string? json, bool urlParameter, List<string> regexKeys, out string? jsonWithoutRegexKeys)
    {
        jsonWithoutRegexKeys = json;
        // A path may end with a space, which the network classes would cut off.
        url = url.Replace(" ", "%20");
        if (string.IsNullOrEmpty(json)) return url;
        try
        {
            var members = WireJson.Read<JObject>(json)!;
            foreach (var match in PathParamRegex().Matches(url).Where(static match => match.Length >= 3))
            {
                var name = match.Groups[1].Value;
                if (!members.TryGetValue(name, out var value)) continue;
                url = url.Replace(match.Value, PathSegment(name, value));
                regexKeys.Add(name);
                members.Remove(name);
            }
            jsonWithoutRegexKeys = WireJson.Write(members);
            if (!urlParameter || members.Count == 0) return url;
            return $"{url}?{string.Join('&', members.Properties().Select(static member => $"{member.Name}={WebUtility.UrlEncode(Text(member.Value))}"))}";
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            return url;
        }
    }

    /// <summary>Ids may come from people's hands: one must not lead to another endpoint.</summary>
    static string PathSegment(string name, JToken value)
    {
        var text = Text(value);
        if (text is "" or "." or "..") throw new ArgumentException($"\"{text}\" can't stand for {{{name}}} in a path");
        return Uri.EscapeDataString(text);
    }

    static string Text(JToken value) => value switch
    {
        JValue { Value: null } => "",
        JValue { Value: bool flag } => flag ? "true" : "false",
        JValue simple => simple.ToString(CultureInfo.InvariantCulture),
        _ => WireJson.Write(value),
    };

    IEnumerator Call<T>(ApiMethod method, string url, string? json, float timeout, int retry, float retryDelaySeconds,
        AsyncAction<Response<T>> result)
    {
        if (!Enum.IsDefined(method))
        {
            result.WithCode(InvalidMethod).Invoke(false, "Invalid request method.");
            yield break;
        }
        url = BuildResUrl(url, json, method == ApiMethod.GET, [], out var body);
        var id = Guid.NewGuid().ToString("N");
        while (retry-- > 0)
        {
            var attempt = Send(method, url, body, id);
            yield return attempt.WaitC(timeout);

            var isLast = retry <= 0;
            if (attempt.Result is { Code: "api.partial" })
            {
                if (!isLast) yield return Wait.RealSeconds(retryDelaySeconds);
                continue;
            }
            if (attempt.Code > (int)HttpResultKind.Success)
            {
                if (!isLast)
                {
                    yield return Wait.RealSeconds(DelayAfterFailure);
                    continue;
                }
                result.WithCode(attempt.Code).WithCodeStr(LangCode.code_network_connection).Invoke(false, attempt.Message);
                yield break;
            }
            if (attempt.Result is not { } envelope) break;

            if (envelope.Code == ApiCode.Maintain) TellMaintenance(envelope);
            result.WithCode(attempt.Code).Invoke(true, "OK", new ResponseJson<T>(envelope));
            yield break;
        }
        result.WithCode(NoAnswer).WithCodeStr(LangCode.code_network_connection).Invoke(false, NoAnswerMessage);
    }

    /// <param name="id">The same for every attempt, so that the server acts once.</param>
    AsyncAction<NetResponse> Send(ApiMethod method, string url, string? body, string id)
    {
        // Made for each attempt, since the sign-in may have been renewed meanwhile.
        var header = GetAuthHeader();
        header["tolvix-request"] = id;
        return method switch
        {
            ApiMethod.GET => HttpService.Get(url, header),
            ApiMethod.POST => HttpService.Post(url, body, header),
            ApiMethod.PUT => HttpService.Put(url, body, header),
            _ => HttpService.Delete(url, header),
        };
    }

    static void TellMaintenance(NetResponse envelope)
    {
        try
        {
            OnServerMaintanance?.Invoke(envelope);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    [GeneratedRegex("{(.*?)}")]
    private static partial Regex PathParamRegex();
}
