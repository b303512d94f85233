namespace Tolvix.Protocol;

/// <summary>Times that clients show and the server waits for, in milliseconds.</summary>
public static class TLMN2Pace
{
    /// <summary>Places, amounts and cards that are left, once the last cards were seen.</summary>
    public const long Result = 4_000;
}
