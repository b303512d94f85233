namespace Tolvix.Core;

/// <summary>Sends requests and downloads files. The headers may be missing.</summary>
public interface IHttpService
{
    /// <summary>Requests and downloads started so far.</summary>
    int RequestCount { get; }

    /// <summary>Holds queued downloads back; running ones finish.</summary>
    bool IsPauseDownload { get; set; }

    int MaxConcurrentDownloads { get; set; }

    AsyncAction<bool> Download(string url, string savePath, Dictionary<string, string>? header, Action<float>? onProgress, bool useHeader);
    AsyncAction<NetResponse> Get(string url, Dictionary<string, string>? header);
    AsyncAction<NetResponse> Post(string url, string? json, Dictionary<string, string>? header);
    AsyncAction<NetResponse> Put(string url, string? json, Dictionary<string, string>? header);
    AsyncAction<NetResponse> Delete(string url, Dictionary<string, string>? header);
}
