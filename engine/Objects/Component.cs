using System.Collections;

namespace Tolvix.Engine;

/// <summary>
/// A piece of behaviour or looks on a scene object. Its life: constructed (public members can be written at once),
/// created at the first activation, activated at every activation, started once before its first frame, then called
/// every frame, deactivated, destroyed. Created and activated run inside the call that activates; started never does.
/// </summary>
public abstract class Component : EngineObject
{
    bool enabled = true;

    internal bool IsCreated;
    internal bool IsActivated;
    internal bool IsStarted;
    internal bool IsListed;
    internal FrameCall Calls;

    /// <summary>The object that this component sits on.</summary>
    public SceneObject Host { get; internal set; } = null!;

    public RectTransform Rect => Host.Rect;

    /// <summary>The component's own switch, beside its object's.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Host == null || !Host.ActiveInTree) return;
            if (value) Activate();
            else Deactivate();
        }
    }

    public bool IsActiveAndEnabled => enabled && this.Exists() && Host.ActiveInTree;

    protected virtual void OnCreated() { }

    protected virtual void OnActivated() { }

    protected virtual void OnStarted() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDeactivated() { }

    protected virtual void OnDestroyed() { }

    /// <summary>The window was minimised (true) or came back.</summary>
    protected virtual void OnPause(bool isPaused) { }

    protected virtual void OnFocus(bool hasFocus) { }

    protected virtual void OnQuit() { }

    /// <summary>Runs the first step at once. The routine ends with this component's object, or its deactivation.</summary>
    public Routine StartRoutine(IEnumerator body) => World.Current.Routines.Start(this, body);

    public void StopAllRoutines() => World.Current.Routines.StopAll(this);

    public T? Get<T>() where T : class => Host.Get<T>();

    /// <summary>Destroys this component alone, at the end of the frame.</summary>
    public void Destroy() => World.Current.Destroy(this);

    internal void Create()
    {
        if (IsCreated || IsDestroyed) return;
        IsCreated = true;
        Guard(static component => component.OnCreated());
    }

    internal void Activate()
    {
        if (IsActivated || IsDestroyed || !enabled || !Host.ActiveInTree) return;
        IsActivated = true;
        World.Current.Calls.Add(this);
        Guard(static component => component.OnActivated());
    }

    internal void Deactivate()
    {
        if (!IsActivated) return;
        IsActivated = false;
        Guard(static component => component.OnDeactivated());
    }

    internal void Start()
    {
        IsStarted = true;
        Guard(static component => component.OnStarted());
    }

    internal void Update() => Guard(static component => component.OnUpdate());

    internal void LateUpdate() => Guard(static component => component.OnLateUpdate());

    internal void Pause(bool isPaused) => Guard(component => component.OnPause(isPaused));

    internal void Focus(bool hasFocus) => Guard(component => component.OnFocus(hasFocus));

    internal void Quit() => Guard(static component => component.OnQuit());

    internal void EndLife()
    {
        if (IsDestroyed) return;
        Deactivate();
        StopAllRoutines();
        if (IsCreated) Guard(static component => component.OnDestroyed());
        IsDestroyed = true;
    }

    void Guard(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"{GetType().Name} on {Host.Path}");
        }
    }
}
