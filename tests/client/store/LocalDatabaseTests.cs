/*
 * Runs LocalDatabase in a temporary folder and checks the file layout, damaged files, deletion and
 * unfit names. Save and Load wrap the database's routines, and Run steps the world until a routine
 * has ended. Load passes in a payload of one byte, 9, so "09" in a result means that the default
 * was kept.
 */
using System.Buffers.Binary;
using System.Collections;

namespace Tolvix.Tests;

public sealed class LocalDatabaseTests : ClientTest
{
    /// <summary>
    /// A level below the temporary folder, because Flush deletes the database's folder itself;
    /// Dispose removes the parent with whatever is left.
    /// </summary>
    readonly string folder = Path.Combine(Directory.CreateTempSubdirectory().FullName, "LocalDatabase");
    readonly LocalDatabase database;

    public LocalDatabaseTests() => database = new LocalDatabase(folder);

    public override void Dispose()
    {
        Directory.Delete(Path.GetDirectoryName(folder)!, true);
        base.Dispose();
    }

    [Fact]
    public void Files_have_the_form_that_other_versions_read()
    {
        Assert.Equal("FB747EC5060B68FD", Convert.ToHexString(Crc64.CalculateByte("abc"u8)));
        Assert.Equal(0ul, Crc64.Calculate([]));

        Save("LastLogin", "a"u8.ToArray(), 1_700_000_000_000);
        var content = ByteProtect.DecryptBytes(File.ReadAllBytes(Path.Combine(folder, "LastLogin.dat")));
        // 8 bytes of checksum, 8 for the reference as a little-endian double and 1 of payload. The
        // checksum covers everything behind itself, so a change to this layout makes existing
        // files unreadable.
        Assert.Equal(17, content.Length);
        Assert.Equal(Crc64.CalculateByte(content.AsSpan(8)), content[..8]);
        Assert.Equal(1_700_000_000_000, BinaryPrimitives.ReadDoubleLittleEndian(content.AsSpan(8)));
        Assert.Equal((byte)'a', content[16]);
    }

    [Fact]
    public void Missing_and_damaged_files_read_as_the_default()
    {
        Save("good", [], 5);
        Save("damaged", [1, 2, 3], 6);
        var path = Path.Combine(folder, "damaged.dat");
        var bytes = File.ReadAllBytes(path);
        // The content is 16 bytes of header and 3 of payload. A single flipped bit must be enough
        // for the checksum to reject it.
        bytes[18] ^= 1;
        File.WriteAllBytes(path, bytes);
        File.WriteAllBytes(Path.Combine(folder, "empty.dat"), []);

        var loaded = Load("good", "missing", "damaged", "empty");
        Assert.Equal([5, 0, 0, 0], loaded.Select(data => data!.Reference));
        // The good file was saved with an empty payload and reads as empty, not as the default: a
        // stored nothing differs from a missing file.
        Assert.Equal(["", "09", "09", "09"], loaded.Select(data => Convert.ToHexString(data!.ByteData!)));
        ExpectError("Verify local data fail");
        ExpectError("Verify local data fail");
    }

    [Fact]
    public void Everything_can_be_deleted_and_written_again()
    {
        Save("a", [1], 1);
        database.Flush();
        Assert.False(Directory.Exists(folder));
        // The folder is gone at this point, so saving has to create it again.
        Save("a", [2], 2);
        Assert.Equal(2, Load("a")[0]!.Reference);
        var deleted = new AsyncAction();
        // A name without a file doesn't make the deletion fail.
        Run(database.Delete(["a", "never written"], deleted));
        Assert.True(deleted.IsSuccess);
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void A_name_can_not_lead_out_of_the_folder()
    {
        var saving = new AsyncAction<Data?[]>();
        Run(database.Save([new Data { Id = "../x", ByteData = [1] }, new Data { Id = "y", ByteData = [1] }], saving));
        // Results keep the order of the request: the refused name leaves null in its place, and
        // the entry after it is still saved.
        Assert.Equal([null, "y"], saving.Result!.Select(data => data?.Id));
        ExpectError("The local store can't save");
        Assert.Null(Load("../x")[0]);
    }

    void Save(string id, byte[] value, double reference) =>
        Run(database.Save([new Data { Id = id, ByteData = value, Reference = reference }], null));

    Data?[] Load(params string[] ids)
    {
        var loading = new AsyncAction<Data?[]>();
        Run(database.Load([.. ids.Select(id => new Data { Id = id, ByteData = [9] })], 0, loading));
        return loading.Result!;
    }

    /// <summary>The files take real time, so the test's clock hardly moves.</summary>
    void Run(IEnumerator routine)
    {
        for (var running = World.StartRoutine(routine); running.IsRunning; World.Step(1e-6)) Thread.Yield();
    }
}
