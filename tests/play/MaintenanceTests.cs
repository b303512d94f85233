/*
 * Lets the server refuse a request because of maintenance and checks when NetMaintainManager tells
 * the player. In the start scene the refusal is ignored, during a game it is remembered but not
 * shown, and back in the lobby it is told. TestScreens serves as screens, alerts and table state,
 * and keeps in Story what was shown.
 */
namespace Tolvix.Tests;

public sealed class MaintenanceTests : PlayTest
{
    readonly TestScreens screens = new();

    public MaintenanceTests()
    {
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        App.Serve<IConnectionScreens>(screens);
        App.Serve<IAlerts>(screens);
        App.Serve<ITableState>(screens);
        foreach (var name in (string[])[GameScenes.StartScene, GameScenes.HomeScene])
            World.Scenes.Register(name, static () =>
            {
                var root = new SceneObject("scene");
                root.Add<SceneInitBroadcaster>();
                return root;
            });
        _ = NetMaintainManager.I;
        World.Step();
    }

    [Fact]
    public void The_news_wait_for_a_free_lobby()
    {
        Open(GameScenes.StartScene);
        AskDuringMaintenance();
        Assert.False(NetMaintainManager.I.IsMaintain);

        Open(GameScenes.HomeScene);
        screens.IsInGame = true;
        AskDuringMaintenance();
        Play(2);
        Assert.True(NetMaintainManager.I.IsMaintain);
        Assert.Equal("", screens.Story);

        screens.IsInGame = false;
        // Told twice on purpose: the story below must still hold the message only once.
        screens.TellChange();
        screens.TellChange();
        Play(2);
        Assert.Equal("MAINTAIN_MESSAGE, hide, restart", screens.Story);
        Assert.False(NetMaintainManager.I.IsMaintain);
    }

    void Open(string scene)
    {
        World.Scenes.Load(scene);
        Play(0.1);
    }

    void AskDuringMaintenance()
    {
        // The refusal is set up before the request that is to meet it; the answer itself doesn't
        // matter here.
        Server.Tests.Faults.Refuse("api/me", ApiCode.Maintain);
        Await(GlobalApp.Resolve<GameApiServices>().MeRequest(new()));
    }
}
