namespace Tolvix.Game;

/// <summary>Asks whether to play on for the next pot.</summary>
public sealed class SoloAskToContinueController : UIAutoChoseOptions;
