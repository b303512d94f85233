using System.Buffers;

namespace Tolvix.Engine;

/// <summary>Walks over a list as it is now, whatever happens to it meanwhile. Allocates nothing once warm.</summary>
readonly ref struct Snapshot<T>(List<T> list)
{
    public Enumerator GetEnumerator() => new(list);

    public ref struct Enumerator
    {
        readonly T[] items;
        readonly int count;
        int at = -1;

        public Enumerator(List<T> list)
        {
            count = list.Count;
            items = count == 0 ? [] : ArrayPool<T>.Shared.Rent(count);
            list.CopyTo(items);
        }

        public readonly T Current => items[at];

        public bool MoveNext() => ++at < count;

        public readonly void Dispose()
        {
            if (count > 0) ArrayPool<T>.Shared.Return(items, true);
        }
    }
}
