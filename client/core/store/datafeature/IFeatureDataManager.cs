using System.Collections;

namespace Tolvix.Core;

public interface IFeatureDataManager
{
    int TotalCount { get; }

    /// <summary>Features that the current reload has finished with.</summary>
    int CompletedCount { get; }

    float Progress { get; }

    event Action<FeatureData>? OnFeatureDataChanged;

    /// <summary>The feature of exactly this class.</summary>
    T GetFeatureData<T>() where T : FeatureData;

    /// <summary>Loads all features, one after another; a reload that runs is joined.</summary>
    AsyncAction Reload(bool force = false);

    void ResetAll();

    /// <summary>A routine that resets, reloads or marks dirty whatever the event concerns.</summary>
    IEnumerator RaiseEvent(DataEvent dataEvent);

    /// <summary>The same for several events in turn, each of them once.</summary>
    IEnumerator RaiseEvents(params DataEvent[]? dataEvents);

    void RaiseFeatureDataChanged(FeatureData? feature);
}

/// <summary>Tells the player about a failure. Done when the player has closed the notice.</summary>
public interface IFailureNotice
{
    IWaitable Show(string title, string message);
}
