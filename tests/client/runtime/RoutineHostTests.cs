/*
 * Checks the delays, countdowns and joint waits that run as routines on GlobalCoroutine.I or on a
 * component of a scene, and the conversions between tasks and AsyncAction. Callbacks write into
 * the calls list, so one comparison covers both what ran and in which order. Time moves only when
 * a test steps or plays the world, which lets it tell work done inside a call from work done in a
 * later frame.
 */
using System.Collections;

namespace Tolvix.Tests;

public sealed class RoutineHostTests : ClientTest
{
    readonly List<string> calls = [];

    /// <summary>
    /// Yields once for each count and then ends, so Frames(0) would end without waiting at all.
    /// </summary>
    static IEnumerator Frames(int count)
    {
        while (count-- > 0) yield return null;
    }

    [Fact]
    public void Delays_run_in_the_promised_frame()
    {
        var host = GlobalCoroutine.I;
        host.WaitForFrames(0, () => calls.Add("frame 0"));
        host.WaitFor(-1, () => calls.Add("no time"));
        // No step has been played yet: zero frames and a negative time both run their callback
        // inside the call.
        Assert.Equal(["frame 0", "no time"], calls);
        host.WaitForFrames(3, () => calls.Add("frame 3"));
        World.Step();
        World.Step();
        Assert.Equal(2, calls.Count);
        World.Step();
        Assert.Equal("frame 3", calls[^1]);
    }

    [Fact]
    public void A_countdown_tells_seconds_and_closes_with_the_exact_total()
    {
        void Second(float total, float passed, float remain) => calls.Add($"{total} {passed:0.#} {remain:0.#}");
        GlobalCoroutine.I.CountdownSeconds(3, Second, null, () => calls.Add("done"));
        Assert.Equal(["3 0 3"], calls);
        // Seven steps of 0.5 make 3.5 seconds, enough to pass the total of 3. The whole seconds
        // are told from 0 to 3, and the exact total once more at the close, hence the line "3 3 0"
        // twice.
        for (var i = 0; i < 7; i++) World.Step(0.5);
        Assert.Equal(["3 0 3", "3 1 2", "3 2 1", "3 3 0", "3 3 0", "done"], calls);

        calls.Clear();
        GlobalCoroutine.I.CountdownSeconds(0, Second, null, () => calls.Add("done"));
        Assert.Equal(["0 0 0", "0 0 0", "done"], calls);

        calls.Clear();
        // A negative total starts no routine and returns null. Although Second is passed twice,
        // one line is told before the end.
        Assert.Null(GlobalCoroutine.I.CountdownSeconds(-2, Second, Second, () => calls.Add("done")));
        Assert.Equal(["1 0 1", "done"], calls);
    }

    [Fact]
    public void The_host_outlives_scenes_and_their_own_delays_do_not()
    {
        World.Scenes.Builder = name => new SceneObject(name);
        World.Scenes.Load("first");
        World.Step();
        // Made after the first scene was loaded, the object goes away with that scene, and so does
        // its delay. The equally long delay on the global host still runs.
        var ofScene = new SceneObject("old").Add<ServiceContainer>();
        ofScene.WaitFor(1, () => calls.Add("scene"));
        GlobalCoroutine.I.WaitFor(1, () => calls.Add("global"));
        World.Scenes.Load("next");
        Play(1.1);
        Assert.Equal(["global"], calls);
    }

    [Fact]
    public void Joint_waits_count_the_routines_that_came_to_their_end()
    {
        var host = GlobalCoroutine.I;
        var all = host.StartCoroutine(host.WhenAll(() => Frames(1), () => Frames(3)));
        var any = host.StartCoroutine(host.WhenAny(() => Frames(1), () => Frames(3)));
        World.Step();
        World.Step();
        // After two steps the routine of one frame has ended, which is enough for WhenAny, while
        // WhenAll still waits for the one of three.
        Assert.False(any.IsRunning);
        Assert.True(all.IsRunning);
        World.Step();
        World.Step();
        Assert.False(all.IsRunning);
    }

    [Fact]
    public void A_list_of_results_is_done_when_all_are_whatever_their_outcome()
    {
        var late = new AsyncAction();
        var onDone = new AsyncAction();
        // The first action has already failed, yet it counts as done. The joint result tells that
        // all have ended, not that all succeeded.
        GlobalCoroutine.I.StartCoroutine(new[] { AsyncAction.FromResult(false), late }.WhenAll(2, onDone));
        World.Step();
        late.Invoke(true);
        World.Step();
        Assert.Equal((true, "OK"), (onDone.IsSuccess, onDone.Message));

        var tooLate = new AsyncAction();
        // Nobody completes this action, so the limit of 2 seconds decides and the result carries
        // the timeout code.
        GlobalCoroutine.I.StartCoroutine(new[] { new AsyncAction() }.WhenAny(2, tooLate));
        Play(2.1);
        Assert.Equal((false, "code_network_timeout"), (tooLate.IsSuccess, tooLate.CodeStr));
    }

    [Fact]
    public void Tasks_and_results_turn_into_each_other()
    {
        var seven = new AsyncAction<int>();
        GlobalCoroutine.I.StartCoroutine(Task.FromResult(7).ToCoroutine(-1, seven));
        // The task was already complete, so its value arrives within StartCoroutine, before any
        // step.
        Assert.Equal((true, "OK", 7), (seven.IsSuccess, seven.Message, seven.Result));

        var failed = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Task.FromException(new InvalidOperationException("broken")).ToCoroutine(-1, failed));
        ExpectError("broken");
        Assert.Equal((false, "broken", "broken"), (failed.IsSuccess, failed.Message, failed.CodeStr));

        // A failed result does not make the task fail. Running past the 3 seconds given below
        // does, with an exception inside the task.
        Assert.True(AsyncAction.FromResult(false).ToTask().IsCompletedSuccessfully);
        var late = new AsyncAction<int>().ToTask(3);
        Play(3.1);
        Assert.Equal("Your internet connection is unstable, please try again later.", late.Exception!.InnerException!.Message);
        void ConvertNothing() => ((AsyncAction?)null).ToTask();
        // Assert.Throws accepts only this exact type, so a NullReferenceException would not pass.
        Assert.Throws<InvalidOperationException>(ConvertNothing);
    }
}
