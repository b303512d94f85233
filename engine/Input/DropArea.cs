namespace Tolvix.Engine;

/// <summary>Tells code what was dropped here; comes after the dragged object's own end.</summary>
public sealed class DropArea : Component, IDropTarget
{
    public event Action<SceneObject, PointerMove>? Dropped;

    void IDropTarget.OnDrop(SceneObject dragged, PointerMove pointer) => Dropped?.Invoke(dragged, pointer);
}
