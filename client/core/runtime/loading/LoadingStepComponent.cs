using System.Collections;

namespace Tolvix.Core;

/// <summary>A view whose preparation takes several frames and is a step of a load.</summary>
public abstract class LoadingStepComponent : UIResolver, ILoadingStep
{
    public int StepWeight { get; set; } = 1;

    public string StepName { get; set; } = "";

    public string StepDescription { get; set; } = "";

    public string Name => StepName;

    public string? Description => StepDescription;

    public float Progress { get; protected set; }

    public int Weight => StepWeight;

    public IEnumerator Run(AsyncAction callback)
    {
        Progress = 0;
        var parts = GetInitFuncs();
        var total = (float)parts.Sum(static part => part.Weight);
        foreach (var part in parts)
        {
            var start = Progress;
            var error = "";
            yield return part.LoadCoroutine(
                progress => Progress = start + part.Weight * progress / total,
                message => error = error == "" ? message : error);
            if (error != "")
            {
                callback.Invoke(false, error);
                yield break;
            }
            Progress = start + part.Weight / total;
        }
        callback.Invoke(true, "Success");
    }

    protected abstract List<LoadingComponentInfo> GetInitFuncs();
}

/// <param name="Weight">The part's share of its component's work.</param>
/// <param name="LoadCoroutine">Given where to report progress, 0 to 1, and an error; makes the routine that does the work.</param>
public sealed record LoadingComponentInfo(int Weight, Func<Action<float>, Action<string>, IEnumerator> LoadCoroutine);
