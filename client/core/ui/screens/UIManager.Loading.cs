using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Core;

partial class UIManager
{
    /// <summary>Screens are made for so long in each frame while the loading screen moves.</summary>
    const double LoadingShare = 0.008;

    readonly Dictionary<string, UIMode> defaultModes = [];

    /// <summary>Finds a screen by name. One that nobody has needed yet is made now.</summary>
    public bool TryGetAny(string controllerName, [NotNullWhen(true)] out UIController? controller)
    {
        if (!controllerMap.TryGetValue(controllerName, out controller) && Make(controllerName) is { } made)
        {
            PreloadController(made);
            controllerMap.TryGetValue(controllerName, out controller);
        }
        return controller.Exists();
    }

    /// <summary>Registers a screen and puts it aside. The first of a name stays.</summary>
    public void PreloadController(UIController? controller)
    {
        if (!controller.Exists()) return;
        controller.Host.SetActive(false);
        controller.Host.SetParent(CacheContainer, false);
        if (controllerMap.TryAdd(controller.ControllerName, controller)) defaultModes[controller.ControllerName] = controller.Mode;
        if (controller.HasUITransition)
        {
            controller.Host.GetOrAdd<CanvasGroup>();
            controller.Host.GetOrAdd<UITransition>();
        }
        controller.OnUIManagerPreload();
    }

    /// <summary>
    /// A screen remembers what it has shown, so none outlives the player that it was made for: the next one gets new screens
    /// and panels. Open ones stay.
    /// </summary>
    public void ForgetPlayer()
    {
        foreach (var (name, screen) in controllerMap.ToArray())
        {
            if (stack.Contains(screen)) continue;
            controllerMap.Remove(name);
            if (screen.Exists()) screen.Host.Destroy();
        }
        foreach (var panel in UIBoardOrderControl.I?.TargetHolders ?? []) panel.UnLoad(false);
        UINotification.I?.Clear();
    }

    /// <summary>Makes all screens that are not there yet, a few in each frame, and those anew that a newer version was downloaded of.</summary>
    public IEnumerator PreloadDowloadedControllers(IProgressReporter? reporter = null, AsyncAction? callback = null)
    {
        var names = Templates.NamesOf<UIController>().ToList();
        yield return GlobalApp.Resolve<IResourceManager>().Load(null, [.. names]);
        foreach (var name in BuiltInControllers)
            if (IsDownloaded(name) && GetOnStack(name, out _) == null && controllerMap.Remove(name, out var older)) older.Host.Destroy();
        var time = World.Current.Time;
        var start = time.Real;
        for (var i = 0; i < names.Count; i++)
        {
            try
            {
                TryGetAny(names[i], out _);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"The screen {names[i]} can't be made");
            }
            reporter?.Progress = (i + 1f) / names.Count;
            if (time.Real - start < LoadingShare) continue;
            yield return null;
            start = time.Real;
        }
        callback?.Invoke(true);
    }

    void Preload()
    {
        foreach (var placed in Container.GetAllInChildren<UIController>(true)) PreloadController(placed);
        foreach (var name in BuiltInControllers)
            if (!TryGetAny(name, out _)) Log.Error($"There is no screen {name}");
    }

    UIController? Make(string name)
    {
        var made = Templates.Find(name)?.Instantiate(CacheContainer, false);
        if (made?.Get<UIController>() is { } controller) return controller;
        made?.Destroy();
        return null;
    }

    static bool IsDownloaded(string name) => GlobalApp.Resolve<IResourceManager>()?.Get(name) is { Url: not null, State: ResourceState.Loaded };
}
