using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using Tolvix.Engine;
using Tolvix.Server;
using Vostrel.Core;
using Vostrel.Game;

namespace Tolvix.Desktop;

/// <summary>
/// The game in its window. Without the address of another server it plays on the one of this machine: the first program
/// runs it, the others join.
/// </summary>
sealed class Play(Uri? address) : IAsyncDisposable
{
    static readonly TimeSpan longestQuestion = TimeSpan.FromSeconds(2);

    LocalServer? own;

    public static void Run(Uri? address, string profile, WindowSize size, ResourceMode resources, Language? language)
    {
        using var folder = OpenProfile(profile, out var free);
        var play = new Play(address);
        // The server gets ready while the window opens.
        var first = Task.Run(play.FindServer);
        var options = new GameOptions
        {
            Language = language,
            BusyProfile = free == profile ? null : profile,
            Profile = free,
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
        using (var window = new ProgramWindow("Tolvix", size.Width, size.Height, () => GameApp.Open(options), "app/icon")) window.Show();
        Task.Run(async () => await play.DisposeAsync()).Wait(longestQuestion);
    }

    public async ValueTask DisposeAsync()
    {
        if (own != null) await own.DisposeAsync();
    }

    async Task<string> FindServer()
    {
        if (address != null) return address.AbsoluteUri.TrimEnd('/');
        if (own != null) return own.Address;
        var usual = $"http://127.0.0.1:{Serve.UsualPort}";
        if (await IsOurs(usual)) return usual;
        try
        {
            own = await Start(Serve.UsualPort);
        }
        catch (IOException exception) when (exception.InnerException is SocketException or Microsoft.AspNetCore.Connections.AddressInUseException)
        {
            // Another program took the port, perhaps one of ours a moment ago.
            if (await IsOurs(usual)) return usual;
            own = await Start(0);
        }
        catch (FolderInUseException) when (RunningServer.Find(Serve.DataFolder) is { } running)
        {
            // It answers at a port of its own choice, or will in a moment.
            return running.Address;
        }
        catch (DamagedDataException damaged)
        {
            throw new DamagedServerException(damaged.File, damaged.PutAside);
        }
        return own.Address;
    }

    /// <summary>The profile, or the first free one named like it.</summary>
    static FolderLock OpenProfile(string wanted, out string free)
    {
        free = wanted;
        for (var number = 2; ; free = $"{wanted}-{number++}")
        {
            var folder = Path.Combine(Device.DataFolder, "profiles", free);
            if (FolderLock.TryTake(folder) is not { } taken) continue;
            Preferences.Open(folder);
            return taken;
        }
    }

    static Task<LocalServer> Start(int port) =>
        LocalServer.Start(new ServerOptions { Port = port, Data = Serve.DataFolder, Packs = Directory.Exists(StreamingResourceManager.Folder) ? StreamingResourceManager.Folder : null });

    static async Task<bool> IsOurs(string server)
    {
        if (!await IsListening()) return false;
        using var http = new HttpClient { Timeout = longestQuestion };
        try
        {
            return (await http.GetStringAsync($"{server}/time")).Contains(ApiCode.Success);
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException)
        {
            return false;
        }
    }

    static async Task<bool> IsListening()
    {
        using var socket = new TcpClient();
        try
        {
            await socket.ConnectAsync(IPAddress.Loopback, Serve.UsualPort);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
