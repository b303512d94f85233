namespace Tolvix.Engine;

/// <summary>A component that can be seen. It draws inside its object's rectangle, after its parent and before its children.</summary>
public abstract class Graphic : Component
{
    /// <summary>Tints what is drawn; its alpha counts on top of the group's opacity.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether the pointer ends here rather than at what lies below.</summary>
    public bool CatchesPointer { get; set; } = true;

    protected internal abstract void Draw(DrawBatch batch);
}
