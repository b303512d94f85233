namespace Tolvix.Engine;

public enum TouchPhase { Began, Moved, Held, Ended, Cancelled }

/// <summary>A finger on the screen, or the left mouse button. It is "moved" only in frames in which it moved.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Delta);
