/*
 * Adds typed events and methods to the pool of scene objects, looking up the component on each
 * copy.
 */
namespace Tolvix.Core;

/// <summary>A pool whose users know its copies by one of their components.</summary>
public sealed class QuickPool<T> : QuickPoolSceneObject where T : Component
{
    public QuickPool(T template, SceneObject container, int poolCount, SceneObject? cacheTransform = null)
        : base(template.Host, container, poolCount, cacheTransform)
    {
        OnCreatedItem += item => OnCreatedItemT?.Invoke(item.Get<T>()!);
        OnCollectedItem += item => OnCollectedItemT?.Invoke(item.Get<T>()!);
    }

    public event Action<T>? OnCreatedItemT;

    public event Action<T>? OnCollectedItemT;

    public T ProvideT(SceneObject? overrideParent = null) => Provide(overrideParent).Get<T>()!;

    public void CollectT(T? item)
    {
        // A missing item is ignored, so unlike the base Collect this doesn't make the pool forget
        // destroyed copies.
        if (item.Exists() && item.Host.Exists()) Collect(item.Host);
    }
}
