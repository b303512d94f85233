/*
 * Gives an AnalyticsManager three fake providers: one whose start never ends, one that throws on
 * events and one that works. Play moves the time past the limit that the manager sets for the
 * start. What the fakes have recorded then shows whom an event or a user id reached.
 */
namespace Tolvix.Tests;

public sealed class AnalyticsTests : ClientTest
{
    [Fact]
    public void Every_ready_provider_gets_an_event_whatever_the_others_do()
    {
        var slow = new Provider(null);
        var broken = new Provider(AsyncAction.FromResult(true)) { IsBroken = true };
        var good = new Provider(AsyncAction.FromResult(true));
        var manager = new AnalyticsManager(slow, broken, good);
        var log = new LogEvent("played").AddData("result", 3);
        Assert.False(manager.Log(log));

        var start = manager.Start();
        Assert.Same(start, manager.Start());
        Play(4.9);
        Assert.False(start.IsDone);
        // Now at 5.1 seconds: the manager has stopped waiting for the slow provider, and its start
        // still counts as a success.
        Play(0.2);
        Assert.True(start.IsSuccess && manager.IsStarted);

        Assert.False(manager.Log(log));
        ExpectError("AnalyticsLogError: full");
        Assert.Equal("played. Params:\n-result: 3\n", Assert.Single(good.Events).ToString());
        manager.IdentifyUser("me");
        Assert.Equal(("", "me"), (slow.User, good.User));

        broken.IsBroken = false;
        slow.IsReady = true;
        // True needs all three providers; one that is unready or throws makes the result false,
        // though the others get the event.
        Assert.True(manager.Log(log));
    }

    sealed class Provider(AsyncAction? start) : ILogProvider
    {
        public readonly List<LogEvent> Events = [];
        public string User = "";
        public bool IsBroken;

        public bool IsReady { get; set; }

        public AsyncAction Start()
        {
            IsReady = start != null;
            return start ?? new AsyncAction();
        }

        public void Log(LogEvent log)
        {
            if (IsBroken) throw new IOException("full");
            Events.Add(log);
        }

        public void IdentifyUser(string userId) => User = userId;
    }
}
