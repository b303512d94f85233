/*
 * Sends requests and downloads files over one shared HttpClient. Get, Post, Put and Delete go
 * through Start to Send, which turns the outcome of Exchange into a NetResponse and a
 * HttpResultKind code; repeating is left to the caller. Downloads wait in a queue: OnUpdate starts
 * them, Fetch runs Save on another thread and queues a failed one again, and Follow passes
 * progress and the outcome to the caller. Fetch, Save and Follow share the DownloadTask, and only
 * its End makes it done.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using System.Net.Http.Headers;
using Newtonsoft.Json;

namespace Tolvix.Core;

public sealed class HttpService : Component, IHttpService
{
    const int MostTries = 4;

    static readonly HttpClient client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        UseCookies = false,
        // After a change of the network, one that was open brings nothing any more.
        PooledConnectionIdleTimeout = TimeSpan.FromSeconds(5),
    })
    {
        // Limits come from the token of each request instead: 15 seconds in all for a call, a
        // limit on stalling for a download.
        Timeout = Timeout.InfiniteTimeSpan,
    };

    static readonly TimeSpan requestTimeout = TimeSpan.FromSeconds(15);

    readonly Queue<DownloadTask> downloadTasks = [];
    /// <summary>
    /// Queued downloads count in neither, so IsWaiting can be false while some still wait for their
    /// turn.
    /// </summary>
    int downloading, asking;

    INetworkApiConfig? NetConfig => field ??= GlobalApp.Resolve<INetworkApiConfig>();
    ITime Time => field ??= GlobalApp.Resolve<ITime>();

    public int RequestCount { get; private set; }

    /// <summary>Whether something is under way to a server that has not come back.</summary>
    internal bool IsWaiting => asking + downloading > 0;

    /// <summary>
    /// Holds back only new starts; what is running goes on.
    /// </summary>
    public bool IsPauseDownload { get; set; }

    public int MaxConcurrentDownloads { get; set; } = 4;

    /// <summary>A download from which nothing more has come for so many seconds is as good as cut.</summary>
    public double LongestStall { get; set; } = 15;

    public AsyncAction<NetResponse> Get(string url, Dictionary<string, string>? header) => Start(HttpMethod.Get, url, null, header);

    /// <summary>
    /// A missing body becomes an empty one, so the request still has content with its JSON type,
    /// whereas Get and Delete send none.
    /// </summary>
    public AsyncAction<NetResponse> Post(string url, string? json, Dictionary<string, string>? header) => Start(HttpMethod.Post, url, json ?? "", header);

    public AsyncAction<NetResponse> Put(string url, string? json, Dictionary<string, string>? header) => Start(HttpMethod.Put, url, json ?? "", header);

    public AsyncAction<NetResponse> Delete(string url, Dictionary<string, string>? header) => Start(HttpMethod.Delete, url, null, header);

    public AsyncAction<bool> Download(string url, string savePath, Dictionary<string, string>? header, Action<float>? onProgress, bool useHeader)
    {
        var task = new DownloadTask(url, savePath, useHeader ? header : null);
        var result = new AsyncAction<bool>();
        downloadTasks.Enqueue(task);
        StartRoutine(Follow(task, onProgress, result));
        return result;
    }

    /// <summary>At most one download starts in a frame.</summary>
    protected override void OnUpdate()
    {
        // TryDequeue stands last: if it came earlier, a task would leave the queue while paused or
        // at the limit and be lost.
        if (IsPauseDownload || downloading >= MaxConcurrentDownloads || !downloadTasks.TryDequeue(out var task)) return;
        downloading++;
        StartRoutine(Fetch(task));
    }

    AsyncAction<NetResponse> Start(HttpMethod method, string url, string? json, Dictionary<string, string>? header)
    {
        var result = new AsyncAction<NetResponse>();
        Send(method, url, json, header, result).Forget();
        return result;
    }

    async Task Send(HttpMethod method, string url, string? json, Dictionary<string, string>? header, AsyncAction<NetResponse> result)
    {
        RequestCount++;
        if (NetConfig is { ShowApiLog: true })
            GameLogger.I.Log($"{method} {url}{(json == null ? "" : $"; data: {ApiLogText.Body(json)}")}, Header: {(NetConfig.ShowApiHeader ? ApiLogText.Header(header) : ApiLogText.Hidden)}");

        asking++;
        var (kind, body) = await Exchange(method, url, json, header);
        asking--;
        // An error status with a readable envelope counts as an answer: a 400 with JSON gives code
        // 1 and the server's own verdict, while a 502 with an HTML page gives code 3, after which
        // ApiServices tries again if attempts are left. An empty body passes here too, with a null
        // envelope.
        if (kind is HttpResultKind.Success or HttpResultKind.ProtocolError && TryRead(body, out var envelope))
        {
            if (kind == HttpResultKind.Success && NetConfig is { ShowApiLog: true }) GameLogger.I.Log($"GET: {url}: {ApiLogText.Body(body)}");
            result.WithCode((int)HttpResultKind.Success).Invoke(true, "Successfully.", envelope);
            return;
        }
        if (kind == HttpResultKind.Success)
        {
            // Somebody answered, but not our server: the caller hears the same as if nobody had.
            GameLogger.I.LogError($"EXCEPTION RESPONSE: {ApiLogText.Body(body)}");
            result.WithCode((int)HttpResultKind.Success).Invoke(true, "Successfully.");
            return;
        }
        var message = $"Http service return status: {kind}.";
        // The codes here, 2 to 4, lie above Success, by which ApiServices knows that another
        // attempt is due.
        result.WithCode((int)kind).WithRawResult(body == "" ? "no response text" : body)
            .Invoke(false, message, new NetResponse(ApiCode.Failed, message, null, Time?.Time ?? 0));
    }

    static async Task<(HttpResultKind Kind, string Body)> Exchange(HttpMethod method, string url, string? json, Dictionary<string, string>? header)
    {
        try
        {
            using var request = NewRequest(method, url, header);
            if (json != null) request.Content = new StringContent(json, new MediaTypeHeaderValue("application/json"));
            // One limit covers both the sending and the reading of the body; when it runs out, the
            // cancellation is caught below and counts as ConnectionError.
            using var timeout = new CancellationTokenSource(requestTimeout);
            using var response = await client.SendAsync(request, timeout.Token);
            return (response.IsSuccessStatusCode ? HttpResultKind.Success : HttpResultKind.ProtocolError,
                await response.Content.ReadAsStringAsync(timeout.Token));
        }
        catch (Exception exception) when (exception is HttpRequestException or IOException or SocketException or OperationCanceledException)
        {
            return (HttpResultKind.ConnectionError, "");
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return (HttpResultKind.DataProcessingError, "");
        }
    }

    /// <summary>
    /// A request message can be sent only once, so each try builds its own. Names that belong to
    /// the content, such as Content-Type, are left out silently here.
    /// </summary>
    static HttpRequestMessage NewRequest(HttpMethod method, string url, Dictionary<string, string>? header)
    {
        var request = new HttpRequestMessage(method, url);
        foreach (var (name, value) in header ?? []) request.Headers.TryAddWithoutValidation(name, value);
        return request;
    }

    /// <summary>An empty body reads as no envelope.</summary>
    static bool TryRead(string body, out NetResponse? envelope)
    {
        envelope = null;
        try
        {
            envelope = WireJson.Read<NetResponse>(body);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    static IEnumerator Follow(DownloadTask task, Action<float>? onProgress, AsyncAction<bool> result)
    {
        // NaN differs from every number, so the first pass reports even a progress of 0.
        for (var told = float.NaN; !task.IsDone;)
        {
            if (task.Progress != told) onProgress?.Invoke(told = task.Progress);
            yield return null;
        }
        onProgress?.Invoke(task.Progress);
        result.Invoke(task.IsSuccess, null, task.IsSuccess);
    }

    IEnumerator Fetch(DownloadTask task)
    {
        RequestCount++;
        if (NetConfig is { ShowApiLog: true }) GameLogger.I.Log($"DOWNLOAD {Path.GetFileName(task.Path)}: {task.Url}");
        task.Progress = 0;
        var saving = Task.Run(() => Save(task, TimeSpan.FromSeconds(LongestStall)));
        while (!saving.IsCompleted) yield return null;
        // Set after a failed try as well: 1 means that the try is over, and only the result tells
        // success. A new try starts at 0 again, so reported progress can fall back.
        task.Progress = 1;
        yield return null;

        // The slot is given back before the task is queued again; a failed one goes behind those
        // that wait and doesn't hold them up.
        downloading--;
        var kind = saving.Result;
        // Tries goes up only on failure, since || stops at a success: three failures queue the
        // task again, the fourth ends it.
        if (kind == HttpResultKind.Success || ++task.Tries == MostTries) task.End(kind == HttpResultKind.Success);
        else downloadTasks.Enqueue(task);
    }

    /// <summary>The file appears whole or not at all.</summary>
    static async Task<HttpResultKind> Save(DownloadTask task, TimeSpan longestStall)
    {
        // The part lies beside its target, so the move stays in one folder, and the Guid keeps two
        // downloads to one path apart.
        var partPath = $"{task.Path}.{Guid.NewGuid():N}.part";
        try
        {
            using var request = NewRequest(HttpMethod.Get, task.Url, task.Header);
            // The clock starts before the request: with 15 seconds, headers that take 10 leave 5
            // for the first block. After that each block written winds it up again, so a long
            // download isn't cut while data keeps coming.
            using var stall = new CancellationTokenSource(longestStall);
            using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stall.Token);
            if (!response.IsSuccessStatusCode) return HttpResultKind.ProtocolError;
            Directory.CreateDirectory(Path.GetDirectoryName(task.Path)!);
            await using (var file = File.Create(partPath))
            {
                var content = await response.Content.ReadAsStreamAsync(stall.Token);
                var length = response.Content.Headers.ContentLength;
                var buffer = new byte[81920];
                for (int count; (count = await content.ReadAsync(buffer, stall.Token)) > 0; stall.CancelAfter(longestStall))
                {
                    file.Write(buffer, 0, count);
                    // A body that was decompressed has no length, so progress then stays at 0
                    // until Fetch sets 1.
                    if (length > 0) task.Progress = Math.Min(1, file.Position / (float)length);
                }
            }
            File.Move(partPath, task.Path, true);
            return HttpResultKind.Success;
        }
        catch (Exception exception) when (exception is HttpRequestException or HttpIOException or IOException { InnerException: SocketException } or OperationCanceledException)
        {
            return HttpResultKind.ConnectionError;
        }
        catch (Exception exception)
        {
            // Other failures, such as a full disk, are logged, but Fetch tries again after them
            // just the same.
            Log.Exception(exception, $"Downloading {Path.GetFileName(task.Path)}");
            return HttpResultKind.DataProcessingError;
        }
        finally
        {
            if (File.Exists(partPath)) File.Delete(partPath);
        }
    }

    /// <summary>A download that waits, runs or waits again. Its progress is written while it runs on another thread.</summary>
    sealed class DownloadTask(string url, string path, Dictionary<string, string>? header)
    {
        volatile float progress;

        public string Url => url;
        public string Path => path;
        public Dictionary<string, string>? Header => header;
        public int Tries { get; set; }
        public bool IsDone { get; private set; }
        public bool IsSuccess { get; private set; }
        public float Progress { get => progress; set => progress = value; }

        public void End(bool isSuccess) => (IsSuccess, IsDone) = (isSuccess, true);
    }
}
