namespace Tolvix.Engine;

/// <summary>A component that sizes or places rectangles, once a frame or when <see cref="Layout.Rebuild"/> asks.</summary>
public abstract class LayoutComponent : Component
{
    protected override void OnActivated() => World.Current.Layout.Add(this);

    protected override void OnDeactivated() => World.Current.Layout.Remove(this);

    /// <summary>Puts everything in place; says whether anything had to change.</summary>
    internal abstract bool Apply();

    internal int Depth
    {
        get
        {
            var depth = 0;
            for (var at = Host; at != null; at = at.Parent) depth++;
            return depth;
        }
    }

    private protected static bool SetSize(RectTransform rect, Vector2 size)
    {
        if (IsClose(rect.Size, size)) return false;
        rect.Size = size;
        return true;
    }

    private protected static bool SetPosition(RectTransform rect, Vector2 position)
    {
        if (IsClose(rect.LocalPosition, position)) return false;
        rect.LocalPosition = position;
        return true;
    }

    static bool IsClose(Vector2 a, Vector2 b) => MathF.Abs(a.X - b.X) < 0.01f && MathF.Abs(a.Y - b.Y) < 0.01f;
}
