namespace Tolvix.Engine;

/// <summary>Fades an object and all below it, and can take them out of play for the pointer.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>From 0, nothing to be seen, to 1.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>From 0, black, to 1.</summary>
    public float Brightness { get; set; } = 1;

    /// <summary>Controls below answer to the pointer and the keyboard.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer finds anything below; otherwise it goes through to what lies behind.</summary>
    public bool CatchesPointer { get; set; } = true;
}
