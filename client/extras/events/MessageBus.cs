/*
 * Passes messages between objects that need not know each other. Subscribe files a weak reference
 * under each ISubscriber interface the object implements; PublishEvent looks up the list for its T
 * and calls OnEvent on those still alive, in order of subscribing, before it returns.
 */
namespace Tolvix.Extras;

public interface ISubscriber<in T>
{
    void OnEvent(T message);
}

public interface IMessageBus
{
    void Subscribe(object subscriber);
    void PublishEvent<T>(T message);
}

/// <summary>Brings messages to every subscriber of their exact type. Subscribing keeps nobody alive.</summary>
public sealed class MessageBus : IMessageBus
{
    readonly Dictionary<Type, List<WeakReference>> subscribers = [];

    public static MessageBus Instance => field ??= new MessageBus();

    /// <summary>Subscribes to every kind of message that the object understands, once each.</summary>
    public void Subscribe(object subscriber)
    {
        foreach (var type in subscriber.GetType().GetInterfaces())
        {
            if (!type.IsGenericType || type.GetGenericTypeDefinition() != typeof(ISubscriber<>)) continue;
            var list = GetSubscriberList(type);
            list.RemoveAll(static reference => !reference.IsAlive);
            if (!list.Exists(reference => reference.Target == subscriber)) list.Add(new WeakReference(subscriber));
        }
    }

    /// <summary>
    /// T is the type at the call, not that of the object: a string published as object reaches only
    /// ISubscriber of object.
    /// </summary>
    public void PublishEvent<T>(T message)
    {
        // Goes over a copy, because a handler that subscribes somebody changes the list.
        foreach (var reference in GetSubscriberList(typeof(ISubscriber<T>)).ToArray())
            if (reference.Target is ISubscriber<T> subscriber) subscriber.OnEvent(message);
    }

    List<WeakReference> GetSubscriberList(Type type) =>
        subscribers.TryGetValue(type, out var list) ? list : subscribers[type] = [];
}
