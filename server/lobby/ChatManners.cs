namespace Tolvix.Server;

/// <summary>
/// Keeps public rooms readable. Clients hold their users to the same rules, so whoever breaks them here uses another one;
/// where the network delays or bundles lines, this side is the milder.
/// </summary>
sealed class ChatManners(ConfigConstants constants)
{
    /// <summary>So much later may a line arrive than the one before it, in milliseconds.</summary>
    const long Travel = 5 * Times.Second;

    readonly Allowance lines = new(FastCount(constants), constants.GetInt(ConstantEnums.GlobalChat_SpamInTime, 10) * Times.Second / FastCount(constants));
    readonly long[] lengths = [.. (constants.GetString(ConstantEnums.GlobalChat_AutoBanTimes) ?? "15;360;86400").SplitNumbers<long>()];
    readonly Dictionary<string, (long Day, int Step, long Until)> silences = [];

    /// <summary>Refuses a line. One that only repeats the last ones still passes; the silence begins with the next.</summary>
    public void Check(SocketSession session, string text, long now)
    {
        var player = session.UserId;
        var (day, _, until) = silences.GetValueOrDefault(player);
        if (now < until && day == Times.DayOf(now)) throw new Refusal("chat.silenced", "Too much of that. Be silent for a while.");
        if (!lines.Take(player, now))
        {
            Silence(player, now);
            throw new Refusal("chat.silenced", "Not so fast.");
        }
        session.Said.RemoveAll(line => line.Text != text || line.At < now - constants.GetInt(ConstantEnums.GlobalChat_Levenshtein_InTime, 60) * Times.Second + Travel);
        session.Said.Add((text, now));
        if (session.Said.Count < constants.GetInt(ConstantEnums.GlobalChat_DuplicateChatBan, 3)) return;
        session.Said.Clear();
        Silence(player, now);
    }

    static int FastCount(ConfigConstants constants) => Math.Max(1, constants.GetInt(ConstantEnums.GlobalChat_SpamInTimeMaxChat, 3));

    /// <summary>Longer each time on the same day.</summary>
    void Silence(string player, long now)
    {
        if (lengths.Length == 0) return;
        var today = Times.DayOf(now);
        foreach (var (other, past) in silences)
            if (past.Day != today) silences.Remove(other);
        var step = silences.TryGetValue(player, out var last) ? Math.Min(last.Step + 1, lengths.Length - 1) : 0;
        silences[player] = (today, step, now + lengths[step] * Times.Second - Travel);
    }
}
