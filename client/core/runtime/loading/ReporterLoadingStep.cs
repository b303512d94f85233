/*
 * Turns an operation that returns an AsyncAction into a loading step, by copying the progress it
 * notes in a reporter once a frame until the action is done. The generic variant first reduces a
 * typed result to a plain one.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>An operation that reports its own progress.</summary>
public class ReporterLoadingStep(string name, int weight, Func<IProgressReporter, AsyncAction> func) : ILoadingStep
{
    public string Name => name;

    public string? Description => null;

    public float Progress { get; private set; }

    public int Weight => weight;

    public IEnumerator Run(AsyncAction callback)
    {
        Progress = 0;
        var reporter = new ProgressReporter();
        var action = func(reporter);
        while (!action.IsDone)
        {
            Progress = reporter.Progress;
            yield return null;
        }
        Progress = 1;
        // Success and failure are both passed on; Progress is 1 in either case.
        callback.Invoke(action);
    }
}

/// <inheritdoc/>
public sealed class ReporterLoadingStep<T>(string name, int weight, Func<IProgressReporter, AsyncAction<T>> func)
    : ReporterLoadingStep(name, weight, reporter => Simplify(func(reporter)))
{
    /// <summary>
    /// Returns at once; the plain action completes later, when the typed one does.
    /// </summary>
    static AsyncAction Simplify(AsyncAction<T> action)
    {
        var simple = new AsyncAction();
        Follow();
        return simple;

        async void Follow() => simple.Invoke((await action).ToSimple());
    }
}
