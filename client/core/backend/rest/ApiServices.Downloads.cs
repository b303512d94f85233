namespace Vostrel.Core;

public partial class ApiServices
{
    /// <summary>Downloads a file into the folder of downloaded files and gives its bytes, once they match the digest.</summary>
    /// <param name="endpoint">The whole address.</param>
    /// <param name="md5">Lower-case hexadecimal; empty accepts anything.</param>
    public AsyncAction<byte[]> CallDownload(string endpoint, string fileName, string? md5, Action<float>? onProgress, bool useHeader)
    {
        var result = new AsyncAction<byte[]>();
        Download(endpoint, fileName, md5, GetAuthHeader(), onProgress, useHeader, result).Forget();
        return result;
    }

    /// <summary>Like <see cref="CallDownload"/>, but a file that is there already and matches is taken as it is.</summary>
    public AsyncAction<byte[]> CallDownload_CND(string cdnFileUrl, string fileName, string? md5, bool authorizationHeader,
        Dictionary<string, string>? customHeader, Action<float>? onProgress, bool useHeader)
    {
        var result = new AsyncAction<byte[]>();
        var header = authorizationHeader ? GetAuthHeader() : null;
        foreach (var (name, value) in customHeader ?? []) (header ??= [])[name] = value;
        DownloadOnce(cdnFileUrl, fileName, md5, header, onProgress, useHeader, result).Forget();
        return result;
    }

    async Task DownloadOnce(string url, string fileName, string? md5, Dictionary<string, string>? header, Action<float>? onProgress,
        bool useHeader, AsyncAction<byte[]> result)
    {
        var path = DownloadPath(fileName);
        if (File.Exists(path))
        {
            var (bytes, digest) = await ReadFile(path);
            if (digest == md5)
            {
                onProgress?.Invoke(1);
                result.Invoke(true, "OK", bytes);
                return;
            }
            File.Delete(path);
        }
        await Download(url, fileName, md5, header, onProgress, useHeader, result);
    }

    async Task Download(string url, string fileName, string? md5, Dictionary<string, string>? header, Action<float>? onProgress,
        bool useHeader, AsyncAction<byte[]> result)
    {
        var path = DownloadPath(fileName);
        var download = HttpService.Download(url, path, header, onProgress, useHeader);
        await download.ToTask();
        if (!download.IsSuccess)
        {
            result.Invoke(false, "Download failed.");
            return;
        }
        if (!File.Exists(path))
        {
            result.Invoke(false, $"File not found: {path}");
            return;
        }
        var (bytes, digest) = await ReadFile(path);
        if (!string.IsNullOrEmpty(md5) && digest != md5)
        {
            File.Delete(path);
            result.Invoke(false, $"File is broken: {path}");
            return;
        }
        result.Invoke(true, "OK", bytes);
    }

    Task<(byte[] Bytes, string? Digest)> ReadFile(string path)
    {
        var checksum = Checksum;
        return Task.Run(() =>
        {
            var bytes = File.ReadAllBytes(path);
            return (bytes, checksum.HashMd5Data(bytes));
        });
    }

    static string DownloadPath(string fileName) => Path.Combine(CorePaths.FileService, fileName);
}
