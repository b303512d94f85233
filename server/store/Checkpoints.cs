using Microsoft.Data.Sqlite;

namespace Tolvix.Server;

/// <summary>
/// SQLite writes into a file beside the server's first. Bringing that home waits for the disk, so it happens here, on a
/// connection of its own, while everybody goes on.
/// </summary>
sealed class Checkpoints : IDisposable
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    /// <summary>In pages of 4 kB. The file beside grows until there is a moment when nothing is missing at home.</summary>
    const long TooMuchBeside = 4000;

    readonly ManualResetEventSlim end = new();
    readonly Thread thread;

    public Checkpoints(string file, Ledger ledger)
    {
        thread = new Thread(() => Run(file, ledger)) { IsBackground = true, Name = "Checkpoints" };
        thread.Start();
    }

    public void Dispose()
    {
        end.Set();
        thread.Join();
        end.Dispose();
    }

    void Run(string file, Ledger ledger)
    {
        using var connection = Database.Connect(file);
        using var command = connection.CreateCommand();
        command.CommandText = "pragma wal_checkpoint(passive)";
        while (!end.Wait(Pause))
        {
            try
            {
                if (BringHome() <= TooMuchBeside) continue;
                // Meanwhile more has come. The less of it is left, the shorter everybody waits.
                BringHome();
                BringHome();
                ledger.Checkpoint();
            }
            catch (SqliteException error)
            {
                // Perhaps the disk is full. Nothing is lost, and it may be better later.
                Log.Exception(error, "A checkpoint");
                end.Wait(TimeSpan.FromMinutes(1));
            }
        }

        long BringHome()
        {
            using var result = command.ExecuteReader();
            return result.Read() ? result.GetInt64(1) : 0;
        }
    }
}
