using System.Collections;

namespace Tolvix.Game;

/// <summary>The root of a table's scene. It holds what the seats and effects of the scene share.</summary>
public abstract class TableSceneComponents : UIResolver, ITableTalk
{
    [UIOutlet("Pool")] public GamePool GamePool { get; set; } = null!;

    [UIOutlet("Flights")] public InGameItemFlyVFXConfig InGameItemFlyVFXConfig { get; set; } = null!;

    public abstract bool CanPlayEmoji { get; }

    public abstract bool CanThrowItems { get; }

    /// <param name="chatType">"chat", "emote" or "throw".</param>
    public abstract void SendChat(string chatType, string content);

    /// <summary>Prepares the pools and effects of this scene, all at the same time. It ends with the scene.</summary>
    public IEnumerator Load()
    {
        var steps = Host.GetAllInChildren<LoadingStepComponent>(true).ConvertAll(step => ActionRoutine.RunOn(this, Run(step)));
        foreach (var step in steps) yield return step;
    }

    static IEnumerator Run(LoadingStepComponent step)
    {
        var result = new AsyncAction();
        yield return step.Run(result);
        if (!result.IsSuccess) Log.Error($"A part of the table was not loaded: {result.Message}");
    }
}
