namespace Tolvix.Core;

/// <summary>Seconds that movements take, so that everything keeps one rhythm. Templates use the same numbers.</summary>
public static class Pace
{
    /// <summary>An answer to the mouse.</summary>
    public const float Quick = 0.12f;

    /// <summary>Something leaves, or is turned over.</summary>
    public const float Leave = 0.2f;

    /// <summary>Something rises, closes up or opens.</summary>
    public const float Usual = 0.25f;

    /// <summary>Something arrives that is to be seen.</summary>
    public const float Arrive = 0.35f;
}
