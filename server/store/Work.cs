using System.Diagnostics;

namespace Tolvix.Server;

/// <summary>One request while it is being decided: who asks, when, and all that it may read or change.</summary>
sealed class Work(Database database, Surroundings around, Dictionary<string, string> asides)
{
    readonly List<Action> announcements = [];
    string? user;

    public Database Db => database;

    public Random Random => around.Random;

    public ConfigTables Tables => around.Tables;

    public PlayerLines Lines => around.Lines;
    public ChatRooms Rooms => around.Rooms;

    /// <summary>Read once, so that an answer never mixes what the host wrote before and after.</summary>
    public ServiceNotice Notice => field ??= around.Notice.Read();

    public long Now { get; } = around.Clock.Now;

    /// <summary>The id of the signed-in player who asks; without one the request is refused.</summary>
    public string User
    {
        get => user ?? throw Refusal.NotSignedIn();
        set => user = value;
    }

    /// <summary>Where the one who asks comes from, as <see cref="Limits.NameOf"/> has it.</summary>
    public string From { get; set; } = "";

    public Limits Limits => around.Limits;

    /// <summary>The address by which the client reached this server, for links in the answer.</summary>
    public string Root { get; set; } = "";

    /// <summary>What a feature keeps about the signed-in player; a new record when it kept nothing yet.</summary>
    public T Load<T>(string feature) where T : class, new() => Load<T>(User, feature);

    public T Load<T>(string player, string feature) where T : class, new()
    {
        var data = Db.Value<string>($"select data from feature where player = {player} and name = {feature}");
        return data == null ? new T() : Json.Read<T>(Json.Parse(data));
    }

    public void Save(string feature, object data) => Save(User, feature, data);

    public void Save(string player, string feature, object data) => Db.Run($"""
        insert into feature (player, name, data) values ({player}, {feature}, {Json.Write(data)})
        on conflict (player, name) do update set data = excluded.data
        """);

    /// <summary>
    /// What takes long to compute and must not hold up everybody else: this work is broken off, and begins again when the
    /// value is there.
    /// </summary>
    /// <param name="key">The same for the same question.</param>
    public string Aside(string key, Func<string> compute) => asides.TryGetValue(key, out var known) ? known : throw new Aside(key, () =>
    {
        if (!Limits.Attention.IsLeft(From, Now)) throw new Refusal(Refusal.TooFast, "Not so fast.");
        var begun = Stopwatch.GetTimestamp();
        var value = compute();
        Limits.SpendAttention(From, Now, Stopwatch.GetElapsedTime(begun));
        return value;
    });

    /// <summary>False when this work has been broken off for an <see cref="Aside"/> before.</summary>
    public bool IsFirstTry => asides.Count == 0;

    /// <summary>The same for everybody who asks within two seconds, so that it is worked out once.</summary>
    public T Shared<T>(string key, Func<T> compute) where T : class
    {
        if (around.Shared.TryGetValue(key, out var known) && Now < known.Until) return (T)known.Value;
        var value = compute();
        around.Shared[key] = (Now + 2 * Times.Second, value);
        return value;
    }

    /// <summary>A change that stays although the request is refused, such as a wrong guess that counts.</summary>
    public Action<Work>? Penalty { get; private set; }

    public void AfterRefusal(Action<Work> penalty) => Penalty = penalty;

    /// <summary>Tells a player something over the lobby socket once the work has succeeded.</summary>
    public void Notify(string player, string type, object payload) => After(() => Lines.Notify(player, type, payload));

    public void Mail(string to, string text, string code)
    {
        var mail = new LocalMail(to, text, code);
        After(() => around.Outbox.Send(mail));
    }

    public void After(Action announce) => announcements.Add(announce);

    public void Announce()
    {
        foreach (var announce in announcements)
        {
            try
            {
                announce();
            }
            catch (Exception error)
            {
                // The work itself is done, and the others want their news.
                Log.Exception(error, "News of finished work");
            }
        }
    }
}

/// <summary>Breaks work off until a value has been computed.</summary>
sealed class Aside(string key, Func<string> compute) : Exception
{
    public string Key { get; } = key;

    public Func<string> Compute { get; } = compute;
}

/// <summary>What all work shares.</summary>
sealed record Surroundings(ServerClock Clock, Random Random, ConfigTables Tables, PlayerLines Lines, ChatRooms Rooms, Outbox Outbox, NoticeFile Notice, Limits Limits)
{
    public Dictionary<string, (long Until, object Value)> Shared { get; } = [];
}
