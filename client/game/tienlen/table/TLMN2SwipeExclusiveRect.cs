namespace Tolvix.Game;

/// <summary>
/// On a control beside the own hand: whoever presses or lets go here means the control, and the cards stay as they are.
/// </summary>
public sealed class TLMN2SwipeExclusiveRect : Component
{
    static readonly List<TLMN2SwipeExclusiveRect> rects = [];

    /// <summary>Whether a movement of the finger begins or ends on such a control.</summary>
    public static bool CheckIsExclusive(Vector2 start, Vector2 end) => rects.Exists(rect => rect.Rect.Contains(start) || rect.Rect.Contains(end));

    protected override void OnActivated() => rects.Add(this);

    protected override void OnDeactivated() => rects.Remove(this);
}
