/*
 * Looks up components by reflection over the loaded assemblies and keeps them in two dictionaries
 * shared by the whole program. Find reads the assemblies again whenever a name is unknown, so that
 * one loaded later is still found.
 */
using System.Reflection;

namespace Tolvix.Engine;

/// <summary>Finds component types by the plain name that templates use.</summary>
static class ComponentTypes
{
    static readonly Dictionary<string, Type> byName = new() { ["Text"] = typeof(Label) };
    static readonly Dictionary<string, Type> byAttribute = [];
    static readonly HashSet<Assembly> read = [];

    public static Type? Find(string name)
    {
        if (!byName.ContainsKey(name)) ReadAssemblies();
        return byName.GetValueOrDefault(name);
    }

    /// <summary>The component that an element gets for the sake of one attribute.</summary>
    public static Type? FindAddedBy(string attribute)
    {
        if (read.Count == 0) ReadAssemblies();
        return byAttribute.GetValueOrDefault(attribute);
    }

    public static void ReadAssemblies()
    {
        // An assembly that does not use the engine is remembered in the set as well, so none is
        // examined twice.
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (!assembly.IsDynamic && read.Add(assembly) && UsesEngine(assembly))
                foreach (var type in assembly.GetTypes())
                    if (!type.IsAbstract && typeof(Component).IsAssignableFrom(type) && type.GetConstructor([]) != null) Add(type);
    }

    static void Add(Type type)
    {
        // The first type of a name keeps it. "Text" is taken from the start, so a component class
        // called Text does not replace Label there.
        byName.TryAdd(type.Name, type);
        if (type.GetCustomAttribute<AddedByAttribute>() is { } added) byAttribute.TryAdd(added.Attribute, type);
    }

    static bool UsesEngine(Assembly assembly)
    {
        var engine = typeof(Component).Assembly;
        return assembly == engine || assembly.GetReferencedAssemblies().Any(reference => reference.Name == engine.GetName().Name);
    }
}
