namespace Tolvix.Engine;

/// <summary>
/// On a member that is not public: templates may set it and clones copy it, as with public ones. On a class that is no
/// component: templates write its members in place, and every clone gets its own copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public class AuthoredAttribute : Attribute;

/// <summary>On a public member that belongs to the running program: templates can't set it and clones start without it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>On a component: its element in a template adds it to the object around it instead of making a child.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PartOfParentAttribute : Attribute;

/// <summary>
/// On a component: elements with this attribute get one, unless they have a component that knows the attribute. So can a
/// text be written with the key of its translation, while the engine knows nothing of translations.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AddedByAttribute(string attribute) : Attribute
{
    public string Attribute => attribute;
}

/// <summary>
/// On a member of a view: templates fill it with the object of this name below the view, or with a component there. A
/// missing one is reported when the template is loaded, unless it is optional. The member may be private.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class UIOutletAttribute(string target, bool optional = false) : AuthoredAttribute
{
    public string Target => target;

    public bool IsOptional => optional;
}
