using System.Collections;
using System.Runtime.ExceptionServices;

namespace Tolvix.Engine;

/// <summary>
/// An iterator that the frame loop resumes. The first step runs inside the start call; afterwards it takes at most
/// one step a frame, except that what is already done (a nested iterator that never waits, a finished task) does
/// not cost a frame.
/// </summary>
public sealed class Routine : IWaitable
{
    readonly Stack<IEnumerator> calls = new();
    readonly World world;
    object? wait;
    double waitEnd;
    long waitFrame;
    bool isStepping;
    bool isStopped;

    internal Routine(World world, Component? host, IEnumerator body)
    {
        this.world = world;
        Host = host;
        calls.Push(body);
    }

    internal Component? Host { get; }

    public bool IsRunning { get; private set; } = true;

    bool IWaitable.IsDone => !IsRunning;

    /// <summary>What ended the routine, if it failed. It has been logged already.</summary>
    public Exception? Exception { get; private set; }

    /// <summary>
    /// Ends the routine and runs its clean-up blocks. Called from inside the routine itself, the running step still
    /// goes on to its next wait and never resumes.
    /// </summary>
    public void Stop()
    {
        if (!IsRunning || isStopped) return;
        isStopped = true;
        if (!isStepping) End();
    }

    internal void Resume()
    {
        if (!IsRunning || isStepping || world.Time.Frame <= waitFrame || !IsWaitOver()) return;
        Step();
    }

    internal void Step()
    {
        isStepping = true;
        try
        {
            while (!isStopped)
            {
                ThrowIfAwaitedFailed();
                if (!calls.Peek().MoveNext())
                {
                    Dispose(calls.Pop());
                    if (calls.Count == 0) break;
                    wait = null;
                    continue;
                }
                if (!BeginWait(calls.Peek().Current)) continue;
                if (!isStopped) return;
            }
        }
        catch (Exception exception)
        {
            if (!ReferenceEquals(exception, (wait as Routine)?.Exception)) Log.Exception(exception, "A routine failed");
            Exception = exception;
        }
        finally
        {
            isStepping = false;
        }
        End();
    }

    /// <summary>Whether there is something to wait for.</summary>
    bool BeginWait(object? yielded)
    {
        wait = yielded;
        waitFrame = world.Time.Frame;
        switch (yielded)
        {
            case null:
                return true;
            case Wait.SecondsWait seconds:
                waitEnd = seconds.Length + (seconds.IsReal ? world.Time.Real : world.Time.Now);
                return true;
            case IEnumerator nested:
                calls.Push(nested);
                wait = null;
                return false;
            default:
                return !IsWaitOver();
        }
    }

    bool IsWaitOver() => wait switch
    {
        null => true,
        Wait.SecondsWait seconds => (seconds.IsReal ? world.Time.Real : world.Time.Now) >= waitEnd - 1e-6,
        IWaitable waitable => waitable.IsDone,
        Task task => task.IsCompleted,
        _ => throw new InvalidOperationException($"A routine can't wait for a {wait.GetType().Name}"),
    };

    void ThrowIfAwaitedFailed()
    {
        var failure = wait switch
        {
            Routine routine => routine.Exception,
            Task { IsFaulted: true } task => task.Exception!.InnerException,
            _ => null,
        };
        if (failure != null) ExceptionDispatchInfo.Throw(failure);
    }

    void End()
    {
        IsRunning = false;
        while (calls.TryPop(out var call)) Dispose(call);
    }

    static void Dispose(IEnumerator call)
    {
        try
        {
            (call as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "A routine's clean-up failed");
        }
    }
}
