namespace Tolvix.Engine;

/// <summary>A scene on its way. Routines can wait for it.</summary>
public sealed class SceneLoad(string name) : IWaitable
{
    public string Name => name;

    public float Progress => IsDone ? 1 : 0;

    public bool IsDone { get; internal set; }

    /// <summary>Why the scene could not be loaded. The old one is gone all the same.</summary>
    public Exception? Error { get; internal set; }
}

/// <summary>One scene is open at a time. Its roots go when the next one comes; persistent ones stay.</summary>
public sealed class Scenes(World world)
{
    readonly Dictionary<string, Func<SceneObject>> builders = [];
    readonly Queue<SceneLoad> loads = new();

    /// <summary>The open scene's name; empty before the first.</summary>
    public string Active { get; private set; } = "";

    /// <summary>Builds scenes that were not registered by name.</summary>
    public Func<string, SceneObject>? Builder { get; set; }

    public void Register(string name, Func<SceneObject> builder) => builders[name] = builder;

    /// <summary>Replaces the open scene at the begin of the next frame, after the calling code has returned.</summary>
    public SceneLoad Load(string name)
    {
        var load = new SceneLoad(name);
        loads.Enqueue(load);
        return load;
    }

    /// <summary>Keeps a root, and all below it, when scenes change.</summary>
    public void Persist(SceneObject root)
    {
        root.SetParent(null);
        root.Scene = "";
    }

    internal void BeginFrame()
    {
        while (loads.TryDequeue(out var load))
        {
            foreach (var root in world.Roots.ToArray())
                if (root.Scene != "") root.EndLife();
            Active = load.Name;
            try
            {
                if (builders.TryGetValue(load.Name, out var build)) build();
                else if (Builder != null) Builder(load.Name);
                else throw new InvalidOperationException($"There is no scene {load.Name}");
            }
            catch (Exception exception)
            {
                load.Error = exception;
                Log.Exception(exception, $"Scene {load.Name}");
            }
            load.IsDone = true;
        }
    }
}
