/*
 * Checks how a store's properties are loaded and saved: in batches, in order with reloads, again
 * after a failure, at the end of the program and after emptying. Each test sets properties on a
 * TestStore, lets time pass and then reads the log or the files of its TestDatabase. Nothing is
 * saved before the first reload, so tests about saving call Start, which loads once and clears the
 * log. A second TestStore on the same database plays the next start of the program.
 */
namespace Tolvix.Tests;

public sealed class StoreTests : ClientTest
{
    readonly TestDatabase database = new();
    readonly TestStore store;

    public StoreTests() => store = new TestStore(database);

    [Fact]
    public void Changes_are_written_in_batches_and_never_overtaken_by_a_reload()
    {
        store.MusicOn.Value = true;
        store.LastLogin.Value = "early";
        Play(1);
        // A whole second has passed, yet without a reload the changes are only held in memory.
        Assert.Empty(database.Log);

        store.ReloadAll();
        store.CurrentLanguage.Value = 1;
        store.CurrentLanguage.Value = 2;
        store.VolumeDecibel.Value = -3.5;
        Play(0.5);
        // The reload first writes what was waiting, then loads. Changes made while it runs follow
        // in one batch, with CurrentLanguage there once although it was set twice.
        Assert.Equal(["save LastLogin", "load", "save CurrentLanguage,Setting_Volume"], database.Log);
        Assert.Equal(("early", 2), (store.LastLogin.Value, store.CurrentLanguage.Value));

        var next = new TestStore(database);
        Assert.Equal((-1, 0), (next.CurrentLanguage.Value, next.VolumeDecibel.Value));
        var reload = next.ReloadAll();
        // A reload asked for while another is running joins it and gets the same action.
        Assert.Same(reload, next.Reload());
        PlayUntil(() => reload.IsDone);
        Assert.True(reload.IsSuccess);
        Assert.Equal(("early", 2, -3.5), (next.LastLogin.Value, next.CurrentLanguage.Value, next.VolumeDecibel.Value));
    }

    [Fact]
    public void A_value_set_during_a_reload_wins_over_the_stored_one()
    {
        Start();
        store.LastLogin.Value = "old";
        Play(0.2);
        // TestDatabase picks its answer when Load begins and hands it over 0.5 seconds later. The
        // value set after 0.3 seconds is therefore newer than the "old" on its way, and must
        // survive it.
        database.Delay = 0.5;
        var reload = store.Reload();
        Play(0.3);
        store.LastLogin.Value = "new";
        PlayUntil(() => reload.IsDone);
        Assert.Equal("new", store.LastLogin.Value);
        Play(1);
        Assert.Equal("new", database.TextOf("LastLogin"));
    }

    [Fact]
    public void What_could_not_be_written_is_tried_again()
    {
        Start();
        // A full database answers the save with success but null data, and the store has to take
        // that as not written. The bounds below show that it tries repeatedly, but with pauses
        // rather than in each frame.
        database.IsFull = true;
        store.LastLogin.Value = "me";
        store.Mute.Value = true;
        Play(5);
        Assert.InRange(database.Log.Count, 3, 10);
        database.IsFull = false;
        Play(10);
        Assert.Equal("me", database.TextOf("LastLogin"));

        // Here the save throws and never calls back, so the retry can't depend on an answer.
        database.Raises = true;
        store.LastLogin.Value = "you";
        Play(0.2);
        ExpectError("disk");
        database.Raises = false;
        Play(1);
        Assert.Equal("you", database.TextOf("LastLogin"));
    }

    [Fact]
    public void A_failed_reload_is_reported_and_hurts_nothing()
    {
        Start();
        // The answer claims success but holds no properties. Their count differs from what was
        // asked for, which makes the reload fail.
        database.LosesAnswers = true;
        var reload = store.Reload();
        PlayUntil(() => reload.IsDone);
        Assert.Equal((false, "Invalid loaded data, the properties count is not math"), (reload.IsSuccess, reload.Message));
        database.Raises = true;
        reload = store.Reload();
        PlayUntil(() => reload.IsDone);
        ExpectError("disk");
        Assert.False(reload.IsSuccess);
    }

    [Fact]
    public void The_servers_clock_does_not_hold_up_the_saving()
    {
        Start();
        // The clock set by the server jumps far away, while the pause before a save must still
        // pass in its usual time.
        GlobalApp.Resolve<ITime>().Synchonize(1_000_000_000);
        store.LastLogin.Value = "me";
        Play(0.3);
        Assert.Equal("me", database.TextOf("LastLogin"));
    }

    [Fact]
    public void The_end_of_the_program_writes_the_last_changes()
    {
        Start();
        store.LastLogin.Value = "";
        store.LastLogin.Value = "last word";
        // No frame is played after the last change, so the write has to happen within Quit itself,
        // without waiting for a coroutine.
        World.Quit();
        Assert.Equal("last word", database.TextOf("LastLogin"));
    }

    [Fact]
    public void Emptying_the_store_keeps_what_asks_for_it()
    {
        Start();
        store.CurrentLanguage.Value = 3;
        store.CurrentLanguage.IsDontNeedFlush = true;
        store.LastLogin.Value = "me";
        Play(0.5);
        var reload = store.Reload();
        // Flush ends the running reload as failed at once, so that its answer can't bring back
        // what is being emptied.
        store.Flush();
        Assert.True(reload is { IsDone: true, IsSuccess: false });
        Assert.Equal((3, ""), (store.CurrentLanguage.Value, store.LastLogin.Value));
        Start();
        Assert.Equal((3, ""), (store.CurrentLanguage.Value, store.LastLogin.Value));
        // Only the property marked with IsDontNeedFlush is left in the database; the emptied
        // LastLogin is not written back.
        Assert.Equal(["CurrentLanguage"], database.Files.Keys);
    }

    [Fact]
    public void Setting_the_same_value_tells_nobody_and_nothing_is_null()
    {
        var changes = 0;
        store.AppleAuth.OnChange += _ => changes++;
        store.AppleAuth.Value = "";
        store.AppleAuth.Value = null;
        // Null is turned into the empty text, which is the value already there, so neither
        // assignment counts as a change. Later "x" and Logout make one change each.
        Assert.Equal(("", 0), (store.AppleAuth.Value, changes));
        store.AppleAuth.Value = "x";
        store.Logout();
        Assert.Equal(("", 2), (store.AppleAuth.Value, changes));
        Assert.Equal(0, new ReadOnlyLongProperty("fixed", 0) { Value = 5 }.Value);
        Assert.Throws<InvalidOperationException>(() => store.SetProperty(new BoolProperty("AppleAuth", false)));
    }

    [Fact]
    public void Configuration_copies_are_known_at_the_next_start()
    {
        // Preferences outlive a store, so the names kept there are cleared before and after the
        // test.
        Preferences.DeleteAll();
        var first = new TestStore(database);
        Assert.Same(first.GetConfig("a"), first.GetConfig("a"));
        first.GetConfig("b")!.Content.Value = "table";
        Assert.Null(first.GetConfig(""));
        // The known names are kept as one text joined by commas, so a comma within a name would
        // split it in two at the next start.
        foreach (var name in new[] { "../a", "a,b", "a\nb" })
        {
            Assert.Null(first.GetConfig(name));
            ExpectError("No configuration can be named");
        }
        var next = new TestStore(database);
        // The remembered name is enough for the property to exist in the new store; its content
        // stays empty, as nothing was loaded yet.
        Assert.Equal("", next.GetProperty<StringProperty>("CF_b_CT")!.Value);
        Assert.Equal("a,b", Preferences.GetString("KEY_GAME_CONFIG_NAMES"));
        Preferences.DeleteAll();
    }

    void Start()
    {
        var reload = store.ReloadAll();
        PlayUntil(() => reload.IsDone);
        database.Log.Clear();
    }
}
