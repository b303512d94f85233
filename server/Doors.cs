using Microsoft.AspNetCore.Connections;
using System.Net;

namespace Tolvix.Server;

/// <summary>
/// Lets connections in while there is room. A system that has no files left to open would end the whole process, and one
/// address must not take everybody's places.
/// </summary>
sealed class Doors(int mostFromAddress)
{
    const int Most = 10_000;

    readonly int most = Math.Min(Most, FilesOfProcess() / 2);
    readonly Dictionary<string, int> inside = [];
    int total;

    public async Task Pass(ConnectionContext connection, ConnectionDelegate next)
    {
        var from = Limits.NameOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        if (!Enter(from))
        {
            connection.Abort();
            return;
        }
        try
        {
            await next(connection);
        }
        finally
        {
            Leave(from);
        }
    }

    bool Enter(string from)
    {
        lock (inside)
        {
            var present = inside.GetValueOrDefault(from);
            if (total >= most || present >= mostFromAddress) return false;
            inside[from] = present + 1;
            total++;
            return true;
        }
    }

    void Leave(string from)
    {
        lock (inside)
        {
            total--;
            if (--inside[from] == 0) inside.Remove(from);
        }
    }

    /// <summary>Other systems than Linux either have no limit or one that is high enough.</summary>
    static int FilesOfProcess()
    {
        const string name = "Max open files";
        if (!OperatingSystem.IsLinux()) return int.MaxValue;
        var limit = File.ReadLines("/proc/self/limits").First(static line => line.StartsWith(name, StringComparison.Ordinal));
        return int.TryParse(limit[name.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0], out var files) ? files : int.MaxValue;
    }
}
