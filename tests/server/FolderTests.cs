/*
 * Checks how a server holds its folder: one server at a time, found by others through the folder
 * alone, and no start on damaged accounts. The tests work on real files in a temporary folder.
 * Start runs a server on the folder itself, while tests that need a file to copy run another one
 * in the subfolder "running" and carry its file over. SignUp changes that file between the steps,
 * which needs a server started with ForTests.
 */
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>What belongs to the folder in which a server keeps its accounts.</summary>
public sealed class FolderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-folder-").FullName;

    /// <summary>
    /// Hides System.IO.File within this class, which is why that type is written out in full below.
    /// </summary>
    string File => Path.Combine(folder, "server.db");

    /// <summary>
    /// The test framework makes a new instance for each test, so each has a folder of its own.
    /// Servers are disposed within the tests, before their folder is deleted.
    /// </summary>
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
            // Knowing the address isn't enough: with another key the outbox can't be read.
            await Assert.ThrowsAsync<HttpRequestException>(() => (found with { Key = "guess" }).ReadOutbox(http));
            // Only the owner may read or write the accounts. Windows has no such file modes, and
            // asking for them there would throw.
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
        }
        Assert.Null(RunningServer.Find(folder));
        // The folder is free again once the first server is disposed, or this start would throw as
        // the second one did.
        await using var next = await Start();
    }

    [Fact]
    public async Task A_server_for_the_whole_network_is_found_on_its_own_machine()
    {
        await using var server = await LocalServer.Start(new ServerOptions { Data = folder, Address = System.Net.IPAddress.Any });
        // IPAddress.Any means listening on every interface and is no address to call, so the one
        // that is found must be a loopback address.
        Assert.True(new Uri(RunningServer.Find(folder)!.Address).IsLoopback);
    }

    [Fact]
    public async Task Damaged_accounts_are_kept_aside_for_a_new_start()
    {
        var bytes = new byte[5000];
        Random.Shared.NextBytes(bytes);
        await System.IO.File.WriteAllBytesAsync(File, bytes, TestContext.Current.CancellationToken);
        (await Assert.ThrowsAsync<DamagedDataException>(Start)).PutAside();
        await using var server = await Start();
        // Putting aside keeps the old file byte for byte under another name, and the start above
        // went on with an empty place.
        Assert.Contains(Directory.GetFiles(folder, "*.damaged-*"), kept => System.IO.File.ReadAllBytes(kept).SequenceEqual(bytes));
    }

    [Fact]
    public async Task A_copy_that_was_torn_while_people_signed_up_is_seen_to_be_damaged()
    {
        var running = Path.Combine(folder, "running");
        await using (var server = await LocalServer.Start(new ServerOptions { Data = running, ForTests = true }))
        {
            SignUp(server);
            await using var copy = System.IO.File.Create(File);
            // The server still has the file open for writing, so the reader has to allow that, or
            // the open would fail on Windows.
            await using var source = new FileStream(Path.Combine(running, "server.db"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var part = new byte[source.Length / 2];
            // People sign up between the two halves, so the first half of the copy is older than
            // the second, and the pages don't fit together.
            for (var half = 0; half < 2; half++)
            {
                await source.ReadExactlyAsync(part, TestContext.Current.CancellationToken);
                await copy.WriteAsync(part, TestContext.Current.CancellationToken);
                SignUp(server);
            }
        }
        await Assert.ThrowsAsync<DamagedDataException>(Start);
    }

    [Theory]
    [InlineData("")]
    [InlineData("drop index mailOfPlayer; drop index tokenOfPlayer; vacuum")]
    public async Task A_sound_copy_that_is_put_over_a_killed_servers_file_stays_sound(string changeSinceCopy)
    {
        var running = new ServerOptions { Data = Path.Combine(folder, "running"), ForTests = true };
        await using (var server = await LocalServer.Start(running)) SignUp(server);
        System.IO.File.Copy(Path.Combine(running.Data, "server.db"), File);
        var sound = await System.IO.File.ReadAllBytesAsync(File, TestContext.Current.CancellationToken);
        // With the empty script the file stays as it was copied. With the other one its pages are
        // laid out anew, so the log written next belongs to a file that differs from the copy.
        using (var database = Database.Open(Path.Combine(running.Data, "server.db"))) database.RunScript(changeSinceCopy);
        await using (var server = await LocalServer.Start(running))
        {
            for (var i = 0; i < 3; i++) SignUp(server);
            // Copied while the server runs, since SQLite normally removes the log when the last
            // connection closes.
            System.IO.File.Copy(Path.Combine(running.Data, "server.db-wal"), File + "-wal");
        }
        // The log belongs to the other file, and replaying it could spoil the sound copy. The
        // start has to stop and say which file to remove.
        Assert.Contains("remove server.db-wal", (await Assert.ThrowsAsync<DamagedDataException>(Start)).Message);
        // The refused start must not have written to the copy; once the log is gone, the same
        // bytes start normally.
        Assert.Equal(sound, await System.IO.File.ReadAllBytesAsync(File, TestContext.Current.CancellationToken));
        System.IO.File.Delete(File + "-wal");
        await using var restored = await Start();
    }

    /// <summary>Enough people to move the file's pages about.</summary>
    static void SignUp(LocalServer server)
    {
        // The checkpoint moves what was written from the log into the main file; without it the
        // file itself might not change at all.
        for (var i = 0; i < 300; i++) server.Tests!.Ledger.Do(Newcomers.Create);
        server.Tests!.Ledger.Checkpoint();
    }

    Task<LocalServer> Start() => LocalServer.Start(new ServerOptions { Data = folder });
}
