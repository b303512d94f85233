/*
 * Finds marked static methods by reflection and wraps each as an entry that can be opened by name
 * and state. FindAll is the only way to get entries, since the constructor is private; Open makes
 * a stage and calls the method on it.
 */
using System.Reflection;

namespace Tolvix.Engine;

/// <summary>One thing to look at, found by its attribute.</summary>
public sealed class GalleryEntry
{
    readonly MethodInfo method;

    GalleryEntry(GalleryEntryAttribute attribute, MethodInfo method)
    {
        Name = attribute.Name;
        States = attribute.States;
        this.method = method;
    }

    public string Name { get; }

    public IReadOnlyList<string> States { get; }

    /// <summary>All entries of the program's own assemblies, by name.</summary>
    public static List<GalleryEntry> FindAll(params IEnumerable<Assembly> assemblies) =>
    [
        .. from assembly in assemblies
           from type in assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           let attribute = method.GetCustomAttribute<GalleryEntryAttribute>()
           where attribute != null
           orderby attribute.Name
           select new GalleryEntry(attribute, method),
    ];

    /// <summary>Builds the entry under a new object that covers the canvas.</summary>
    public SceneObject Open(SceneObject? parent = null, string? state = null)
    {
        // Checked before the stage is made, so a wrong state leaves no empty object behind.
        if (state != null && !States.Contains(state))
            throw new ArgumentException($"{Name} has no state {state}; there are: {string.Join(", ", States)}");
        var stage = new SceneObject(Name, parent);
        stage.Rect.Stretch();
        state ??= States.FirstOrDefault();
        // The number of parameters decides whether the state is passed; it is null if the entry
        // names none. An exception from the method arrives as itself, not inside a
        // TargetInvocationException.
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length == 2 ? [stage, state] : [stage], null);
        return stage;
    }
}
