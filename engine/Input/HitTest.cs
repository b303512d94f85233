/*
 * Walks the scene trees depth first and backwards, so children win over their parent and later
 * siblings over earlier ones. The public Find tries one root after another until the private one,
 * which searches a single subtree, returns a hit.
 */
namespace Tolvix.Engine;

/// <summary>Finds what lies under a point of the canvas: what was drawn last comes first.</summary>
public static class HitTest
{
    /// <summary>Without "except" and all below it.</summary>
    public static SceneObject? Find(Vector2 point, SceneObject? except = null)
    {
        var roots = World.Current.Roots;
        for (var i = roots.Count - 1; i >= 0; i--)
            if (Find(roots[i], point, except) is { } found) return found;
        return null;
    }

    static SceneObject? Find(SceneObject at, Vector2 point, SceneObject? except)
    {
        if (!at.ActiveSelf || at == except) return null;
        foreach (var component in at.Components)
        {
            // These checks run before the children are visited, so either of them shuts out the
            // whole subtree: a child that sticks out of a clip area is not found there.
            if (component is CanvasGroup { Enabled: true, CatchesPointer: false }) return null;
            if (component is ClipArea { Enabled: true } && !at.Rect.Contains(point)) return null;
        }
        for (var i = at.Children.Count - 1; i >= 0; i--)
            if (Find(at.Children[i], point, except) is { } found) return found;
        foreach (var component in at.Components)
            if (component is Graphic { Enabled: true, CatchesPointer: true } && at.Rect.Contains(point)) return at;
        return null;
    }

    public static bool IsAtOrAbove(this SceneObject candidate, SceneObject? at)
    {
        for (; at != null; at = at.Parent)
            if (at == candidate) return true;
        return false;
    }
}
