namespace Tolvix.Engine;

/// <summary>
/// Applies the layouts of a world. A layout that finds everything in place changes nothing, so all of them simply run
/// each frame, the deepest first; only after a change do they run again, because sizes go up and down the tree.
/// </summary>
sealed class LayoutRunner
{
    const int MostPasses = 8;

    readonly List<LayoutComponent> active = [];
    readonly List<LayoutComponent> rebuilding = [];

    public void Add(LayoutComponent component) => active.Add(component);

    public void Remove(LayoutComponent component) => active.Remove(component);

    public void Run()
    {
        if (active.Count > 0) Apply(active);
    }

    /// <summary>Also works on a tree that is not active yet.</summary>
    public void Rebuild(SceneObject root)
    {
        rebuilding.Clear();
        Collect(root);
        Apply(rebuilding);
        rebuilding.Clear();
    }

    void Collect(SceneObject at)
    {
        foreach (var component in at.Components)
            if (component is LayoutComponent { Enabled: true, IsDestroyed: false } layout) rebuilding.Add(layout);
        foreach (var child in at.Children)
            if (child.ActiveSelf) Collect(child);
    }

    static void Apply(List<LayoutComponent> components)
    {
        SortByDepth(components);
        for (var pass = 0; pass < MostPasses; pass++)
        {
            var hasChanged = false;
            for (var i = 0; i < components.Count; i++) hasChanged |= components[i].Apply();
            if (!hasChanged) return;
        }
    }

    static void SortByDepth(List<LayoutComponent> components)
    {
        // Nearly always in order already; an insertion sort then only looks.
        var before = int.MaxValue;
        for (var i = 0; i < components.Count; i++)
        {
            var depth = components[i].Depth;
            if (depth <= before)
            {
                before = depth;
                continue;
            }
            var moved = components[i];
            var at = i;
            for (; at > 0 && components[at - 1].Depth < depth; at--) components[at] = components[at - 1];
            components[at] = moved;
        }
    }
}
