using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>What belongs to the folder in which a server keeps its accounts.</summary>
public sealed class FolderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-folder-").FullName;

    string File => Path.Combine(folder, "server.db");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public async Task A_folder_has_one_server_and_others_find_it_there()
    {
        await using (var server = await Start())
        {
            await Assert.ThrowsAsync<FolderInUseException>(Start);
            var found = RunningServer.Find(folder)!;
            server.Outbox.Send(new LocalMail("an@x.vn", "123456 it is", "123456"));
            using var http = new HttpClient();
            Assert.Equal((server.Address, "123456"), (found.Address, Assert.Single(await found.ReadOutbox(http)).Code));
            await Assert.ThrowsAsync<HttpRequestException>(() => (found with { Key = "guess" }).ReadOutbox(http));
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
        }
        Assert.Null(RunningServer.Find(folder));
        await using var next = await Start();
    }

    [Fact]
    public async Task Damaged_accounts_are_kept_aside_for_a_new_start()
    {
        var bytes = new byte[5000];
        Random.Shared.NextBytes(bytes);
        await System.IO.File.WriteAllBytesAsync(File, bytes, TestContext.Current.CancellationToken);
        (await Assert.ThrowsAsync<DamagedDataException>(Start)).PutAside();
        await using var server = await Start();
        Assert.Contains(Directory.GetFiles(folder, "*.damaged-*"), kept => System.IO.File.ReadAllBytes(kept).SequenceEqual(bytes));
    }

    Task<LocalServer> Start() => LocalServer.Start(new ServerOptions { Data = folder });
}
