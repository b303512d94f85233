/*
 * Drives a LoadingManager through whole loads built from small fake steps, and checks the events,
 * the progress values and the result of each. The constructor hangs recording listeners on a
 * shared manager, so the tests read the events and progress lists for what was told and in which
 * order. Steps turns an array of steps into a loader, Step wraps an AsyncAction that the test
 * completes when it likes, and View stands for a component that loads over some frames. Run only
 * starts a load in most tests, and the frames that finish it are then played by hand.
 */
using System.Collections;

namespace Tolvix.Tests;

public sealed class LoadingTests : ClientTest
{
    readonly LoadingManager manager;
    readonly List<string> events = [];
    readonly List<float> progress = [];

    public LoadingTests()
    {
        manager = new SceneObject("loading").Add<LoadingManager>();
        manager.OnBeginLoad += loader => events.Add($"begin {loader.LName}");
        manager.OnStepChanged += step => events.Add(step.Name);
        manager.OnProgress += progress.Add;
        // The manager holds back the result until a listener calls onDone or a time limit passes,
        // so this listener calls it at once to keep the other tests from waiting.
        manager.OnEndLoad += (_, isSuccess, error, onDone) =>
        {
            events.Add($"end {isSuccess} {error}");
            onDone?.Invoke();
        };
    }

    sealed class Steps(params ILoadingStep[] steps) : ILoader
    {
        public bool SaveLoadingTime => false;
        public string LName => "test";
        public float PrevLoadingTime => 0;
        public ILoadingStep[] GetSteps() => steps;
    }

    /// <summary>
    /// Both functions of the view run the same Work, with weights 1 and 3. A load that succeeds
    /// therefore adds two to Runs, and one that fails in the first function adds one.
    /// </summary>
    sealed class View : LoadingStepComponent
    {
        public string Error = "";
        public int Frames;
        public int Runs;

        protected override List<LoadingComponentInfo> GetInitFuncs() => [new(1, Work), new(3, Work)];

        IEnumerator Work(Action<float> report, Action<string> fail)
        {
            Runs++;
            // The values stay below 1: five frames report 0, 0.2, 0.4, 0.6 and 0.8. With Frames at
            // 0 the loop is skipped, so nothing is divided by zero.
            for (var i = 0; i < Frames; i++)
            {
                report(i / (float)Frames);
                yield return null;
            }
            if (Error == "") yield break;
            fail(Error);
            // A second failure must not replace the first, as the tests expect the text of Error
            // in the result.
            fail("another");
        }
    }

    /// <summary>
    /// The factory hands back the same action the test holds, so the test decides when the step
    /// ends and how.
    /// </summary>
    static ILoadingStep Step(string name, int weight, AsyncAction action) => new SimpleLoadingStep(name, null, weight, () => action);

    [Fact]
    public void Progress_follows_the_weights()
    {
        var first = new AsyncAction();
        var second = new AsyncAction();
        IProgressReporter? reporter = null;
        var result = manager.Run(new Steps(
            Step("one", 1, first),
            new ReporterLoadingStep("three", 3, given => { reporter = given; return second; })));
        first.Invoke(true);
        // The reporter is handed out only when the second step begins, so this also waits for the
        // end of the first.
        PlayUntil(() => reporter != null);
        // The weights 1 and 3 make the first step worth 0.25. Half of the second adds 0.5 * 0.75,
        // which gives 0.625.
        reporter!.Progress = 0.5f;
        PlayUntil(() => manager.Progress == 0.625f, 1);
        // A load asked for during another is refused at once with a failed result. It must leave
        // no trace in the events compared below.
        Assert.False(manager.Run(new Steps(Step("other", 1, first))).IsSuccess);
        ExpectError("There is another loading progress is running.");
        second.Invoke(true);
        PlayUntil(() => result.IsDone);
        Assert.Equal([0.25f, 0.625f, 1], progress);
        Assert.Equal(["begin test", "one", "three", "end True OK"], events);
        Assert.Equal((true, "OK", 2), (result.IsSuccess, result.Message, manager.Completed));
    }

    [Fact]
    public void A_failing_throwing_or_forgetful_step_ends_the_load_and_the_next_load_runs()
    {
        // Without a yield this is a plain method, so it throws when the step asks for its routine
        // and not when the routine is first advanced.
        static IEnumerator Throw() => throw new InvalidOperationException("broken");
        // The yield makes this a real routine, which ends without ever completing the action it
        // was given.
        static IEnumerator Forget(AsyncAction _) { yield break; }
        var steps = new (ILoadingStep Step, string Error)[]
        {
            (Step("failing", 1, AsyncAction.FromResult(false, message: "no network")), "no network"),
            (new SimpleLoadingStep("throwing", null, 1, _ => Throw()), "broken"),
            (new SimpleLoadingStep("forgetful", null, 1, Forget), "forgetful ended without a result"),
        };
        foreach (var (step, error) in steps)
        {
            // The second step would succeed, so its name among the events would show that the load
            // went on after the failure.
            var result = manager.Run(new Steps(step, Step("never", 1, AsyncAction.FromResult(true))));
            PlayUntil(() => result.IsDone);
            Assert.Equal((false, error), (result.IsSuccess, result.Message));
            ExpectError($"[LoadingManager] error: {error}");
        }
        // The thrown exception is expected in an error of its own, besides the manager's line
        // already checked in the loop.
        ExpectError("broken");
        Assert.DoesNotContain("never", events);
        // No frame is played between Run and the check, so with true as second argument this load
        // has to finish inside the call.
        Assert.True(manager.Run(new Steps(Step("fine", 1, AsyncAction.FromResult(true))), true).IsSuccess);
    }

    [Fact]
    public void A_listener_that_throws_disturbs_neither_the_load_nor_the_other_listeners()
    {
        // The shared manager has a listener that calls onDone itself. A manager without it shows
        // that the listener added after the throwing one is still reached.
        var worried = new SceneObject("loading").Add<LoadingManager>();
        var isTold = false;
        worried.OnBeginLoad += _ => throw new InvalidOperationException("bad listener");
        worried.OnProgress += _ => throw new InvalidOperationException("bad listener");
        worried.OnEndLoad += (_, _, _, _) => throw new InvalidOperationException("bad listener");
        worried.OnEndLoad += (_, isSuccess, _, done) =>
        {
            isTold = isSuccess;
            done!();
        };
        var result = worried.Run(new Steps(Step("one", 1, AsyncAction.FromResult(true))));
        PlayUntil(() => result.IsDone);
        Assert.True(result.IsSuccess && isTold);
        // One error each for the begin, the single progress value of the only step, and the end.
        for (var i = 0; i < 3; i++) ExpectError("bad listener");
    }

    [Fact]
    public void The_result_waits_two_seconds_at_most_for_a_view()
    {
        var silentView = new SceneObject("loading").Add<LoadingManager>();
        // A listener is there but never calls onDone, so only the time limit can release the
        // result: still open after 1.9 seconds, done by 2.1.
        silentView.OnEndLoad += (_, _, _, _) => { };
        var result = silentView.Run(new Steps(Step("one", 1, AsyncAction.FromResult(true))));
        Play(1.9);
        Assert.False(result.IsDone);
        Play(0.2);
        Assert.True(result.IsSuccess);
    }

    [Fact]
    public void The_next_load_may_begin_when_the_one_before_tells_its_end()
    {
        foreach (var isSuccess in new[] { true, false })
        {
            var work = new AsyncAction();
            AsyncAction? next = null;
            // The end of the second load calls this listener too. Without ??= that would start
            // another load each time one ends.
            void LoadMore(ILoader _, bool __, string? ___, Action? ____) => next ??= manager.Run(new Steps(Step("next", 1, work)));
            manager.OnEndLoad += LoadMore;
            var first = manager.Run(new Steps(Step("first", 1, AsyncAction.FromResult(isSuccess, message: "broken"))));
            PlayUntil(() => first.IsDone);
            // The first result is done while the load begun by its listener still waits for work,
            // so the manager must still count as loading.
            Assert.True(manager.IsLoading);
            work.Invoke(true);
            PlayUntil(() => next!.IsDone);
            Assert.True(next!.IsSuccess);
            manager.OnEndLoad -= LoadMore;
        }
        ExpectError("broken");
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("no cards", false)]
    public void A_scene_is_loaded_when_its_components_are(string error, bool isSuccess)
    {
        World.Scenes.Register("GameScene", () =>
        {
            // The root begins inactive so that the broadcaster has its mode and its components
            // before SetActive(true) sets it going.
            var root = new SceneObject("table", null, false);
            var view = root.Add<View>();
            (view.Error, view.Frames) = (error, 5);
            var broadcaster = root.Add<SceneInitBroadcaster>();
            broadcaster.Mode = ComponentInitializer.EventMode.OnFinishedLoadingComponents;
            broadcaster.LoadingComponents = [view];
            root.SetActive(true);
            return root;
        });
        var result = manager.Run(new Steps(new SceneLoadingStep("GameScene", 1, 0.5f)));
        PlayUntil(() => result.IsDone);
        Assert.Equal((isSuccess, isSuccess ? "OK" : "no cards"), (result.IsSuccess, result.Message));
        // Equality with the sorted copy means that progress never steps back.
        Assert.Equal(progress.Order(), progress);
        // This is the moment when the first of the view's functions is done: half for the scene,
        // plus 0.5 * 1/4 for weight 1 out of 1 + 3.
        if (isSuccess) Assert.Contains(0.625f, progress);
        else ExpectError("no cards");
    }

    [Fact]
    public void An_initializer_step_can_be_tried_again()
    {
        var root = new SceneObject("effects");
        var view = root.Add<View>();
        (view.Error, view.Frames) = ("no memory", 2);
        var initializer = root.Add<ComponentInitializer>();
        initializer.Mode = ComponentInitializer.EventMode.Manual;
        initializer.LoadingComponents = [view];
        var step = new InitializerComponentLoadingStep("effects", () => initializer, 1);

        var failed = manager.Run(new Steps(step));
        PlayUntil(() => failed.IsDone);
        Assert.Equal("no memory", failed.Message);
        ExpectError("no memory");

        view.Error = "";
        var retried = manager.Run(new Steps(step));
        // The view needs two frames for each function, so a retry that is done after one step
        // would only be repeating an old result.
        World.Step();
        Assert.False(retried.IsDone);
        PlayUntil(() => retried.IsDone);
        Assert.True(retried.IsSuccess);
        // The failed try stopped after the first function, and the retry ran both: 1 + 2.
        Assert.Equal(3, view.Runs);
    }

    [Fact]
    public void The_history_keeps_six_usual_times()
    {
        for (var time = 10; time <= 16; time++) LoadingManager.SaveLoadingTime("home", time);
        // Seven times were saved and the oldest, 10, has dropped out. 25 lies too far from the
        // rest and is not kept.
        LoadingManager.SaveLoadingTime("home", 25);
        Assert.Equal([16, 15, 14, 13, 12, 11], LoadingManager.GetPrevLoadingTimeArr("home"));
        LoadingManager.SaveLoadingTime("home", 20);
        // 20 is accepted and pushes out 11, so the average is (20 + 16 + 15 + 14 + 13 + 12) / 6 =
        // 15.
        Assert.Equal(15, LoadingManager.GetLoadingTimeAvg("home"));
        Assert.Equal(0, LoadingManager.GetLoadingTimeAvg("never"));
    }
}
