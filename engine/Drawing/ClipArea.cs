namespace Tolvix.Engine;

/// <summary>Nothing below this object shows, or takes the pointer, outside its rectangle.</summary>
public sealed class ClipArea : Component;
