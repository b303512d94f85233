namespace Tolvix.Engine;

/// <summary>How a group treats the sizes of its children.</summary>
public enum ChildSize
{
    /// <summary>The children keep the sizes they have.</summary>
    Own,

    /// <summary>As large as their content wants.</summary>
    Preferred,

    /// <summary>Across the group, all there is; along it, equal parts, or by <see cref="LayoutItem.Grow"/> where children have that.</summary>
    Fill,
}

/// <summary>Places the active children of its object.</summary>
public abstract class LayoutGroup : LayoutComponent
{
    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    public Alignment Alignment { get; set; } = Alignment.TopLeft;

    /// <summary>The room that the children and the padding need.</summary>
    internal abstract Vector2 Measure(float widthLimit);

    private protected Vector2 PaddingSize => new(Padding.X + Padding.Z, Padding.Y + Padding.W);

    /// <summary>Whether a child takes part.</summary>
    private protected static bool Counts(SceneObject child) => child.ActiveSelf && child.Get<LayoutItem>() is not { Ignore: true };

    /// <summary>Gives a child the rectangle that begins at a corner, seen from the group's lower left.</summary>
    private protected bool Place(SceneObject child, Vector2 corner, Vector2 size)
    {
        var hasChanged = SetSize(child.Rect, size);
        return SetPosition(child.Rect, Rect.Min + corner + size * child.Rect.Pivot) || hasChanged;
    }
}
