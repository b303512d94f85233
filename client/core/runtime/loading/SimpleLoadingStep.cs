/*
 * Wraps a routine, or a function that returns an AsyncAction, as a loading step.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>One routine or one call; its progress jumps from 0 to 1.</summary>
public sealed class SimpleLoadingStep(string name, string? description, int weight, Func<AsyncAction, IEnumerator> routine) : ILoadingStep
{
    /// <summary>
    /// The function is called when the step runs, not when it is constructed.
    /// </summary>
    public SimpleLoadingStep(string name, string? description, int weight, Func<AsyncAction> function)
        : this(name, description, weight, done => WaitFor(function(), done))
    {
    }

    public string Name => name;

    public string? Description => description;

    public float Progress { get; private set; }

    public int Weight => weight;

    public IEnumerator Run(AsyncAction callback)
    {
        // The routine completes its own action, not the callback, so Progress is already 1 when
        // the callback is told.
        var done = new AsyncAction();
        yield return routine(done);
        Progress = 1;
        callback.Invoke(done);
    }

    static IEnumerator WaitFor(AsyncAction action, AsyncAction done)
    {
        yield return action;
        done.Invoke(action);
    }
}
