namespace Tolvix.Server;

/// <summary>What clients are told before they sign in.</summary>
sealed record ServiceNotice
{
    /// <summary>All other calls answer with the maintenance code meanwhile.</summary>
    public bool IsMaintained { get; init; }

    public bool IsForcedUpdate { get; init; }

    /// <summary>Who has this one, as the game shows it, needs no update.</summary>
    public string NewVersion { get; init; } = "";

    public string UpdateLink { get; init; } = "";

    /// <summary>Sends clients to their second set of addresses.</summary>
    public bool UseFallback { get; init; }
}

/// <summary>Where a host writes the notice, also while the server runs. Without the file there is nothing to tell.</summary>
sealed class NoticeFile(string folder)
{
    readonly string file = Path.Combine(folder, "notice.json");
    (DateTime Written, long Length) known;
    ServiceNotice notice = new();

    public ServiceNotice Read()
    {
        var info = new FileInfo(file);
        // An editor empties it first and writes in the same moment, so the time alone wouldn't tell.
        var latest = info.Exists ? (info.LastWriteTimeUtc, info.Length) : default;
        if (latest == known) return notice;
        try
        {
            notice = info.Exists ? WireJson.Read<ServiceNotice>(File.ReadAllText(file)) ?? new() : new();
        }
        catch (IOException)
        {
            // Somebody writes it just now. The next one who asks finds it.
            return notice;
        }
        catch (Exception exception) when (exception is UnauthorizedAccessException or Newtonsoft.Json.JsonException)
        {
            // What was told before holds until the host has mended it.
            Log.Error($"{file} can't be read: {exception.Message}");
        }
        known = latest;
        return notice;
    }
}
