using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Vostrel.Core;

/// <summary>One table of the remote configuration, with a copy that is kept for the next start.</summary>
public abstract class ConfigBase<T> : IConfigBase
{
    AsyncAction? running;

    public string Name => GetType().Name;

    public bool IsReady { get; private set; }

    public T? Data { get; private set; }

    public abstract bool IsProtected { get; }

    ILocalBaseStore LocalStore => field ??= GlobalApp.Resolve<ILocalBaseStore>();

    GameApiServices ApiServices => field ??= GlobalApp.Resolve<GameApiServices>();

    public bool LoadManual(string? data)
    {
        if (data == null) return false;
        IsReady = TryDeserialize(data, out var result);
        Data = IsReady ? result : GetDefaultConfig();
        if (IsReady) DropLookups();
        return IsReady;
    }

    public AsyncAction Load(string url, string? checksum, Action<float>? onProgress)
    {
        // Two loads would write the same file.
        if (running is { IsDone: false }) return running;
        return running = LoadSavedCopy(checksum) ? AsyncAction.FromResult(true) : Fetch(url, checksum, onProgress);
    }

    /// <summary>Adds the content of another table of this kind.</summary>
    public void Merge(T? other)
    {
        Data = DoMerge(other);
        DropLookups();
    }

    public AsyncAction Fetch(string url, string? checksum, Action<float>? onProgress)
    {
        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(FetchAndSave(url, checksum, onProgress, result));
        return result;
    }

    protected abstract T? DoMerge(T? other);

    /// <summary>The table holds other records: whatever was made of the earlier ones goes.</summary>
    protected virtual void DropLookups() { }

    /// <summary>What the table holds when it could not be read.</summary>
    protected virtual T? GetDefaultConfig() => default;

    /// <summary>Logs why a text can't be read; never throws.</summary>
    protected abstract bool TryDeserialize(string data, [MaybeNullWhen(false)] out T result);

    protected virtual IEnumerator DoFetch(string url, string? checksum, AsyncAction<string> callback, Action<float>? onProgress)
    {
        var download = ApiServices.CallDownload(url, Name, checksum, onProgress, false);
        yield return download;
        if (download.IsSuccess) callback.Invoke(true, "OK", Encoding.UTF8.GetString(download.Result!));
        else callback.Invoke(false, download.Message);
    }

    bool LoadSavedCopy(string? checksum)
    {
        if (string.IsNullOrEmpty(checksum) || LocalStore.GetConfig(Name) is not { } saved || saved.Checksum.Value != checksum) return false;
        var content = saved.Content.Value;
        // The checksum may have reached the disk without its content.
        return Utils.StringToMD5(content) == checksum && LoadManual(content);
    }

    IEnumerator FetchAndSave(string url, string? checksum, Action<float>? onProgress, AsyncAction result)
    {
        var download = new AsyncAction<string>();
        yield return DoFetch(url, checksum, download, onProgress);
        if (!download.IsSuccess || string.IsNullOrEmpty(download.Result))
        {
            IsReady = false;
            Data = GetDefaultConfig();
            result.Invoke(false, download.Message);
        }
        else if (LoadManual(download.Result))
        {
            Save(checksum, download.Result);
            result.Invoke(true);
        }
        else
        {
            result.Invoke(false, $"Failed to parse config: {Name}");
        }
    }

    void Save(string? checksum, string content)
    {
        if (LocalStore.GetConfig(Name) is { } saved)
        {
            saved.Content.Value = content;
            saved.Checksum.Value = checksum;
        }
        File.Delete(Path.Combine(CorePaths.FileService, Name));
    }
}
