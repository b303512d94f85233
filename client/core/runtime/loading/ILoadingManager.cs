namespace Tolvix.Core;

/// <summary>The end of a load. Who still shows it calls <paramref name="onDone"/>, if there is one, when that is over.</summary>
public delegate void OnEndLoad(ILoader loader, bool isSuccess, string? error, Action? onDone);

public interface ILoadingManager
{
    event Action<ILoader>? OnBeginLoad;
    event OnEndLoad? OnEndLoad;
    event Action<ILoadingStep>? OnStepChanged;
    event Action<float>? OnProgress;

    /// <summary>Of the whole load, from 0 to 1.</summary>
    float Progress { get; }

    /// <summary>How many steps there are.</summary>
    int Total { get; }

    int Completed { get; }

    bool IsLoading { get; }

    /// <summary>Whether nothing is to be shown of the load.</summary>
    bool Silent { get; }

    /// <summary>Refused, with a failed result, while another load is running.</summary>
    AsyncAction Run(ILoader? loader, bool silent = false);

    /// <summary>Makes room for another load. The present one ends as failed.</summary>
    void Cancel();
}
