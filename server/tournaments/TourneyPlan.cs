namespace Tolvix.Server;

/// <summary>What a kind of tournament is like, and when its tournaments are. All times in milliseconds.</summary>
/// <param name="Period">From one registration to the next.</param>
/// <param name="Opens">From midnight in Vietnam to the first registration.</param>
/// <param name="Start">This and the times after it count from the registration's begin.</param>
/// <param name="Prizes">For the first places, in gold and Vora.</param>
sealed record TourneyPlan(
    string Category, long Period, long Opens, long Start, long LastCheckIn, long LastRejoin, long End, long Shuffle, long Fee, (int Gold, int Vora)[] Prizes)
{
    public const int Players = 16;
    public const int MostPlayers = 128;
    public const int StartingPoints = 10_000;
    public const int Bet = 300;
    public const string Mode = TLMN2Mode.DemLa;

    /// <summary>Of all fees so much is paid out, and of that so much to each place, in per cent.</summary>
    public const int Pot = 80;
    public static readonly int[] PotShares = [50, 25, 15, 5, 5];

    /// <summary>One every evening, and a short one that nobody has to wait for.</summary>
    public static TourneyPlan[] All { get; } =
    [
        new(TourneyCategory.daily, Times.Day, 8 * Times.Hour, 12 * Times.Hour, 12 * Times.Hour + 15 * Times.Minute, 12 * Times.Hour + 40 * Times.Minute, 13 * Times.Hour, 10 * Times.Minute,
            5_000, [(500_000, 50), (200_000, 20), (100_000, 10), (50_000, 0), (50_000, 0), (20_000, 0), (20_000, 0), (20_000, 0)]),
        new(TourneyCategory.quick, 12 * Times.Minute, 0, 3 * Times.Minute, 5 * Times.Minute, 7 * Times.Minute, 10 * Times.Minute, 3 * Times.Minute,
            1_000, [(50_000, 5), (20_000, 2), (10_000, 1), (5_000, 0)]),
    ];

    /// <summary>The one that is open, being played, or ended last.</summary>
    public Tourney At(long now)
    {
        var number = (now + 7 * Times.Hour - Opens) / Period;
        return new Tourney(this, $"{Category}-{number}", number * Period + Opens - 7 * Times.Hour);
    }

    /// <summary>Null for one that is neither running nor the last.</summary>
    public static Tourney? Find(string? id, long now) => Array.Find([.. All.Select(plan => plan.At(now))], tourney => tourney.Id == id);
}

/// <summary>One tournament. Each phase begins with its time and ends before the next one's.</summary>
sealed record Tourney(TourneyPlan Plan, string Id, long Registration)
{
    public long Start => Registration + Plan.Start;
    public long LastCheckIn => Registration + Plan.LastCheckIn;
    public long LastRejoin => Registration + Plan.LastRejoin;
    public long End => Registration + Plan.End;
    public long Next => Registration + Plan.Period;

    public bool IsPlayed(long now) => now >= Start && now < End;

    /// <summary>When everybody gets another seat.</summary>
    public long NextShuffle(long now) => Math.Min(End, Start + ((now - Start) / Plan.Shuffle + 1) * Plan.Shuffle);
}
