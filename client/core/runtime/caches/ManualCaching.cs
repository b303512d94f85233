namespace Tolvix.Core;

/// <summary>Values by a key of their own, each good for so many seconds. Expired ones stay until they are replaced.</summary>
public class ManualCaching<TValue, TKey>(float expTime, Func<TValue, TKey> keyFunc) where TKey : notnull
{
    readonly Dictionary<TKey, (TValue Value, double ExpiredAt)> cache = [];

    /// <param name="exclusiveExpired">Whether an expired value counts as missing.</param>
    public bool TryGet(TKey key, out TValue? value, bool exclusiveExpired = true)
    {
        var isFound = cache.TryGetValue(key, out var item) && (!exclusiveExpired || item.ExpiredAt > World.Current.Time.Real);
        value = isFound ? item.Value : default;
        return isFound;
    }

    public TValue? Get(TKey key)
    {
        TryGet(key, out var value);
        return value;
    }

    public void Add(TValue value) => Add(keyFunc(value), value);

    /// <summary>Puts the value in place of an older one; its time begins now.</summary>
    public void Add(TKey key, TValue value) => cache[key] = (value, World.Current.Time.Real + expTime);

    public void AddRange(IEnumerable<TValue> values)
    {
        foreach (var value in values) Add(value);
    }

    public void Remove(TKey key) => cache.Remove(key);

    public void Remove(TValue value) => cache.Remove(keyFunc(value));

    public void Clear() => cache.Clear();
}
