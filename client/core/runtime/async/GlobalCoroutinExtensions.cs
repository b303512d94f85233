using System.Collections;

namespace Tolvix.Core;

/// <summary>Delays, countdowns and joint waits on any component. They end with its object.</summary>
public static class GlobalCoroutinExtensions
{
    /// <summary>Runs the action after so many seconds; at once when there are none to wait.</summary>
    public static void WaitFor(this Component? host, float time, Action? action, bool realtime = false)
    {
        if (action == null || !host.Exists()) return;
        if (time <= 0) action();
        else host.StartRoutine(Delayed());

        IEnumerator Delayed()
        {
            yield return realtime ? Wait.RealSeconds(time) : Wait.Seconds(time);
            action();
        }
    }

    /// <summary>Runs the action so many frames later; at once for less than one.</summary>
    public static void WaitForFrames(this Component? host, int frames, Action? action)
    {
        if (action == null || !host.Exists()) return;
        if (frames < 1) action();
        else host.StartRoutine(Delayed());

        IEnumerator Delayed()
        {
            for (var left = frames; left > 0; left--) yield return null;
            action();
        }
    }

    /// <summary>
    /// Counts down in real time: <paramref name="onSecond"/> at the start and about once a second,
    /// <paramref name="onUpdate"/> every frame, and all three once more at the end.
    /// </summary>
    /// <returns>The handle to stop it with; null when nothing was started.</returns>
    public static Routine? CountdownSeconds(this Component? host, float total, OnCountdownSecond? onSecond,
        OnCountdownUpdate? onUpdate = null, Action? onDone = null)
    {
        if ((onSecond == null && onUpdate == null && onDone == null) || !host.Exists()) return null;
        if (total >= 0) return host.StartRoutine(Countdown(total, onSecond, onUpdate, onDone));
        onSecond?.Invoke(1, 0, 1);
        onDone?.Invoke();
        return null;
    }

    public static void StopCoutdownSeconds(this Component? host, Routine? routine)
    {
        if (host.Exists()) routine?.Stop();
    }

    /// <summary>Starts the routines side by side on the host and waits for all. One that is stopped or fails never counts.</summary>
    public static IEnumerator WhenAll(this Component? host, params Func<IEnumerator>[]? routines) =>
        WaitFor(host, routines, routines?.Length ?? 0);

    /// <summary>Like <see cref="WhenAll"/>, but waits for the first; the others go on.</summary>
    public static IEnumerator WhenAny(this Component? host, params Func<IEnumerator>[]? routines) => WaitFor(host, routines, 1);

    static IEnumerator WaitFor(Component? host, Func<IEnumerator>[]? routines, int count)
    {
        if (routines is not { Length: > 0 } || !host.Exists()) yield break;
        if (routines.Length == 1)
        {
            yield return routines[0]();
            yield break;
        }
        var done = 0;
        foreach (var routine in routines) host.StartRoutine(Counted(routine));
        while (done < count) yield return null;

        IEnumerator Counted(Func<IEnumerator> routine)
        {
            yield return routine();
            done++;
        }
    }

    static IEnumerator Countdown(float total, OnCountdownSecond? onSecond, OnCountdownUpdate? onUpdate, Action? onDone)
    {
        var time = World.Current.Time;
        var start = time.Real;
        var previous = start;
        var toNextSecond = 1.0;
        onSecond?.Invoke(total, 0, total);
        while (time.Real < start + total)
        {
            yield return null;
            var now = time.Real;
            toNextSecond -= now - previous;
            previous = now;
            var passed = (float)(now - start);
            onUpdate?.Invoke(total, passed, total - passed);
            if (toNextSecond > 0) continue;
            toNextSecond++;
            onSecond?.Invoke(total, passed, total - passed);
        }
        onUpdate?.Invoke(total, total, 0);
        onSecond?.Invoke(total, total, 0);
        onDone?.Invoke();
    }
}
