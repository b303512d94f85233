namespace Tolvix.Server;

/// <summary>
/// One table of any game: a state machine that moves when somebody does something or when its time has come. It waits for
/// nothing and writes nothing; all it needs from outside is its house. Whoever calls it holds its gate, so tables never wait
/// for each other.
/// </summary>
abstract class GameTable(string id, ITableHouse house)
{
    /// <summary>The code of every envelope that is no refusal.</summary>
    public const string Success = "success";

    /// <summary>The code for who finds every seat taken.</summary>
    public const string Full = "error.table_full";

    /// <summary>The sender of what nobody has brought about.</summary>
    public const string Sys = SocketMessage.SYS;

    readonly Dictionary<string, (long At, Action Act)> plans = [];

    public string Id { get; } = id;

    public Lock Gate { get; } = new();

    /// <summary>Nobody is left whom it could matter to. It opens no more.</summary>
    public abstract bool IsOver { get; }

    /// <summary>Whether somebody can sit down and play soon. The house's own players make room for people.</summary>
    public abstract bool CanSeat { get; }

    /// <summary>Who looks for company is led to where this is highest.</summary>
    public abstract int Liveliness { get; }

    /// <summary>When it wants to be called next, unless something happens before.</summary>
    public long? NextAt => plans.Count == 0 ? null : plans.Values.Min(static plan => plan.At);

    /// <summary>For when its house has set the alarm already.</summary>
    public long AlarmAt { get; set; } = long.MaxValue;

    protected ITableHouse House { get; } = house;

    protected long Now => House.Now;

    /// <summary>Does what was planned for now or earlier, oldest first.</summary>
    public void OnTime()
    {
        while (plans.Count > 0 && plans.MinBy(static plan => plan.Value.At) is var (what, plan) && plan.At <= Now)
        {
            plans.Remove(what);
            plan.Act();
        }
    }

    /// <summary>Whether somebody sits or watches there.</summary>
    public abstract bool Has(string player);

    /// <summary>A player's connection came or went. The seat stays.</summary>
    public abstract void SetConnected(string player, bool isConnected);

    /// <summary>The player goes elsewhere: at once, or as soon as the hand has ended.</summary>
    public abstract void Abandon(string player);

    /// <summary>Sends everybody away.</summary>
    public abstract void Close();

    /// <summary>The form in which everything is said at a table.</summary>
    /// <param name="sender">Who has brought it about.</param>
    protected static object Envelope(string command, object data, string sender) => new { cmd = command, sender, data, code = Success };

    /// <summary>Plans something; what was planned under the same name is forgotten.</summary>
    protected void Plan(string what, long at, Action act) => plans[what] = (at, act);

    protected void Forget(string what) => plans.Remove(what);

    protected void ForgetAll() => plans.Clear();

    protected bool IsPlanned(string what) => plans.ContainsKey(what);

    protected long? PlannedAt(string what) => plans.TryGetValue(what, out var plan) ? plan.At : null;
}
