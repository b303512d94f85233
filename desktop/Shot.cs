/*
 * Draws one gallery entry without a screen and writes the picture as a PNG. A wrong name, a wrong
 * state or missing graphics ends with exit code 1 before a world is made.
 */
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Desktop;

/// <summary>Draws a gallery entry into a file.</summary>
static class Shot
{
    const double FrameTime = 1 / 60.0;

    public static int Take(string name, FileInfo file, WindowSize size, string? state, double after)
    {
        if (Entries.All.Find(entry => entry.Name == name) is not { } entry)
        {
            Console.Error.WriteLine($"There is no {name}. There are: {string.Join(", ", Entries.All.Select(entry => entry.Name))}");
            return 1;
        }
        if (state != null && !entry.States.Contains(state))
        {
            Console.Error.WriteLine($"{name} has no state {state}. It has: {string.Join(", ", entry.States)}");
            return 1;
        }
        if (Headless.Missing != null)
        {
            Console.Error.WriteLine(Headless.Missing);
            return 1;
        }
        var (width, height) = size;
        using var world = World.ForTests();
        world.Scaler.WindowSize = new Vector2(width, height);
        entry.Open(state: state);
        world.Step(FrameTime);
        // What waits for its drawings asks for them when it is drawn.
        Headless.Draw(world, width, height).Dispose();
        // One step is already done, so time begins at one frame. With after = 0.04 two more steps
        // follow, at about 0.017 and 0.033; the next, at 0.05, is too late.
        for (var time = FrameTime; time <= after; time += FrameTime) world.Step(FrameTime);
        using var picture = Headless.Draw(world, width, height);
        File.WriteAllBytes(file.FullName, Pictures.ToPng(picture));
        return 0;
    }
}
