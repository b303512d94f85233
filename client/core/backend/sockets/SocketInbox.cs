namespace Tolvix.Core;

/// <summary>What a socket received, handed on in the order of arrival. A handler that fails holds up none of the rest.</summary>
sealed class SocketInbox<T>
{
    readonly LinkedList<T> waiting = [];

    public void Add(T item) => waiting.AddLast(item);

    public void AddFirst(T item) => waiting.AddFirst(item);

    /// <summary>Hands on everything, also what handlers add meanwhile. Without handlers it is gone.</summary>
    public void Dispatch(Action<T>? handlers)
    {
        while (waiting.First is { } first)
        {
            waiting.Remove(first);
            try
            {
                handlers?.Invoke(first.Value);
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
        }
    }
}
