using System.Diagnostics;
using Microsoft.Xna.Framework.Input;
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>The whole program without its window, with a server of its own, for a person to play with.</summary>
public abstract class ProgramTest : PersonTest
{
    TestServer? server;
    TestControls? clock;
    World? played;
    double playedTo;

    /// <summary>Most who play here have been shown around before.</summary>
    protected virtual bool KnowsTheWay => true;

    private protected TestServer Server => server ??= Run(TestServer.Start);

    /// <summary>Where the program plays.</summary>
    protected virtual string Address => Server.Local.Address;

    public override void Dispose()
    {
        base.Dispose();
        // The program's own keeps quiet.
        _ = new GameLogger([new ConsoleLog(true)]);
        if (server != null) Run(async () => await server.DisposeAsync());
    }

    /// <summary>Lets the server's side work while no frame is played.</summary>
    protected static void Run(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <inheritdoc cref="Run(Func{Task})"/>
    protected static T Run<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <inheritdoc cref="Run(Func{Task})"/>
    protected static void Run(Action work) => Task.Run(work).GetAwaiter().GetResult();

    protected void Launch(ResourceMode resources = ResourceMode.BuildIn)
    {
        GlobalApp.I = null;
        GameApp.Open(new GameOptions
        {
            FindServer = () => Task.FromResult(Address),
            Language = Language.English_Us,
            Resources = resources,
            Mailbox = new LocalMailbox(() => Server.Local.Outbox.Mails),
        });
    }

    protected void EnterAsGuest()
    {
        Do("@[Button] Yes");
        Do("@[Button] Device");
        ReturnToLobby();
    }

    /// <summary>With an account that may talk to everybody.</summary>
    protected void EnterWithGoogle(string name)
    {
        Do("@[Button] Yes");
        Do("@[Button] Google");
        Write("NewName", name);
        ReturnToLobby();
    }

    /// <summary>From the start scene, once somebody is signed in, until the lobby can be seen.</summary>
    protected void ReturnToLobby()
    {
        Do("Touch");
        Live(static () => LobbyController.I.Exists() && !LoadingView.I!.IsActiveAndLoading());
    }

    protected TextInput Field(string name) => See($"@[Input] {name}").Get<TextInput>()!;

    /// <summary>Names of fields, each with what to write into it.</summary>
    protected void Fill(params string[] namesAndTexts)
    {
        foreach (var pair in namesAndTexts.Chunk(2))
        {
            Do($"@[Input] {pair[0]}");
            Field(pair[0]).SetWithoutNotify("");
            World.Input.Type(pair[1]);
            World.Step();
        }
    }

    /// <summary>Writes into a field and presses Enter.</summary>
    protected void Write(string field, string text)
    {
        Do(field);
        See(field).Get<TextInput>()!.SetWithoutNotify("");
        World.Input.Type(text);
        World.Step();
        Press(Keys.Enter);
        World.Step();
    }

    /// <summary>Until nothing has to be waited for any more.</summary>
    protected void Rest() => Live(static () => !UIManager.I!.IsUIWaitingActive());

    /// <summary>Presses it as soon as that is possible. Screens that have just opened may first be waiting for the server.</summary>
    protected void Do(string name)
    {
        Live(() => CanClick(name));
        Play(0.5);
        Live(() => CanClick(name));
        Click(name);
    }

    /// <summary>
    /// Brings the server's time on by what the program has played. No other time passes there, so that neither leaves the other behind on
    /// a busy machine.
    /// </summary>
    protected void LiveAtServer()
    {
        if (server == null) return;
        if (clock != server.Tests)
        {
            server.Tests.StopClock();
            // One that starts again goes on where it ended.
            if (clock != null) server.Tests.MoveClock(clock.Now - server.Tests.Now);
            clock = server.Tests;
        }
        clock.MoveClock(TimeSpan.FromSeconds(played == World ? Now - playedTo : Now));
        (played, playedTo) = (World, Now);
    }

    /// <summary>
    /// Lets the program and the server live until the condition holds. On a busy machine the time of both falls behind rather than run out.
    /// </summary>
    protected void Live(Func<bool> condition, double seconds = 30)
    {
        const double longestFrame = 0.02;
        var end = Now + seconds;
        for (var last = Stopwatch.GetTimestamp(); !condition();)
        {
            // What opens by itself in the lobby would open at another moment on each machine.
            AutoPopupManager.I?.MaxShowAtOnce = 0;
            if (KnowsTheWay && GlobalApp.I != null && AccountData.I is { IsValid: true }) (RemoteData.I.IsSetClothes, RemoteData.I.IsChangedName, RemoteData.I.IsFinishedIntroduction) = (true, true, true);
            Assert.True(Now < end, $"It did not happen. To be seen: {string.Join(" | ", Read())}");
            Thread.Sleep(5);
            var now = Stopwatch.GetTimestamp();
            World.Step(Math.Min(Stopwatch.GetElapsedTime(last, now).TotalSeconds, longestFrame));
            last = now;
            LiveAtServer();
        }
    }

    /// <summary>An item of a list.</summary>
    protected void Choose<T>(Func<T, bool> isIt) where T : ICellData =>
        Press(() => World.Roots.SelectMany(static root => root.GetAllInChildren<UICell>()).FirstOrDefault(cell => cell.DataContext is T data && isIt(data))?.Host);

    /// <summary>Presses something that has no name of its own.</summary>
    protected void Press(Func<SceneObject?> find)
    {
        SceneObject? found = null;
        Live(() => (found = find()) != null);
        var name = found!.Name;
        found.Name = "Wanted";
        Do("Wanted");
        if (found.Exists()) found.Name = name;
    }

    /// <summary>Until the text can be read somewhere.</summary>
    protected void Await(string text) => Live(() => Read().Contains(text));

    protected IEnumerable<string> Read() => World.Roots.SelectMany(static root => root.GetAllInChildren<Label>()).Select(static label => label.Text).Where(static text => text != "");
}
