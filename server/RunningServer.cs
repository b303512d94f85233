namespace Tolvix.Server;

/// <summary>
/// What a server leaves in its folder while it runs, so that other programs of the same person join it. The key opens
/// its outbox to them, and to nobody who can't read the folder.
/// </summary>
public sealed record RunningServer(string Address, string Key)
{
    internal const string OutboxPath = "/outbox/";

    /// <summary>Null when none has left word. It may have ended without taking it back.</summary>
    public static RunningServer? Find(string folder)
    {
        try
        {
            return WireJson.Read<RunningServer>(File.ReadAllText(FileIn(folder)));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }

    public async Task<IReadOnlyList<LocalMail>> ReadOutbox(HttpClient http) =>
        WireJson.Read<LocalMail[]>(await http.GetStringAsync(Address + OutboxPath + Key)) ?? [];

    internal void Announce(string folder) => AtomicFile.WriteAllText(FileIn(folder), WireJson.Write(this));

    internal static void Withdraw(string folder)
    {
        try
        {
            File.Delete(FileIn(folder));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Somebody reads it just now. Nobody will answer them.
        }
    }

    static string FileIn(string folder) => Path.Combine(folder, "running.json");
}

/// <summary>Another server keeps its accounts in that folder already.</summary>
public sealed class FolderInUseException(string folder) : IOException($"The game, or another server, is running on {folder}. Close it first.");
