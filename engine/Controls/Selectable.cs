using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>
/// What can be pressed and reached by the keyboard. It shows its state by itself: it shrinks a little under the finger,
/// grows a little under the mouse or with the keyboard's focus, and is dark while it can't be used.
/// </summary>
public abstract class Selectable : Component, IPressTarget, IHoverTarget, IFocusTarget
{
    const float PressedScale = 0.94f;
    const float HoveredScale = 1.03f;
    const float DisabledBrightness = 0.8f;

    Tween? motion;
    Vector2? restScale;
    bool isHovered;
    bool isFocused;
    bool isPressed;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsCreated) ShowUsable();
        }
    } = true;

    /// <summary>Controls that move or recolour by themselves switch this off.</summary>
    public bool ShowsState { get; set; } = true;

    /// <summary>Whether it answers: a group above can take all its controls out of play.</summary>
    public bool IsUsable
    {
        get
        {
            if (!Interactable || !IsActiveAndEnabled) return false;
            for (var at = Host; at != null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { Enabled: true, Interactable: false }) return false;
            return true;
        }
    }

    bool IFocusTarget.CanFocus => IsUsable && CanFocus;

    SceneObject? IFocusTarget.Framed => ShowsFocus ? null : Host;

    private protected virtual bool CanFocus => true;

    /// <summary>Whether the focus can be seen without a frame.</summary>
    private protected virtual bool ShowsFocus => false;

    /// <summary>The player has clicked a control or pressed its key; raised before anybody else learns of it.</summary>
    public static event Action<Selectable>? Used;

    private protected virtual void OnUsed() { }

    /// <summary>Does what a click does, if the control can be used.</summary>
    internal void Press()
    {
        if (IsUsable) Use();
    }

    void Use()
    {
        Used?.Invoke(this);
        OnUsed();
    }

    protected override void OnCreated()
    {
        if (!Interactable) ShowUsable();
    }

    protected override void OnDeactivated()
    {
        isHovered = isFocused = isPressed = false;
        motion?.Kill();
        if (restScale is { } scale) Rect.Scale = scale;
        restScale = null;
    }

    public virtual void OnPointerDown(PointerMove pointer) => SetPressed(IsUsable);

    public virtual void OnPointerUp(PointerMove pointer) => SetPressed(false);

    public virtual void OnPointerCancel() => SetPressed(false);

    public virtual void OnPointerClick(PointerMove pointer) => Press();

    public virtual void OnHover(bool isOver)
    {
        isHovered = isOver;
        Animate();
    }

    public virtual void OnFocus(bool hasFocus, bool byKeyboard)
    {
        isFocused = hasFocus && byKeyboard;
        Animate();
    }

    public virtual bool OnKey(KeyPress key)
    {
        if (key.Key is not (Keys.Enter or Keys.Space) || key.IsRepeat) return false;
        Press();
        return true;
    }

    public virtual void OnText(string text) { }

    void SetPressed(bool value)
    {
        isPressed = value;
        Animate();
    }

    void Animate()
    {
        if (!ShowsState || !IsActiveAndEnabled) return;
        var factor = isPressed ? PressedScale : (isHovered || isFocused) && IsUsable ? HoveredScale : 1;
        if (factor == 1 && restScale == null) return;
        var rest = restScale ??= Rect.Scale;
        motion?.Kill();
        motion = Host.TweenScale(rest * factor, isPressed ? 0.06f : 0.16f).SetEase(isPressed ? Ease.OutQuad : Ease.OutBack).SetUnscaled();
        if (factor == 1) motion.OnComplete(() => restScale = null);
    }

    void ShowUsable()
    {
        if (!ShowsState) return;
        Host.GetOrAdd<CanvasGroup>().Brightness = Interactable ? 1 : DisabledBrightness;
    }
}
