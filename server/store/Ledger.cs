using System.Diagnostics;

namespace Tolvix.Server;

/// <summary>
/// Everything the server decides is decided here: one piece of work after another, each in a transaction of its own.
/// What it wants to tell other players goes out after the transaction and in the same order.
/// </summary>
sealed class Ledger(Database database, Surroundings around) : IDisposable
{
    readonly Lock gate = new();
    readonly SemaphoreSlim slowWork = new(Math.Max(1, Environment.ProcessorCount / 2));
    bool isClosed;

    /// <summary>How long others have waited for what was decided on this thread, ever.</summary>
    [ThreadStatic] static long busy;

    public static TimeSpan Busy => Stopwatch.GetElapsedTime(0, busy);

    public T Do<T>(Func<Work, T> decide) => Do(decide, []);

    /// <summary>Like <see cref="Do{T}(Func{Work, T})"/>, for work that may ask for <see cref="Work.Aside"/>.</summary>
    public async Task<T> DoWithAsides<T>(Func<Work, T> decide)
    {
        var asides = new Dictionary<string, string>();
        while (true)
        {
            Aside missing;
            try
            {
                return Do(decide, asides);
            }
            catch (Aside aside)
            {
                missing = aside;
            }
            await slowWork.WaitAsync();
            try
            {
                asides[missing.Key] = await Task.Run(missing.Compute);
            }
            finally
            {
                slowWork.Release();
            }
        }
    }

    T Do<T>(Func<Work, T> decide, Dictionary<string, string> asides)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(isClosed, this);
            var begun = Stopwatch.GetTimestamp();
            var work = new Work(database, around, asides);
            try
            {
                var result = database.Transact(() => decide(work));
                work.Announce();
                return result;
            }
            catch (Refusal) when (work.Penalty != null)
            {
                database.Transact(() =>
                {
                    work.Penalty(work);
                    return true;
                });
                throw;
            }
            finally
            {
                busy += Stopwatch.GetTimestamp() - begun;
            }
        }
    }

    public void Do(Action<Work> decide) => Do(work =>
    {
        decide(work);
        return true;
    });

    /// <summary>For what follows from something that stands whatever happens: if it fails, it is undone by itself and logged.</summary>
    public T? Try<T>(Func<Work, T> decide) where T : class
    {
        try
        {
            return Do(decide);
        }
        catch (Exception error) when (error is not ObjectDisposedException)
        {
            Log.Exception(error, "What follows from finished work");
            return null;
        }
    }

    public void Try(Action<Work> decide) => Try(work =>
    {
        decide(work);
        return "";
    });

    /// <summary>Only the little that came in since the last one, or everybody waits.</summary>
    public void Checkpoint()
    {
        lock (gate)
            if (!isClosed) database.RunScript("pragma wal_checkpoint(passive)");
    }

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            database.Dispose();
        }
    }
}
