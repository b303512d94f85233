using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

[Flags]
public enum PointerButtons { None = 0, Left = 1, Right = 2, Middle = 4 }

[Flags]
public enum KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4 }

/// <summary>A key going down, also again and again while it is held.</summary>
/// <param name="Text">Instead of a key: what was typed, composed letters included. Control characters come as keys only.</param>
public readonly record struct KeyPress(Keys Key, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeat = false, string? Text = null);

/// <summary>
/// What the devices say in this frame, before anybody asks what it hits. The window writes it before
/// each frame, tests write it themselves; the presses and the wheel last one frame.
/// </summary>
public sealed class RawInput
{
    readonly List<KeyPress> keyPresses = [];
    readonly HashSet<Keys> held = [];

    /// <summary>The mouse on the canvas, in canvas units.</summary>
    public Vector2 Pointer { get; set; }

    public PointerButtons Buttons { get; set; }

    /// <summary>Notches that the wheel turned in this frame, up and right positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>Whether the window takes part at all; a window without focus reports no buttons and no keys.</summary>
    public bool HasFocus { get; set; } = true;

    /// <summary>Keys and letters in the order of their arrival: who types fast changes the field in the middle of a frame.</summary>
    public List<KeyPress> KeyPresses => keyPresses;

    public KeyModifiers Modifiers =>
        (IsHeld(Keys.LeftShift) || IsHeld(Keys.RightShift) ? KeyModifiers.Shift : 0)
        | (IsHeld(Keys.LeftControl) || IsHeld(Keys.RightControl) || IsCommandHeld ? KeyModifiers.Control : 0)
        | (IsHeld(Keys.LeftAlt) || IsHeld(Keys.RightAlt) ? KeyModifiers.Alt : 0);

    /// <summary>What others copy and paste with, Macs do with Command.</summary>
    bool IsCommandHeld => OperatingSystem.IsMacOS() && (IsHeld(Keys.LeftWindows) || IsHeld(Keys.RightWindows));

    public bool IsHeld(Keys key) => held.Contains(key);

    public void Press(Keys key) => keyPresses.Add(new KeyPress(key, Modifiers, !held.Add(key)));

    public void Release(Keys key) => held.Remove(key);

    /// <summary>Letters that follow each other stay together, for some need two characters.</summary>
    public void Type(string text)
    {
        if (keyPresses.Count > 0 && keyPresses[^1].Text is { } before) keyPresses[^1] = keyPresses[^1] with { Text = before + text };
        else keyPresses.Add(new KeyPress(Keys.None, Text: text));
    }

    /// <summary>Nothing is held any more, as when the window loses focus.</summary>
    public void ReleaseAll()
    {
        held.Clear();
        Buttons = PointerButtons.None;
    }

    internal void EndFrame()
    {
        keyPresses.Clear();
        Wheel = Vector2.Zero;
    }
}
