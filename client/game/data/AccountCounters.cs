using System.Runtime.CompilerServices;

namespace Tolvix.Game;

/// <summary>A screen whose own data age when the account changes.</summary>
public interface IHoldsAccountData
{
    void MarkDataDirty();
}

/// <summary>Which state of the account each screen has shown last. Closed screens are forgotten by themselves.</summary>
public static class AccountCounters
{
    static readonly ConditionalWeakTable<object, StrongBox<long>> shown = [];

    public static bool HasChange(object? target) =>
        target == null || !shown.TryGetValue(target, out var counter) || counter.Value != AccountData.I.Counter;

    public static void MarkUpToDate(object? target) => Set(target, AccountData.I.Counter);

    public static void MarkDirty(object? target)
    {
        Set(target, -1);
        (target as IHoldsAccountData)?.MarkDataDirty();
    }

    /// <summary>Every screen will see a change.</summary>
    public static void Reset() => shown.Clear();

    static void Set(object? target, long counter)
    {
        if (target != null) shown.AddOrUpdate(target, new(counter));
    }
}
