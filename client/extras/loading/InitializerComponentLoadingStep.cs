/*
 * Wraps a ComponentInitializer as a loading step. Run starts its coroutine and waits for it, while
 * Follow copies each reported state into Description and Progress and passes the result to the
 * callback once the initializer says it is done.
 */
using System.Collections;

namespace Tolvix.Extras;

/// <summary>Runs the components of an initializer, which is made at the first run and kept while it lives.</summary>
public sealed class InitializerComponentLoadingStep(string stepName, Func<ComponentInitializer> factory, int weight) : ILoadingStep
{
    ComponentInitializer? initializer;

    public string Name { get; } = $"Loading component {stepName}...";

    public string? Description { get; private set; } = stepName;

    public float Progress { get; private set; }

    public int Weight => weight;

    public IEnumerator Run(AsyncAction callback)
    {
        if (!initializer.Exists()) initializer = factory();
        Progress = 0;
        yield return null;
        // Listens before the coroutine starts, so that no early state is missed.
        initializer.OnStateChanged += Follow;
        try
        {
            yield return GlobalCoroutine.I.StartCoroutine(initializer.ProcessLoadingComponents());
        }
        finally
        {
            // The initializer outlives the run; a Follow left on it would call this run's callback
            // again during the next.
            initializer.OnStateChanged -= Follow;
        }

        void Follow(ComponentInitializer changed)
        {
            if (changed.Description != "") Description = changed.Description;
            Progress = changed.Progress;
            if (changed.IsDone) callback.Invoke(changed.IsSuccess, changed.ErrorMessage);
        }
    }
}
