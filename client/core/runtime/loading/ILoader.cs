using System.Collections;

namespace Tolvix.Core;

/// <summary>What is to be loaded, in steps that run one after the other.</summary>
public interface ILoader
{
    /// <summary>Whether this load counts for the history of load times.</summary>
    bool SaveLoadingTime { get; }

    /// <summary>The key of the history.</summary>
    string LName { get; }

    /// <summary>How many seconds the load is expected to take.</summary>
    float PrevLoadingTime { get; }

    ILoadingStep[] GetSteps();
}

public interface ILoadingStep
{
    string Name { get; }

    /// <summary>What people read while the step runs.</summary>
    string? Description { get; }

    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    /// <summary>The step's share of the load, against the other steps' weights.</summary>
    int Weight { get; }

    /// <summary>A routine that does the work and completes the callback before it ends.</summary>
    IEnumerator Run(AsyncAction callback);
}
