/*
 * Keeps the current groups and remembers by group index which are open; new data replaces the
 * groups but not that memory, so a group coming back under index 3 is open or closed as before.
 */
namespace Tolvix.Core;

public enum DataMode { Flatten, Group }

/// <summary>Groups of items, and which of them are open.</summary>
public sealed class CollectionSource(DataMode mode, bool defaultExpand)
{
    readonly Dictionary<int, bool> expandingState = [];

    public DataMode Mode => mode;

    public DataGroup[] Groups { get; private set; } = [];

    /// <summary>All in one group.</summary>
    public void SetData(ICellData[] cells) => Groups = [new DataGroup(0, cells)];

    public void SetData(DataGroup[] groups)
    {
        var known = new HashSet<int>();
        // All indexes are checked before the assignment, so a duplicate throws and leaves the
        // earlier groups in place.
        foreach (var group in groups)
            if (!known.Add(group.Index)) throw new ArgumentException($"[CollectionSource][SetGroups] found duplicate group index, {group.Index}");
        Groups = groups;
    }

    public bool IsExpanding(int groupIndex)
    {
        // A stored state answers even when no current group has the index; only an unknown index
        // must belong to a group, and it then stores the default.
        if (expandingState.TryGetValue(groupIndex, out var known)) return known;
        if (!Groups.Any(group => group.Index == groupIndex)) throw new ArgumentException($"[CollectionSource][IsExpanding] Group index not found, {groupIndex}");
        return expandingState[groupIndex] = defaultExpand;
    }

    public void SetExpanding(int groupIndex, bool isExpand) => expandingState[groupIndex] = isExpand;
}
