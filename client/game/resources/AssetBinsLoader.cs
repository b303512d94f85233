using System.Collections;

namespace Tolvix.Game;

/// <summary>Reads animations while a loading screen is up. One that is missing does not hold up the start.</summary>
public sealed class AssetBinsLoader(string[]? preloads) : ILoadingStep
{
    public string Name => "LOADING_HINT_BIN";

    public string Description => "Prepare bin";

    public float Progress { get; private set; }

    public int Weight => 5;

    public IEnumerator Run(AsyncAction callback)
    {
        var names = preloads ?? [];
        for (var i = 0; i < names.Length; i++)
        {
            Progress = i / (float)names.Length;
            if (names[i] != "" && AssetBins.I is { } bins)
                yield return bins.GetAsync(names[i], (animation, error) => { if (animation == null) Log.Warn($"The animation {names[i]}: {error}"); });
        }
        Progress = 1;
        callback.Invoke(true, "OK");
    }
}
