using static Vostrel.Rules.XDServerModals;

namespace Tolvix.Server;

/// <summary>Milliseconds: how long people may think, and how long their screens take to show what has happened.</summary>
static class TableTiming
{
    public const long DealerQuestion = 6000;
    public const long Bet = 10_000;
    public const long Turn = 10_000;
    public const long IdleCheck = 10_000;

    /// <summary>Between the last player that a round needs and its beginning.</summary>
    public const long Gathering = 2500;

    /// <summary>How long a seat is kept for somebody who has lost the connection, where no round is being played.</summary>
    public const long Absence = 20_000;

    public const long Notice = 500;
    public const long Bottle = 5500;
    public const long Deal = 4000;
    public const long Card = 1000;
    public const long Settlement = 7000;

    /// <summary>For the way there and back.</summary>
    public const long Grace = 1500;
}

// Screens lag behind the table, so deadlines count from when everybody has seen what there was.
sealed partial class XiDachTable
{
    long shownAt;
    long thinkingTime;

    /// <summary>When <see cref="Advance"/> has something to do, unless something happens before.</summary>
    public long NextAt { get; private set; } = long.MaxValue;

    /// <summary>When the screens have caught up.</summary>
    public long ShownAt => Math.Max(shownAt, world.Now);

    bool IsResting => NextAt == long.MaxValue;

    /// <summary>What a client that comes now has left to decide in; null when there is nothing to decide.</summary>
    XDServerModals.Timer? RunningTimer => thinkingTime == 0 ? null : TimerOf(thinkingTime, Math.Clamp(NextAt - TableTiming.Grace - world.Now, 0, thinkingTime));

    void Show(long length) => shownAt = ShownAt + length;

    XDServerModals.Timer StartTimer(long length)
    {
        thinkingTime = length;
        NextAt = ShownAt + length + TableTiming.Grace;
        return TimerOf(length);
    }

    XDServerModals.Timer TimerOf(long length) => TimerOf(length, length);

    XDServerModals.Timer TimerOf(long length, long left) => new()
    {
        currentTimestamp = world.Now,
        countDownMs = left,
        durationMs = length,
        finishedTimestamp = ShownAt + left,
    };

    /// <summary>Nobody is asked anything until then.</summary>
    void Rest(long length = long.MaxValue)
    {
        thinkingTime = 0;
        NextAt = length == long.MaxValue ? length : ShownAt + length;
    }
}
