namespace Tolvix.Game;

// Popups that explain something. What they say stands in their templates.

public sealed class BattlePassGuideController : UIController;

public sealed class LevelGuideController : UIController;

/// <summary>The rules of ranked matches.</summary>
public sealed class LuatChoiDauHangController : UIController;

/// <summary>The rules of tournaments.</summary>
public sealed class LuatChoiGiaiDauController : UIController;

/// <summary>The rules of the event with points.</summary>
public sealed class LuatChoiEvent83Controller : UIController;

/// <summary>The rules of the lucky wheel.</summary>
public sealed class LuatChoiVongQuayController : UIController;

/// <summary>What one can do without the mouse.</summary>
public sealed class KeysGuideController : UIController;

/// <summary>What lies in the chests.</summary>
public sealed class KhoBauController : UIController;

/// <summary>What hands are worth at Xi Dach, and who deals.</summary>
public sealed class XiDachGuideController : UIController;
