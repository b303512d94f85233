using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>A table game's socket before there are tables: it knows its players and says clearly what it can't do.</summary>
sealed class NoTables(Ledger ledger, string game) : SignedInSpace(ledger)
{
    public override object? Receive(SocketSession session, string name, JToken? data) => throw (name == $"{game}.tableInfo"
        ? new Refusal("no_unfinished_table", "You have no unfinished game.")
        : new Refusal(Refusal.NotSupported, $"\"{name}\" isn't answered here."));

    public override object Refuse(string name, Refusal refusal) => new { cmd = name, sender = "SYS", data = new { }, code = refusal.Code };
}
