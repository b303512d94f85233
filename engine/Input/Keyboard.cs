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

    /// <summary>What to draw a frame around for who plays with keys; null where the focus shows in another way.</summary>
    SceneObject? Framed => null;
}

/// <summary>
/// Brings keys to the control that has the focus. Tab and the arrows move the focus to controls that the pointer could
/// reach as well, so nothing behind a popup or a waiting screen answers. Keys with a <see cref="Shortcut"/> press their
/// control from anywhere.
/// </summary>
public sealed class Keyboard
{
    readonly World world;
    readonly List<Component> candidates = [];

    /// <summary>What had the focus before something came over it, the latest last.</summary>
    readonly List<(Component Target, bool IsMarked)> covered = [];

    internal Keyboard(World world) => this.world = world;

    /// <summary>The component that gets the keys.</summary>
    public Component? Focused { get; private set; }

    /// <summary>What has a frame, so that who plays with keys sees where they are.</summary>
    internal SceneObject? Marked { get; private set; }

    /// <summary>Whether the player walks about by keys, rather than by the pointer.</summary>
    public bool IsInUse { get; private set; }

    /// <summary>Escape, unless the focused control had a use for it.</summary>
    public event Action? BackPressed;

    /// <summary>Who plays by keys sees it.</summary>
    public void Focus(Component? target) => Focus(target, IsInUse);

    internal void Update()
    {
        var input = world.Input;
        if (Focused != null && !CanHaveFocus(Focused)) Focus(null, false);
        if (Focused == null && covered.Count > 0) GoBackToCovered();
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
        IsInUse = false;
        if (hit?.GetInParent<KeepsFocus>() != null) return;
        for (; hit.Exists(); hit = hit.Parent)
            foreach (var component in hit.Components)
                if (component is IFocusTarget { CanFocus: true } && component.IsActiveAndEnabled)
                {
                    Focus(component, false);
                    return;
                }
        covered.RemoveAll(static other => !other.Target.Exists() || IsReachable(other.Target));
        Focus(null, false);
    }

    void Focus(Component? target, bool byKeyboard)
    {
        var wasMarked = Marked != null;
        Marked = byKeyboard ? (target as IFocusTarget)?.Framed : null;
        if (Focused == target) return;
        var before = Focused;
        covered.RemoveAll(other => other.Target == target || other.Target == before);
        if (before.Exists() && target.Exists() && CanHaveFocus(before) && !IsReachable(before)) covered.Add((before, wasMarked));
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
        var isWriting = focused is TextInput;
        IsInUse |= !isWriting || key.Key == Keys.Tab;
        // Enter means the one thing to press, unless the player has gone to another by keys.
        if (key is { Key: Keys.Enter, IsRepeat: false } && Marked == null && focused is null or Selectable && !isWriting && PressShortcut(key.Key)) return;
        if (focused?.OnKey(key) == true) return;
        if (!key.IsRepeat && key.Modifiers == 0 && (!isWriting || key.Key == Keys.Enter) && PressShortcut(key.Key)) return;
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

    /// <summary>What lies above the others goes first.</summary>
    bool PressShortcut(Keys key)
    {
        Collect();
        var pressed = candidates.FindLast(candidate => candidate.Get<Shortcut>() is { IsActiveAndEnabled: true } shortcut && shortcut.Key == key);
        (pressed as Selectable)?.Press();
        return pressed != null;
    }

    /// <summary>What lay over the control has gone, so the player goes on there.</summary>
    void GoBackToCovered()
    {
        covered.RemoveAll(static other => !other.Target.Exists() || !CanHaveFocus(other.Target));
        if (covered.Count == 0 || !IsReachable(covered[^1].Target)) return;
        var (target, isMarked) = covered[^1];
        Focus(target, isMarked);
    }

    static bool CanHaveFocus(Component component) => component.IsActiveAndEnabled && ((IFocusTarget)component).CanFocus;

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
        if (Focused == null)
        {
            Step(1);
            return;
        }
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
