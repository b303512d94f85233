namespace Tolvix.Core;

/// <summary>
/// Knows behind which buttons something new waits: where the server's number for a key is higher than the one that this
/// account saw last on this device.
/// </summary>
public sealed class RedDotManager
{
    static RedDotManager? instance;
    static World? home;

    readonly List<RedDotSubscriber> subscribers = [];
    readonly Dictionary<string, long> numbers = [];
    bool isInit;

    public static RedDotManager I
    {
        get
        {
            if (instance != null && home == World.Current) return instance;
            home = World.Current;
            return instance = new RedDotManager();
        }
    }

    /// <summary>Begins to follow the server.</summary>
    public void Init()
    {
        if (isInit) return;
        isInit = true;
        GlobalApp.Resolve<IAuthentication>().OnPreLogout += Forget;
        GlobalApp.Resolve<ISocketManager>().OnNotification += Receive;
    }

    public bool HasRedDot(string? key)
    {
        if (string.IsNullOrEmpty(key) || !numbers.TryGetValue(key, out var number)) return false;
        var seen = AuthDeviceViewStatus.Local.Get<long>(StoredKey(key));
        if (number != 0) return seen < number;
        // The server counts anew.
        if (seen != 0) MarkSeen(key, 0, true);
        return false;
    }

    public bool HasRedDotAny(IEnumerable<string>? keys) => keys != null && keys.Any(HasRedDot);

    /// <summary>How many things are new behind a key that has a dot.</summary>
    public long CountNew(string key) => HasRedDot(key) ? numbers[key] - AuthDeviceViewStatus.Local.Get<long>(StoredKey(key)) : 0;

    /// <summary>Marks those that have a dot, and saves once.</summary>
    public void MarkAskViewed(IEnumerable<string> keys, bool raiseChange)
    {
        var marked = keys.Where(HasRedDot).ToList();
        foreach (var key in marked) MarkAskViewed(key, raiseChange, false);
        if (marked.Count > 0) AuthDeviceViewStatus.Local.Save();
    }

    public void MarkAskViewed(string key, bool raiseChange, bool saveToDisk)
    {
        if (!numbers.TryGetValue(key, out var number)) return;
        MarkSeen(key, number, saveToDisk);
        foreach (var subscriber in subscribers.ToArray())
            if (subscriber.Key == key && subscriber.IsValid()) subscriber.SetValue(false, false, raiseChange);
    }

    /// <summary>Tells the handler now, and after every change, whether there is a dot. Null without a key.</summary>
    public RedDotSubscriber? Register(Component context, string key, Action<bool> onChanged)
    {
        if (!context.Exists() || key == "") return null;
        RemoveInvalid();
        var subscriber = new RedDotSubscriber(context, key, onChanged);
        subscriber.SetValue(HasRedDot(key));
        subscribers.Add(subscriber);
        return subscriber;
    }

    public void UnRegister(RedDotSubscriber? subscriber)
    {
        if (subscriber != null) subscribers.Remove(subscriber);
    }

    internal void Receive(SocketNotification notification)
    {
        if (notification.Type != SocketNotificationType.RedDot || notification.Payload is not { } payload) return;
        foreach (var key in payload.Keys)
        {
            var number = numbers[key] = notification.GetLong(key);
            // What is gone can't hide what comes next.
            if (AuthDeviceViewStatus.Local.Get<long>(StoredKey(key)) > number) MarkSeen(key, number, false);
        }
        RemoveInvalid();
        foreach (var subscriber in subscribers.ToArray()) subscriber.SetValue(HasRedDot(subscriber.Key), payload.ContainsKey(subscriber.Key));
    }

    void Forget()
    {
        numbers.Clear();
        foreach (var subscriber in subscribers.ToArray()) subscriber.SetValue(false, true);
    }

    void RemoveInvalid() => subscribers.RemoveAll(static subscriber => !subscriber.IsValid());

    static void MarkSeen(string key, long number, bool saveToDisk)
    {
        AuthDeviceViewStatus.Local.Set(StoredKey(key), number);
        if (saveToDisk) AuthDeviceViewStatus.Local.Save();
    }

    static string StoredKey(string key) => $"reddot-{key}";
}
