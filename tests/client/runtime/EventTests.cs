/*
 * Covers the two ways events travel, EventDispatcher and MessageBus, and the two logs. One
 * Listener class serves both kinds of event: it keeps what it hears in a list, and the dispatcher
 * tests also give it something to do or a reason to fail. The log tests compare what ends up in
 * the files or in the count of errors.
 */
namespace Tolvix.Tests;

public sealed class EventTests : ClientTest
{
    sealed class Listener(Action<int> call) : IEventListener<int>, ISubscriber<int>, ISubscriber<string>
    {
        public readonly List<object> Heard = [];
        public bool IsValid { get; set; } = true;
        /// <summary>
        /// The value is noted before the action runs, so a listener that throws has still heard it.
        /// </summary>
        public void OnInvoke(int value) { Heard.Add(value); call(value); }
        public void OnEvent(int message) => Heard.Add(message);
        public void OnEvent(string message) => Heard.Add(message);
    }

    [Fact]
    public void A_dispatcher_refuses_nested_events_and_forgets_invalid_listeners()
    {
        var dispatcher = new EventDispatcher<int>();
        // Raising an event from within a listener is refused with an error and not put off until
        // later: nobody hears the 2.
        var nested = new Listener(_ => dispatcher.RaiseEvent(2));
        var failing = new Listener(_ => throw new InvalidOperationException("listener"));
        var last = new Listener(_ => { });
        dispatcher.AddListener(nested);
        dispatcher.AddListener(failing);
        dispatcher.AddListener(last);
        // Added twice, it is still called once per event, and the exception of the listener before
        // it doesn't keep the event from it.
        dispatcher.AddListener(last);
        dispatcher.RaiseEvent(1);
        ExpectError("EventDispatcher<Int32> another invoking is in progress");
        ExpectError("listener");
        Assert.Equal([1], last.Heard);

        nested.IsValid = failing.IsValid = false;
        // An event raised while a listener is invalid removes it for good; being valid again
        // before the 4 doesn't bring it back.
        dispatcher.RaiseEvent(3);
        nested.IsValid = true;
        dispatcher.RaiseEvent(4);
        Assert.Equal([1], nested.Heard);
        Assert.Equal([1, 3, 4], last.Heard);
    }

    [Fact]
    public void The_bus_brings_each_subscriber_the_types_it_knows()
    {
        var subscriber = new Listener(_ => { });
        MessageBus.Instance.Subscribe(subscriber);
        MessageBus.Instance.Subscribe(subscriber);
        MessageBus.Instance.PublishEvent(5);
        MessageBus.Instance.PublishEvent("five");
        // Nobody subscribes to double, so this one is dropped without an error. The second
        // Subscribe above causes no double delivery either.
        MessageBus.Instance.PublishEvent(5.0);
        Assert.Equal([5, "five"], subscriber.Heard);
    }

    [Fact]
    public void The_log_file_keeps_one_earlier_run()
    {
        File.WriteAllText(Path.Combine(Folder, "game.log"), "before");
        File.WriteAllText(Path.Combine(Folder, "game-prev.log"), "long ago");
        var log = new SceneObject("log").Add<FileLog>();
        // Init moves the last run's log to game-prev.log, over the older one there, and starts
        // game.log anew.
        log.Init(Folder, true);
        log.Log(null);
        log.LogWarning("late");
        // Lines are gathered and written with a delay, so a few seconds must pass before the file
        // is read. The blank line at the end closes the written block.
        Play(3.1);
        Assert.Equal("[Log]: Null\n[Warning]: late\n\n", File.ReadAllText(Path.Combine(Folder, "game.log")));
        Assert.Equal("before", File.ReadAllText(Path.Combine(Folder, "game-prev.log")));
    }

    [Fact]
    public void A_log_that_is_off_still_tells_of_exceptions()
    {
        var log = new ConsoleLog(false);
        log.LogError("chatter");
        log.LogException(new InvalidOperationException("broken"));
        // Only the exception counts; the LogError before it was swallowed because the log is off.
        Assert.Equal(1, Errors);
        ExpectError("broken");
    }
}
