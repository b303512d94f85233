namespace Tolvix.Game;

// Who leaves the tables of a tournament too often can't go on playing in it.
public sealed partial class TourneyData
{
    TourneyBanItems? banInfo;

    /// <summary>How often somebody may go back to the lobby.</summary>
    public int MaxBackAllowed() => GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.TourneyMaxBackAllowed, -1);

    /// <summary>Whether the user has left before; it is too often when the count reaches the limit.</summary>
    public bool IsBanned(Tourney tourney, out int count, out int limit)
    {
        (count, limit) = (CountOf(tourney)?.c ?? 0, MaxBackAllowed());
        return count > 0;
    }

    /// <summary>Counts a leave that was noted when the table was left.</summary>
    public void ExcutePendingBan()
    {
        if (RemoteData.I.TourneyPendingBan is not { Length: > 0 } id) return;
        RemoteData.I.TourneyPendingBan = "";
        if (FindById(id) is not { } tourney) return;
        var item = CountOf(tourney);
        if (item == null) GetBanInfo().ls.Add(item = new() { ct = tourney.Type, st = tourney.Time_BeginAt });
        item.c++;
        SaveBans();
    }

    void ForgetBans() => banInfo = null;

    TourneyBanItems GetBanInfo()
    {
        banInfo ??= WireJson.ReadOrDefault<TourneyBanItems>(RemoteData.I.TourneyBanItems is { Length: > 0 } text ? text : "{}") ?? new();
        banInfo.ls ??= [];
        return banInfo;
    }

    /// <summary>An entry of an earlier tournament of the type is dropped.</summary>
    TourneyBanItem? CountOf(Tourney tourney)
    {
        var bans = GetBanInfo().ls;
        if (bans.Find(item => item.ct == tourney.Type) is not { } found || found.st == tourney.Time_BeginAt) return bans.Find(item => item.ct == tourney.Type);
        bans.Remove(found);
        SaveBans();
        return null;
    }

    void SaveBans() => RemoteData.I.TourneyBanItems = WireJson.Write(GetBanInfo());

    sealed class TourneyBanItems
    {
        public List<TourneyBanItem> ls = [];
    }

    /// <summary>The tournament's type and begin, and how often the user has left it.</summary>
    sealed class TourneyBanItem
    {
        public string? ct;
        public long st;
        public int idx = 0;
        public long ms = 0;
        public int c;
    }
}
