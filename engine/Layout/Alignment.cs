namespace Tolvix.Engine;

/// <summary>Where something smaller lies in something larger. Text and layout groups use the same nine places.</summary>
public enum Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class AlignmentExtensions
{
    /// <summary>Shares of the free room to the left and below: (0, 0) is bottom left, (1, 1) top right.</summary>
    public static Vector2 ToShare(this Alignment alignment) => new((int)alignment % 3 * 0.5f, 1 - (int)alignment / 3 * 0.5f);
}
