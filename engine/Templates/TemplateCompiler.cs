/*
 * Flattens an element tree into an array in which an object is known by its index, and collects
 * problems instead of stopping at them. Compile runs three passes in a fixed order: AddNode makes
 * the objects and their components, AddSettings reads attributes and value children, and
 * AddOutlets fills what is still unset. A reference can point at an object that comes later in the
 * tree, so values are read only once all objects exist. ReadElement takes nested values apart and
 * hands texts to ReadText; null from either means that the problem has been reported.
 */
using System.Collections;

namespace Tolvix.Engine;

/// <summary>Checks plain elements and turns them into the objects, components and settings that instantiating needs.</summary>
sealed class TemplateCompiler(TemplateSource source, List<string> problems)
{
    readonly List<TemplateNode> nodes = [];
    /// <summary>
    /// Which components an element may set, as a range of indexes in its node. An object with two
    /// components and an On inside gives 0..2 for its own element and 2..3 for On, so an attribute
    /// of one never lands on the other.
    /// </summary>
    readonly List<(int Node, Range Components, TemplateElement Element)> parts = [];

    public TemplateNode[] Compile(TemplateElement root, string name)
    {
        AddNode(root, -1, name);
        foreach (var (node, components, element) in parts) AddSettings(node, components, element);
        for (var i = 0; i < nodes.Count; i++) AddOutlets(i, root.Place);
        return [.. nodes];
    }

    void AddNode(TemplateElement element, int parent, string fallbackName)
    {
        var index = nodes.Count;
        // Report returns true, so an unknown value is noted and the object counts as active.
        var isActive = element["active"] switch { null or "true" => true, "false" => false, var other => Report(element.Place, $"active is true or false, not {other}") };
        var node = new TemplateNode(element["name"] ?? fallbackName, parent, isActive, TemplatePlacement.Read(element, (place, text) => Report(place, text)));
        nodes.Add(node);
        if (element.Name is not ("Object" or "Set")) AddComponent(node, element.Name, element.Place);
        foreach (var type in (element["with"] ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)) AddComponent(node, type, element.Place);
        foreach (var attribute in element.Attributes)
            if (ComponentTypes.FindAddedBy(attribute.Name) is { } extra && FindMember(node, attribute.Name, .., out _) == null)
                AddComponent(node, extra.Name, attribute.Place);
        // Recorded before the children are visited, because parts among them append to the same
        // list of components.
        parts.Add((index, ..node.Components.Count, element));
        foreach (var child in element.Children)
        {
            if (child.Name is "List" or "Map" or "Record") continue;
            if (ComponentTypes.Find(child.Name) is { } type && type.IsDefined(typeof(PartOfParentAttribute), true))
            {
                // Unlike AddComponent, this does not look for duplicates: two On elements in one
                // control become two components, each with its own settings.
                node.Components.Add(type);
                parts.Add((index, (node.Components.Count - 1)..node.Components.Count, child));
            }
            else AddNode(child, index, child.Name);
        }
    }

    void AddComponent(TemplateNode node, string name, TemplatePlace place)
    {
        var type = ComponentTypes.Find(name);
        if (type == null) Report(place, $"there is no component {name}");
        else if (!node.Components.Contains(type)) node.Components.Add(type);
    }

    void AddSettings(int index, Range components, TemplateElement element)
    {
        var node = nodes[index];
        foreach (var attribute in element.Attributes)
        {
            // Placement was already read in AddNode. In a range that starts later, the same name
            // belongs to a part and is looked up as a member.
            if (attribute.Name == "with" || (TemplatePlacement.Names.Contains(attribute.Name) && components.Start.Value == 0)) continue;
            var member = FindMember(node, attribute.Name, components, out var component);
            if (member == null)
            {
                // A component that is missing has been reported; its attributes would only repeat that.
                if (node.Components.Count > 0) Report(attribute.Place, $"{element.Name} has no {attribute.Name}");
                continue;
            }
            if (ReadText(member.Type, attribute.Value, index, attribute.Place) is not { } value) continue;
            node.Settings.Add(new TemplateSetting(component, member, value));
            // The sprite is made now, without any objects, because its size goes into the
            // placement that every instance of the template uses.
            if (!node.Placement.HasSize && member.Type == typeof(Sprite) && value.Make([]) is Sprite sprite) node.Placement.UseSize(sprite.Size);
        }
        foreach (var child in element.Children)
        {
            if (child.Name is not ("List" or "Map" or "Record")) continue;
            var name = child["member"] ?? "";
            var member = FindMember(node, name, components, out var component);
            if (member == null) Report(child.Place, $"{element.Name} has no {name}");
            else if (ReadElement(member.Type, child, index) is { } value) node.Settings.Add(new TemplateSetting(component, member, value));
        }
    }

    /// <summary>Members that know the name of what they want get it, unless the template says otherwise.</summary>
    void AddOutlets(int index, TemplatePlace place)
    {
        var node = nodes[index];
        for (var i = 0; i < node.Components.Count; i++)
            foreach (var member in AuthoredMembers.Of(node.Components[i]).All)
            {
                // A setting from the template wins, which is why outlets come last. The component
                // index is compared too, so that a setting of one component does not count for
                // another of the same type.
                if (member.Outlet is not { } outlet || node.Settings.Exists(setting => setting.Component == i && setting.Member == member)) continue;
                var found = FindNearestBelow(index, outlet.Target, member.Type);
                if (found >= 0) node.Settings.Add(new TemplateSetting(i, member, new ReferenceValue(found, member.Type)));
                else if (!outlet.IsOptional) Report(place, $"{node.Components[i].Name} needs a {member.Type.Name} named {outlet.Target}");
            }
    }

    /// <summary>
    /// Gives the index of the fitting object with the fewest steps up to the asking one, or -1.
    /// With node 1 below 0, an X at 2 below 1 and another X at 3 below 0, the steps from 0 are 2
    /// and 1, so 3 is chosen. At equal distance the earlier one stays.
    /// </summary>
    int FindNearestBelow(int above, string name, Type type)
    {
        var (nearest, shortest) = (-1, int.MaxValue);
        for (var at = above + 1; at < nodes.Count; at++)
        {
            if (nodes[at].Name != name || !Fits(at, type)) continue;
            var distance = 0;
            var up = at;
            // Parents have smaller indexes than their children, so the climb either lands on the
            // asking object or passes it, and passing it means that the candidate is in another
            // branch.
            for (; up > above; up = nodes[up].Parent) distance++;
            if (up == above && distance < shortest) (nearest, shortest) = (at, distance);
        }
        return nearest;
    }

    /// <summary>"Component.member" names one of several components; a member alone belongs to the first that has it.</summary>
    static AuthoredMember? FindMember(TemplateNode node, string name, Range components, out int component)
    {
        // "Label.Text" splits into owner and member. Without a dot the index is -1, so the slice
        // below starts at 0 and takes the whole name.
        var dot = name.IndexOf('.');
        var owner = dot < 0 ? null : name[..dot];
        var end = components.End.GetOffset(node.Components.Count);
        for (component = components.Start.Value; component < end; component++)
        {
            var type = node.Components[component];
            if (owner != null && type.Name != owner) continue;
            if (AuthoredMembers.Of(type).Find(name[(dot + 1)..]) is { } member) return member;
        }
        return null;
    }

    TemplateValue? ReadText(Type type, string text, int node, TemplatePlace place)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(Template))
        {
            if (source.Find(text) is { } template) return new FixedValue(template);
            Report(place, $"there is no template {text}");
            return null;
        }
        if (TemplateValues.CanRead(type))
        {
            // It still shows: as the mark of a missing drawing.
            if (type == typeof(Sprite) && !Sprites.Exists(text)) Report(place, $"there is no sprite {text}");
            try
            {
                return new FixedValue(TemplateValues.Read(type, text));
            }
            catch (FormatException exception)
            {
                Report(place, exception.Message);
                return null;
            }
        }
        // "a, b,,c" gives three items. One that can't be read is reported and left out, while the
        // others stay.
        if (ItemType(type) is { } itemType)
        {
            var items = new List<TemplateValue>();
            foreach (var part in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
                if (ReadText(itemType, part, node, place) is { } item) items.Add(item);
            return new ListValue(type, itemType, items);
        }
        if (type.IsAssignableFrom(typeof(SceneObject)) || type.IsInterface || typeof(Component).IsAssignableFrom(type))
        {
            var found = FindObject(text, node, type);
            if (found >= 0) return new ReferenceValue(found, type);
            Report(place, type.IsAssignableFrom(typeof(SceneObject)) ? $"there is no object {text}" : $"there is no {type.Name} on an object {text}");
            return null;
        }
        Report(place, $"a {type.Name} can't be written as an attribute");
        return null;
    }

    /// <summary>
    /// The type of the member decides how an element is read; whether it is called List, Map or
    /// Record is not checked here. A type that is no map, list or authored record needs a "value"
    /// attribute.
    /// </summary>
    TemplateValue? ReadElement(Type type, TemplateElement element, int node)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (typeof(IDictionary).IsAssignableFrom(type) && MapTypes(type) is var (keyType, valueType)) return ReadMap(type, keyType, valueType, element, node);
        if (ItemType(type) is { } itemType)
        {
            var items = new List<TemplateValue>();
            foreach (var child in element.Children)
                if (ReadElement(itemType, child, node) is { } item) items.Add(item);
            return new ListValue(type, itemType, items);
        }
        if (type.IsDefined(typeof(AuthoredAttribute), true)) return ReadRecord(type, element, node);
        if (element["value"] is { } text) return ReadText(type, text, node, element.Place);
        Report(element.Place, "a value is missing");
        return null;
    }

    MapValue ReadMap(Type type, Type keyType, Type valueType, TemplateElement element, int node)
    {
        var items = new List<(object, TemplateValue)>();
        foreach (var child in element.Children)
        {
            if (child["key"] is not { } key)
            {
                Report(child.Place, "an item of a map needs a key");
                continue;
            }
            // The key is made right here, with no objects at hand, while the value stays a
            // TemplateValue until instantiating. A key that can't be read drops its item.
            if (ReadText(keyType, key, node, child.Place)?.Make([]) is not { } readKey) continue;
            // In a map of lists, value="1,2" is short for two items. Without this case ReadElement
            // would look only at the children and give an empty list.
            var value = child["value"] is { } text && ItemType(valueType) != null ? ReadText(valueType, text, node, child.Place) : ReadElement(valueType, child, node);
            if (value != null) items.Add((readKey, value));
        }
        return new MapValue(type, items);
    }

    RecordValue ReadRecord(Type type, TemplateElement element, int node)
    {
        var members = AuthoredMembers.Of(type);
        var values = new List<(AuthoredMember, TemplateValue)>();
        foreach (var attribute in element.Attributes)
        {
            // Members are looked up first, so a record that has a member called "key" gets it set.
            // Otherwise "key" and "member" are passed over, since they say where the record itself
            // belongs.
            if (members.Find(attribute.Name) is { } member)
            {
                if (ReadText(member.Type, attribute.Value, node, attribute.Place) is { } value) values.Add((member, value));
            }
            else if (attribute.Name is not ("key" or "member")) Report(attribute.Place, $"{type.Name} has no {attribute.Name}");
        }
        foreach (var child in element.Children)
        {
            if (members.Find(child["member"] ?? "") is not { } member) Report(child.Place, $"{type.Name} has no {child["member"]}");
            else if (ReadElement(member.Type, child, node) is { } value) values.Add((member, value));
        }
        return new RecordValue(type, values);
    }

    /// <summary>
    /// Looks below the asking object first, then below each object above it, so that the nearest of a name is meant.
    /// "." is the object itself, ".." its parent, and a/b finds b below a.
    /// </summary>
    int FindObject(string path, int from, Type type)
    {
        if (path == ".") return Fits(from, type) ? from : -1;
        if (path == "..") return Fits(nodes[from].Parent, type) ? nodes[from].Parent : -1;
        var names = path.Split('/');
        // Each round widens the search by one parent, and within a round the first match in
        // document order wins. Unlike in FindNearestBelow, a deep object can therefore win over a
        // shallower one that comes later. The search includes the starting object itself, so a
        // name can also mean the asking object or one above it.
        for (var above = from; above >= 0; above = nodes[above].Parent)
            for (var at = above; at < nodes.Count; at++)
                if (nodes[at].Name == names[^1] && Fits(at, type) && IsBelow(at, above) && HasPath(at, names)) return at;
        return -1;
    }

    /// <summary>
    /// An object counts as below itself. The climb may stop at the first index that is not greater,
    /// because parents come before their children.
    /// </summary>
    bool IsBelow(int node, int above)
    {
        while (node > above) node = nodes[node].Parent;
        return node == above;
    }

    /// <summary>
    /// Names may skip levels: with c in b in a, both b/c and a/c lead to c. The climb goes on to
    /// the root, so the first names of a path may lie above the object being searched.
    /// </summary>
    bool HasPath(int node, string[] names)
    {
        for (var i = names.Length - 2; i >= 0; i--)
        {
            do node = nodes[node].Parent;
            while (node >= 0 && nodes[node].Name != names[i]);
            if (node < 0) return false;
        }
        return true;
    }

    /// <summary>
    /// The index can be -1, as the parent of the root is. A type that a SceneObject can be assigned
    /// to needs no component.
    /// </summary>
    bool Fits(int node, Type type) => node >= 0 && (type.IsAssignableFrom(typeof(SceneObject)) || nodes[node].Components.Exists(type.IsAssignableFrom));

    static Type? ItemType(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        return typeof(IList).IsAssignableFrom(type) ? GenericArguments(type, typeof(IList<>)) is [var item] ? item : null : null;
    }

    static (Type, Type)? MapTypes(Type type) => GenericArguments(type, typeof(IDictionary<,>)) is [var key, var value] ? (key, value) : null;

    /// <summary>
    /// Reads the arguments from the implemented interface and not from the type itself, so a class
    /// derived from a list of int still gives int.
    /// </summary>
    static Type[]? GenericArguments(Type type, Type definition) =>
        type.GetInterfaces().FirstOrDefault(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == definition)?.GetGenericArguments();

    bool Report(TemplatePlace place, string message)
    {
        problems.Add($"{place}: {message}");
        return true;
    }
}
