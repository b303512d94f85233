namespace Tolvix.Game;

/// <summary>A tournament as the server described it. All times are milliseconds since 1970; each phase begins with its time.</summary>
public sealed class Tourney(TourneyResponse source)
{
    public string Type => source.category ?? "";

    public string Id => source.id ?? "";

    public TourneySetting Setting => source.settings!;

    /// <summary>The user's: a <see cref="TourneyJoinState"/>.</summary>
    public string RegisterState => source.participation ?? TourneyJoinState.NotJoined;

    public long Time_NextTourney { get; } = source.next_tourney_timestamp * 1000;

    public long Time_RegisterAt { get; } = source.register_timestamp * 1000;

    public long Time_AcceptLastCheckInAt { get; } = source.prevent_join_timestamp * 1000;

    public long Time_AcceptLastRejoinAt { get; } = source.prevent_rejoin_timestamp * 1000;

    public long Time_BeginAt { get; } = source.start_timestamp * 1000;

    public long Time_EndAt { get; } = source.end_timestamp * 1000;

    /// <summary>The stake of the tables just now.</summary>
    public long CurrentBet { get => field > 0 ? field : Setting.bet_amount; set; }

    public bool IsInRegisterTime => Now >= Time_RegisterAt && Now < Time_BeginAt;

    public bool IsStarted => Now >= Time_BeginAt;

    public bool IsEnded => Now >= Time_EndAt;

    public bool IsPlaying => IsStarted && !IsEnded;

    static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    /// <summary>Counts until the next load.</summary>
    public void MarkParticipationState(string state) => source.participation = state;
}

/// <summary>From the time before the registration to that after everything.</summary>
public enum TourneyPhase { Closed, Registering, Playing, Ended, Over }

public sealed class TourneyEventArgs : EventArgs
{
    public enum Type { StatsUpdate = 0, ShuffleTable = 1, BetUpdate = 2, EndedDirty = 3, OpenRegister = 4 }

    public string? TourneyId;
    public Type EvtType;

    /// <summary>With <see cref="Type.StatsUpdate"/>.</summary>
    public ITourneyMe? Stats;

    public long CurrentBet;

    /// <summary>The table that the user has been given, and its stake.</summary>
    public string? ShuffleMatchId;
    public long ShuffleBet;
}
