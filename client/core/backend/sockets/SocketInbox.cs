namespace Tolvix.Core;

/// <summary>What a socket received, handed on in the order of arrival. A handler that fails holds up none of the rest.</summary>
sealed class SocketInbox<T>
{
    readonly Queue<T> waiting = [];

    public void Add(T item) => waiting.Enqueue(item);

    /// <summary>Hands on everything, also what handlers add meanwhile. Without handlers it is gone.</summary>
    public void Dispatch(Action<T>? handlers)
    {
        while (waiting.TryDequeue(out var first))
        {
            try
            {
                handlers?.Invoke(first);
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
        }
    }
}
