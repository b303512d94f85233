/*
 * Measures the room between three corner marks, in whole units with the fraction cut off, for
 * callers that reach it through I, which is null until a reporter is created and then holds the
 * newest.
 */
namespace Tolvix.Core;

/// <summary>Knows how much room screens have, from marks in its corners.</summary>
public sealed class UIConnersReporter : Component
{
    public static UIConnersReporter? I { get; private set; }

    [UIOutlet("LT")] public SceneObject Lt { get; set; } = null!;

    [UIOutlet("LB")] public SceneObject Lb { get; set; } = null!;

    [UIOutlet("RB")] public SceneObject Rb { get; set; } = null!;

    public int Width => (int)(Rb.Rect.Position.X - Lb.Rect.Position.X);

    public int Height => (int)(Lt.Rect.Position.Y - Lb.Rect.Position.Y);

    public Vector2 GetSize() => new(Width, Height);

    protected override void OnCreated() => I = this;
}
