using System.Collections;

namespace Tolvix.Core;

/// <summary>Fetches what it does not hold, all missing keys in one call.</summary>
public sealed class AsyncCaching<TValue, TKey>(float expTime, Func<TValue, TKey> keyFunc, Func<TKey[], AsyncAction<TValue[]>> fetch)
    : ManualCaching<TValue, TKey>(expTime, keyFunc) where TKey : notnull
{
    /// <summary>
    /// The values in the order of their keys. An expired one stands in where nothing newer arrived. The result fails,
    /// with its array, only when the fetch did and left a place empty.
    /// </summary>
    public AsyncAction<TValue?[]> TryGetAsync(TKey[] keys)
    {
        var result = new AsyncAction<TValue?[]>();
        var values = new TValue?[keys.Length];
        var missing = new List<int>();
        for (var i = 0; i < keys.Length; i++)
            if (!TryGet(keys[i], out values[i])) missing.Add(i);
        if (missing.Count == 0) result.Invoke(true, "OK", values);
        else GlobalCoroutine.I.StartCoroutine(Fetch());
        return result;

        IEnumerator Fetch()
        {
            var fetched = fetch(missing.Select(index => keys[index]).Distinct().ToArray());
            yield return fetched;
            if (fetched.IsSuccess && fetched.Result != null) AddRange(fetched.Result.Where(static value => value != null));
            var isComplete = true;
            foreach (var index in missing) isComplete &= TryGet(keys[index], out values[index], false);
            if (fetched.IsSuccess || isComplete) result.Invoke(true, "OK", values);
            else result.WithCodeStr(fetched.CodeStr).Invoke(false, fetched.Message, values, fetched.Code);
        }
    }
}
