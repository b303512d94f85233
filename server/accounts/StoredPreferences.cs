/*
 * Keeps named JSON values for each player, grouped in areas that the client names. Write stores
 * the values one by one, then checks the player's totals, and like Read it answers with the whole
 * area. Profiles also calls All to put one area into the player's own view.
 */
namespace Tolvix.Server;

/// <summary>Small values that a client keeps with the account. A write changes the names it carries and no others.</summary>
static class StoredPreferences
{
    const int MostValues = 500;
    const int LongestValue = 20_000;
    /// <summary>
    /// Names and areas count as well, so five values of 20,000 letters are already too much.
    /// </summary>
    const int MostLetters = 100_000;

    public static RemoteDataResponse Read(Work work, RemoteDataRead request) => Answer(work, Area(request.key));

    public static RemoteDataResponse Write(Work work, RemoteDataWrite request)
    {
        var area = Area(request.key);
        foreach (var (name, value) in request.value ?? [])
        {
            // Measured as JSON, so quotes and escapes count.
            var text = Json.Write(value);
            if (name.Length > 100 || text.Length > LongestValue) throw Refusal.BadInput("That value is too long to keep.");
            work.Db.Run($"""
                insert into preference (player, area, name, value) values ({work.User}, {area}, {name}, {text})
                on conflict (player, area, name) do update set value = excluded.value
                """);
        }
        // Counted over all areas and after the writes, so a replaced value counts once, with its
        // new length.
        var (values, letters) = work.Db.List($"select count(*), sum(length(area) + length(name) + length(value)) from preference where player = {work.User}", static row => (row.Long(0), row.Long(1)))[0];
        if (values > MostValues || letters > MostLetters)
            throw Refusal.BadInput("That is too much to keep.");
        return Answer(work, area);
    }

    public static Dictionary<string, object?> All(Work work, string player, string area) =>
        work.Db.List($"select name, value from preference where player = {player} and area = {area}",
            row => (Name: row.Text(0)!, Value: (object?)Json.Parse(row.Text(1)!))).ToDictionary(pair => pair.Name, pair => pair.Value);

    /// <summary>
    /// Answers with everything in the area, not only the names just written.
    /// </summary>
    static RemoteDataResponse Answer(Work work, string area) =>
        new() { id = $"{work.User}:{area}", userId = work.User, key = area, value = All(work, work.User, area) };

    static string Area(string? key) => key is { Length: > 0 and <= 100 } ? key : throw Refusal.BadInput("The set needs a name.");
}
