namespace Tolvix.Core;

/// <summary>A view whose states are groups of objects. An object may belong to several, and stays on between them.</summary>
public class UIStateCore : UIResolver
{
    string? currentState;

    public Dictionary<string, List<SceneObject>> States { get; set; } = [];

    /// <summary>An unknown state switches all objects off.</summary>
    public void EnableObjectsByState(string newState)
    {
        if (newState == currentState) return;
        currentState = newState;
        var shown = States.GetValueOrDefault(newState, []);
        foreach (var other in States.Values.SelectMany(static objects => objects))
            if (other.Exists() && !shown.Contains(other)) other.SetActive(false);
        foreach (var wanted in shown)
            if (wanted.Exists()) wanted.SetActive(true);
    }

    /// <summary>A component of the state's first object whose name begins so.</summary>
    public T? GetComponentOnState<T>(string ofState, string prefix) where T : class =>
        States.GetValueOrDefault(ofState, []).Find(part => part.Exists() && part.Name.StartsWith(prefix, StringComparison.Ordinal))?.Get<T>();
}
