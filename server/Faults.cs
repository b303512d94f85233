namespace Tolvix.Server;

enum FaultKind { Delay, Silence, Refuse, Drop, LoseAnswer, Garble }

sealed record Fault(FaultKind Kind, TimeSpan By = default, string Code = "")
{
    /// <summary>The part of the mischief that comes before the call is looked at.</summary>
    public async Task Apply(CancellationToken stop)
    {
        if (Kind == FaultKind.Delay) await Task.Delay(By, stop);
        if (Kind == FaultKind.Refuse) throw new Refusal(Code);
    }
}

/// <summary>
/// Trouble on order, for tests: the next calls of a name go wrong in the way asked for. A call is named by its path
/// as the catalogue writes it ("api/me/mail/{id}/claim") or by its socket event ("chat.send").
/// </summary>
public sealed class Faults
{
    readonly Dictionary<string, Queue<Fault>> waiting = [];

    public void Delay(string call, TimeSpan by, int times = 1) => Add(call, new Fault(FaultKind.Delay, by), times);

    /// <summary>The call is never answered and does nothing.</summary>
    public void Silence(string call, int times = 1) => Add(call, new Fault(FaultKind.Silence), times);

    /// <summary>Answers with a code of your choice, "api.partial" or "api.maintained" for example.</summary>
    public void Refuse(string call, string code, int times = 1) => Add(call, new Fault(FaultKind.Refuse, Code: code), times);

    /// <summary>The connection breaks before the call did anything.</summary>
    public void Drop(string call, int times = 1) => Add(call, new Fault(FaultKind.Drop), times);

    /// <summary>The call does its work, then the connection breaks before the answer.</summary>
    public void LoseAnswer(string call, int times = 1) => Add(call, new Fault(FaultKind.LoseAnswer), times);

    /// <summary>Answers with something that is no envelope.</summary>
    public void Garble(string call, int times = 1) => Add(call, new Fault(FaultKind.Garble), times);

    public void Clear()
    {
        lock (waiting) waiting.Clear();
    }

    internal Fault? Take(string call)
    {
        lock (waiting) return waiting.TryGetValue(call, out var queue) && queue.TryDequeue(out var fault) ? fault : null;
    }

    void Add(string call, Fault fault, int times)
    {
        lock (waiting)
        {
            if (!waiting.TryGetValue(call, out var queue)) waiting.Add(call, queue = new Queue<Fault>());
            for (var i = 0; i < times; i++) queue.Enqueue(fault);
        }
    }
}
