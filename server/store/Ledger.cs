namespace Tolvix.Server;

/// <summary>
/// Everything the server decides is decided here: one piece of work after another, each in a transaction of its own.
/// What it wants to tell other players goes out after the transaction and in the same order.
/// </summary>
sealed class Ledger(Database database, Surroundings around) : IDisposable
{
    readonly Lock gate = new();
    bool isClosed;

    public T Do<T>(Func<Work, T> decide)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(isClosed, this);
            var work = new Work(database, around);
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
        }
    }

    public void Do(Action<Work> decide) => Do(work =>
    {
        decide(work);
        return true;
    });

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            database.Dispose();
        }
    }
}
