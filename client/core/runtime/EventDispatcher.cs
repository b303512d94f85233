namespace Tolvix.Core;

public interface IEventListener<in T>
{
    /// <summary>Whether events are still wanted, for example because the view is still there.</summary>
    bool IsValid { get; }

    void OnInvoke(T value);
}

/// <summary>Tells listeners one after the other. Raising from inside a listener is refused; invalid listeners are dropped.</summary>
public sealed class EventDispatcher<T>
{
    readonly List<IEventListener<T>> listeners = [];
    bool isInvoking;

    public void AddListener(IEventListener<T>? listener)
    {
        if (listener != null && !listeners.Contains(listener)) listeners.Add(listener);
    }

    public void RemoveListener(IEventListener<T>? listener)
    {
        if (listener != null) listeners.Remove(listener);
    }

    public void RemoveAllListeners() => listeners.Clear();

    public void RaiseEvent(T value)
    {
        if (isInvoking)
        {
            Log.Error($"EventDispatcher<{typeof(T).Name}> another invoking is in progress. skip to avoid infinity loop!");
            return;
        }
        if (listeners.Count == 0) return;
        isInvoking = true;
        foreach (var listener in listeners.ToArray())
        {
            try
            {
                if (listener.IsValid) listener.OnInvoke(value);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        isInvoking = false;
        CleanupListeners();
    }

    public void CleanupListeners() => listeners.RemoveAll(static listener => !listener.IsValid);
}
