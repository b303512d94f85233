/*
 * Runs a countdown scene and answers through one task whether the player stayed until it ran out.
 * OnUpdate shows the time left and sets true at zero, while the close button, the back key and a
 * destruction from outside set false. They all use TrySetResult, so the first result stands and
 * the OnDestroyed that follows a finished video can't undo it.
 */
namespace Tolvix.Core;

/// <summary>Stands in for an advertising network's video: a short scene that rewards whoever stays to its end.</summary>
public sealed class AdsVideo : UIResolver
{
    readonly TaskCompletionSource<bool> watched = new(TaskCreationOptions.RunContinuationsAsynchronously);
    double end;

    [UIOutlet("@[Text] Left")] Label left = null!;
    [UIOutlet("@[Slider] Left")] Slider progress = null!;
    [UIOutlet("@[Button] Close")] Button close = null!;

    public float Seconds { get; set; } = 6;

    /// <summary>Whether the player has stayed to the end; told when it closes.</summary>
    public Task<bool> Watched => watched.Task;

    public static AdsVideo Open(SceneObject parent) => Templates.Instantiate(nameof(AdsVideo), parent).Get<AdsVideo>()!;

    protected override void OnCreated()
    {
        end = World.Current.Time.Real + Seconds;
        close.Clicked += Leave;
    }

    protected override void OnActivated() => World.Current.Keyboard.BackPressed += Leave;

    protected override void OnUpdate()
    {
        var seconds = end - World.Current.Time.Real;
        // With Seconds at 6 and 1.5 seconds left, the text shows 2 and the bar stands at 1 - 1.5 /
        // 6 = 0.75.
        left.Text = LocalizationManager.I!.Get("ADS_VIDEO_LEFT", $"{Math.Ceiling(Math.Max(0, seconds))}");
        progress.SetWithoutNotify(1 - (float)seconds / Seconds);
        if (seconds > 0 || !watched.TrySetResult(true)) return;
        Host.Destroy();
    }

    protected override void OnDeactivated() => World.Current.Keyboard.BackPressed -= Leave;

    protected override void OnDestroyed() => watched.TrySetResult(false);

    void Leave()
    {
        watched.TrySetResult(false);
        Host.Destroy();
    }
}
