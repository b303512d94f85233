namespace Tolvix.Game;

public enum _LogType { Error, Assert, Warning, Log, Exception }

/// <summary>How the program was doing when an entry was written.</summary>
public readonly record struct LogSample(double Seconds, double MemoryMegabytes, string Fps, string Scene);

public sealed class CollectedLog(_LogType type, string text, string stackTrace, LogSample sample)
{
    public _LogType Type => type;

    public string Text => text;

    public string StackTrace => stackTrace;

    public LogSample Sample => sample;

    /// <summary>How often the same was written; only the first of them counts.</summary>
    public int Count { get; internal set; } = 1;

    /// <summary>Log, Warning or Error: what the filters and counters tell apart.</summary>
    public _LogType Kind => Type is _LogType.Log or _LogType.Warning ? Type : _LogType.Error;
}

/// <summary>Keeps the latest log entries, and the list of those that its filters let through.</summary>
public sealed class LogCollector
{
    /// <summary>When there are so many, the older half goes.</summary>
    public const int Most = 200_000;

    readonly List<CollectedLog> all = [];
    readonly List<CollectedLog> shown = [];
    readonly Dictionary<(string Text, string StackTrace), CollectedLog> distinct = [];
    readonly Dictionary<_LogType, (int All, int Distinct)> counts = [];

    /// <summary>The entries that pass, the oldest first.</summary>
    public IReadOnlyList<CollectedLog> Shown => shown;

    public bool ShowLogs { get; set => Change(ref field, value); } = true;

    public bool ShowWarnings { get; set => Change(ref field, value); } = true;

    public bool ShowErrors { get; set => Change(ref field, value); } = true;

    /// <summary>Shows what was written several times only once.</summary>
    public bool Collapse { get; set => Change(ref field, value); }

    /// <summary>Only entries with these words pass.</summary>
    public string Search { get; set => Change(ref field, value); } = "";

    public long TextLength { get; private set; }

    /// <summary>Of the kind, with or without repetitions, as <see cref="Collapse"/> says.</summary>
    public int CountOf(_LogType kind) => counts.GetValueOrDefault(kind) is var count && Collapse ? count.Distinct : count.All;

    public void Add(CollectedLog entry)
    {
        if (all.Count >= Most) Forget(Most / 2);
        var isNew = Take(entry);
        if ((isNew || !Collapse) && Passes(entry)) shown.Add(entry);
    }

    public void Clear() => Forget(all.Count);

    bool Take(CollectedLog entry)
    {
        all.Add(entry);
        TextLength += entry.Text.Length + entry.StackTrace.Length;
        var isNew = distinct.TryAdd((entry.Text, entry.StackTrace), entry);
        if (!isNew) distinct[(entry.Text, entry.StackTrace)].Count++;
        var (total, different) = counts.GetValueOrDefault(entry.Kind);
        counts[entry.Kind] = (total + 1, different + (isNew ? 1 : 0));
        return isNew;
    }

    void Forget(int count)
    {
        var kept = all.Skip(count).ToArray();
        all.Clear();
        distinct.Clear();
        counts.Clear();
        TextLength = 0;
        foreach (var entry in kept)
        {
            entry.Count = 1;
            Take(entry);
        }
        Choose();
    }

    bool Passes(CollectedLog entry) => entry.Kind switch
    {
        _LogType.Log => ShowLogs,
        _LogType.Warning => ShowWarnings,
        _ => ShowErrors,
    } && (Search == "" || entry.Text.Contains(Search, StringComparison.OrdinalIgnoreCase));

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Choose();
    }

    void Choose()
    {
        shown.Clear();
        shown.AddRange((Collapse ? all.Where(entry => distinct[(entry.Text, entry.StackTrace)] == entry) : all).Where(Passes));
    }
}
