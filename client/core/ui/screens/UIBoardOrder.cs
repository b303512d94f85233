namespace Tolvix.Core;

/// <summary>
/// Some panels of the lobby lie below the screens, but above them while they are open. This moves them up and down; they
/// are loaded by placeholders.
/// </summary>
public sealed class UIBoardOrderControl : Component
{
    public static UIBoardOrderControl? I { get; private set; }

    public List<ResourcePlaceholder> TargetHolders { get; set; } = [];

    public bool HasOpenPanel => TargetHolders.Exists(static holder => ControlOf(holder) is { IsActiveOverlay: true });

    /// <summary>Above all screens, once more if it is there already; but never above an alert or the waiting overlay.</summary>
    public void MoveToUIContainer(UIBoardOrderTarget target)
    {
        if (!target.IsActiveOverlay) return;
        foreach (var holder in TargetHolders)
            if (ControlOf(holder) == target) MoveUp(holder);
    }

    protected override void OnCreated() => I = this;

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }

    protected override void OnLateUpdate()
    {
        if (UIManager.I is not { } screens) return;
        foreach (var holder in TargetHolders)
        {
            if (ControlOf(holder) is not { } control) continue;
            if (control.IsActiveOverlay && holder.Host.Parent != screens.Container) MoveUp(holder);
            else if (!control.IsActiveOverlay) holder.Host.SetParent(screens.UIBoardContainer);
        }
    }

    static void MoveUp(ResourcePlaceholder holder)
    {
        if (UIManager.I is not { } screens || screens.GetTopController() is UIAlert || screens.IsUIWaitingActive()) return;
        holder.Host.SetParent(screens.Container);
        holder.Host.SetAsLastSibling();
    }

    static UIBoardOrderTarget? ControlOf(ResourcePlaceholder holder) => holder.Exists() ? holder.LoadedObject?.Get<UIBoardOrderTarget>() : null;
}

/// <summary>On a panel that <see cref="UIBoardOrderControl"/> moves.</summary>
public sealed class UIBoardOrderTarget : Component
{
    /// <summary>The panel is open while this can be seen.</summary>
    public SceneObject? CheckTarget { get; set; }

    /// <summary>The screen that the panel belongs to: it comes up again whenever that screen is the topmost.</summary>
    public string ParentController { get; set; } = "";

    /// <summary>The back key was pressed while nothing lies above the open panel.</summary>
    public event Action? BackPressed;

    public bool IsActiveOverlay => CheckTarget is { IsDestroyed: false, ActiveInTree: true };

    public static void TrySetParentController(SceneObject? orderTarget, string controller)
    {
        if (orderTarget.Exists() && orderTarget.Get<UIBoardOrderTarget>() is { } target) target.ParentController = controller;
    }

    protected override void OnStarted()
    {
        UIManager.OnUIStackChanged += Follow;
        UIManager.I?.BackPressed += UseBack;
    }

    protected override void OnDestroyed()
    {
        UIManager.OnUIStackChanged -= Follow;
        UIManager.I?.BackPressed -= UseBack;
    }

    bool UseBack()
    {
        if (!IsActiveOverlay || UIManager.I?.GetTopController() is { } top && top.ControllerName != ParentController) return false;
        BackPressed?.Invoke();
        return true;
    }

    void Follow(UIController? top)
    {
        if (ParentController != "" && top?.ControllerName == ParentController) UIBoardOrderControl.I?.MoveToUIContainer(this);
    }
}
