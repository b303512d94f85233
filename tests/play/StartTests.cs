using System.Diagnostics;
using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>The whole program without its window, played from the first picture to the lobby.</summary>
public sealed class StartTests : PersonTest
{
    readonly TestServer server = Task.Run(TestServer.Start).GetAwaiter().GetResult();

    public StartTests() => Launch();

    public override void Dispose()
    {
        base.Dispose();
        // The program's own keeps quiet.
        _ = new GameLogger([new ConsoleLog(true)]);
        Task.Run(async () => await server.DisposeAsync()).GetAwaiter().GetResult();
    }

    [Fact]
    public void A_guest_is_in_the_lobby_after_three_presses_and_at_once_the_next_time()
    {
        Do("@[Button] Yes");
        Do("@[Button] Device");
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        var (id, name) = (AccountData.I.UserId, AccountData.I.DisplayName);
        Assert.Equal(name, Read("@[Text] Name"));

        EndProgram();
        Launch();
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        Assert.Equal((id, name), (AccountData.I.UserId, Read("@[Text] Name")));
    }

    void Launch()
    {
        GlobalApp.I = null;
        GameApp.Open(new GameOptions { FindServer = () => Task.FromResult(server.Local.Address), Language = Language.English_Us });
    }

    /// <summary>Presses it as soon as it can be seen.</summary>
    void Do(string name)
    {
        Live(() => Sees(name));
        Click(name);
    }

    /// <summary>Lets the program and the server live until the condition holds.</summary>
    void Live(Func<bool> condition)
    {
        for (var clock = Stopwatch.StartNew(); !condition(); World.Step(0.005))
        {
            Assert.True(clock.Elapsed.TotalSeconds < 20, $"It did not happen. To be seen: {Texts()}");
            Thread.Sleep(1);
        }
    }

    string Texts() => string.Join(" | ", World.Roots.SelectMany(static root => root.GetAllInChildren<Label>()).Select(static label => label.Text).Where(static text => text != ""));
}
