using System.Collections;

namespace Tolvix.Engine;

/// <summary>
/// Everything that lives in the running program: the tree of objects, its clocks, routines and scenes, and the order
/// of a frame. There is one at a time, and it belongs to the thread that made it.
/// </summary>
public sealed class World : IDisposable
{
    static World? current;

    readonly MainThread mainThread = new();
    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    readonly List<EngineObject> destroyed = [];
    TaskCompletionSource? nextFrame;
    Vector2 canvasSize = CanvasScaler.DesignSize;

    public World(ITimeSource? timeSource = null)
    {
        Time = new FrameTime(timeSource ?? new SystemTimeSource());
        Routines = new RoutineRunner(this);
        Tweens = new TweenRunner(Time);
        Scenes = new Scenes(this);
        Pointer = new Pointer(this);
        Keyboard = new Keyboard(this);
        Scaler = new CanvasScaler(this);
        MakeCurrent();
    }

    public static World Current => current ?? throw new InvalidOperationException("There is no world yet");

    public static bool HasCurrent => current != null;

    public FrameTime Time { get; }

    public Scenes Scenes { get; }

    /// <summary>Decides how large the canvas is in its window.</summary>
    public CanvasScaler Scaler { get; }

    /// <summary>Mouse and keyboard as the devices report them.</summary>
    public RawInput Input { get; } = new();

    public Pointer Pointer { get; }

    public Keyboard Keyboard { get; }

    /// <summary>Objects without a parent, in drawing order.</summary>
    public List<SceneObject> Roots { get; } = [];

    /// <summary>The window in canvas units.</summary>
    public Vector2 CanvasSize
    {
        get => canvasSize;
        set
        {
            if (canvasSize == value) return;
            canvasSize = value;
            foreach (var root in Roots) root.Rect.MarkDirty();
            CanvasSizeChanged?.Invoke();
        }
    }

    public event Action? CanvasSizeChanged;

    /// <summary>After the late updates: tweens and skeletons.</summary>
    public event Action? Animating;

    /// <summary>The program is about to end; also the place for services to save.</summary>
    public event Action? Quitting;

    internal RoutineRunner Routines { get; }

    internal FrameCalls Calls { get; } = new();

    internal TweenRunner Tweens { get; }

    internal LayoutRunner Layout { get; } = new();

    /// <summary>A world whose time stands still until <see cref="Step"/> moves it.</summary>
    public static World ForTests() => new(new ManualTimeSource());

    /// <summary>Runs a call on the main thread, in the next frame. May be called from any thread.</summary>
    public void Post(Action call) => mainThread.Post(static state => ((Action)state!)(), call);

    /// <summary>Done in the next frame, before its updates.</summary>
    public Task NextFrame() => (nextFrame ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    /// <summary>Starts a routine that belongs to no object and so ends only by itself.</summary>
    public Routine StartRoutine(IEnumerator body) => Routines.Start(null, body);

    /// <summary>Moves the time of a test and plays one frame.</summary>
    public void Step(double seconds = 1 / 60.0)
    {
        ((ManualTimeSource)Time.Source).Advance(seconds);
        BeginFrame();
        EndFrame();
    }

    /// <summary>Everything of a frame that comes before its drawing.</summary>
    public void BeginFrame()
    {
        Time.BeginFrame();
        Pointer.Update();
        Keyboard.Update();
        Scenes.BeginFrame();
        var waiting = nextFrame;
        nextFrame = null;
        waiting?.SetResult();
        mainThread.Run();
        Calls.Start();
        Calls.Update();
        Routines.ResumeAll();
        Calls.LateUpdate();
        Tweens.Run();
        Raise(Animating);
        Layout.Run();
    }

    /// <summary>What follows the drawing: destructions take effect.</summary>
    public void EndFrame()
    {
        for (var i = 0; i < destroyed.Count; i++)
        {
            if (destroyed[i] is SceneObject sceneObject) sceneObject.EndLife();
            else if (destroyed[i] is Component { IsDestroyed: false } component) component.Host.Remove(component);
        }
        destroyed.Clear();
        Input.EndFrame();
    }

    /// <summary>The window was minimised, or came back.</summary>
    public void Pause(bool isPaused) => Tell(component => component.Pause(isPaused));

    public void Focus(bool hasFocus) => Tell(component => component.Focus(hasFocus));

    public void Quit()
    {
        Tell(static component => component.Quit());
        Raise(Quitting);
    }

    /// <summary>Only one world plays at a time. Whoever keeps several says which.</summary>
    public void MakeCurrent()
    {
        current = this;
        SynchronizationContext.SetSynchronizationContext(mainThread);
    }

    /// <summary>Ends all objects and routines at once.</summary>
    public void Dispose()
    {
        foreach (var root in Roots.ToArray()) root.EndLife();
        Routines.StopAll();
        if (current == this) current = null;
        SynchronizationContext.SetSynchronizationContext(outerContext);
    }

    internal void AddRoot(SceneObject root)
    {
        root.Scene = Scenes.Active;
        Roots.Add(root);
        SortRoots();
    }

    internal void SortRoots()
    {
        // Insertion sort keeps equal ones in order, and the list is nearly always sorted already.
        for (var i = 1; i < Roots.Count; i++)
            for (var at = i; at > 0 && Roots[at - 1].RootOrder > Roots[at].RootOrder; at--)
                (Roots[at - 1], Roots[at]) = (Roots[at], Roots[at - 1]);
    }

    internal void Destroy(EngineObject value)
    {
        if (!value.IsDestroyed) destroyed.Add(value);
    }

    /// <summary>Whatever fails in a frame, the next one comes.</summary>
    static void Raise(Action? calls)
    {
        try
        {
            calls?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "A frame's step failed");
        }
    }

    void Tell(Action<Component> call)
    {
        foreach (var root in Roots.ToArray())
            foreach (var component in root.GetAllInChildren<Component>())
                if (component.IsActivated) call(component);
    }
}
