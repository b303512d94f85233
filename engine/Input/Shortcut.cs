using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>
/// A key that presses the control on the same object, wherever the focus is, as long as the pointer could press it too.
/// </summary>
public sealed class Shortcut : Component, IHoverTarget
{
    bool isHovered;

    public Keys Key { get; set; }

    /// <summary>Names the key while the mouse is over the control, and to who plays by keys.</summary>
    public SceneObject? Hint { get; set; }

    public void OnHover(bool isOver) => isHovered = isOver;

    protected override void OnDeactivated() => isHovered = false;

    protected override void OnUpdate() => Hint?.SetActive(isHovered || World.Current.Keyboard.IsInUse);
}
