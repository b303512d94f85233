/*
 * Keeps the lists behind the frame's start, update and late update calls. Component.Activate adds
 * a component at every activation, and the flags on the component keep it from being listed or
 * started twice. Deactivation removes nothing here: the walks skip inactive components, and
 * LateUpdate drops them at its end, so it has to come last in a frame.
 */
using System.Reflection;

namespace Tolvix.Engine;

/// <summary>Which of the calls of a frame a component's type has something to do in.</summary>
[Flags]
enum FrameCall { None = 0, Start = 1, Update = 2, LateUpdate = 4 }

/// <summary>Calls the active components that want a call each frame, so that the others cost nothing.</summary>
sealed class FrameCalls
{
    static readonly Dictionary<Type, FrameCall> wants = [];

    readonly List<Component> starting = [];
    readonly List<Component> listed = [];

    public void Add(Component component)
    {
        var calls = component.Calls = WantsOf(component.GetType());
        if (!component.IsStarted)
        {
            if ((calls & FrameCall.Start) != 0) starting.Add(component);
            else component.IsStarted = true;
        }
        if (component.IsListed || (calls & (FrameCall.Update | FrameCall.LateUpdate)) == 0) return;
        component.IsListed = true;
        listed.Add(component);
    }

    public void Start()
    {
        // What a start call makes is started in the same frame, before its first update.
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            // One deactivated before its start is dropped here, and its next activation adds it
            // again because IsStarted is still false.
            if (component.IsActivated && !component.IsStarted) component.Start();
        }
        starting.Clear();
    }

    public void Update()
    {
        // The count is taken first, so a component listed during this walk waits for a later one.
        var count = listed.Count;
        for (var i = 0; i < count; i++)
        {
            var component = listed[i];
            if (component.IsActivated && component.IsStarted && (component.Calls & FrameCall.Update) != 0) component.Update();
        }
    }

    public void LateUpdate()
    {
        var count = listed.Count;
        for (var i = 0; i < count; i++)
        {
            var component = listed[i];
            if (component.IsActivated && component.IsStarted && (component.Calls & FrameCall.LateUpdate) != 0) component.LateUpdate();
        }
        // The test also writes IsListed, so that a dropped component can be listed again by Add.
        listed.RemoveAll(static component => !(component.IsListed = component.IsActivated));
    }

    static FrameCall WantsOf(Type type)
    {
        if (wants.TryGetValue(type, out var known)) return known;
        return wants[type] = IfOverridden(type, "OnStarted", FrameCall.Start)
            | IfOverridden(type, "OnUpdate", FrameCall.Update)
            | IfOverridden(type, "OnLateUpdate", FrameCall.LateUpdate);
    }

    static FrameCall IfOverridden(Type type, string method, FrameCall call)
    {
        // The name must match a parameterless method of Component; otherwise found is null and the
        // next line throws.
        var found = type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
        return found!.DeclaringType == typeof(Component) ? FrameCall.None : call;
    }
}
