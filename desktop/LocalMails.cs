using Tolvix.Server;

namespace Tolvix.Desktop;

/// <summary>The letters of this machine's server, which may be running inside another program.</summary>
sealed class LocalMails(Func<LocalServer?> own)
{
    static readonly TimeSpan interval = TimeSpan.FromSeconds(1);

    readonly HttpClient http = new() { Timeout = TimeSpan.FromSeconds(2) };
    IReadOnlyList<LocalMail> mails = [];
    Task? reading;
    long readAt;

    /// <summary>Asked every frame by whoever shows them, so it never waits.</summary>
    public IReadOnlyList<LocalMail> Newest()
    {
        if (own() is { } server) return server.Outbox.Mails;
        if (reading is not { IsCompleted: false } && Environment.TickCount64 - readAt > interval.TotalMilliseconds) reading = Read();
        return mails;
    }

    async Task Read()
    {
        readAt = Environment.TickCount64;
        try
        {
            if (RunningServer.Find(Serve.DataFolder) is not { } running) return;
            var read = await running.ReadOutbox(http);
            if (!read.SequenceEqual(mails)) mails = read;
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException or Newtonsoft.Json.JsonException)
        {
            Log.Info($"No letters from the machine's server: {exception.Message}");
        }
    }
}
