namespace Tolvix.Game;

/// <summary>How a card is shown. A view keeps the record that it was given and writes its changes into it.</summary>
public sealed class CardViewData
{
    public Card? Card { get; set; }

    /// <summary>Shows the back, whatever the card is.</summary>
    public bool HideCard { get; set; }

    public bool IsDimColor { get; set; }

    /// <summary>Degrees about x, y and z.</summary>
    public Vector3 ImageEuler { get; set; }

    public float Alpha { get; set; } = 1;

    /// <summary>Also when the card's value is not known.</summary>
    public bool ShowBackCard => HideCard || Card is not { Kind: not CardKind.Anonymous };
}
