/*
 * Checks which screens AutoPopupManager opens by itself after an arrival in the lobby, and which
 * ones a push message may open. The constructor adds templates for the screens and the manager,
 * then registers a bare lobby scene. Visit loads that lobby, closes each screen that opens and
 * returns their names in order. EagerScreen stands behind all the test screens and decides by its
 * name whether it has something to say.
 */
namespace Tolvix.Tests;

public sealed class AutoPopupTests : UITest
{
    static readonly string[] names = ["Dull", "A", "B", "C"];

    public AutoPopupTests()
    {
        foreach (var name in names) Templates.Add(name, "test", $"""<EagerScreen controllerName="{name}" style="popup" closes="true"/>""");
        // "Gone" has no template and "Dull" has nothing to say, so the manager has to pass over
        // both without using up one of its two places.
        Templates.Add("Popups", "test", """
            <AutoPopupManager autoPopupForScene="Lobby" delayInMilisecondsAfterLauchScene="500" maxShowAtOnce="2" onlyShowOnLauchApp="false" showIntervalMiliseconds="3600000">
            <List member="autoPopups"><Item controllerName="Gone" timesPerDay="1"/><Item controllerName="Dull" timesPerDay="1"/>
            <Item controllerName="A" timesPerDay="1"/><Item controllerName="B" timesPerDay="2"/><Item controllerName="C" timesPerDay="1"/></List></AutoPopupManager>
            """);
        World.Scenes.Persist(Templates.Instantiate("Popups"));
        World.Scenes.Register("Lobby", static () => new SceneObject("lobby") { }.Add<SceneInitBroadcaster>().Host);
    }

    public override void Dispose()
    {
        // The templates are shared by all tests, so these are taken out again before the base
        // class cleans up.
        foreach (var name in names.Append("Popups")) Templates.Remove(name);
        base.Dispose();
    }

    [Fact]
    public void Screens_open_by_themselves_one_by_one_and_not_too_often()
    {
        Assert.Equal("AB", Visit());
        // Two screens at once is the limit, so C is left for the second visit. B may come twice a
        // day, but not again within the interval of 3600000 milliseconds, which leaves nothing for
        // the third.
        Assert.Equal("C", Visit());
        Assert.Equal("", Visit());
    }

    [Fact]
    public void Whoever_has_opened_something_is_left_alone_until_the_next_arrival()
    {
        // Dull is opened by hand once A is closed, and that stops the manager for this visit. B
        // and C keep their turn for the next one.
        Assert.Equal("A", Visit(() => UI.Show("Dull")));
        Assert.Equal("BC", Visit());
    }

    [Fact]
    public void A_push_message_opens_a_screen_that_has_something_to_say()
    {
        Assert.Null(Ask("other", """{"popup":"A"}"""));
        // The payload is a bare text where an object is needed, so reading it reports an error and
        // gives no popup.
        Assert.Null(Ask("open_popup", "\"A\""));
        ExpectError("");
        Assert.False(Show("""{"popup":"Gone"}"""));
        Assert.False(Show("""{"popup":"DailyLoginController"}"""));
        Assert.True(Show("""{"popup":"A","ui_mode":"single"}"""));
        Assert.Equal(("A", UIMode.Single), (UI.GetTopController()!.ControllerName, UI.GetTopController()!.Mode));

        bool Show(string payload) => Await(Ask("open_popup", payload)!.Show());
        static PushNotificationOpenPopup_Payload? Ask(string type, string payload) =>
            WireJson.Read<PushNotificationPayload>($$"""{"type":"{{type}}","payload":{{payload}} }""")!.GetPopup();
    }

    /// <summary>What opens after an arrival in the lobby, when each is closed again.</summary>
    /// <param name="next">What the player does after the first.</param>
    string Visit(Action? next = null)
    {
        World.Scenes.Load("Lobby");
        var seen = "";
        // Still within the delay of 500 milliseconds, so nothing may be open yet.
        Play(0.4);
        Assert.Null(UI.GetTopController());
        for (var i = 0; i < 5; i++)
        {
            Play(0.3);
            if (UI.GetTopController() is not { } top) continue;
            // Dull is closed like the others but not noted, as only the player opens it.
            if (top.ControllerName != "Dull") seen += top.ControllerName;
            top.HideThis();
            next?.Invoke();
            next = null;
        }
        return seen;
    }
}

public sealed class EagerScreen : UIController
{
    public override async Task<bool> IsDirtyForAutoPopup()
    {
        // Answers a frame later, so callers really have to wait for the result.
        await World.Current.NextFrame();
        return ControllerName != "Dull";
    }
}
