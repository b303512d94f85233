using System.Collections;

namespace Tolvix.Game;

/// <summary>Lets the effects that take the whole screen play one after the other, each when its moment has come.</summary>
public sealed class OverlayVFXManager : Component
{
    readonly List<OverlayVFXData> queue = [];
    readonly Dictionary<string, OverlayVFXBase> vfxMap = [];
    OverlayVFXBase? playingVfx;
    Routine? play;

    /// <summary>Null before it is made.</summary>
    public static OverlayVFXManager? I { get; private set; }

    /// <summary>In the order in which they are offered the back key.</summary>
    public OverlayVFXBase[] Vfxs { get; set; } = [];

    /// <summary>Whether one of them has the screen.</summary>
    public bool IsPlaying => playingVfx != null;

    /// <param name="replace">Takes the place of one that waits already.</param>
    public void EnqueueVfx(string name, object? dataContext, bool replace)
    {
        var request = new OverlayVFXData(name, dataContext);
        var index = replace ? queue.FindIndex(waiting => waiting.name == name) : -1;
        if (index < 0) queue.Add(request);
        else queue[index] = request;
    }

    public bool HandleBack() => Array.Exists(Vfxs, static vfx => vfx.HandleBack());

    protected override void OnCreated()
    {
        if (I.Exists())
        {
            Host.Destroy();
            return;
        }
        I = this;
        foreach (var vfx in Vfxs) vfxMap[vfx.GetName()] = vfx;
        GlobalApp.Resolve<IAuthentication>()?.OnPreLogout += Clear;
        UIManager.I?.BackPressed += HandleBack;
    }

    protected override void OnDestroyed()
    {
        if (I != this) return;
        I = null;
        GlobalApp.Resolve<IAuthentication>()?.OnPreLogout -= Clear;
        UIManager.I?.BackPressed -= HandleBack;
    }

    protected override void OnLateUpdate()
    {
        if (playingVfx != null || queue.Count == 0) return;
        for (var i = 0; i < queue.Count; i++)
        {
            if (!vfxMap.TryGetValue(queue[i].name, out var vfx) || !vfx.Condition()) continue;
            var request = queue[i];
            queue.RemoveAt(i);
            playingVfx = vfx;
            play = StartRoutine(Play(vfx, request.dataContext));
            return;
        }
    }

    IEnumerator Play(OverlayVFXBase vfx, object? dataContext)
    {
        try
        {
            yield return vfx.PlayVFX(dataContext);
        }
        finally
        {
            playingVfx = null;
        }
    }

    /// <summary>What belongs to one account is not shown to the next.</summary>
    void Clear()
    {
        queue.Clear();
        play?.Stop();
    }
}

public sealed record OverlayVFXData(string name, object? dataContext);
