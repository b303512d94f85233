/*
 * Holds member values as small trees that become real objects when a template is copied. Make
 * receives the objects of the copy, from which a reference picks its target by index; lists, maps
 * and records call Make on their parts and build a new container each time.
 */
using System.Collections;

namespace Tolvix.Engine;

/// <summary>A member's value as a template holds it: the same for every copy, or made anew for each.</summary>
abstract class TemplateValue
{
    public abstract object? Make(SceneObject[] objects);
}

/// <summary>
/// Hands out the very same instance at each call, so a mutable object in it is shared by the
/// copies.
/// </summary>
sealed class FixedValue(object? value) : TemplateValue
{
    public override object? Make(SceneObject[] objects) => value;
}

/// <summary>Another object of the same template, or a component on it.</summary>
sealed class ReferenceValue(int index, Type type) : TemplateValue
{
    public override object? Make(SceneObject[] objects)
    {
        // The object itself is tried before its components, of which the first that fits is taken;
        // null if none does.
        var target = objects[index];
        if (type.IsInstanceOfType(target)) return target;
        foreach (var component in target.Components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }
}

sealed class ListValue(Type type, Type itemType, List<TemplateValue> items) : TemplateValue
{
    public override object Make(SceneObject[] objects)
    {
        // An array cannot grow, so it is created at full length; other types need a parameterless
        // constructor and IList.
        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Count);
            for (var i = 0; i < items.Count; i++) array.SetValue(items[i].Make(objects), i);
            return array;
        }
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in items) list.Add(item.Make(objects));
        return list;
    }
}

sealed class MapValue(Type type, List<(object Key, TemplateValue Value)> items) : TemplateValue
{
    public override object Make(SceneObject[] objects)
    {
        var map = (IDictionary)Activator.CreateInstance(type)!;
        // The indexer lets a repeated key overwrite the earlier value, where Add would throw.
        foreach (var (key, value) in items) map[key] = value.Make(objects);
        return map;
    }
}

sealed class RecordValue(Type type, List<(AuthoredMember Member, TemplateValue Value)> members) : TemplateValue
{
    public override object Make(SceneObject[] objects)
    {
        // Held as object, a struct stays in one box from its creation through the writes to the
        // return.
        var record = Activator.CreateInstance(type)!;
        foreach (var (member, value) in members) member.Write(record, value.Make(objects));
        return record;
    }
}
