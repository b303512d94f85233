namespace Tolvix.Engine;

/// <summary>What an object wishes from the layout group above it.</summary>
public sealed class LayoutItem : Component
{
    /// <summary>Left alone: placed by hand, and no room is kept for it.</summary>
    public bool Ignore { get; set; }

    /// <summary>The size it asks for, in groups that set sizes; 0 leaves it to its content.</summary>
    public float Width { get; set; }

    public float Height { get; set; }

    /// <summary>Its share of the room that is left along the group's direction.</summary>
    public float Grow { get; set; }
}
