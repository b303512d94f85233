namespace Tolvix.Server;

/// <summary>How long people may think, and how long their screens need to show what has happened. All in milliseconds.</summary>
static class XiDachPace
{
    public const long DealerQuestion = 6000;
    public const long Bet = 10_000;
    public const long Turn = 10_000;
    public const long IdleAnswer = 10_000;

    /// <summary>For who isn't there, so that the others don't wait.</summary>
    public const long AbsentTurn = 4000;

    /// <summary>Between the last player that a round needs and its beginning.</summary>
    public const long Gathering = 2500;

    /// <summary>How long a seat is kept for a lost player while nobody plays.</summary>
    public const long ComeBack = 20_000;

    /// <summary>What a message may need from a client to here.</summary>
    public const long Travel = 1000;

    public const long Notice = 500;
    public const long Bottle = 5100;
    public const long Deal = 2800;
    public const long Card = 500;

    /// <summary>The delays of the client's XDTableView have to fit in.</summary>
    public const long Settlement = 6500;
}
