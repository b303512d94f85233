namespace Tolvix.Game;

/// <summary>Shows which cards beat which.</summary>
public sealed class CardController : UIController;
