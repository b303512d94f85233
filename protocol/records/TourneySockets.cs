using System.ComponentModel;
using Newtonsoft.Json;

namespace Tolvix.Protocol;

/// <summary>How the signed-in user stands in a tournament.</summary>
public interface ITourneyMe
{
    int MyRank { get; set; }
    int TotalRank { get; set; }

    /// <summary>When everybody gets another seat, in milliseconds since 1970.</summary>
    long NextShuffleTime { get; set; }

    long EndTime { get; set; }
    long BetInit { get; set; }
    long BetCurrent { get; set; }
    long BetNext { get; set; }

    void Migrate(ITourneyMe source);
}

public interface ITourneyProfile
{
    string? Id { get; }
    long Points { get; set; }
}

public class TourneyMeInput
{
    public string? tourneyId;
}

public class RpcTourneyMeResponse : ITourneyMe, ITourneyProfile, INotifyPropertyChanged
{
    public long points;
    public int rankCurrent, rankTotal;
    public long betInit, betCurrent, betNext, nextShuffleTime, endTime;

    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>The signed-in user's.</summary>
    [JsonIgnore] public string? Id { get; set; }
    [JsonIgnore] public long Points { get => points; set => Set(ref points, value, nameof(Points)); }
    [JsonIgnore] public int MyRank { get => rankCurrent; set => Set(ref rankCurrent, value, nameof(MyRank)); }
    [JsonIgnore] public int TotalRank { get => rankTotal; set => Set(ref rankTotal, value, nameof(TotalRank)); }
    [JsonIgnore] public long NextShuffleTime { get => nextShuffleTime; set => Set(ref nextShuffleTime, value, nameof(NextShuffleTime)); }
    [JsonIgnore] public long EndTime { get => endTime; set => Set(ref endTime, value, nameof(EndTime)); }
    [JsonIgnore] public long BetInit { get => betInit; set => Set(ref betInit, value, nameof(BetInit)); }
    [JsonIgnore] public long BetCurrent { get => betCurrent; set => Set(ref betCurrent, value, nameof(BetCurrent)); }
    [JsonIgnore] public long BetNext { get => betNext; set => Set(ref betNext, value, nameof(BetNext)); }

    public void Migrate(ITourneyMe source)
    {
        MyRank = source.MyRank;
        if (source is ITourneyProfile profile) Points = profile.Points;
        TotalRank = source.TotalRank;
        EndTime = source.EndTime;
        NextShuffleTime = source.NextShuffleTime;
        BetCurrent = source.BetCurrent;
        BetInit = source.BetInit;
        BetNext = source.BetNext;
    }

    void Set<T>(ref T field, T value, string name)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        PropertyChanged?.Invoke(this, new PropertyChangedEventArgs(name));
    }
}

public class TourneyFindProfilesInput
{
    public string? tourneyId;
    public string[]? userIds;
}

public class RpcTourneyFindManyProfiles
{
    public RpcTourneyProfile[]? players;
}

public class RpcTourneyProfile : ITourneyProfile, INotifyPropertyChanged
{
    public string? id;
    public long points;

    public event PropertyChangedEventHandler? PropertyChanged;

    [JsonIgnore] public string? Id => id;

    [JsonIgnore]
    public long Points
    {
        get => points;
        set
        {
            points = value;
            PropertyChanged?.Invoke(this, new PropertyChangedEventArgs(nameof(Points)));
        }
    }
}

/// <summary>The player has been seated at a table of a tournament.</summary>
public class TourneyMatchAssigned
{
    public string? tourneyId, matchId;
    public long bet;
}

public class TourneyEndedPayload
{
    public string? tourneyId;
}
