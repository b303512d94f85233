namespace Tolvix.Engine;

/// <summary>Makes its object as large as the text or the layout group on it wants.</summary>
public sealed class FitContent : LayoutComponent
{
    public bool Width { get; set; } = true;

    public bool Height { get; set; } = true;

    /// <summary>Texts break their lines here; 0 is no limit.</summary>
    public float MaxWidth { get; set; }

    internal override bool Apply()
    {
        var size = Rect.Size;
        var limit = !Width ? size.X : MaxWidth > 0 ? MaxWidth : float.PositiveInfinity;
        var wanted = Layout.PreferredSize(Host, limit);
        return SetSize(Rect, new Vector2(Width ? wanted.X : size.X, Height ? wanted.Y : size.Y));
    }
}
