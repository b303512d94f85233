/*
 * Collects a load's steps once, while it is being constructed, and hands them to whoever runs the
 * load.
 */
namespace Tolvix.Core;

public abstract class Loader : ILoader
{
    readonly List<ILoadingStep> steps = [];

    /// <summary>
    /// Both values are set before RegisterSteps, so an override may read them.
    /// </summary>
    protected Loader(float prevTime, bool saveLoadingTime)
    {
        PrevLoadingTime = prevTime;
        SaveLoadingTime = saveLoadingTime;
        RegisterSteps();
    }

    public abstract string LName { get; }

    public bool SaveLoadingTime { get; protected set; }

    public float PrevLoadingTime { get; }

    /// <summary>
    /// A new array each time, though the step objects are shared.
    /// </summary>
    public ILoadingStep[] GetSteps() => [.. steps];

    /// <summary>Adds all steps. Runs before the derived class's own constructor.</summary>
    protected abstract void RegisterSteps();

    protected void AddStep(ILoadingStep step) => steps.Add(step);
}
