/*
 * Runs ServerClock on a made-up machine whose timer and wall time can be moved apart, and checks
 * that it keeps ticking when the wall time is set back.
 */
using Tolvix.Server;

namespace Tolvix.Tests;

public sealed class ServerClockTests
{
    [Fact]
    public void Time_never_goes_back_nor_stands_still_when_the_machines_clock_is_set()
    {
        var machine = new Machine();
        var clock = new ServerClock(machine);
        var start = clock.Now;
        Assert.Equal(1000, After(1000, setBy: 0));
        Assert.Equal(2000, After(1000, setBy: -Times.Day));
        Assert.Equal(3000, After(1000, setBy: 0));
        // Set stood at minus a day, so this leaves the wall time one hour ahead: four seconds
        // passed, plus that hour.
        Assert.Equal(4000 + Times.Hour, After(1000, setBy: Times.Day + Times.Hour));

        long After(long passed, long setBy)
        {
            machine.Passed += passed;
            machine.Set += setBy;
            return clock.Now - start;
        }
    }

    sealed class Machine : TimeProvider
    {
        public long Passed = 1, Set;

        /// <summary>
        /// At 1000 ticks a second, Passed counts milliseconds here as in GetUtcNow.
        /// </summary>
        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Passed;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddYears(50).AddMilliseconds(Passed + Set);
    }
}
