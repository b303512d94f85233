namespace Tolvix.Core;

/// <summary>Makes the image on its object wider at one end than at the other, like a card that tips over.</summary>
public sealed class LocalizedImageScaler : Component
{
    /// <param name="top">The upper edge's width, as a share of the image's own.</param>
    /// <param name="bottom">The lower edge's.</param>
    public void SetScaler(float top, float bottom)
    {
        if (Get<Image>() is not { } image) return;
        var half = Rect.Size.X / 2;
        var (upper, lower) = (new Vector2(half * (top - 1), 0), new Vector2(half * (bottom - 1), 0));
        image.CornerOffsets = top == 1 && bottom == 1 ? null : [-lower, -upper, upper, lower];
    }
}
