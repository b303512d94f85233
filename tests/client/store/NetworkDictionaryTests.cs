/*
 * Drives a NetworkDictionary over a TestStore and the in-memory TestDatabase, and checks how
 * DataConverter turns objects into maps and back. Open builds a new dictionary on the shared
 * database and reloads its store, so a second Open knows only what was written there. A commit
 * completes in later frames, so Finish plays time until it is done and then compares the outcome.
 * Note is the stored item and brings its own serialization, JSON in UTF-8.
 */
using System.Text;

namespace Tolvix.Tests;

public sealed class NetworkDictionaryTests : ClientTest
{
    readonly TestDatabase database = new();

    [Fact]
    public void Records_are_written_changed_and_deleted_in_batches()
    {
        var notes = Open();
        Assert.True(notes.TryStartWrite(out var write));
        // The write batch is still open, so a delete batch is refused until that one is committed
        // and done.
        Assert.False(notes.TryStartDelete(out _));
        ExpectError("Current busy");
        var commit = write.Add(new Note { Key = 1, Text = "một" }).Add(new Note { Key = 2, Text = "hai" }).Commit();
        Assert.Same(commit, write.Commit());
        PlayUntil(() => commit.IsDone);
        Assert.True(write.IsSuccessed);
        // The record named after the dictionary lists one id for each item: the prefix given in
        // Open and a number from 0, not the keys, which are 1 and 2.
        Assert.Equal("p_0,p_1", database.TextOf("notes"));

        notes.TryStartModify(out var modify);
        Finish(modify!.Modify(new Note { Key = 2, Text = "ba" }).Commit());
        notes.TryStartDelete(out var delete);
        Finish(delete!.Delete(1).Commit());
        Assert.Equal(["ba"], notes.Values.Select(note => note.Text));
        Assert.Equal(2, notes.Secondary[2]);
        Assert.Equal(["ba"], Open().Values.Select(note => note.Text));

        notes.TryStartWrite(out write);
        Finish(write!.Add(new Note { Key = 2 }).Commit(), false);
        ExpectError("Can not add an existed item");
        notes.TryStartDelete(out delete);
        // The first Delete takes key 2, so the second finds nothing and the whole commit fails.
        Finish(delete!.Delete(2).Delete(2).Commit(), false);
        ExpectError("Can not find property id to delete item with id: 2");
    }

    [Fact]
    public void A_map_holds_plain_values()
    {
        var map = DataConverter.ToDictionary(new Note { Key = 3, Text = "x", Days = [DayOfWeek.Monday], Parts = { ["a"] = new Note { Key = 4 } } });
        Assert.Equal((3L, "x"), (map["Key"], map["Text"]));
        // Numbers and enum values come out as long, hence 1 for Monday, and nested objects become
        // maps of their own.
        Assert.Equal(new[] { 1L }, map["Days"]);
        Assert.Equal(4L, ((Dictionary<string, object?>)((Dictionary<string, object?>)map["Parts"]!)["a"]!)["Key"]);
        Assert.Equal(4, DataConverter.FromDictionary<Note>(map)!.Parts["a"].Key);
        Assert.Throws<NotSupportedException>(() => DataConverter.ToBinary("no methods"));
    }

    NetworkDictionary<int, Note, int> Open()
    {
        var store = new TestStore(database);
        var notes = new NetworkDictionary<int, Note, int>(store, database, "notes", "p", null, note => note.Text!.Length);
        Finish(store.ReloadAll());
        return notes;
    }

    void Finish(AsyncAction action, bool isSuccess = true)
    {
        PlayUntil(() => action.IsDone);
        Assert.Equal(isSuccess, action.IsSuccess);
    }

    public sealed class Note : IUniqueNetworkData<int>
    {
        public int Key;
        public string? Text;
        public DayOfWeek[] Days = [];
        public Dictionary<string, Note> Parts = [];

        public static Note DeserializeFromBinary(byte[] fbBuffer) => DataConverter.FromJson<Note>(Encoding.UTF8.GetString(fbBuffer))!;

        public byte[] SerializeToBinary() => Encoding.UTF8.GetBytes(DataConverter.ToJson(this));

        public int GetKey() => Key;
    }
}
