using System.Collections;
using System.Reflection;

namespace Tolvix.Engine;

/// <summary>A member that templates set and clones copy.</summary>
sealed class AuthoredMember(MemberInfo member, Type type, Func<object, object?> read, Action<object, object?>? write)
{
    public string Name => member.Name;

    public Type Type => type;

    public UIOutletAttribute? Outlet { get; } = member.GetCustomAttribute<UIOutletAttribute>();

    public object? Read(object owner) => read(owner);

    /// <summary>The same, but a member that refuses is logged instead of ending the whole.</summary>
    public void TryWrite(object owner, object? value)
    {
        try
        {
            Write(owner, value);
        }
        catch (Exception exception)
        {
            Log.Exception(exception.InnerException ?? exception, $"{owner.GetType().Name}.{Name} of {(owner as Component)?.Host.Path}");
        }
    }

    /// <summary>A collection that can't be replaced is filled anew.</summary>
    public void Write(object owner, object? value)
    {
        if (write != null) write(owner, value);
        else if (read(owner) is IDictionary map)
        {
            map.Clear();
            foreach (DictionaryEntry entry in (IDictionary)value!) map.Add(entry.Key, entry.Value);
        }
        else if (read(owner) is IList list)
        {
            list.Clear();
            foreach (var item in (IList)value!) list.Add(item);
        }
    }
}

/// <summary>The members of a type that can be authored: public and settable ones, and what is marked so.</summary>
sealed class AuthoredMembers
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, AuthoredMembers> known = [];

    readonly Dictionary<string, AuthoredMember> byName = new(StringComparer.OrdinalIgnoreCase);

    AuthoredMembers(Type type)
    {
        // Base members first, so that a clone's are set in the order in which classes build on each other.
        var types = new Stack<Type>();
        for (var at = type; at != null && at != typeof(object) && at != typeof(EngineObject); at = at.BaseType) types.Push(at);
        foreach (var at in types)
        {
            foreach (var field in at.GetFields(Own))
                if (!field.IsInitOnly && IsAuthored(field, field.IsPublic, field.FieldType))
                    Add(new AuthoredMember(field, field.FieldType, field.GetValue, field.SetValue));
            foreach (var property in at.GetProperties(Own))
                if (property.GetMethod is { } getter && property.GetIndexParameters().Length == 0
                    && IsAuthored(property, getter.IsPublic && property.SetMethod is not { IsPublic: false }, property.PropertyType)
                    && (property.SetMethod != null || IsCollection(property.PropertyType)))
                    Add(new AuthoredMember(property, property.PropertyType, property.GetValue, property.SetMethod == null ? null : property.SetValue));
        }
        All = [.. byName.Values];
    }

    public AuthoredMember[] All { get; }

    public static AuthoredMembers Of(Type type) => known.TryGetValue(type, out var members) ? members : known[type] = new AuthoredMembers(type);

    /// <summary>Letter case does not matter.</summary>
    public AuthoredMember? Find(string name) => byName.GetValueOrDefault(name);

    void Add(AuthoredMember member) => byName[member.Name] = member;

    static bool IsAuthored(MemberInfo member, bool isPublic, Type type) =>
        (isPublic || member.IsDefined(typeof(AuthoredAttribute), true))
        && !member.IsDefined(typeof(NotAuthoredAttribute), true)
        && !typeof(Delegate).IsAssignableFrom(type);

    static bool IsCollection(Type type) => typeof(IList).IsAssignableFrom(type) || typeof(IDictionary).IsAssignableFrom(type);
}
