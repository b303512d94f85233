namespace Tolvix.Game;

/// <summary>Where the cards of one seat go when they are dealt.</summary>
public sealed class SupplyHole
{
    /// <summary>The player's own seat, whose cards fly face up and are sorted.</summary>
    public bool IsMyHole { get; set; }

    /// <summary>In the own seat a place for each card, in the order of their arrival; elsewhere one for all.</summary>
    public SceneObject[] Targets { get; set; } = [];

    /// <summary>The own cards by their ids in the rules, in that order.</summary>
    public int[] Cards { get; set; } = [];

    /// <summary>How many own cards have come.</summary>
    public int Count { get; set; }

    public float ScaleTo { get; set; } = 1;

    /// <summary>Degrees.</summary>
    public float RotateBy { get; set; }

    /// <summary>Once for each card that has come.</summary>
    public Action? OnFlyedTo { get; set; }

    /// <summary>Points out the sets in the own hand.</summary>
    public Action<HighlightCardArgs>? OnHighlight { get; set; }
}

/// <param name="duration">Seconds.</param>
/// <param name="cards">The cards of each set, by their ids in the rules.</param>
public sealed record HighlightCardArgs(float duration, int[][] cards);
