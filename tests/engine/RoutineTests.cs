/*
 * Drives coroutines and awaited tasks by stepping a world by hand and compares the order in which
 * they leave texts in a shared list. The routines run on a bare component of one host object. Code
 * up to the first real wait runs inside StartRoutine, and later parts run in world steps, so each
 * test counts its steps with care.
 */
using System.Collections;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class RoutineTests : IDisposable
{
    readonly World world = World.ForTests();
    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts out empty every time.
    /// </summary>
    readonly List<string> steps = [];
    readonly Probe host;

    /// <summary>
    /// Field initializers run before this body, so the world exists when the object is made.
    /// </summary>
    public RoutineTests() => host = new SceneObject("host").Add<Probe>();

    public void Dispose() => world.Dispose();

    sealed class Probe : Component;

    IEnumerator Say(string text)
    {
        steps.Add(text);
        yield break;
    }

    [Fact]
    public void The_first_step_runs_in_the_start_call_and_finished_waits_cost_no_frame()
    {
        IEnumerator Body()
        {
            steps.Add("first");
            yield return Say("nested");
            yield return Task.CompletedTask;
            yield return Wait.Until(() => true);
            // The inner routine has already ended when StartRoutine returns, so awaiting it costs
            // no frame; the null below is the first wait that does.
            yield return host.StartRoutine(Say("started"));
            steps.Add("same frame");
            yield return null;
            steps.Add("next frame");
        }

        var routine = host.StartRoutine(Body());
        Assert.Equal(["first", "nested", "started", "same frame"], steps);
        Assert.True(routine.IsRunning);
        world.Step();
        Assert.Equal("next frame", steps[^1]);
        Assert.False(routine.IsRunning);
    }

    [Fact]
    public void Waits_follow_their_own_clock()
    {
        IEnumerator Body(object wait, string text)
        {
            yield return wait;
            steps.Add(text);
        }

        // At half speed a step of 0.1 moves game time by 0.05. The real wait of 0.2 ends with the
        // second step, the game wait with the fourth.
        world.Time.Scale = 0.5f;
        host.StartRoutine(Body(Wait.Seconds(0.2), "game"));
        host.StartRoutine(Body(Wait.RealSeconds(0.2), "real"));
        world.Step(0.1);
        Assert.Empty(steps);
        world.Step(0.1);
        Assert.Equal(["real"], steps);
        world.Step(0.1);
        world.Step(0.1);
        Assert.Equal(["real", "game"], steps);
    }

    [Fact]
    public void Stopping_all_from_inside_lets_the_step_end_and_runs_the_clean_up()
    {
        IEnumerator Inner()
        {
            try
            {
                yield return null;
                // The stop takes hold at the next yield, not in the middle of the step. Then the
                // finally blocks run from the inside out, first Inner's and then Outer's.
                host.StopAllRoutines();
                steps.Add("rest of the step");
                yield return null;
                steps.Add("never");
            }
            finally
            {
                steps.Add("inner");
            }
        }

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
                steps.Add("never");
            }
            finally
            {
                steps.Add("outer");
            }
        }

        host.StartRoutine(Outer());
        // More steps than needed, to show that nothing goes on after the stop.
        for (var i = 0; i < 4; i++) world.Step();
        Assert.Equal(["rest of the step", "inner", "outer"], steps);
    }

    [Fact]
    public void A_failure_ends_the_routine_and_those_that_await_it_but_no_other()
    {
        var errors = 0;
        void Count(LogEntry entry) => errors++;
        Log.Written += Count;

        IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }

        IEnumerator Waiting(object inner)
        {
            try
            {
                yield return inner;
                steps.Add("never");
            }
            finally
            {
                steps.Add("told");
            }
        }

        IEnumerator Healthy()
        {
            yield return null;
            yield return null;
            steps.Add("healthy");
        }

        host.StartRoutine(Waiting(Failing()));
        // The inner routine is an argument and so starts first, as a routine of its own; the line
        // before runs the failing body within the waiting routine. Both ways must end the waiting
        // one.
        host.StartRoutine(Waiting(host.StartRoutine(Failing())));
        host.StartRoutine(Healthy());
        for (var i = 0; i < 3; i++) world.Step();
        // Log.Written is static, so the handler goes before the assertions; a failed one would
        // otherwise leave it attached for other tests.
        Log.Written -= Count;
        Assert.Equal(["told", "told", "healthy"], steps);
        // One entry for each failure: the routine that merely awaited a failed one adds none.
        Assert.Equal(2, errors);
    }

    [Fact]
    public void Routines_end_with_their_host()
    {
        IEnumerator Endless()
        {
            while (true) yield return null;
        }

        var stopped = host.StartRoutine(Endless());
        host.Host.SetActive(false);
        Assert.False(stopped.IsRunning);
        host.Host.SetActive(true);
        var destroyed = host.StartRoutine(Endless());
        host.Host.Destroy();
        // Destroy takes effect later, within the step, while SetActive(false) above ended its
        // routine at once.
        Assert.True(destroyed.IsRunning);
        world.Step();
        Assert.False(destroyed.IsRunning);
        Assert.False(host.Exists());
    }

    [Fact]
    public void Awaits_go_on_in_the_frame_loop_in_order()
    {
        async Task Work(string text)
        {
            await Task.Run(() => { });
            steps.Add(text);
            await world.NextFrame();
            steps.Add(text + " later");
        }

        var work = Work("a");
        // Steps the world until both continuations have run. On a timeout the result is ignored,
        // and the comparison of the steps below fails instead.
        SpinWait.SpinUntil(() => { world.Step(); return work.IsCompleted; }, 5000);
        Assert.Equal(["a", "a later"], steps);
    }

    [Fact]
    public void Ten_thousand_frames_take_no_time()
    {
        IEnumerator Endless()
        {
            while (true) yield return null;
        }

        for (var i = 0; i < 20; i++) host.StartRoutine(Endless());
        // One step ahead of the measurement, so that costs of the first frame aren't counted.
        world.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        // The best of some runs, since other programs may want the processor too.
        var shortest = Enumerable.Range(0, 5).Min(_ =>
        {
            var watch = System.Diagnostics.Stopwatch.StartNew();
            for (var i = 0; i < 10_000; i++) world.Step();
            return watch.ElapsedMilliseconds;
        });
        Assert.InRange(shortest, 0, 900);
        // Covers all five runs, 50,000 frames with 20 routines each. Even one byte per frame would
        // break the limit; the 2000 leave room for the stopwatches and the query.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }
}
