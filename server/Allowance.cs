namespace Tolvix.Server;

/// <summary>
/// What is fine now and then, but not without end: so much at once, and one more each time the pause has passed. Everybody
/// has an allowance of his own, so who has used up his slows nobody else.
/// </summary>
/// <param name="pause">Milliseconds.</param>
sealed class Allowance(int atOnce, long pause)
{
    const int Forgetful = 1000;

    /// <summary>By name, when everything will have come back.</summary>
    readonly Dictionary<string, long> restored = [];
    readonly Lock gate = new();
    int many = Forgetful;

    public bool IsLeft(string who, long now)
    {
        lock (gate) return IsEnough(who, now);
    }

    /// <param name="count">It may be more than is left.</param>
    public void Spend(string who, long now, long count = 1)
    {
        lock (gate) Count(who, now, count);
    }

    /// <summary>Spends one if there is one.</summary>
    public bool Take(string who, long now)
    {
        lock (gate)
        {
            if (!IsEnough(who, now)) return false;
            Count(who, now);
            return true;
        }
    }

    /// <summary>Gives one back.</summary>
    public void Return(string who)
    {
        lock (gate) restored[who] = restored.GetValueOrDefault(who) - pause;
    }

    bool IsEnough(string who, long now) => restored.GetValueOrDefault(who) - now <= (atOnce - 1) * pause;

    void Count(string who, long now, long count = 1)
    {
        restored[who] = Math.Max(restored.GetValueOrDefault(who), now) + pause * count;
        if (restored.Count < many) return;
        foreach (var (name, at) in restored)
            if (at <= now) restored.Remove(name);
        many = Math.Max(Forgetful, restored.Count * 2);
    }
}
