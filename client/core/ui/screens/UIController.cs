using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// The base of every screen and popup. A screen is a template and a class of the same name; <see cref="UIManager"/>
/// makes it once and shows it as often as it is wanted. A showing runs: <see cref="OnDataContextChanged"/>,
/// <see cref="InstallHookOnAppear"/>, <see cref="OnBeforeAppear"/>, activation, a frame, <see cref="OnAfterAppear"/>;
/// its end: <see cref="OnBeforeDisappear"/>, deactivation, a frame, <see cref="OnAfterDisappear"/>,
/// <see cref="UninstallHookOnDisappear"/>. A screen that others cover goes through both as well.
/// </summary>
public class UIController : UIResolver
{
    bool isAwaked;
    bool hasPendingBeforeAppear;
    bool installedHooks;
    int showings;

    /// <summary>The name under which the screen is opened: its class's, unless the template gives another.</summary>
    public string ControllerName { get => field.Length > 0 ? field : GetType().Name; set; } = "";

    /// <summary>How it is shown; the template says how it is shown when the opener doesn't mind.</summary>
    public UIMode Mode { get; set; }

    /// <summary>Whether everything behind it gets dark while it is the topmost overlay.</summary>
    public bool Dims { get; set; } = true;

    /// <summary>Whether nothing behind it can be used meanwhile.</summary>
    public bool IsModal { get; set; } = true;

    public bool HasUITransition { get; set; } = true;

    /// <summary>Keys of red dots that count as seen once this screen was.</summary>
    public List<string> ManagedRedDots { get; set; } = [];

    public bool ClearRedDotsOnAppear { get; set; }

    public bool ClearRedDotsOnDisappear { get; set; }

    /// <summary>What is worth loading before the screen is first shown.</summary>
    public List<ResourcePlaceholder> SmartPreloadResources { get; set; } = [];

    /// <summary>Closes the screen.</summary>
    [UIOutlet("@[Button] Close", true)]
    public Button? BtnHideThis { get; set; }

    /// <summary>What the screen shows. Setting it tells the screen, also when it is the same.</summary>
    [NotAuthored]
    public object? DataContext
    {
        get;
        set
        {
            field = value;
            OnDataContextChanged();
        }
    }

    /// <summary>Whether nothing is lost when the screen is hidden and shown again by itself.</summary>
    public virtual bool CanShowAnew => true;

    /// <summary>Closes the screen, whoever asks.</summary>
    public virtual void HideThis() => UIManager.I?.Hide(this);

    /// <summary>Says whether the screen had a use for the back key; otherwise it closes.</summary>
    public virtual bool HandleBack() => false;

    /// <summary>Whether the screen has something to show when it would open by itself.</summary>
    public virtual Task<bool> IsDirtyForAutoPopup() => Task.FromResult(true);

    /// <summary>The screen was made and will be shown some time.</summary>
    public virtual void OnUIManagerPreload()
    {
        foreach (var placeholder in SmartPreloadResources) placeholder.SmartPreload();
    }

    /// <summary>The screen is the topmost one, again after every change of the stack.</summary>
    public virtual void OnTopController() { }

    /// <summary>The screen was closed, by whomever. One that others only cover is still open.</summary>
    public virtual void OnClosed() { }

    /// <summary>There is new data. At the first showing this comes before <see cref="Component.OnCreated"/>.</summary>
    protected virtual void OnDataContextChanged() { }

    /// <summary>The place to listen to others; left again in <see cref="UninstallHookOnDisappear"/>.</summary>
    protected virtual void InstallHookOnAppear() { }

    protected virtual void UninstallHookOnDisappear() { }

    protected virtual void OnBeforeAppear()
    {
        if (ClearRedDotsOnAppear) ClearRedDots();
    }

    protected virtual void OnAfterAppear() { }

    protected virtual void OnBeforeDisappear()
    {
        if (ClearRedDotsOnDisappear) ClearRedDots();
    }

    protected virtual void OnAfterDisappear() { }

    protected override void OnCreated()
    {
        isAwaked = true;
        if (hasPendingBeforeAppear) PrepareToAppear();
        hasPendingBeforeAppear = false;
    }

    protected override void OnStarted()
    {
        if (BtnHideThis.Exists()) BtnHideThis.Clicked += HideThis;
    }

    protected override void OnDestroyed() => UninstallHooks();

    /// <summary>For <see cref="UIManager"/> alone.</summary>
    internal IEnumerator Show(UIMode mode, object? dataContext)
    {
        var showing = ++showings;
        Mode = mode;
        DataContext = dataContext;
        if (isAwaked) PrepareToAppear();
        else hasPendingBeforeAppear = true;
        Host.SetActive(true);
        yield return null;
        // Something may have covered it at once.
        if (showing == showings && this.Exists() && Host.ActiveSelf) OnAfterAppear();
    }

    /// <summary>For <see cref="UIManager"/> alone.</summary>
    internal IEnumerator Hide()
    {
        var hidden = showings;
        OnBeforeDisappear();
        Host.SetActive(false);
        yield return null;
        // Shown again meanwhile, the screen still needs its hooks.
        if (hidden != showings || !this.Exists()) yield break;
        OnAfterDisappear();
        UninstallHooks();
    }

    void PrepareToAppear()
    {
        if (!installedHooks) InstallHookOnAppear();
        installedHooks = true;
        OnBeforeAppear();
    }

    void UninstallHooks()
    {
        if (installedHooks) UninstallHookOnDisappear();
        installedHooks = false;
    }

    void ClearRedDots()
    {
        foreach (var key in ManagedRedDots) RedDotManager.I.MarkAskViewed(key, true, true);
    }
}
