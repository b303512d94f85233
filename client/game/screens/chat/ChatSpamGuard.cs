using System.Globalization;

namespace Tolvix.Game;

/// <summary>
/// Keeps the public room readable: who repeats themselves or writes too fast is silent for a while, longer each time on the
/// same day. The record lies with the player's settings on the server, so it follows them to other devices.
/// </summary>
public sealed class ChatSpamGuard
{
    const string BanKey = "_bcif";
    const string Duplicate = "d";
    const string TooFast = "f";
    const float Identical = 99;

    /// <summary>The newest first; also lines that were refused later on.</summary>
    readonly List<(string Text, long At)> myLastChats = [];
    long[]? banTimes;
    bool isBlocked;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    static int Today => World.Current.Time.UtcNow.ToLocalTime().DayOfYear;

    static int DuplicateCount => Constants.GetInt(ConstantEnums.GlobalChat_DuplicateChatBan, 3);

    static int FastCount => Constants.GetInt(ConstantEnums.GlobalChat_SpamInTimeMaxChat, 3);

    long[] BanTimes => banTimes ??= [.. (Constants.GetString(ConstantEnums.GlobalChat_AutoBanTimes) ?? "15;360;86400").SplitNumbers<long>()];

    /// <summary>Whether the line may be sent. One that breaks a rule still may; the silence begins with the next.</summary>
    /// <param name="remaining">Milliseconds of silence that are left.</param>
    public bool Accepts(string text, out string reasonKey, out long remaining)
    {
        var ban = ReadBan();
        reasonKey = ban?.Code == Duplicate ? "BAN_CHAT_DUP_MSG" : "BAN_CHAT_FAST_MSG";
        remaining = (ban?.Until ?? 0) - Now;
        if (remaining > 0)
        {
            isBlocked = true;
            return false;
        }
        if (isBlocked && ban != null) myLastChats.Clear();
        isBlocked = false;

        myLastChats.Insert(0, (text, Now));
        var kept = Math.Max(FastCount, DuplicateCount);
        if (kept >= 1 && myLastChats.Count > kept) myLastChats.RemoveRange(kept, myLastChats.Count - kept);

        var similarity = GetSimilarity();
        if (similarity >= Identical || similarity >= Constants.GetInt(ConstantEnums.GlobalChat_Levenshtein_Pct, 100)) WriteBan(ban, Duplicate);
        else if (IsTooFast()) WriteBan(ban, TooFast);
        return true;
    }

    /// <summary>Null without one of today; an older one is forgotten.</summary>
    Ban? ReadBan()
    {
        if (RemoteData.I.GetPrefString(BanKey, null) is not { Length: > 0 } text) return null;
        if (text.Split('|') is [var step, var until, var day, var code] && int.TryParse(step, CultureInfo.InvariantCulture, out var at)
            && long.TryParse(until, CultureInfo.InvariantCulture, out var end) && day == $"{Today}") return new Ban(at, end, code);
        RemoteData.I.SetPrefString(BanKey, null);
        myLastChats.Clear();
        return null;
    }

    void WriteBan(Ban? before, string code)
    {
        var step = Math.Max(0, Math.Min((before?.Step ?? -1) + 1, BanTimes.Length - 1));
        var length = BanTimes.Length == 0 ? 0 : BanTimes[step] * 1000;
        RemoteData.I.SetPrefString(BanKey, string.Create(CultureInfo.InvariantCulture, $"{step}|{Now + length}|{Today}|{code}"));
    }

    /// <summary>How much the last lines are alike, in per cent: the two that differ most count.</summary>
    float GetSimilarity()
    {
        var count = DuplicateCount;
        if (myLastChats.Count <= 1 || myLastChats.Count < count) return 0;
        if (count >= 1 && myLastChats[0].At - myLastChats[count - 1].At > Constants.GetInt(ConstantEnums.GlobalChat_Levenshtein_InTime, 60) * 1000L) return 0;
        var least = 100f;
        for (var i = 0; i < Math.Min(myLastChats.Count, count) - 1; i++)
            least = MathF.Min(least, Utils.CalculateSimilarityPercentage(myLastChats[i].Text, myLastChats[i + 1].Text));
        return least;
    }

    bool IsTooFast() => FastCount > 1 && myLastChats.Count >= FastCount
        && myLastChats[0].At - myLastChats[FastCount - 1].At < Constants.GetInt(ConstantEnums.GlobalChat_SpamInTime, 10) * 1000L;

    sealed record Ban(int Step, long Until, string Code);
}
