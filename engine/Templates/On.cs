using System.Reflection;

namespace Tolvix.Engine;

/// <summary>
/// Lets a control do something without code. In a template it stands inside the control: a method of a component
/// above is called, a screen is opened, objects are shown or hidden. For a control with an on and an off, "show" and
/// "hide" follow it, from the beginning on.
/// </summary>
[PartOfParent]
public sealed class On : Component
{
    /// <summary>The control's event; its main one when empty.</summary>
    public string Event { get; set; } = "";

    /// <summary>A method of the nearest component above that has it, or of one on <see cref="Target"/>.</summary>
    public string Call { get; set; } = "";

    public SceneObject? Target { get; set; }

    /// <summary>What the method is given, or the opened screen.</summary>
    public string? Text { get; set; }

    public string Open { get; set; } = "";

    public List<SceneObject> Show { get; set; } = [];

    public List<SceneObject> Hide { get; set; } = [];

    /// <summary>Opens a screen by name, with a text for it. The program says how.</summary>
    public static Action<string, string?>? OpenScreen { get; set; }

    protected override void OnCreated()
    {
        foreach (var component in Host.Components)
        {
            var type = component.GetType();
            var source = Event.Length > 0 ? type.GetEvent(Event) : type.GetEvent("Clicked") ?? type.GetEvent("Changed");
            if (source == null) continue;
            source.AddEventHandler(component, HandlerFor(source.EventHandlerType!));
            if (component is Toggle toggle) Follow(toggle.IsOn);
            return;
        }
        Log.Error($"{Host.Path}: there is no event {Event} to react to");
    }

    Delegate HandlerFor(Type type)
    {
        if (type == typeof(Action)) return () => React(null);
        var method = GetType().GetMethod(nameof(ReactTo), BindingFlags.Instance | BindingFlags.NonPublic)!;
        return method.MakeGenericMethod(type.GetGenericArguments()).CreateDelegate(type, this);
    }

    void ReactTo<T>(T value) => React(value);

    void React(object? value)
    {
        if (value is bool isOn) Follow(isOn);
        else Follow(true);
        if (Open.Length > 0)
        {
            if (OpenScreen == null) Log.Error($"{Host.Path}: nobody opens screens, so {Open} stays closed");
            else OpenScreen(Open, Text);
        }
        if (Call.Length > 0) CallMethod(value);
    }

    void Follow(bool isOn)
    {
        foreach (var shown in Show)
            if (shown.Exists()) shown.SetActive(isOn);
        foreach (var hidden in Hide)
            if (hidden.Exists()) hidden.SetActive(!isOn);
    }

    void CallMethod(object? value)
    {
        for (var at = Target ?? Host; at != null; at = Target == null ? at.Parent : null)
            foreach (var component in at.Components)
            {
                if (component == this || component.GetType().GetMethod(Call, BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) is not { } method) continue;
                var parameters = method.GetParameters();
                object?[] arguments = parameters.Length == 0 ? [] : [parameters[0].ParameterType == typeof(string) && Text != null ? Text : value];
                if (method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null) is Task task) task.Forget();
                return;
            }
        Log.Error($"{Host.Path}: nobody above has a method {Call}");
    }
}
