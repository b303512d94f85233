/*
 * Measures one gallery entry, or a bare drawing loop, frame by frame. The constructor opens the
 * entry in its own world, WarmUp plays it and throws the numbers away, Play adds frames to the
 * running totals, and Report turns these into one line of JSON. Bench lets several runs take
 * turns, so the totals have to last from one call of Play to the next.
 */
using System.Diagnostics;
using Microsoft.Xna.Framework;
using Newtonsoft.Json;
using Tolvix.Engine;

namespace Tolvix.Desktop;

/// <summary>One entry being measured, in a world of its own.</summary>
sealed class BenchRun
{
    /// <summary>The same picture as <see cref="Measured"/> without the engine.</summary>
    public const string Bare = "bare";
    const string Measured = "table-motion";

    readonly List<double> milliseconds = [];
    readonly World world = World.ForTests();
    readonly BareLoop? bare;
    readonly WindowSize size;
    long allocated;
    long drawCalls;

    public BenchRun(string name, WindowSize size)
    {
        this.size = size;
        world.Scaler.WindowSize = new Vector2(size.Width, size.Height);
        // The bare run opens the measured entry too, and only its frames are drawn differently.
        Entries.All.First(entry => entry.Name == (name == Bare ? Measured : name)).Open();
        world.Step();
        Headless.Draw(world, size.Width, size.Height).Dispose();
        if (name == Bare) bare = new BareLoop(Headless.Device, Headless.Renderer);
    }

    public void WarmUp()
    {
        Play(1.5);
        milliseconds.Clear();
        (allocated, drawCalls) = (0, 0);
    }

    public void Play(double seconds)
    {
        // Another run's world may have become current since the last turn.
        world.MakeCurrent();
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < seconds)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var calls = Headless.Device.Metrics.DrawCount;
            var begin = Stopwatch.GetTimestamp();
            if (bare != null) bare.Draw();
            else
            {
                ((ManualTimeSource)world.Time.Source).Advance(1 / 60.0);
                world.BeginFrame();
                Headless.Renderer.Draw(world, size.Width, size.Height);
                world.EndFrame();
            }
            drawCalls += Headless.Device.Metrics.DrawCount - calls;
            Headless.Present();
            var time = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
            // Counts this thread only, and is read before the list grows, so the bookkeeping isn't
            // charged to the frame.
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            milliseconds.Add(time);
        }
    }

    public string Report()
    {
        milliseconds.Sort();
        var count = milliseconds.Count;
        // Needs at least one frame. With 200 sorted times the median is at index 100 and p99 at
        // index 198.
        return JsonConvert.SerializeObject(new
        {
            frames = count,
            median_ms = Math.Round(milliseconds[count / 2], 3),
            p99_ms = Math.Round(milliseconds[count * 99 / 100], 3),
            draw_calls = drawCalls / count,
            alloc_per_frame = allocated / count,
            memory_mb = Environment.WorkingSet >> 20,
        });
    }
}
