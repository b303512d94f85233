using Newtonsoft.Json.Linq;
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>A house where nobody comes by himself and time passes when a test says so. It remembers what its tables say.</summary>
class QuietHouse : ITableHouse
{
    readonly List<(string Name, JToken Data)> said = [];

    public long Now { get; private set; } = 1_000_000;

    /// <summary>Lets time pass until the table says that.</summary>
    public JToken WaitFor(GameTable table, string name)
    {
        for (var before = said.Count; table.NextAt != null; before = said.Count)
        {
            PassTime(table);
            if (said.Skip(before).FirstOrDefault(one => one.Name == name) is { Name: not null } found) return found.Data;
        }
        throw new TimeoutException(name);
    }

    /// <summary>Lets time pass in which the table has nothing to do.</summary>
    public void PassTime(long length) => Now += length;

    /// <summary>Until the table does something by itself.</summary>
    public void PassTime(GameTable table)
    {
        Now = Math.Max(Now, table.NextAt!.Value);
        table.OnTime();
    }

    public void Tell(GameTable table, IEnumerable<string> players, string name, object envelope) => said.Add((name, JToken.Parse(WireJson.Write(envelope))["data"]!));

    public virtual OwnPlayer? Invite(GameTable table, int item, long purse) => null;

    public void Left(GameTable table, string player) { }
}
