using System.Collections;

namespace Tolvix.Core;

/// <summary>A place in a screen whose content is heavy: it is made when it is needed and thrown away afterwards.</summary>
public sealed class ResourcePlaceholder : Component
{
    static readonly List<ResourcePlaceholder> holders = [];

    AsyncAction? loadTask;
    SceneObject? loadedObject;

    /// <summary>With the new object.</summary>
    public event Action<SceneObject>? OnLoaded;

    /// <summary>With the object that is about to go.</summary>
    public event Action<SceneObject>? OnBeforeUnLoad;

    /// <summary>The name by which the start finds it.</summary>
    public string HolderName { get; set; } = "";

    /// <summary>The template to show.</summary>
    public string ResourceId { get; set; } = "";

    /// <summary>Loads at its activation, or earlier if there is memory to spare.</summary>
    public bool AutoOnStart { get; set; }

    /// <summary>Loads at each activation and throws away at each deactivation.</summary>
    public bool AutoReleaseWhenOnOff { get; set; }

    /// <summary>Throws away only where memory is short.</summary>
    public bool SmartUnload { get; set; }

    /// <summary>Megabytes; a device with less is short of memory.</summary>
    public float SmartUnloadRAM { get; set; } = 3800;

    /// <summary>Where the object goes; without one, here.</summary>
    public SceneObject? Container { get; set; }

    public bool IsLoaded => loadedObject.Exists();

    public SceneObject? LoadedObject => IsLoaded ? loadedObject : null;

    bool IsInLowMemoryDevice => SmartUnloadRAM > Device.MemoryMegabytes;

    /// <summary>The first living one of that name.</summary>
    public static ResourcePlaceholder? Get(string holderName) => holders.Find(holder => holder.Exists() && holder.HolderName == holderName);

    /// <summary>Loads the one of that name. That there is none is no failure.</summary>
    public static AsyncAction LoadCommand(string holderName) => Get(holderName)?.Load() ?? AsyncAction.FromResult(true);

    /// <summary>Everybody who asks meanwhile shares one result. It fails when there was nothing to make.</summary>
    public AsyncAction Load()
    {
        if (ResourceId == "")
            return AsyncAction.FromResult(false, message: "Failed to Load Resource from a placeholder, the resourceId must be provided.", codeStr: "LOADING_RESOURCE_PLACEHOLDER_ID_REQUIRED");
        if (loadTask != null) return loadTask;
        if (IsLoaded) return AsyncAction.FromResult(true);
        var result = loadTask = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(LoadC(result));
        return result;
    }

    /// <param name="unloadBundle">Closes the pack as well that the object came from.</param>
    public void UnLoad(bool unloadBundle)
    {
        if (loadTask != null || LoadedObject is not { } old) return;
        loadedObject = null;
        OnBeforeUnLoad?.Invoke(old);
        old.Destroy();
        if (unloadBundle) GlobalApp.Resolve<IResourceManager>().Unload(ResourceId);
    }

    /// <summary>Only while there is nothing here.</summary>
    public void SetId(string id)
    {
        if (loadTask == null && !IsLoaded) ResourceId = id;
    }

    public void SmartPreload()
    {
        if (AutoOnStart && !IsInLowMemoryDevice) Load();
    }

    protected override void OnCreated()
    {
        holders.RemoveAll(static holder => !holder.Exists());
        holders.Add(this);
    }

    protected override void OnActivated()
    {
        if (AutoOnStart || AutoReleaseWhenOnOff) Load();
    }

    protected override void OnDeactivated()
    {
        if (AutoReleaseWhenOnOff && (!SmartUnload || IsInLowMemoryDevice)) UnLoad(true);
    }

    protected override void OnDestroyed() => holders.Remove(this);

    IEnumerator LoadC(AsyncAction result)
    {
        var resources = GlobalApp.Resolve<IResourceManager>();
        yield return resources.Load(null, ResourceId);
        var template = resources.Get(ResourceId)?.GetPrefab();
        loadTask = null;
        if (!this.Exists())
        {
            result.Invoke(false, "The placeholder is gone.");
            yield break;
        }
        if (!template.Exists())
        {
            Log.Error($"ResourcePlaceholder: failed to load resource {ResourceId}");
            result.Invoke(false, $"There is no template {ResourceId}.");
            yield break;
        }
        loadedObject = template.Clone(Container ?? Host);
        loadedObject.SetActive(true);
        OnLoaded?.Invoke(loadedObject);
        result.Invoke(true);
    }
}
