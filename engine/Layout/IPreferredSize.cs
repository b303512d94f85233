namespace Tolvix.Engine;

/// <summary>A component that knows how much room its content wants, such as a text.</summary>
public interface IPreferredSize
{
    /// <summary>
    /// The size with lines no longer than the limit, which may be infinite. Layouts ask in every frame, so the answer
    /// to an unchanged question should be remembered.
    /// </summary>
    Vector2 GetPreferredSize(float widthLimit);
}
