namespace Tolvix.Engine;

/// <summary>Pressing what lies below this object leaves the keyboard where it is, as keys on the screen want it.</summary>
public sealed class KeepsFocus : Component;
