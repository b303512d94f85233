using System.Collections;

namespace Tolvix.Core;

/// <summary>Operations that run as routines on the global host and tell their outcome by a result.</summary>
public static class ActionRoutine
{
    /// <param name="work">Completes the result it is given. If it fails or forgets to, the result has failed.</param>
    public static AsyncAction Start(Func<AsyncAction, IEnumerator> work)
    {
        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Guard(work(result), result));
        return result;
    }

    /// <inheritdoc cref="Start"/>
    public static AsyncAction<T> Start<T>(Func<AsyncAction<T>, IEnumerator> work)
    {
        var result = new AsyncAction<T>();
        GlobalCoroutine.I.StartCoroutine(Guard(work(result), result));
        return result;
    }

    /// <summary>
    /// Runs a routine that belongs to a view, to be awaited. It is over when it ends, at the latest when the view is no
    /// longer active.
    /// </summary>
    public static AsyncAction RunOn(Component host, IEnumerator work)
    {
        var result = new AsyncAction();
        if (host.IsActiveAndEnabled) host.StartRoutine(Play());
        else result.Invoke(true);
        return result;

        IEnumerator Play()
        {
            try
            {
                yield return work;
            }
            finally
            {
                result.Invoke(true);
            }
        }
    }

    static IEnumerator Guard<TSelf, TResult>(IEnumerator work, AsyncOutcome<TSelf, TResult> result) where TSelf : AsyncOutcome<TSelf, TResult>
    {
        try
        {
            yield return work;
        }
        finally
        {
            result.Invoke(false, "The operation was interrupted.");
        }
    }
}
