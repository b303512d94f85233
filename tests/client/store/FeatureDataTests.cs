/*
 * Tests the loading rules of FeatureData and of the manager that reloads, resets or marks features
 * when events arrive. The fake features answer after a set delay and count the fetches that began
 * and those that ended, so a fetch that was shared, skipped or cut off shows in the numbers. The
 * test class serves as the failure notice and collects what the player would be told. Loads
 * advance only while the test plays time.
 */
using System.Collections;

namespace Tolvix.Tests;

public sealed class FeatureDataTests : ClientTest, IFailureNotice
{
    readonly List<string> notices = [];
    readonly TestManager manager;
    readonly First first;
    readonly Second second;

    public FeatureDataTests()
    {
        App.Serve<IFailureNotice>(this);
        App.Serve<IFeatureDataManager>(manager = new SceneObject("features").Add<TestManager>());
        first = manager.GetFeatureData<First>();
        second = manager.GetFeatureData<Second>();
    }

    public IWaitable Show(string title, string message)
    {
        notices.Add($"{title}: {message}");
        // Is over at once, so a routine that waits for the notice to close isn't held up.
        return Wait.Until(() => true);
    }

    [Fact]
    public void Data_are_fetched_once_until_they_are_dirty_or_old()
    {
        // No time passes between these calls, so all three share one fetch, even the forced one.
        var loads = new[] { first.Load(), first.Load(), first.Load(true) };
        Play(0.5);
        Assert.All(loads, load => Assert.True(load.IsSuccess));
        Assert.True(first.Load().IsSuccess);
        Assert.Equal(1, first.Fetches);

        first.MarkDirty();
        Load(first);
        ((ManualTimeSource)World.Time.Source).UtcNow += TimeSpan.FromDays(2);
        // Two days make the data old, so this call starts the third fetch. The next load joins it,
        // and the one after finds fresh data.
        first.Load();
        Load(first);
        Load(first);
        Assert.Equal(3, first.Fetches);
    }

    [Fact]
    public void A_mark_set_during_a_fetch_stays()
    {
        first.Load();
        // The running fetch may have been answered before the change that set this mark. Clearing
        // the mark when the fetch ends would hide that change, so the data are loaded and still
        // dirty.
        first.MarkDirty();
        Play(0.5);
        Assert.Equal((DataState.Loaded, true), (first.State, first.IsDirty));
    }

    [Fact]
    public void A_failure_is_told_and_the_next_load_tries_again()
    {
        second.Answer = "no";
        var load = Load(second);
        Assert.Equal((false, "no", DataState.Failed), (load.IsSuccess, second.LastMessage, second.State));
        second.Answer = null;
        Assert.True(Load(second).IsSuccess);

        second.Delay = 60;
        load = second.Load(true);
        // The fetch would need 60 seconds, but the load gives up before 10.1 have passed.
        Play(10.1);
        Assert.Equal((false, CoroutineExtension.TimeoutMessage), (load.IsSuccess, load.Message));
        Play(60);
        // The two fetches that ended are the refused one and the good one. The third was stopped
        // at the timeout, or it would have made this 3 by now.
        Assert.Equal(2, second.Kept);
        Assert.Equal(DataState.Failed, second.State);
    }

    [Fact]
    public void After_a_sign_out_nothing_of_the_old_player_arrives()
    {
        var old = first.Load();
        // Half of the fetch's 0.1 seconds, so the reset meets it midway.
        Play(0.05);
        first.ResetData();
        Assert.Equal((true, false, "Reset"), (old.IsDone, old.IsSuccess, old.Message));
        var next = first.Load();
        Play(0.5);
        Assert.True(next.IsSuccess);
        // Only the new fetch ran to its end; the old one was stopped, so it can't write into the
        // next player's data.
        Assert.Equal(1, first.Kept);
    }

    [Fact]
    public void A_reload_goes_through_all_features_and_counts_failures()
    {
        second.Answer = "no";
        var reload = manager.Reload();
        var joined = manager.Reload();
        PlayUntil(() => joined.IsDone);
        // A failed feature counts as completed too, so the progress reaches 1 even with errors.
        Assert.Equal((3, 1f), (manager.CompletedCount, manager.Progress));
        Assert.Equal((false, "1 errors when reload the data manager."), (reload.IsSuccess, reload.Message));
        ExpectError("Failed to load Second, error: no");

        reload = manager.Reload(true);
        joined = manager.Reload();
        manager.ResetAll();
        World.Step();
        Assert.Equal("Reset", joined.Message);
        PlayUntil(() => reload.IsDone);
        Assert.Equal("Reset", reload.Message);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sign_out_during_the_loads_alarms_nobody_and_ends_them(bool isEvent)
    {
        second.Delay = 1;
        var running = World.StartRoutine(manager.RaiseEvent(DataEvent.PostLogin));
        // With a delay of 1 second, a fetch of Second can't have ended yet when the sign-out
        // comes.
        Play(0.5);
        if (isEvent) World.StartRoutine(manager.RaiseEvent(DataEvent.PreLogout));
        else manager.ResetAll();
        PlayUntil(() => !running.IsRunning);
        Assert.Empty(notices);
        Assert.Equal(0, manager.GetFeatureData<Third>().Fetches);
    }

    [Fact]
    public void Events_reset_reload_or_mark_what_they_concern()
    {
        Load(first);
        Load(second);
        second.Answer = "no";
        // PlayedGame is given twice, yet Second is fetched only once more, from 1 to 2. First is
        // reset and not fetched again, and Third is only marked.
        var running = World.StartRoutine(manager.RaiseEvents(DataEvent.PlayedGame, DataEvent.PlayedGame, DataEvent.PostLogin));
        PlayUntil(() => !running.IsRunning);
        Assert.Equal((1, DataState.Init), (first.Fetches, first.State));
        Assert.Equal((2, DataState.Failed), (second.Fetches, second.State));
        Assert.True(manager.GetFeatureData<Third>().IsDirty);
        Assert.Equal(["Error: Failed to load Second"], notices);
        ExpectError("Failed to load Second, error: no");
    }

    AsyncAction Load(FeatureData feature)
    {
        // Load only starts the work, so time has to be played until the action is done.
        var load = feature.Load();
        PlayUntil(() => load.IsDone);
        return load;
    }

    abstract class TestFeature : FeatureData
    {
        public string? Answer;
        public double Delay = 0.1;

        public int Fetches { get; private set; }

        /// <summary>How many fetches came to their end.</summary>
        public int Kept { get; private set; }

        protected override IEnumerator DoFetch(AsyncAction callback)
        {
            // Counted before the wait, while Kept is counted after it: the difference is the
            // fetches that were cut off.
            Fetches++;
            yield return Wait.RealSeconds(Delay);
            Kept++;
            // No answer text means success; a text is the message of the failure.
            callback.Invoke(Answer == null, Answer);
        }

        protected override void DoReset() { }
    }

    // First is in both lists: a reset comes before a reload.
    sealed class First : TestFeature
    {
        public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

        public override DataEvent[] GetResetEvents() => [DataEvent.PostLogin];
    }

    sealed class Second : TestFeature
    {
        public override DataEvent[] GetReloadEvents() => [DataEvent.PlayedGame];
    }

    sealed class Third : TestFeature
    {
        public override DataEvent[] GetReloadEvents() => DataEventEmpty;

        public override DataEvent[] GetDirtyEvents() => [DataEvent.PostLogin];
    }

    sealed class TestManager : FeatureDataManagerBase
    {
        protected override void RegisterFeatureData()
        {
            Register(new First());
            Register(new Second());
            Register(new Third());
        }
    }
}
