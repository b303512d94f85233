namespace Tolvix.Game;

/// <summary>Where players dress.</summary>
public sealed class ClothesDetail : UIController;
