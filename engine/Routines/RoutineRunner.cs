/*
 * Keeps a world's routines in one list: Start appends, stopping only marks, and ResumeAll removes
 * the ended ones after its pass, so indexes hold while steps start or stop others.
 */
using System.Collections;

namespace Tolvix.Engine;

/// <summary>Resumes the routines of a world, in the order of their start.</summary>
sealed class RoutineRunner(World world)
{
    readonly List<Routine> routines = [];

    /// <summary>
    /// Includes routines that have ended since the last ResumeAll.
    /// </summary>
    public int Count => routines.Count;

    public Routine Start(Component? host, IEnumerator body)
    {
        var routine = new Routine(world, host, body);
        if (host != null && !(host.Exists() && host.Host.ActiveInTree))
        {
            Log.Error($"{host.GetType().Name} is not active, so it can't start a routine");
            // Disposes the unstarted body, so whoever waits for this routine sees it as done.
            routine.Stop();
            return routine;
        }
        // Listed before the first step, so that "stop all" called inside that step finds it.
        routines.Add(routine);
        routine.Step();
        return routine;
    }

    public void ResumeAll()
    {
        // Routines started during the pass land beyond this count; Start has already given them
        // their first step.
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                routines[i].Resume();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, "A routine's condition failed");
                // Step catches its own failures, so this one came from testing the wait, which
                // would otherwise be tested again next frame.
                routines[i].Stop();
            }
        }
        routines.RemoveAll(static routine => !routine.IsRunning);
    }

    public void StopAll(Component host)
    {
        // Clean-up blocks may start routines while this runs; the index loop tolerates that and
        // reaches them too.
        for (var i = 0; i < routines.Count; i++)
            if (routines[i].Host == host) routines[i].Stop();
    }

    public void StopAll()
    {
        for (var i = 0; i < routines.Count; i++) routines[i].Stop();
    }
}
