namespace Tolvix.Game;

/// <summary>How the magic eggs work, and what may be in them.</summary>
public sealed class GachaGuideController : TabbedGuideController
{
    public const string TabLegend = "legend";
}
