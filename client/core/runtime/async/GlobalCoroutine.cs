/*
 * Hosts coroutines on a scene object that is kept across scenes, so waits can go on when a scene
 * ends. Callers reach it through I, which builds the host on demand. StartCoroutine remembers the
 * handle under its enumerator, which lets StopCoroutine accept either of the two. Delays,
 * countdowns and joint waits go to the static helpers with this component as their host.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Tolvix.Core;

/// <summary>Seconds: of the whole countdown, gone by, left.</summary>
public delegate void OnCountdownSecond(float total, float passed, float remain);

/// <inheritdoc cref="OnCountdownSecond"/>
public delegate void OnCountdownUpdate(float total, float passed, float remain);

/// <summary>Runs routines that no scene owns. What each does is told at <see cref="GlobalCoroutinExtensions"/>.</summary>
public interface IGlobalCoroutine
{
    Routine StartCoroutine(IEnumerator routine);
    void StopAllCoroutines();
    void StopCoroutine(IEnumerator routine);
    void StopCoroutine(Routine? routine);
    void WaitForFrames(int frames, Action? action);
    void WaitFor(float time, Action? action, bool realtime = false);
    void StopCoutdownSeconds(Routine? routine);
    Routine? CountdownSeconds(float total, OnCountdownSecond? onSecond, OnCountdownUpdate? onUpdate = null, Action? onDone = null);
    IEnumerator WhenAll(params Func<IEnumerator>[]? routines);
    IEnumerator WhenAny(params Func<IEnumerator>[]? routines);
}

/// <summary>The host of routines that outlive scenes. It is there from its first use to the end.</summary>
public sealed class GlobalCoroutine : Component, IGlobalCoroutine
{
    static IGlobalCoroutine? instance;
    static World? home;

    /// <summary>
    /// Finds entries by reference, so an enumerator made anew is unknown here; keys are held weakly
    /// and finished routines need no removal.
    /// </summary>
    readonly ConditionalWeakTable<IEnumerator, Routine> started = [];

    public static IGlobalCoroutine I
    {
        get
        {
            // A host belongs to the world it was made in; once World.Current has changed, a new
            // one is built there.
            if (instance != null && home == World.Current) return instance;
            home = World.Current;
            var root = new SceneObject("$GlobalCoroutine");
            home.Scenes.Persist(root);
            return instance = root.Add<GlobalCoroutine>();
        }
    }

    public Routine StartCoroutine(IEnumerator routine)
    {
        var handle = StartRoutine(routine);
        started.AddOrUpdate(routine, handle);
        return handle;
    }

    /// <summary>
    /// Callers share this host, so this also ends waits begun elsewhere, such as those behind
    /// ToTask, whose tasks then stay pending.
    /// </summary>
    public void StopAllCoroutines() => StopAllRoutines();

    public void StopCoroutine(IEnumerator routine)
    {
        if (started.TryGetValue(routine, out var handle)) handle.Stop();
    }

    public void StopCoroutine(Routine? routine) => routine?.Stop();

    /// <summary>
    /// The static class is named because an instance call would pick this very method and recurse
    /// without end.
    /// </summary>
    public void WaitForFrames(int frames, Action? action) => GlobalCoroutinExtensions.WaitForFrames(this, frames, action);

    public void WaitFor(float time, Action? action, bool realtime = false) =>
        GlobalCoroutinExtensions.WaitFor(this, time, action, realtime);

    public void StopCoutdownSeconds(Routine? routine) => GlobalCoroutinExtensions.StopCoutdownSeconds(this, routine);

    public Routine? CountdownSeconds(float total, OnCountdownSecond? onSecond, OnCountdownUpdate? onUpdate = null, Action? onDone = null) =>
        GlobalCoroutinExtensions.CountdownSeconds(this, total, onSecond, onUpdate, onDone);

    /// <summary>
    /// Starts nothing until the returned enumerator is run, for example by StartCoroutine.
    /// </summary>
    public IEnumerator WhenAll(params Func<IEnumerator>[]? routines) => GlobalCoroutinExtensions.WhenAll(this, routines);

    public IEnumerator WhenAny(params Func<IEnumerator>[]? routines) => GlobalCoroutinExtensions.WhenAny(this, routines);
}
