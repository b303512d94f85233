namespace Tolvix.Game;

/// <summary>Matches that lie on the device as files. None are written yet.</summary>
public sealed class LocalMatchHistoryController : UIController;
