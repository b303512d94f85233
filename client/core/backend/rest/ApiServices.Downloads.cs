/*
 * Downloads files for callers who want the bytes, and checks them against an MD5 digest.
 * CallDownload fetches at once; CallDownload_CND goes through DownloadOnce, which first tries the
 * file on disk and falls back to the same Download. HttpService queues, repeats and saves the
 * transfer, and only then is the file read back and hashed on another thread. The outcome reaches
 * the caller through result.
 */
using System.Collections;

namespace Tolvix.Core;

public partial class ApiServices
{
    /// <summary>Downloads a file into the folder of downloaded files and gives its bytes, once they match the digest.</summary>
    /// <param name="endpoint">The whole address.</param>
    /// <param name="md5">Lower-case hexadecimal; empty accepts anything.</param>
    public AsyncAction<byte[]> CallDownload(string endpoint, string fileName, string? md5, Action<float>? onProgress, bool useHeader) =>
        ActionRoutine.Start<byte[]>(result => Download(endpoint, DownloadPath(fileName), md5, GetAuthHeader(), onProgress, useHeader, result));

    /// <summary>Like <see cref="CallDownload"/>, but a file that is there already and matches is taken as it is.</summary>
    public AsyncAction<byte[]> CallDownload_CND(string cdnFileUrl, string fileName, string? md5, bool authorizationHeader,
        Dictionary<string, string>? customHeader, Action<float>? onProgress, bool useHeader)
    {
        var header = authorizationHeader ? GetAuthHeader() : null;
        // Custom entries win over those of the same name from the sign-in, and a header is made
        // for them if there is none yet.
        foreach (var (name, value) in customHeader ?? []) (header ??= [])[name] = value;
        return ActionRoutine.Start<byte[]>(result => DownloadOnce(cdnFileUrl, DownloadPath(fileName), md5, header, onProgress, useHeader, result));
    }

    IEnumerator DownloadOnce(string url, string path, string? md5, Dictionary<string, string>? header, Action<float>? onProgress,
        bool useHeader, AsyncAction<byte[]> result)
    {
        if (File.Exists(path))
        {
            var kept = ReadFile(path);
            yield return kept;
            // Plain strings are compared, so letter case counts: an md5 in upper case doesn't
            // match even an intact file, which is then deleted.
            if (kept.Result.Digest == md5)
            {
                onProgress?.Invoke(1);
                result.Invoke(true, "OK", kept.Result.Bytes);
                yield break;
            }
            File.Delete(path);
        }
        yield return Download(url, path, md5, header, onProgress, useHeader, result);
    }

    IEnumerator Download(string url, string path, string? md5, Dictionary<string, string>? header, Action<float>? onProgress,
        bool useHeader, AsyncAction<byte[]> result)
    {
        var download = HttpService.Download(url, path, header, onProgress, useHeader);
        yield return download;
        if (!download.IsSuccess)
        {
            result.Invoke(false, "Download failed.");
            yield break;
        }
        // ReadFile would throw on a missing file, so that case is told apart here.
        if (!File.Exists(path))
        {
            result.Invoke(false, $"File not found: {path}");
            yield break;
        }
        var file = ReadFile(path);
        yield return file;
        if (!string.IsNullOrEmpty(md5) && file.Result.Digest != md5)
        {
            // A broken file must not stay where others would take it for a finished download.
            File.Delete(path);
            result.Invoke(false, $"File is broken: {path}");
            yield break;
        }
        result.Invoke(true, "OK", file.Result.Bytes);
    }

    Task<(byte[] Bytes, string? Digest)> ReadFile(string path)
    {
        // Resolved here, on the calling thread, so that the worker doesn't go to GlobalApp.
        var checksum = Checksum;
        return Task.Run(() =>
        {
            var bytes = File.ReadAllBytes(path);
            return (bytes, checksum.HashMd5Data(bytes));
        });
    }

    /// <summary>
    /// A name may hold subfolders, since Save makes the folder.
    /// </summary>
    static string DownloadPath(string fileName) => Path.Combine(CorePaths.FileService, fileName);
}
