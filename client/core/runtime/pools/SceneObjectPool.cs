using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Like <see cref="QuickPool{T}"/>, but the copy returned last is taken first, copies can be handed out switched off, and
/// a returned one can be replaced by a fresh one.
/// </summary>
public sealed class SceneObjectPool<T> where T : Component
{
    readonly T template;
    readonly SceneObject container;
    readonly SceneObject cache;
    readonly int poolCount;
    readonly Stack<T> pool = new();
    readonly List<T> inUsingItems = [];

    public SceneObjectPool(T template, SceneObject container, int poolCount, SceneObject? cacheTransform = null, bool hideTemplate = true)
    {
        this.template = template;
        this.container = container;
        this.poolCount = poolCount;
        cache = cacheTransform.Exists() ? cacheTransform : container;
        if (hideTemplate) template.Host.SetActive(false);
    }

    public event Action<T>? OnCreatedItem;

    public event Action<T>? OnCollectedItem;

    /// <summary>True from the start of the initialisation on.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>A routine that makes the copies, so many a frame.</summary>
    public IEnumerator Initialize(AsyncAction? callback = null, int numberPerFrame = 20)
    {
        if (!IsInitialized)
        {
            IsInitialized = true;
            for (var i = 0; i < poolCount && template.Exists(); i++)
            {
                if (numberPerFrame != 0 && (i + 1) % numberPerFrame == 0) yield return null;
                AddIdle();
            }
        }
        callback?.Invoke(true);
    }

    public T Provide(SceneObject? overrideParent = null, bool setActive = true)
    {
        var parent = overrideParent.Exists() ? overrideParent : container;
        if (!pool.TryPop(out var item)) item = template.Host.Clone(parent).Get<T>()!;
        item.Host.SetActive(setActive);
        item.Host.SetParent(parent);
        inUsingItems.Add(item);
        OnCreatedItem?.Invoke(item);
        return item;
    }

    /// <summary>Takes a copy back that is in use.</summary>
    /// <param name="recreate">Puts a fresh copy in its place, in the next frame.</param>
    public void Collect(T item, bool recreate = false)
    {
        if (!inUsingItems.Remove(item)) return;
        TakeBack(item, !recreate);
        if (!recreate) return;
        GlobalCoroutine.I.WaitForFrames(1, () =>
        {
            item.Host.Destroy();
            if (template.Exists() && cache.Exists()) AddIdle();
        });
    }

    public void CollectAll()
    {
        var items = inUsingItems.ToArray();
        inUsingItems.Clear();
        foreach (var item in items) TakeBack(item, true);
    }

    void TakeBack(T item, bool isReused)
    {
        if (!item.Exists()) return;
        item.Host.SetActive(false);
        item.Host.SetParent(cache);
        if (isReused) pool.Push(item);
        try
        {
            OnCollectedItem?.Invoke(item);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
    }

    void AddIdle()
    {
        var copy = template.Host.Clone(cache);
        copy.SetActive(false);
        pool.Push(copy.Get<T>()!);
    }
}
