namespace Tolvix.Engine;

/// <summary>Sizes and places that follow from content.</summary>
public static class Layout
{
    /// <summary>Puts the tree below an object in place at once, so that sizes and positions can be read after this call.</summary>
    public static void Rebuild(SceneObject root) => World.Current.Layout.Rebuild(root);

    /// <summary>The room an object wants: what its layout item says, else what its content needs, else its own size.</summary>
    public static Vector2 PreferredSize(SceneObject target, float widthLimit = float.PositiveInfinity)
    {
        var item = target.Get<LayoutItem>();
        var size = target.Rect.Size;
        if (item is not { Width: > 0, Height: > 0 })
        {
            if (item is { Width: > 0 }) widthLimit = item.Width;
            if (target.Get<LayoutGroup>() is { Enabled: true } group) size = group.Measure(widthLimit);
            else if (target.Get<IPreferredSize>() is { } content) size = content.GetPreferredSize(widthLimit);
        }
        if (item is { Width: > 0 }) size.X = item.Width;
        if (item is { Height: > 0 }) size.Y = item.Height;
        return size;
    }
}
