using Microsoft.AspNetCore.Connections;
using System.Net;

namespace Tolvix.Server;

/// <summary>
/// Lets connections in while there is room. A system that has no files left to open would end the whole process, and a few
/// addresses must not take everybody's places: when it gets crowded, the ones with the most connections lose some, and first
/// those that nobody has signed in on.
/// </summary>
sealed class Doors(int mostFromAddress, int most)
{
    const int Most = 10_000;

    /// <summary>Somebody who is about to sign in needs no more.</summary>
    const int ConnectionsOfNewcomer = 3;

    readonly int crowded = most - most / 10;
    readonly Dictionary<string, Household> inside = [];
    int total;

    public Doors(int mostFromAddress) : this(mostFromAddress, Math.Min(Most, FilesOfProcess() / 2)) { }

    /// <summary>All connections of an address, each group in the order in which they came.</summary>
    sealed class Household
    {
        public LinkedList<Visitor> Strangers { get; } = [];
        public LinkedList<Visitor> Known { get; } = [];
        public int Count => Strangers.Count + Known.Count;
        public Visitor Oldest => (Strangers.First ?? Known.First)!.Value;
    }

    /// <summary>A connection, to be found among its features.</summary>
    public sealed class Visitor(Doors doors, string from, ConnectionContext connection)
    {
        public string From => from;
        public ConnectionContext Connection => connection;

        /// <summary>Guarded by the doors, like all that they know of it.</summary>
        public LinkedListNode<Visitor>? Place { get; set; }

        /// <summary>Somebody has shown who he is.</summary>
        public void SignIn() => doors.Know(this);
    }

    public async Task Pass(ConnectionContext connection, ConnectionDelegate next)
    {
        var visitor = new Visitor(this, Limits.NameOf((connection.RemoteEndPoint as IPEndPoint)?.Address), connection);
        if (!Enter(visitor))
        {
            connection.Abort();
            return;
        }
        connection.Features.Set(visitor);
        try
        {
            await next(connection);
        }
        finally
        {
            lock (inside)
            {
                total--;
                Remove(visitor);
            }
        }
    }

    bool Enter(Visitor visitor)
    {
        Visitor? dropped = null;
        lock (inside)
        {
            var home = inside.GetValueOrDefault(visitor.From);
            if (total >= most) return false;
            if (home?.Count >= mostFromAddress)
            {
                if (home.Strangers.Count == 0) return false;
                dropped = home.Oldest;
            }
            else if (total >= crowded) dropped = FindSurplus();
            if (dropped != null) Remove(dropped);
            if (!inside.TryGetValue(visitor.From, out home)) inside.Add(visitor.From, home = new Household());
            visitor.Place = home.Strangers.AddLast(visitor);
            total++;
        }
        dropped?.Connection.Abort();
        return true;
    }

    /// <summary>Null where nobody has more connections than he needs.</summary>
    Visitor? FindSurplus()
    {
        var strangest = inside.Values.MaxBy(static home => home.Strangers.Count)!;
        if (strangest.Strangers.Count > ConnectionsOfNewcomer) return strangest.Oldest;
        var largest = inside.Values.MaxBy(static home => home.Count)!;
        return largest.Count > Limits.ConnectionsOfOne ? largest.Oldest : null;
    }

    void Know(Visitor visitor)
    {
        lock (inside)
        {
            if (visitor.Place is not { } place || inside[visitor.From] is var home && place.List == home.Known) return;
            home.Strangers.Remove(place);
            home.Known.AddLast(place);
        }
    }

    void Remove(Visitor visitor)
    {
        if (visitor.Place is not { } place) return;
        place.List!.Remove(place);
        visitor.Place = null;
        if (inside[visitor.From].Count == 0) inside.Remove(visitor.From);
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
