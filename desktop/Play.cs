using System.Net.Sockets;
using Tolvix.Engine;
using Tolvix.Server;
using Tolvix.Core;
using Tolvix.Game;

namespace Tolvix.Desktop;

/// <summary>
/// The game in its window. Without the address of another server it plays on the one of this machine: the first program
/// runs it, the others join.
/// </summary>
sealed class Play(string? address) : IAsyncDisposable
{
    const int MostAttempts = 40;
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(2), betweenAttempts = TimeSpan.FromMilliseconds(250);

    LocalServer? own;

    public static void Run(string? address, string profile, WindowSize? size, ResourceMode resources, Language? language)
    {
        var play = new Play(address);
        // All this gets ready while the window opens.
        var first = Task.Run(play.FindServer);
        var opened = Task.Run(() => OpenProfile(profile));
        Task.Run(GameApp.Prepare).Forget();
        using (var window = new ProgramWindow("Tolvix", size, () => GameApp.Open(MakeOptions()), "app/icon")) window.Show();
        Task.Run(async () => await play.DisposeAsync()).Wait(longestQuestion);
        opened.Result.Folder.Dispose();

        GameOptions MakeOptions() => new()
        {
            Language = language,
            BusyProfile = opened.Result.Name == profile ? null : profile,
            Profile = opened.Result.Name,
            // Other machines' servers send real e-mails.
            Mailbox = new LocalMailbox(address == null ? new LocalMails(() => play.own).Newest : static () => null),
            Resources = resources,
            FindServer = () =>
            {
                var search = first ?? Task.Run(play.FindServer);
                first = null;
                return search;
            },
        };
    }

    public async ValueTask DisposeAsync()
    {
        if (own != null) await own.DisposeAsync();
    }

    async Task<string> FindServer()
    {
        if (address != null) return address.TrimEnd('/');
        if (own != null) return own.Address;
        for (var attempts = 1; ; attempts++)
        {
            if (await FindRunning() is { } running) return running;
            try
            {
                own = await Start();
                return own.Address;
            }
            catch (FolderInUseException) when (attempts < MostAttempts)
            {
                // Another program has just begun to run it.
                await Task.Delay(betweenAttempts);
            }
            catch (DamagedDataException damaged)
            {
                throw new DamagedServerException(damaged.File, damaged.PutAside);
            }
        }
    }

    /// <summary>The profile, or the first free one named like it.</summary>
    static (FolderLock Folder, string Name) OpenProfile(string wanted)
    {
        var free = wanted;
        for (var number = 2; ; free = $"{wanted}-{number++}")
        {
            var folder = Path.Combine(Device.DataFolder, "profiles", free);
            if (FolderLock.TryTake(folder) is not { } taken) continue;
            Preferences.Open(folder);
            return (taken, free);
        }
    }

    static async Task<LocalServer> Start()
    {
        try
        {
            return await Start(Serve.UsualPort);
        }
        catch (IOException exception) when (exception.InnerException is SocketException or Microsoft.AspNetCore.Connections.AddressInUseException)
        {
            // Somebody else's program has the port, perhaps another person's server with other accounts.
            return await Start(0);
        }
    }

    static Task<LocalServer> Start(int port) =>
        LocalServer.Start(new ServerOptions { Port = port, Data = Serve.DataFolder, Packs = Directory.Exists(StreamingResourceManager.Folder) ? StreamingResourceManager.Folder : null });

    /// <summary>The server that has this person's accounts, when one runs. Only that one knows the key it has left.</summary>
    static async Task<string?> FindRunning()
    {
        if (RunningServer.Find(Serve.DataFolder) is not { } running) return null;
        using var http = new HttpClient { Timeout = longestQuestion };
        try
        {
            await running.ReadOutbox(http);
            return running.Address;
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException or Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }
}
