/*
 * Clones in two passes over the tree. CopyTree makes the objects and components and notes each
 * pair in copies; only then does FillTree copy the members, so that a reference finds its copy
 * wherever in the tree it lies. The pairs stay and Add refuses a known key, so a Cloner can't
 * clone the same tree twice.
 */
using System.Collections;

namespace Tolvix.Engine;

/// <summary>
/// Copies a living tree as it was authored: objects, components and their public members, but nothing that the
/// program did inside them. References to what lies in the tree lead into the copy.
/// </summary>
sealed class Cloner
{
    /// <summary>
    /// By reference, so that originals which count as equal still get a copy each.
    /// </summary>
    readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    public SceneObject Clone(SceneObject original, SceneObject? parent, string name)
    {
        // The root stays inactive until its members are filled, whatever the original is; the
        // children take their own state at once.
        var copy = CopyTree(original, parent, false);
        copy.Name = name;
        FillTree(original);
        if (original.ActiveSelf) copy.SetActive(true);
        return copy;
    }

    SceneObject CopyTree(SceneObject original, SceneObject? parent, bool isActive)
    {
        var copy = new SceneObject(original.Name, parent, isActive);
        copies.Add(original, copy);
        var (from, to) = (original.Rect, copy.Rect);
        to.AnchorMin = from.AnchorMin;
        to.AnchorMax = from.AnchorMax;
        to.Pivot = from.Pivot;
        to.AnchoredPosition = from.AnchoredPosition;
        to.SizeDelta = from.SizeDelta;
        to.Rotation = from.Rotation;
        to.Scale = from.Scale;
        foreach (var component in original.Components)
        {
            // It gets no pair, so FillTree passes over it too.
            if (component.IsDestroyed) continue;
            var copied = (Component)Activator.CreateInstance(component.GetType())!;
            copy.AddQuietly(copied);
            copies.Add(component, copied);
        }
        foreach (var child in original.Children) CopyTree(child, copy, child.ActiveSelf);
        return copy;
    }

    void FillTree(SceneObject original)
    {
        foreach (var component in original.Components)
            if (copies.TryGetValue(component, out var copy)) CopyMembers(component, copy);
        foreach (var child in original.Children) FillTree(child);
    }

    void CopyMembers(object from, object to)
    {
        foreach (var member in AuthoredMembers.Of(from.GetType()).All)
        {
            // Lists and arrays are normally equal only to themselves, so they are copied even if
            // their contents match.
            var value = member.Read(from);
            // Most members are as they were constructed, and a setter may do more than set.
            if (!Equals(value, member.Read(to))) member.TryWrite(to, CopyValue(value));
        }
    }

    object? CopyValue(object? value)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject:
                // What lies outside the tree has no pair and is shared with the original.
                return copies.GetValueOrDefault(value, value);
            case Array { Rank: 1 } array:
                var items = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++) items.SetValue(CopyValue(array.GetValue(i)), i);
                return items;
        }
        var type = value.GetType();
        if (type.IsValueType) return value;
        if (value is IDictionary map && Activator.CreateInstance(type) is IDictionary newMap)
        {
            foreach (DictionaryEntry entry in map) newMap.Add(CopyValue(entry.Key)!, CopyValue(entry.Value));
            return newMap;
        }
        // The type needs a public constructor without parameters, as dictionaries and authored
        // classes do.
        if (value is IList { IsFixedSize: false } list && Activator.CreateInstance(type) is IList newList)
        {
            foreach (var item in list) newList.Add(CopyValue(item));
            return newList;
        }
        // Objects of classes not marked as authored are shared; marked ones are copied member by
        // member, through CopyMembers and back into here.
        if (!type.IsDefined(typeof(AuthoredAttribute), true)) return value;
        var record = Activator.CreateInstance(type)!;
        CopyMembers(value, record);
        return record;
    }
}
