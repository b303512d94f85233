using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Copies of one object that come and go without being made anew: idle ones wait switched off, and the one that has
/// rested longest is taken first. A copy is made when none is idle.
/// </summary>
public class QuickPoolSceneObject(SceneObject? template, SceneObject container, int poolCount, SceneObject? cacheTransform = null)
{
    readonly SceneObject cache = cacheTransform.Exists() ? cacheTransform : container;
    readonly Queue<SceneObject> pool = new();
    readonly List<SceneObject> inUsingItems = [];

    /// <summary>A copy was handed out, new or not.</summary>
    public event Action<SceneObject>? OnCreatedItem;

    /// <summary>A copy was taken back.</summary>
    public event Action<SceneObject>? OnCollectedItem;

    public bool IsInitialized { get; private set; }

    /// <summary>Makes the copies at once.</summary>
    public void InitializeSync(bool hideTemplate = true)
    {
        if (IsInitialized || !template.Exists()) return;
        for (var i = 0; i < poolCount; i++) AddIdle(template);
        Finish(hideTemplate);
    }

    /// <summary>A routine that makes the copies, so many a frame. The progress counts those made before.</summary>
    public IEnumerator Initialize(int numberPerFrame, Action<float>? progress = null, bool hideTemplate = true)
    {
        if (IsInitialized) yield break;
        for (var i = 0; i < poolCount; i++)
        {
            if (numberPerFrame != 0 && (i + 1) % numberPerFrame == 0) yield return null;
            if (!template.Exists()) break;
            AddIdle(template);
            progress?.Invoke(i / (float)poolCount);
        }
        Finish(hideTemplate);
    }

    /// <summary>An active copy below the given parent, or the pool's container.</summary>
    public SceneObject Provide(SceneObject? overrideParent = null)
    {
        var parent = overrideParent.Exists() ? overrideParent : container;
        var item = TakeIdle();
        if (item == null) item = template!.Clone(parent);
        item.SetActive(true);
        item.SetParent(parent);
        inUsingItems.Add(item);
        OnCreatedItem?.Invoke(item);
        return item;
    }

    /// <summary>Takes a copy back that is in use. A missing one makes the pool forget all that were destroyed.</summary>
    public void Collect(SceneObject? item)
    {
        if (!item.Exists()) inUsingItems.RemoveAll(static used => !used.Exists());
        else if (inUsingItems.Remove(item)) TakeBack(item);
    }

    public void CollectAll()
    {
        var items = inUsingItems.ToArray();
        inUsingItems.Clear();
        foreach (var item in items)
            if (item.Exists()) TakeBack(item);
    }

    void TakeBack(SceneObject item)
    {
        item.SetActive(false);
        item.SetParent(cache);
        pool.Enqueue(item);
        try
        {
            OnCollectedItem?.Invoke(item);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    SceneObject? TakeIdle()
    {
        while (pool.TryDequeue(out var item))
            if (item.Exists()) return item;
        return null;
    }

    void AddIdle(SceneObject original)
    {
        var copy = original.Clone(cache);
        copy.SetActive(false);
        pool.Enqueue(copy);
    }

    void Finish(bool hideTemplate)
    {
        IsInitialized = true;
        if (hideTemplate && template.Exists()) template.SetActive(false);
    }
}
