using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>A component that the keyboard can work with.</summary>
public interface IFocusTarget
{
    bool CanFocus => true;

    void OnFocus(bool hasFocus, bool byKeyboard) { }

    /// <summary>Says whether the key was of use; otherwise it may move the focus or go back.</summary>
    bool OnKey(KeyPress key) => false;

    void OnText(string text) { }
}

/// <summary>
/// Brings keys to the control that has the focus. Tab and the arrows move the focus to controls that the pointer could
/// reach as well, so nothing behind a popup or a waiting screen answers.
/// </summary>
public sealed class Keyboard
{
    readonly World world;
    readonly List<Component> candidates = [];

    internal Keyboard(World world) => this.world = world;

    /// <summary>The component that gets the keys.</summary>
    public Component? Focused { get; private set; }

    /// <summary>What to draw a frame around, so that who plays with keys sees where they are. Text fields show it themselves.</summary>
    internal SceneObject? Marked { get; private set; }

    /// <summary>Escape, unless the focused control had a use for it.</summary>
    public event Action? BackPressed;

    public void Focus(Component? target) => Focus(target, false);

    internal void Update()
    {
        var input = world.Input;
        if (Focused != null && (!Focused.IsActiveAndEnabled || !((IFocusTarget)Focused).CanFocus)) Focus(null);
        // A key may change the list by sending the program elsewhere.
        for (var i = 0; i < input.KeyPresses.Count; i++)
        {
            try
            {
                Press(input.KeyPresses[i]);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, "A key failed");
            }
        }
    }

    /// <summary>The press of a pointer takes the focus along, or away.</summary>
    internal void FocusPressed(SceneObject? hit)
    {
        if (hit?.GetInParent<KeepsFocus>() != null) return;
        for (; hit.Exists(); hit = hit.Parent)
            foreach (var component in hit.Components)
                if (component is IFocusTarget { CanFocus: true } && component.IsActiveAndEnabled)
                {
                    Focus(component);
                    return;
                }
        Focus(null);
    }

    void Focus(Component? target, bool byKeyboard)
    {
        Marked = byKeyboard && target is not TextInput ? target?.Host : null;
        if (Focused == target) return;
        var before = Focused;
        Focused = target;
        if (target.Exists() && byKeyboard) ShowInScrollAreas(target.Host);
        if (before.Exists()) ((IFocusTarget)before).OnFocus(false, byKeyboard);
        // The one that lost it may have given it to somebody else.
        if (Focused == target) (target as IFocusTarget)?.OnFocus(true, byKeyboard);
    }

    void Press(KeyPress key)
    {
        var focused = Focused.Exists() && IsReachable(Focused) ? (IFocusTarget)Focused : null;
        if (key.Text != null)
        {
            focused?.OnText(key.Text);
            return;
        }
        if (focused?.OnKey(key) == true) return;
        switch (key.Key)
        {
            case Keys.Escape when !key.IsRepeat: BackPressed?.Invoke(); break;
            case Keys.Tab: Step((key.Modifiers & KeyModifiers.Shift) != 0 ? -1 : 1); break;
            case Keys.Left: Go(new Vector2(-1, 0)); break;
            case Keys.Right: Go(new Vector2(1, 0)); break;
            case Keys.Up: Go(new Vector2(0, 1)); break;
            case Keys.Down: Go(new Vector2(0, -1)); break;
        }
    }

    /// <summary>In drawing order, which is the reading order of a well-made screen.</summary>
    void Step(int direction)
    {
        Collect();
        if (candidates.Count == 0) return;
        var index = Focused == null ? -1 : candidates.IndexOf(Focused);
        if (index < 0 && direction < 0) index = 0;
        Focus(candidates[(index + direction + candidates.Count) % candidates.Count], true);
    }

    /// <summary>To the nearest control that lies more that way than aside.</summary>
    void Go(Vector2 direction)
    {
        if (Focused == null) return;
        Collect();
        var from = Center(Focused);
        Component? best = null;
        var shortest = float.MaxValue;
        foreach (var candidate in candidates)
        {
            var way = Center(candidate) - from;
            var along = Vector2.Dot(way, direction);
            var aside = (way - direction * along).Length();
            if (along < 1 || aside > along * 2 || along + aside * 2 >= shortest) continue;
            shortest = along + aside * 2;
            best = candidate;
        }
        if (best != null) Focus(best, true);
    }

    void Collect()
    {
        candidates.Clear();
        foreach (var root in world.Roots) Collect(root);
    }

    void Collect(SceneObject at)
    {
        if (!at.ActiveSelf) return;
        foreach (var component in at.Components)
            if (component is IFocusTarget { CanFocus: true } && component.Enabled && IsReachable(component)) candidates.Add(component);
        foreach (var child in at.Children) Collect(child);
    }

    static bool IsReachable(Component component)
    {
        var (target, point) = (component.Host, Center(component));
        // What was scrolled out of sight can be reached when its scroll area can.
        for (var at = target.Parent; at != null; at = at.Parent)
            if (at.Get<ScrollArea>() is { } area && !at.Rect.Contains(point)) (target, point) = (at, Center(area));
        var hit = HitTest.Find(point);
        // Keys on the screen may cover the very input that they write into. The real ones go past them.
        if (hit?.GetInParent<KeepsFocus>() is { } keys) hit = HitTest.Find(point, keys.Host);
        return target.IsAtOrAbove(hit);
    }

    static void ShowInScrollAreas(SceneObject target)
    {
        for (var at = target.Parent; at != null; at = at.Parent) at.Get<ScrollArea>()?.Reveal(target);
    }

    static Vector2 Center(Component component) => component.Rect.ToWorld(component.Rect.Min + component.Rect.Size / 2);
}
