using System.Globalization;

namespace Tolvix.Tests;

/// <summary>
/// A world whose frames the test plays, with an app that serves the clock and the timers, and an empty profile. An error
/// that the test does not expect fails it.
/// </summary>
public abstract class ClientTest : IDisposable
{
    readonly List<LogEntry> errors = [];

    /// <summary>As the program does, whatever the machine's language.</summary>
    static ClientTest() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    protected ClientTest()
    {
        Log.Written += Note;
        Preferences.Open(Folder);
        World = World.ForTests();
        GlobalApp.I = App = GlobalApp.Create<TestApp>();
    }

    protected World World { get; private set; }

    /// <summary>The profile's, gone after the test.</summary>
    protected string Folder { get; } = Directory.CreateTempSubdirectory("tolvix-test-").FullName;

    protected TestApp App { get; }

    protected double Now => World.Time.Real;

    /// <summary>Whether the program waits for its server. Who lets time fly meanwhile makes the answer come too late.</summary>
    protected static bool IsServerAsked => GlobalApp.Resolve<IHttpService>() is HttpService { IsWaiting: true }
        || GlobalApp.Resolve<IReconnectableSockets>()?.All.Any(static socket => socket is ReconnectableSocket { IsWaiting: true }) == true;

    public virtual void Dispose()
    {
        World.Dispose();
        GlobalApp.I = null;
        Log.Written -= Note;
        Directory.Delete(Folder, true);
        Assert.Empty(errors.Select(static error => $"{error.Text}\n{error.Exception}"));
        GC.SuppressFinalize(this);
    }

    /// <summary>Ends the program, and opens the same profile in a new one.</summary>
    protected void EndProgram()
    {
        World.Quit();
        World.Dispose();
        GlobalApp.I = null;
        Preferences.Open(Folder);
        World = World.ForTests();
    }

    /// <summary>Gives the app the tables that come with the program.</summary>
    protected ConfigAll ServeAuthoredTables()
    {
        var config = new SceneObject("Config").Add<ConfigAll>();
        config.Bootstrap = new();
        config.DownloadLatestConfig(null);
        App.Serve<IConfigAll>(config);
        return config;
    }

    /// <summary>Plays frames of 20 ms until so much time has passed.</summary>
    protected void Play(double seconds)
    {
        for (var end = Now + seconds - 1e-6; Now < end;) World.Step(Math.Min(0.02, seconds));
    }

    /// <summary>Plays frames until the condition holds; fails when it does not within so much time.</summary>
    protected void PlayUntil(Func<bool> condition, double seconds = 30)
    {
        for (var end = Now + seconds; !condition(); World.Step(0.02)) Assert.True(Now < end, "It did not happen in time");
    }

    /// <summary>
    /// Plays frames until the condition holds. Hardly any game time passes, and after a second none at all, so that time-outs stay
    /// away however long a busy machine keeps the peer waiting.
    /// </summary>
    protected void Await(Func<bool> condition)
    {
        for (var frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 100_000, "The peer did not answer");
            Thread.Sleep(1);
            World.Step(frame < 10_000 ? 0.0001 : 0);
        }
    }

    protected T Await<T>(T action) where T : IWaitable
    {
        Await(() => action.IsDone);
        return action;
    }

    protected T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    protected void Await(Task task) => Await(() => task.IsCompleted);

    /// <summary>How many came that no test has expected yet.</summary>
    protected int Errors => errors.Count;

    /// <summary>Requires an error with this text among those since the last call, and forgives it.</summary>
    protected void ExpectError(string text)
    {
        var index = errors.FindIndex(error => error.Text.Contains(text));
        Assert.True(index >= 0, $"No error \"{text}\" among: {string.Join("; ", errors.Select(static error => error.Text))}");
        errors.RemoveAt(index);
    }

    void Note(LogEntry entry)
    {
        if (entry.Level != LogLevel.Error) return;
        lock (errors) errors.Add(entry);
    }
}

/// <summary>An app to which a test adds what it needs.</summary>
public sealed class TestApp : GlobalApp
{
    public void Serve<T>(T service) => Bind<T, T>(() => service);

    public void Serve<TService, TServer>(Func<TServer> make, Mode mode = Mode.Lazy) where TServer : TService => Bind<TService, TServer>(make, mode);

    protected override void BindingContracts()
    {
        Bind<IGameLogger, GameLogger>(() => GameLogger.I);
        Bind<ITime, TrustedTime>(() => new TrustedTime(), Mode.NoneLazy);
        Bind<IScheduler, Scheduler>(FromNewComponentOnNewObject<Scheduler>);
    }
}
