namespace Tolvix.Game;

/// <summary>How things fly over a table.</summary>
public sealed class InGameItemFlyVFXConfig : Component
{
    /// <summary>Gold from seat to seat.</summary>
    public BezierMoveVFXConfig GoldConfig { get; set; } = new();

    public BezierMoveVFXConfig VoraConfig { get; set; } = new();

    public BezierMoveVFXConfig ThrowConfig { get; set; } = new();

    public BezierMoveVFXConfig BetToPoolConfig { get; set; } = new();

    public BezierMoveVFXConfig PoolToWinnerConfig { get; set; } = new();
}
