using System.Collections;

namespace Tolvix.Game;

/// <summary>The root of a table's scene. It holds what the seats and effects of the scene share.</summary>
public abstract class TableSceneComponents : UIResolver, ITableTalk
{
    const double LongestSetUp = 5;

    /// <summary>As wide as they may be. Without one they show where they always do.</summary>
    [UIOutlet("Messages", true)] public SceneObject? Messages { get; set; }

    [UIOutlet("Pool")] public GamePool GamePool { get; set; } = null!;

    [UIOutlet("Flights")] public InGameItemFlyVFXConfig InGameItemFlyVFXConfig { get; set; } = null!;

    /// <summary>The table is complete, with everybody who sits at it.</summary>
    [NotAuthored] public bool IsStanding { get; set; }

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

    /// <summary>Until the table can be shown. One that takes too long is shown as it is.</summary>
    public async Task WaitUntilStanding()
    {
        for (var deadline = World.Current.Time.Real + LongestSetUp; this.Exists() && !IsStanding && World.Current.Time.Real < deadline;) await World.Current.NextFrame();
    }

    static IEnumerator Run(LoadingStepComponent step)
    {
        var result = new AsyncAction();
        yield return step.Run(result);
        if (!result.IsSuccess) Log.Error($"A part of the table was not loaded: {result.Message}");
    }
}
