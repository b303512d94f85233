using System.Collections;

namespace Tolvix.Game;

/// <summary>The root of a table's scene. It holds what the seats and effects of the scene share.</summary>
public abstract class TableSceneComponents : UIResolver, ITableTalk
{
    const double LongestSetUp = 5;
    const double LongestWaitForArt = 1.5;

    Routine[]? loading;

    /// <summary>As wide as they may be. Without one they show where they always do.</summary>
    [UIOutlet("Messages", true)] public SceneObject? Messages { get; set; }

    [UIOutlet("Pool")] public GamePool GamePool { get; set; } = null!;

    [UIOutlet("Flights")] public InGameItemFlyVFXConfig InGameItemFlyVFXConfig { get; set; } = null!;

    /// <summary>The table is complete, with everybody who sits at it.</summary>
    [NotAuthored] public bool IsStanding { get; set; }

    public abstract bool CanPlayEmoji { get; }

    public abstract bool CanThrowItems { get; }

    /// <param name="chatType">A <see cref="TableChatType"/>.</param>
    public abstract void SendChat(string chatType, string content);

    /// <summary>
    /// Prepares the pools and effects of this scene once, all at the same time. A page that covers the table doesn't hold that up;
    /// it ends with the scene.
    /// </summary>
    public IEnumerator Load()
    {
        loading ??= [.. Host.GetAllInChildren<LoadingStepComponent>(true).Select(static step => GlobalCoroutine.I.StartCoroutine(Run(step)))];
        foreach (var step in loading) yield return Wait.While(() => step.IsRunning);
    }

    /// <summary>Runs what opens the table. If a page covers the table meanwhile, that is broken off, and begins anew when the table is back.</summary>
    public static void Open(Component table, Func<IEnumerator> open) => GlobalCoroutine.I.StartCoroutine(OpenToTheEnd(table, open));

    /// <summary>Until the table can be shown, with its drawings. One that takes too long is shown as it is.</summary>
    public async Task WaitUntilStanding()
    {
        await WaitFor(() => IsStanding, LongestSetUp);
        if (Renderer.Current != null) await WaitFor(static () => Sprites.IsReady, LongestWaitForArt);
    }

    async Task WaitFor(Func<bool> condition, double seconds)
    {
        for (var deadline = World.Current.Time.Real + seconds; this.Exists() && !condition() && World.Current.Time.Real < deadline;) await World.Current.NextFrame();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var step in loading ?? []) step.Stop();
    }

    static IEnumerator OpenToTheEnd(Component table, Func<IEnumerator> open)
    {
        while (table.Exists())
        {
            var isOpen = false;
            var opening = table.StartRoutine(Play());
            yield return Wait.While(() => opening.IsRunning);
            // Whoever stops it at a table that is seen has left the table.
            if (isOpen || opening.Exception != null || table.IsActiveAndEnabled) yield break;
            yield return Wait.Until(() => !table.Exists() || table.IsActiveAndEnabled);

            IEnumerator Play()
            {
                yield return open();
                isOpen = true;
            }
        }
    }

    static IEnumerator Run(LoadingStepComponent step)
    {
        var result = new AsyncAction();
        yield return step.Run(result);
        if (!result.IsSuccess) Log.Error($"A part of the table was not loaded: {result.Message}");
    }
}
