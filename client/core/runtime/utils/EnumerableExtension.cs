/*
 * Fills sets and shuffles lists in place, passing over null instead of throwing.
 */
namespace Tolvix.Core;

public static class EnumerableExtension
{
    public static void AddRange<T>(this HashSet<T>? self, IEnumerable<T>? range)
    {
        if (range != null) self?.UnionWith(range);
    }

    /// <summary>Puts a list in random order and returns it.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(list))]
    public static TList? Shuffle<TList>(this TList? list) where TList : class, System.Collections.IList
    {
        // For a null list the comparison with Count is false, so nothing is swapped and null is
        // returned.
        for (var i = 0; i < list?.Count && list.Count > 1; i++)
        {
            var j = Random.Shared.Next(list.Count);
            (list[i], list[j]) = (list[j], list[i]);
        }
        return list;
    }
}
