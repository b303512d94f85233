namespace Tolvix.Game;

/// <summary>Ways that leave the straight line by a share of its length.</summary>
static class Bow
{
    /// <summary>Moves an object through the world.</summary>
    public static Tween TweenBow(this SceneObject target, Vector2 to, float seconds, float bow) =>
        Move(target, target.Rect.Position, to, seconds, bow, at => target.Rect.Position = at);

    public static Tween TweenAnchoredBow(this SceneObject target, Vector2 to, float seconds, float bow) =>
        Move(target, target.Rect.AnchoredPosition, to, seconds, bow, at => target.Rect.AnchoredPosition = at);

    static Tween Move(SceneObject target, Vector2 from, Vector2 to, float seconds, float bow, Action<Vector2> write)
    {
        var way = to - from;
        var aside = new Vector2(-way.Y, way.X) * 4 * bow;
        return Tween.Float(target, static () => 0, at => write(from + way * at + aside * (at * (1 - at))), 1, seconds);
    }
}
