using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Protocol;

/// <summary>The records of a table by a key; the first record with a key counts. Made at the first look-up, and kept until it is dropped.</summary>
public sealed class ConfigMap<TKey, TConfig, TRecord>(TConfig config, Func<TRecord, TKey> getKeyFunc)
    where TKey : notnull where TConfig : ICconfigTable<TRecord>
{
    Dictionary<TKey, TRecord>? map;

    public bool TryGet(TKey key, [MaybeNullWhen(false)] out TRecord record)
    {
        if (this.map is not { } map)
        {
            // Whole before anybody sees it: the server looks up from several threads.
            var all = new Dictionary<TKey, TRecord>();
            foreach (var each in config.Records) all.TryAdd(getKeyFunc(each), each);
            this.map = map = all;
        }
        return map.TryGetValue(key, out record);
    }

    public void Drop() => map = null;
}
