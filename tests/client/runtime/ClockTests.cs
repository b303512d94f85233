/*
 * Checks the client's notion of time: the server clock behind ITime, the reading and writing of
 * times in TimeConverter, and the timers of IScheduler. Play and World.Step move time on, and the
 * timer tests note each call in a shared list, so that both the number and the order of calls can
 * be compared.
 */
namespace Tolvix.Tests;

public sealed class ClockTests : ClientTest
{
    readonly List<string> calls = [];
    static IScheduler Scheduler => GlobalApp.Resolve<IScheduler>();
    static ITime Time => GlobalApp.Resolve<ITime>();

    void Tick() => calls.Add("tick");

    [Fact]
    public void The_servers_time_counts_from_the_first_synchronisation()
    {
        Assert.Equal(World.Time.UtcNow, Time.Now);
        // Given in seconds but read in milliseconds: ten seconds later the timestamp is
        // 1,700,000,010,000, give or take one for rounding.
        Time.Synchonize(1_700_000_000);
        Play(10);
        Assert.InRange(Time.Timestamp, 1_700_000_009_999, 1_700_000_010_001);
        Assert.Equal(TimeSpan.FromHours(7), Time.GMT7 - Time.Now);
        Assert.Equal(8 * 3_600_000, Time.TimestampGM8 - Time.Timestamp);
    }

    /// <summary>
    /// The offset is taken off to get UTC, so 05:06:07 at +07:00 is 22:06:07 on the day before. A
    /// text without a zone counts as UTC, and ".8" means 800 milliseconds.
    /// </summary>
    [Theory]
    [InlineData("2026-03-04T05:06:07.8Z", "2026-03-04T05:06:07.8")]
    [InlineData("2026-03-04T05:06:07.890Z", "2026-03-04T05:06:07.89")]
    [InlineData("2026-03-04T05:06:07+07:00", "2026-03-03T22:06:07")]
    [InlineData("2026-03-04T05:06:07Z", "2026-03-04T05:06:07")]
    [InlineData("2026-03-04", "2026-03-04T00:00:00")]
    public void Server_texts_read_as_the_same_moment_in_every_zone(string text, string utc) =>
        Assert.Equal(TimeConverter.DateTimeToTimestamp(DateTime.Parse(utc)), TimeConverter.FullDateTimeStringToTimestamp(text));

    [Fact]
    public void An_unreadable_time_counts_as_now()
    {
        // The bad text doesn't throw: the current time is the fallback, and the text is reported
        // in an error.
        Assert.Equal(World.Time.UtcNow, TimeConverter.FullDateTimeStringToDateTime("03/04/2026"));
        ExpectError("03/04/2026");
    }

    /// <summary>
    /// 11107 seconds are 3 × 3600 + 5 × 60 + 7. From a day on, hours and seconds are left out, and
    /// the space at the end belongs to the format.
    /// </summary>
    [Theory]
    [InlineData(90, "1m 30s ")]
    [InlineData(45, "0m 45s ")]
    [InlineData(11107, "3h 5m 7s ")]
    [InlineData(86400, "1d 0m ")]
    public void Spans_read_short(int seconds, string text) => Assert.Equal(text, TimeConverter.ConvertTimeSpanToString(TimeSpan.FromSeconds(seconds)));

    [Fact]
    public void Scheduling_a_handler_again_moves_its_only_timer()
    {
        Scheduler.Interval(100, Tick);
        Play(0.06);
        // The interval would have fired at 0.1 s. Set again at 0.06 s, the handler is due at 0.16
        // s, so nothing has come by 0.14 s. One tick after that shows that the repetition is gone
        // too.
        Scheduler.Timeout(100, Tick);
        Play(0.08);
        Assert.Empty(calls);
        Play(0.5);
        Assert.Equal(["tick"], calls);
    }

    [Fact]
    public void Handlers_may_stop_timers_and_none_fires_twice_in_a_frame()
    {
        // Timers run from the newest to the oldest, so Stopper comes first and removes both itself
        // and First while the frame's calls are under way. First is never called, and Tick still
        // gets exactly one call in each of the two frames.
        void Stopper()
        {
            Scheduler.Stop(Stopper);
            Scheduler.Stop(First);
            calls.Add("stopper");
        }
        void First() => calls.Add("first");
        Scheduler.Interval(0, First);
        Scheduler.Interval(0, Tick);
        Scheduler.Interval(0, Stopper);
        World.Step();
        World.Step();
        Assert.Equal(["stopper", "tick", "tick"], calls);
    }
}
