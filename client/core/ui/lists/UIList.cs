/*
 * Wraps a List<T> and raises an event after each change, so that listeners such as UICollection
 * can follow it without comparing contents. A changing call raises one event of its own kind:
 * Remove goes through RemoveAt, and the indexer's setter through Edit. AddRange and Set pass their
 * input to Settle, change the list and hand listeners the same values. Reading and searching go
 * straight to the inner list and raise nothing.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>A list that tells of every change, right after it. Places beyond its end are ignored.</summary>
public interface IUIList<T> : IReadOnlyList<T>
{
    /// <summary>The place that the item had, and the item.</summary>
    event Action<int, T>? OnItemRemoved;

    event Action<T>? OnItemAdded;

    /// <summary>The place, the new item and the old one.</summary>
    event Action<int, T, T>? OnItemEdited;

    event Action? OnClean;

    /// <summary>The whole content was replaced.</summary>
    event Action<IEnumerable<T>>? OnSet;

    event Action<IEnumerable<T>>? OnAddRange;

    /// <summary>The first place, the count and the items that were there.</summary>
    event Action<int, int, IEnumerable<T>>? OnRemoveRange;

    new T this[int index] { get; set; }

    void Add(T value);

    void AddRange(IEnumerable<T> values);

    /// <summary>Removes the first equal item.</summary>
    bool Remove(T value);

    void RemoveAt(int index);

    void RemoveRange(int index, int count);

    /// <summary>
    /// The value comes first here, but the place comes first in OnItemEdited. With int as T, a call
    /// with the two swapped still compiles.
    /// </summary>
    void Edit(T newValue, int index);

    void Set(IEnumerable<T> values);

    void Clear();

    bool Contains(T value);

    bool Exists(Predicate<T> match);

    T? Find(Predicate<T> match);

    List<T> FindAll(Predicate<T> match);

    int FindIndex(Predicate<T> match);

    int FindIndex(int start, Predicate<T> match);

    int FindIndex(int start, int count, Predicate<T> match);

    T? FindLast(Predicate<T> match);

    int FindLastIndex(Predicate<T> match);

    int FindLastIndex(int start, Predicate<T> match);

    int FindLastIndex(int start, int count, Predicate<T> match);

    void ForEach(Action<T> action);

    List<T> GetRange(int index, int count);

    int IndexOf(T value);

    int LastIndexOf(T value);

    T[] ToArray();
}

public sealed class UIList<T> : IUIList<T>
{
    readonly List<T> items = [];

    public event Action<int, T>? OnItemRemoved;
    public event Action<T>? OnItemAdded;
    public event Action<int, T, T>? OnItemEdited;
    public event Action? OnClean;
    public event Action<IEnumerable<T>>? OnSet;
    public event Action<IEnumerable<T>>? OnAddRange;
    public event Action<int, int, IEnumerable<T>>? OnRemoveRange;

    public int Count => items.Count;

    /// <summary>
    /// Reading beyond the end throws, as in List&lt;T&gt;; assigning there does nothing, because
    /// Edit checks the place.
    /// </summary>
    public T this[int index] { get => items[index]; set => Edit(value, index); }

    public void Add(T value)
    {
        items.Add(value);
        OnItemAdded?.Invoke(value);
    }

    public void AddRange(IEnumerable<T> values)
    {
        values = Settle(values);
        items.AddRange(values);
        OnAddRange?.Invoke(values);
    }

    public bool Remove(T value)
    {
        var index = items.IndexOf(value);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        if (index >= items.Count) return;
        var removed = items[index];
        items.RemoveAt(index);
        OnItemRemoved?.Invoke(index, removed);
    }

    public void RemoveRange(int index, int count)
    {
        // All or nothing: with 5 items, RemoveRange(3, 3) stops here as 6 > 5, and the last two
        // stay. A count of 0 passes and raises the event with no items.
        if (index < 0 || index + count > items.Count) return;
        var removed = items.GetRange(index, count);
        items.RemoveRange(index, count);
        OnRemoveRange?.Invoke(index, count, removed);
    }

    public void Edit(T newValue, int index)
    {
        if (index < 0 || index >= items.Count) return;
        var old = items[index];
        items[index] = newValue;
        // Raised even if both are equal, so passing the same item again announces that it was
        // changed in place.
        OnItemEdited?.Invoke(index, newValue, old);
    }

    public void Set(IEnumerable<T> values)
    {
        // Has to come before Clear: on a list of 1, 2, 3, a query over it for values above 1 gives
        // 2, 3 here, but would find nothing afterwards. A query that throws does so with the old
        // content still in place.
        values = Settle(values);
        items.Clear();
        items.AddRange(values);
        OnSet?.Invoke(values);
    }

    public void Clear()
    {
        items.Clear();
        // Listeners are not told which items went; one that needs them has to keep its own record.
        OnClean?.Invoke();
    }

    public bool Contains(T value) => items.Contains(value);
    public bool Exists(Predicate<T> match) => items.Exists(match);
    /// <summary>
    /// Gives default(T) if nothing matches. For int that is 0, which looks like a found 0, so
    /// FindIndex with its -1 tells the two apart.
    /// </summary>
    public T? Find(Predicate<T> match) => items.Find(match);
    public List<T> FindAll(Predicate<T> match) => items.FindAll(match);
    public int FindIndex(Predicate<T> match) => items.FindIndex(match);
    public int FindIndex(int start, Predicate<T> match) => items.FindIndex(start, match);
    public int FindIndex(int start, int count, Predicate<T> match) => items.FindIndex(start, count, match);
    public T? FindLast(Predicate<T> match) => items.FindLast(match);
    public int FindLastIndex(Predicate<T> match) => items.FindLastIndex(match);
    public int FindLastIndex(int start, Predicate<T> match) => items.FindLastIndex(start, match);
    /// <summary>
    /// Goes backward from start: start 4 and count 3 look at places 4, 3 and 2.
    /// </summary>
    public int FindLastIndex(int start, int count, Predicate<T> match) => items.FindLastIndex(start, count, match);
    public void ForEach(Action<T> action) => items.ForEach(action);
    public List<T> GetRange(int index, int count) => items.GetRange(index, count);
    public int IndexOf(T value) => items.IndexOf(value);
    public int LastIndexOf(T value) => items.LastIndexOf(value);
    public T[] ToArray() => [.. items];
    /// <summary>
    /// A foreach on UIList&lt;T&gt; itself uses this struct without boxing it; through the
    /// interface it is boxed. Changing the list within the loop makes the next step throw.
    /// </summary>
    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    // A query is run once, so that listeners see the items that were added; and it may be one over this very list.
    static IEnumerable<T> Settle(IEnumerable<T> values) => values is ICollection<T> ? values : [.. values];
}
