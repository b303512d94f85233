using System.Diagnostics;

namespace Tolvix.Tests;

/// <summary>A person at a table, where matches take minutes that nobody wants to wait for.</summary>
public abstract class TableVisitTest : ProgramTest
{
    /// <summary>Lets time pass for program and server alike, much faster than on the wall, until the condition holds.</summary>
    protected void Hurry(Func<bool> condition, double seconds = 120)
    {
        const double frame = 0.04;
        for (var end = Now + seconds; !condition();)
        {
            Assert.True(Now < end, $"It did not happen. To be seen: {string.Join(" | ", Read())}");
            var real = Stopwatch.GetTimestamp();
            World.Step(frame);
            Thread.Sleep(1);
            CatchUp(frame, real);
        }
    }

    /// <summary>By mouse, while the server's clock goes on.</summary>
    protected void Tap(string name)
    {
        var (before, real) = (Now, Stopwatch.GetTimestamp());
        Click(name);
        CatchUp(Now - before, real);
    }

    /// <summary>By the key that the control names.</summary>
    protected void PressKey(string name) => Press(See(name).Get<Shortcut>()!.Key);

    /// <summary>Of the time that has passed in the program, the server has lived through what passed on the wall.</summary>
    void CatchUp(double seconds, long since) => Server.Tests.MoveClock(TimeSpan.FromSeconds(seconds) - Stopwatch.GetElapsedTime(since));
}
