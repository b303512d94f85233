using System.Collections;
using System.Text;

namespace Tolvix.Core;

/// <summary>Brings a table's present version from the server, and keeps a copy for the next start.</summary>
sealed class ConfigDownload(IConfigBase table)
{
    AsyncAction? running;

    ILocalBaseStore LocalStore => field ??= GlobalApp.Resolve<ILocalBaseStore>();

    GameApiServices ApiServices => field ??= GlobalApp.Resolve<GameApiServices>();

    /// <summary>Takes the saved copy when it still has the checksum, else downloads the table.</summary>
    public AsyncAction Load(string url, string? checksum, Action<float>? onProgress)
    {
        // Two loads would write the same file.
        if (running is { IsDone: false }) return running;
        if (LoadSavedCopy(checksum)) return running = AsyncAction.FromResult(true);
        running = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(FetchAndSave(url, checksum, onProgress, running));
        return running;
    }

    bool LoadSavedCopy(string? checksum)
    {
        if (string.IsNullOrEmpty(checksum) || LocalStore.GetConfig(table.Name) is not { } saved || saved.Checksum.Value != checksum) return false;
        var content = saved.Content.Value;
        // The checksum may have reached the disk without its content.
        return Utils.StringToMD5(content) == checksum && table.LoadManual(content);
    }

    IEnumerator FetchAndSave(string url, string? checksum, Action<float>? onProgress, AsyncAction result)
    {
        var download = ApiServices.CallDownload(url, table.Name, checksum, onProgress, false);
        yield return download;
        var content = download.IsSuccess ? Encoding.UTF8.GetString(download.Result!) : "";
        if (content == "")
        {
            table.Clear();
            result.Invoke(false, download.Message);
        }
        else if (table.LoadManual(content))
        {
            Save(checksum, content);
            result.Invoke(true);
        }
        else
        {
            result.Invoke(false, $"Failed to parse config: {table.Name}");
        }
    }

    void Save(string? checksum, string content)
    {
        if (LocalStore.GetConfig(table.Name) is { } saved)
        {
            saved.Content.Value = content;
            saved.Checksum.Value = checksum;
        }
        File.Delete(Path.Combine(CorePaths.FileService, table.Name));
    }
}
