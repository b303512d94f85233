namespace Tolvix.Game;

/// <summary>Asks a player who does nothing whether somebody is still there.</summary>
public sealed class IdleCheckToContinueController : UIAutoChoseOptions;
