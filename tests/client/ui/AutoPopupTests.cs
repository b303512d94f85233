namespace Tolvix.Tests;

public sealed class AutoPopupTests : UITest
{
    [Fact]
    public void Screens_open_by_themselves_one_by_one_and_not_too_often()
    {
        foreach (var name in new[] { "Dull", "A", "B", "C" }) Templates.Add(name, "test", $"""<EagerScreen controllerName="{name}" style="popup" closes="true"/>""");
        Templates.Add("Popups", "test", """
            <AutoPopupManager autoPopupForScene="Lobby" delayInMilisecondsAfterLauchScene="500" maxShowAtOnce="2" onlyShowOnLauchApp="false" showIntervalMiliseconds="3600000">
            <List member="autoPopups"><Item controllerName="Gone" timesPerDay="1"/><Item controllerName="Dull" timesPerDay="1"/>
            <Item controllerName="A" timesPerDay="1"/><Item controllerName="B" timesPerDay="2"/><Item controllerName="C" timesPerDay="1"/></List></AutoPopupManager>
            """);
        World.Scenes.Persist(Templates.Instantiate("Popups"));
        World.Scenes.Register("Lobby", static () => new SceneObject("lobby") { }.Add<SceneInitBroadcaster>().Host);

        Assert.Equal("AB", Visit());
        Assert.Equal("C", Visit());
        Assert.Equal("", Visit());
        foreach (var name in new[] { "Dull", "A", "B", "C", "Popups" }) Templates.Remove(name);
    }

    /// <summary>What opens after an arrival in the lobby, when each is closed again.</summary>
    string Visit()
    {
        World.Scenes.Load("Lobby");
        var seen = "";
        Play(0.4);
        Assert.Null(UI.GetTopController());
        for (var i = 0; i < 5; i++)
        {
            Play(0.3);
            if (UI.GetTopController() is not { } top) continue;
            seen += top.ControllerName;
            top.HideThis();
        }
        return seen;
    }
}

public sealed class EagerScreen : UIController
{
    public override async Task<bool> IsDirtyForAutoPopup()
    {
        await World.Current.NextFrame();
        return ControllerName != "Dull";
    }
}
