namespace Tolvix.Engine;

/// <summary>
/// For keys on the screen: pressing what lies below this object leaves the focus where it is, and the real keyboard still
/// reaches what is behind.
/// </summary>
public sealed class KeepsFocus : Component;
