namespace Tolvix.Engine;

/// <summary>A named place in the tree of things on the screen, which does what its components do.</summary>
public sealed class SceneObject : EngineObject
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    string? scene;

    /// <summary>An object without a parent becomes a root of the world.</summary>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        Name = name;
        Rect = new RectTransform(this);
        Parent = parent;
        ActiveSelf = active;
        if (parent == null) World.Current.AddRoot(this);
        else parent.children.Add(this);
        ActiveInTree = active && (parent?.ActiveInTree ?? true);
    }

    public string Name { get; set; }

    public RectTransform Rect { get; }

    public SceneObject? Parent { get; private set; }

    /// <summary>In drawing order: the last child is on top.</summary>
    public ListView<SceneObject> Children => new(children);

    public ListView<Component> Components => new(components);

    /// <summary>The lists themselves, for those who walk over them in every frame.</summary>
    internal List<SceneObject> ChildList => children;

    internal List<Component> ComponentList => components;

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf { get; private set; }

    /// <summary>Whether the object and all above it are switched on.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>Among roots, which lies on top; equal ones by age.</summary>
    public int RootOrder
    {
        get;
        set
        {
            field = value;
            World.Current.SortRoots();
        }
    }

    /// <summary>The scene that the object came with; empty for what persists across scenes.</summary>
    public string Scene
    {
        get => Parent?.Scene ?? scene ?? "";
        internal set => scene = value;
    }

    /// <summary>Names from the root down, for messages.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Parent == null ? World.Current.Roots.IndexOf(this) : Parent.children.IndexOf(this);
        set
        {
            if (Parent == null) return;
            var siblings = Parent.children;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetActive(bool value)
    {
        if (ActiveSelf == value || IsDestroyed) return;
        ActiveSelf = value;
        RefreshActive();
    }

    /// <summary>Keeps the place, rotation and scale that the object has in the world, unless told otherwise.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = true)
    {
        if (parent == Parent) return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Path} can't become a child of its own child {parent!.Path}");
        var place = keepWorldPlace ? Rect.RememberWorldPlace() : default;
        var old = Parent;
        if (old == null) World.Current.Roots.Remove(this);
        else old.children.Remove(this);
        Parent = parent;
        if (parent == null) World.Current.AddRoot(this);
        else parent.children.Add(this);
        Rect.MarkDirty();
        if (keepWorldPlace) Rect.RestoreWorldPlace(place);
        RefreshActive();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Puts a component here; on an active object it is created and activated before this returns.</summary>
    public Component Add(Component component)
    {
        AddQuietly(component);
        if (!ActiveInTree) return component;
        component.Create();
        component.Activate();
        return component;
    }

    /// <summary>Puts a component here without running anything, for trees that are still being built.</summary>
    internal void AddQuietly(Component component)
    {
        component.Host = this;
        components.Add(component);
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (child.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    public T? GetInParent<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first object of that name below this one, depth first, active or not.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.Find(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>
    /// Copies the tree as it was authored, below the given parent. References inside it lead into the copy. A copy of an
    /// inactive object is inactive.
    /// </summary>
    public SceneObject Clone(SceneObject? parent, string? name = null) => new Cloner().Clone(this, parent, name ?? Name);

    /// <summary>Takes effect at the end of the frame.</summary>
    public void Destroy() => World.Current.Destroy(this);

    /// <summary>
    /// Runs what activation owes after a tree was built quietly. All of the tree is created before any of it is activated.
    /// </summary>
    internal void WakeTree()
    {
        if (!ActiveInTree) return;
        CreateTree();
        ActivateTree();
    }

    internal void EndLife()
    {
        if (IsDestroyed) return;
        if (ActiveInTree)
        {
            MarkActive(false);
            DeactivateTree();
        }
        EndTree();
        if (Parent == null) World.Current.Roots.Remove(this);
        else if (!Parent.IsDestroyed) Parent.children.Remove(this);
    }

    internal void Remove(Component component)
    {
        component.EndLife();
        components.Remove(component);
    }

    void EndTree()
    {
        foreach (var child in children.ToArray()) child.EndTree();
        foreach (var component in components.ToArray()) component.EndLife();
        IsDestroyed = true;
    }

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInTree) return;
        foreach (var component in components)
            if (component is T match && !component.IsDestroyed) found.Add(match);
        foreach (var child in children) child.Collect(found, includeInactive);
    }

    void RefreshActive()
    {
        var target = ActiveSelf && (Parent?.ActiveInTree ?? true);
        if (target == ActiveInTree) return;
        MarkActive(target);
        if (target) WakeTree();
        else DeactivateTree();
    }

    void MarkActive(bool value)
    {
        ActiveInTree = value;
        foreach (var child in children)
            if (child.ActiveSelf) child.MarkActive(value);
    }

    // The callbacks below may change the tree, so these walks go over copies and look again at what they find.
    void CreateTree()
    {
        foreach (var component in new Snapshot<Component>(components)) component.Create();
        foreach (var child in new Snapshot<SceneObject>(children))
            if (child.ActiveInTree) child.CreateTree();
    }

    void ActivateTree()
    {
        foreach (var component in new Snapshot<Component>(components))
            if (ActiveInTree) component.Activate();
        foreach (var child in new Snapshot<SceneObject>(children))
            if (child.ActiveInTree) child.ActivateTree();
    }

    void DeactivateTree()
    {
        foreach (var component in new Snapshot<Component>(components))
        {
            if (ActiveInTree) return;
            component.Deactivate();
            component.StopAllRoutines();
        }
        foreach (var child in new Snapshot<SceneObject>(children))
            if (!child.ActiveInTree) child.DeactivateTree();
    }
}
