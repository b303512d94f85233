namespace Tolvix.Server;

/// <summary>How long things take, with the time that clients need to show them. All in milliseconds.</summary>
static class TienLenPace
{
    public const long Turn = 15_000;

    /// <summary>For who isn't there, so that the others don't wait.</summary>
    public const long AbsentTurn = 4_000;

    /// <summary>What a message may need from a client to here.</summary>
    public const long Travel = 500;

    /// <summary>A bet is shown before the next one is asked for.</summary>
    public const long Bet = 2_000;

    public const long Countdown = 4_000;

    /// <summary>A replay shows a countdown before the first cards.</summary>
    public const long ReplayLead = 3_200;

    public const long GuestsChoice = 12_000;

    /// <summary>To ask a friend to one's table.</summary>
    public const long FriendsChoice = 30_000;

    /// <summary>The last cards are seen and swept away, and the results are shown, before anything else happens.</summary>
    public const long Results = 2_000 + TLMN2Pace.Result;

    public const long Play = 700;
    public const long SweptTable = 1_600;
    public const long IdleAnswer = 12_000;

    /// <summary>How long a seat waits for a lost player while nobody plays.</summary>
    public const long ComeBack = 30_000;

    /// <summary>The deck is shuffled, each card flies, and one's own are sorted and shown.</summary>
    public static long Deal(int players) => 4_500 + 80 * 13 * players;
}
