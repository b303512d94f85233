namespace Tolvix.Core;

/// <summary>
/// The base of all views. It knows the objects below it whose names begin with "@": parts, such as "@[Button] OK", and
/// states, such as "@[State] Empty", of which one shows at a time. What lies below another view belongs to that one.
/// </summary>
public class UIResolver : Component
{
    Dictionary<string, SceneObject>? subViews;
    List<SceneObject>? subStates;
    string? state;

    /// <summary>The full name of the state object that shows.</summary>
    [NotAuthored]
    public string? State
    {
        get => state;
        set
        {
            if (state == value) return;
            state = value;
            foreach (var shown in GetAllStateObjects()) shown.SetActive(shown.Name == value);
        }
    }

    public SceneObject? FindSubView(string name)
    {
        Collect();
        return subViews!.GetValueOrDefault(name) is { IsDestroyed: false } found ? found : null;
    }

    public T? FindSubView<T>(string name) where T : class => FindSubView(name)?.Get<T>();

    public void EnableAllStates()
    {
        foreach (var shown in GetAllStateObjects()) shown.SetActive(true);
    }

    /// <summary>Shows exactly these.</summary>
    public void EnableStates(params IReadOnlyCollection<string> names)
    {
        foreach (var shown in GetAllStateObjects()) shown.SetActive(names.Contains(shown.Name));
    }

    public SceneObject[] GetAllStateObjects()
    {
        Collect();
        return [.. subStates!.Where(static shown => shown.Exists())];
    }

    void Collect()
    {
        if (subViews != null) return;
        (subViews, subStates) = ([], []);
        Collect(Host);
    }

    void Collect(SceneObject at)
    {
        foreach (var child in at.Children)
        {
            if (child.Name.StartsWith("@[State]", StringComparison.Ordinal)) subStates!.Add(child);
            if (child.Name.StartsWith('@')) subViews!.TryAdd(child.Name, child);
            if (child.Get<UIResolver>() == null) Collect(child);
        }
    }
}
