using System.Reflection;

namespace Tolvix.Engine;

/// <summary>Finds component types by the plain name that templates use.</summary>
static class ComponentTypes
{
    static readonly Dictionary<string, Type> byName = new() { ["Text"] = typeof(Label) };
    static readonly HashSet<Assembly> read = [];

    public static Type? Find(string name)
    {
        if (byName.TryGetValue(name, out var known)) return known;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (!assembly.IsDynamic && read.Add(assembly) && UsesEngine(assembly))
                foreach (var type in assembly.GetTypes())
                    if (!type.IsAbstract && !type.IsGenericTypeDefinition && typeof(Component).IsAssignableFrom(type)) byName.TryAdd(type.Name, type);
        return byName.GetValueOrDefault(name);
    }

    static bool UsesEngine(Assembly assembly)
    {
        var engine = typeof(Component).Assembly;
        return assembly == engine || assembly.GetReferencedAssemblies().Any(reference => reference.Name == engine.GetName().Name);
    }
}
