/*
 * Keeps wake-ups in a queue by due time, from which a background thread hands them to the thread
 * pool. Set, a moved clock and Dispose pulse the gate, so that it looks again. Nothing withdraws
 * an entry.
 */
namespace Tolvix.Server;

/// <summary>Wakes tables when their time has come: one thread for all, however many wait.</summary>
sealed class TableAlarm : IDisposable
{
    readonly ServerClock clock;
    readonly PriorityQueue<Action, long> waiting = new();
    /// <summary>
    /// A plain object, because Monitor.Wait and Pulse can't use a Lock.
    /// </summary>
    readonly object gate = new();
    bool isOver;

    public TableAlarm(ServerClock clock)
    {
        this.clock = clock;
        clock.Moved += Look;
        new Thread(Watch) { IsBackground = true, Name = "Tables" }.Start();
    }

    public void Set(long at, Action wake)
    {
        lock (gate)
        {
            waiting.Enqueue(wake, at);
            // For a later entry the thread needn't stir, as it already wakes for the first.
            if (waiting.Peek() == wake) Monitor.Pulse(gate);
        }
    }

    public void Dispose()
    {
        clock.Moved -= Look;
        lock (gate)
        {
            // Wakes still queued then are dropped.
            isOver = true;
            Monitor.Pulse(gate);
        }
    }

    void Look()
    {
        lock (gate) Monitor.Pulse(gate);
    }

    void Watch()
    {
        lock (gate)
        {
            while (!isOver)
            {
                // Waits are capped to fit an int; a rest of 90 minutes becomes 60, then 30.
                if (!waiting.TryPeek(out var wake, out var at)) Monitor.Wait(gate);
                else if (at - clock.Now is > 0 and var rest) Monitor.Wait(gate, (int)Math.Min(rest, Times.Hour));
                else
                {
                    waiting.Dequeue();
                    // Tables think side by side, not here.
                    ThreadPool.UnsafeQueueUserWorkItem(static wake => wake(), wake, false);
                }
            }
        }
    }
}
