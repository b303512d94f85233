using System.Collections.Concurrent;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// The socket address of a table game, and the house of its tables: who is at which table and who listens. A game answers
/// its own calls and leaves connections, waking, the house's own players and the envelope to this class.
/// </summary>
abstract class TableSpace<T>(Ledger ledger, TableServices services) : SignedInSpace(ledger), ITableHouse where T : GameTable
{
    /// <summary>What clients call a table that isn't there (any more).</summary>
    protected const string NoTable = "error.table_not_found";

    readonly ConcurrentDictionary<string, T> tables = [];

    /// <summary>Where everybody is, and who hears for him; nobody does for the house's own and for who has lost the connection.</summary>
    readonly ConcurrentDictionary<string, (T Table, SocketSession? Listener)> places = [];

    /// <summary>Who is just being let in, or isn't.</summary>
    readonly ConcurrentDictionary<string, (T Table, SocketSession Session)> arrivals = [];

    protected TableServices Services { get; } = services;

    public long Now => Services.Clock.Now;

    protected IEnumerable<T> Tables => tables.Values;

    /// <summary>The answer's payload; never null, or clients take it for a failure.</summary>
    protected abstract object Answer(SocketSession session, string name, JToken data);

    protected T? Find(string? id) => id == null ? null : tables.GetValueOrDefault(id);

    /// <summary>Where a player sits or watches.</summary>
    protected T? TableOf(string player) => places.GetValueOrDefault(player).Table;

    public bool IsAtTable(string player) => TableOf(player) != null;

    protected void Open(T table) => tables[table.Id] = table;

    /// <summary>Finds a seat where others are, or at a table of one's own. Others may be faster at either.</summary>
    protected TResult EnterAny<TResult>(SocketSession session, Func<T, bool> fits, Func<T> open, Func<T, TResult> sit)
    {
        while (true)
            foreach (var table in WithSeats(fits).Append(null))
            {
                try
                {
                    return Enter(session, table ?? open(), sit);
                }
                catch (Refusal refusal) when (refusal.Code is NoTable or GameTable.Full)
                {
                    // The next one, then.
                }
            }
    }

    /// <summary>Where somebody can sit down, the liveliest first.</summary>
    IEnumerable<T?> WithSeats(Func<T, bool> fits)
    {
        var found = new List<(T Table, int Liveliness)>();
        foreach (var table in Tables.Where(fits))
            lock (table.Gate)
                if (table.CanSeat) found.Add((table, table.Liveliness));
        return found.OrderByDescending(static one => one.Liveliness).Select(static one => one.Table);
    }

    /// <summary>Does something at a table unless it has closed meanwhile.</summary>
    protected void AtOpen(T table, Action<T> act)
    {
        lock (table.Gate)
            if (tables.ContainsKey(table.Id)) At(table, open =>
            {
                act(open);
                return true;
            });
    }

    /// <summary>Does something at a table while nobody else does.</summary>
    protected TResult At<TResult>(T table, Func<T, TResult> act)
    {
        lock (table.Gate)
        {
            if (!tables.ContainsKey(table.Id)) throw new Refusal(NoTable, "This table is closed.");
            try
            {
                return act(table);
            }
            catch (Exception error) when (error is not (Refusal or ObjectDisposedException))
            {
                GiveUp(table);
                throw;
            }
            finally
            {
                Attend(table);
            }
        }
    }

    /// <summary>Does something at the table where the player is.</summary>
    protected TResult AtOwn<TResult>(SocketSession session, Func<T, TResult> act) =>
        At(TableOf(session.UserId) ?? throw new Refusal(NoTable, "You are at no table."), table =>
        {
            session.Hold();
            return act(table);
        });

    protected void AtOwn(SocketSession session, Action<T> act) => AtOwn(session, table =>
    {
        act(table);
        return true;
    });

    /// <summary>
    /// Lets a player enter a table. From the act on he hears what happens there; once he is in, the table where he was loses
    /// him. Whoever isn't let in stays where he is.
    /// </summary>
    protected TResult Enter<TResult>(SocketSession session, T table, Func<T, TResult> act)
    {
        var player = session.UserId;
        T? earlier = null;
        var answer = At(table, entered =>
        {
            session.Hold();
            var isNew = TableOf(player) != entered;
            var arrival = $"{entered.Id} {session.Link.From}";
            if (isNew && !Services.Limits.Arrivals.IsLeft(arrival, Now)) throw new Refusal(GameTable.Full, "Too many come at once.");
            // Here, so that a table which was opened for him closes again.
            if (!Services.Limits.Visits.Take(player, Now)) throw new Refusal("error.too_fast", "Not so fast.");
            arrivals[player] = (entered, session);
            try
            {
                var seen = act(entered);
                places.AddOrUpdate(player, (entered, session), (_, left) =>
                {
                    earlier = left.Table;
                    return (entered, session);
                });
                if (isNew) Services.Limits.Arrivals.Spend(arrival, Now);
                return seen;
            }
            finally
            {
                arrivals.TryRemove(player, out _);
            }
        });
        if (earlier != null && earlier != table) AtOpen(earlier, left => left.Abandon(player));
        return answer;
    }

    public sealed override object? Receive(SocketSession session, string name, JToken? data) =>
        new { cmd = name, sender = session.UserId, data = Answer(session, name, data ?? new JObject()), code = GameTable.Success };

    public override object Refuse(string name, Refusal refusal) =>
        new { cmd = name, sender = GameTable.Sys, data = refusal.Details ?? new { }, code = refusal.Code };

    public override void Left(SocketSession session)
    {
        base.Left(session);
        var player = session.UserId;
        (T Table, SocketSession? Listener) place;
        do
        {
            if (!places.TryGetValue(player, out place) || place.Listener != session) return;
        }
        while (!places.TryUpdate(player, (place.Table, null), place));
        AtOpen(place.Table, left =>
        {
            // A newer connection may have taken over meanwhile.
            if (places.GetValueOrDefault(player) == (left, null)) left.SetConnected(player, false);
        });
    }

    void ITableHouse.Tell(GameTable table, IEnumerable<string> players, string name, object envelope)
    {
        ReadOnlyMemory<byte> encoded = default;
        foreach (var player in players)
        {
            if (ListenerAt(table, player) is not { } session) continue;
            if (encoded.IsEmpty) encoded = Encoding.UTF8.GetBytes(SocketEvents.Encode(session.Address, name, envelope));
            session.Send(encoded);
        }
    }

    SocketSession? ListenerAt(GameTable table, string player) =>
        arrivals.TryGetValue(player, out var arrival) && arrival.Table == table ? arrival.Session
        : places.TryGetValue(player, out var place) && place.Table == table ? place.Listener : null;

    OwnPlayer? ITableHouse.Invite(GameTable table, int item, long purse)
    {
        var guest = Services.OwnPlayers.Call(item, purse);
        if (guest != null) places[guest.Id] = ((T)table, null);
        return guest;
    }

    /// <summary>Somebody comes to a table without having asked for it. False when he is at one already.</summary>
    protected bool Bring(T table, string guest, Action<T> sit)
    {
        if (!places.TryAdd(guest, (table, null))) return false;
        try
        {
            At(table, entered =>
            {
                sit(entered);
                return true;
            });
            return true;
        }
        catch
        {
            ((ITableHouse)this).Left(table, guest);
            throw;
        }
    }

    void ITableHouse.Left(GameTable table, string player)
    {
        (T Table, SocketSession? Listener) place;
        do
        {
            if (!places.TryGetValue(player, out place) || place.Table != table) return;
        }
        while (!places.TryRemove(KeyValuePair.Create(player, place)));
        Services.OwnPlayers.Release(player);
    }

    void Wake(T table)
    {
        lock (table.Gate)
        {
            table.AlarmAt = long.MaxValue;
            if (!tables.ContainsKey(table.Id)) return;
            try
            {
                table.OnTime();
            }
            catch (ObjectDisposedException)
            {
                // The server is closing.
                return;
            }
            catch (Exception error)
            {
                Log.Exception(error, $"Table {table.Id}");
                GiveUp(table);
            }
            Attend(table);
        }
    }

    /// <summary>Better no table than one that stands still with people at it, whatever has failed there.</summary>
    void GiveUp(T table)
    {
        tables.TryRemove(table.Id, out _);
        Try(table.Close);
        foreach (var (player, _) in places.Where(place => place.Value.Table == table).ToArray()) Try(() => ((ITableHouse)this).Left(table, player));

        void Try(Action act)
        {
            try
            {
                act();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"The end of table {table.Id}");
            }
        }
    }

    void Attend(T table)
    {
        if (!tables.ContainsKey(table.Id)) return;
        if (table.IsOver)
        {
            if (tables.TryRemove(table.Id, out _)) table.Close();
        }
        else if (table.NextAt is { } at && at < table.AlarmAt)
        {
            table.AlarmAt = at;
            Services.Alarm.Set(at, () => Wake(table));
        }
    }
}

/// <summary>What the table games share.</summary>
sealed record TableServices(ServerClock Clock, ConfigTables Config, TableAlarm Alarm, OwnPlayers OwnPlayers, Limits Limits, int? Seed)
{
    int opened;

    /// <summary>Chance for one table, which thinks while others do.</summary>
    public Random NewRandom() => Chance.From(Seed * 1000 + Interlocked.Increment(ref opened));
}
