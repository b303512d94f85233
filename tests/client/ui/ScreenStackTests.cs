/*
 * Plays through the stack of screens in UIManager together with what may lie above it: waiting
 * covers, alerts and the cover that Busy holds. Three templates of LoggingScreen, one for each
 * mode, write their hooks into one shared list, and Note adds each stack change to the same list,
 * so a test can compare the exact order. Taken reads and empties that list between steps. Times
 * passed to Play matter, since several behaviours depend on a delay having passed or not.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

public sealed class ScreenStackTests : UITest
{
    readonly List<string> log = [];

    public ScreenStackTests()
    {
        foreach (var (name, mode) in new[] { ("Popup", "Overlay"), ("Page", "Single"), ("Whole", "FullScreen") })
        {
            Templates.Add(name, "test", $"""<LoggingScreen controllerName="{name}" mode="{mode}" style="popup" closes="true"/>""");
            // Fetches the screen before it is ever shown, so that the shared list is in place when
            // the first hook writes.
            UI.TryGetAny(name, out var screen);
            ((LoggingScreen)screen!).Log = log;
        }
        UIManager.OnUIStackChanged += Note;
    }

    public override void Dispose()
    {
        // The event belongs to the type and not to one manager, so a handler left behind would go
        // on writing into this log during later tests.
        UIManager.OnUIStackChanged -= Note;
        foreach (var name in new[] { "Popup", "Page", "Whole" }) Templates.Remove(name);
        base.Dispose();
    }

    [Fact]
    public void A_screen_hears_of_its_life_in_order()
    {
        UI.Show("Popup", dataContext: "first");
        Assert.Equal(["Popup data first", "Popup install", "Popup before", "top Popup"], Taken());
        World.Step();
        // "after" needs a frame to pass; all the other calls come within Show itself.
        Assert.Equal(["Popup after"], Taken());
        // Showing a screen that is already open returns it but passes on neither the new data nor
        // a hook call, as the empty log proves.
        Assert.NotNull(UI.Show("Popup", UIMode.Single, "second"));
        Assert.Empty(Taken());

        // Gone and back within a frame, it still listens.
        UI.Hide("Popup");
        UI.Show("Popup", dataContext: "third");
        // There is no "away", "uninstall" or second "install" here, because the screen returned
        // before its disappearance was completed. The bare "top " is the moment when the stack was
        // empty.
        Assert.Equal(["Popup gone", "top ", "Popup data third", "Popup before", "top Popup"], Taken());
        Play(0.1);
        Assert.Equal(["Popup after"], Taken());
        UI.HideAll();
        Play(0.1);
        // Unlike Hide, HideAll leaves no "top" entry. The hooks are uninstalled last, after
        // "away".
        Assert.Equal(["Popup gone", "Popup away", "Popup uninstall"], Taken());
        Assert.Null(UI.Show("Nobody"));
    }

    [Fact]
    public void A_scenes_title_comes_back_whichever_way_the_popups_go()
    {
        var title = new SceneObject("Title");
        title.Add<HidesBehindScreens>();
        // In the third way the title is inactive while the popups go, so it can't follow the
        // change and has to catch up when it is switched on again.
        foreach (var close in (Action[])[() => UI.Hide("Popup"), UI.HideAll, () => { title.SetActive(false); UI.HideAll(); title.SetActive(true); }])
        {
            UI.Show("Popup");
            Play(0.5);
            Assert.Equal(0, title.Get<CanvasGroup>()!.Opacity);
            close();
            Play(0.5);
            Assert.Equal(1, title.Get<CanvasGroup>()!.Opacity);
        }
    }

    [Fact]
    public void Covered_screens_hide_until_they_are_free_again()
    {
        UI.Show("Popup", dataContext: "kept");
        UI.Show("Page");
        // The mode given here overrules the template's FullScreen. That is why Page stays visible
        // below it and no full screen counts as being on the stack.
        UI.Show("Whole", UIMode.Overlay);
        Assert.Equal((false, true, true), (IsSeen("Popup"), IsSeen("Page"), IsSeen("Whole")));
        Play(0.1);
        // Popup was covered before its next frame, so its appearance was never completed.
        Assert.DoesNotContain("Popup after", Taken());
        // Taking a screen out of the middle frees the one below it, although Whole still lies on
        // top. Popup then gets its old data told again.
        UI.Hide("Page");
        Assert.Equal((true, false, true), (IsSeen("Popup"), IsSeen("Page"), IsSeen("Whole")));
        Assert.Contains("Popup data kept", Taken());
        Assert.False(UI.HasFullScreenUIOnStack());
    }

    [Fact]
    public void The_back_key_closes_the_top_unless_everything_waits()
    {
        UI.Show("Page");
        UI.Show("Popup");
        UI.ShowWaitingBlack(1);
        UI.ShowWaitingTransparent(3);
        // With the focus on Close, Enter would press it. Both keys are therefore tried against the
        // waiting cover.
        World.Keyboard.Focus(See("@[Button] Close").Get<Button>());
        // Two seconds outlast the black wait of 1 but not the transparent one of 3, so one wait is
        // still running. With the 1.1 below, 3.1 seconds have gone and both are over.
        Play(2);
        Press(Keys.Escape);
        Press(Keys.Enter);
        Assert.Equal("Popup", UI.GetTopController()!.ControllerName);
        Play(1.1);
        Assert.False(UI.IsUIWaitingActive());
        Press(Keys.Escape);
        Assert.Equal("Page", UI.GetTopController()!.ControllerName);
        Click("@[Button] Close");
        Assert.Null(UI.GetTopController());
    }

    [Fact]
    public void Nobody_is_told_to_wait_while_something_is_to_be_read_above()
    {
        UI.ShowWaitingBlack();
        Play(4);
        var page = new SceneObject("page", UI.DialogContainer);
        page.Rect.Size = new Vector2(1000);
        page.Add<Blocker>();
        // The words are due after about five seconds of waiting. Time spent under the page must
        // not count, and its removal starts the count anew: were the first 4 seconds kept, the
        // next 4 would make 8 and show the words too early.
        Play(6);
        Assert.False(Sees("Word"));
        page.Destroy();
        Play(4);
        Assert.False(Sees("Word"));
        Play(2);
        Assert.True(Sees("Word"));
    }

    [Fact]
    public void Who_waits_long_hears_why()
    {
        // The second round proves that HideWaiting resets the time. Each round looks just before
        // and just after five seconds, at 4.9 and 5.1.
        for (var i = 0; i < 2; i++)
        {
            UI.ShowWaitingBlack();
            Play(4.9);
            Assert.False(Sees("Word"));
            Play(0.2);
            Assert.True(Sees("Word"));
            UI.HideWaiting();
        }
    }

    [Fact]
    public void Alerts_lie_above_whatever_opens_or_waits()
    {
        var answer = UIAlertController.ShowAlert("title", "message");
        UI.Show("Popup");
        UI.ShowWaitingTransparent();
        Press(Keys.Escape);
        Click("Ok");
        Assert.Equal(AlertButton.Ok, answer.Result);
        // Click asserts that the pointer reaches its target. The exception therefore means that
        // the transparent cover still takes the click after the alert has gone.
        Assert.Throws<Xunit.Sdk.TrueException>(() => Click("@[Button] Close"));
        UI.HideWaiting();
        Click("@[Button] Close");
        Assert.Null(UI.GetTopController());
    }

    [Fact]
    public void The_keyboard_answers_an_alert_and_goes_back_to_where_it_was()
    {
        UI.Show("Popup");
        Play(0.5);
        var before = See("@[Button] Close").Get<Button>();
        World.Keyboard.Focus(before);
        var notice = UIAlertController.ShowAlert("title", "message");
        Play(1);
        Press(Keys.Escape);
        // An alert with a single button gives that button's answer to Escape as well.
        Assert.Equal(AlertButton.Ok, notice.Result);
        // The alert took the focus while it was open and has to hand it back to the very same
        // button.
        Assert.Equal(before, World.Keyboard.Focused);

        // Where there are two buttons, Enter gives the positive answer and Escape the negative
        // one.
        foreach (var (key, expected) in new[] { (Keys.Enter, AlertButton.Yes), (Keys.Escape, AlertButton.No) })
        {
            var question = UIAlertController.ShowAlert("title", "message", AlertButton.Yes, AlertButton.No);
            Play(1);
            Press(key);
            Assert.Equal(expected, question.Result);
            Play(0.1);
        }
        var loss = UIAlertController.ConfirmLoss("title", "message");
        Play(1);
        Press(Keys.Enter);
        // A question about a loss must not be confirmed by a careless Enter; the focus has to be
        // moved on by two Tabs first.
        Assert.False(loss.IsCompleted);
        Press(Keys.Tab, Keys.Tab, Keys.Enter);
        Play(0.1);
        Assert.True(loss.IsCompleted && loss.Result);
    }

    [Fact]
    public void Alerts_come_one_by_one_and_each_asker_gets_his_answer()
    {
        UI.ShowWaitingBlack();
        var first = UIAlertController.ShowAlert("1", "", AlertButton.Yes, AlertButton.No);
        var second = UIAlertController.ShowAlertCustom("2", "", "take it", "leave it", AlertButton.PositiveCustom, AlertButton.NegativeCustom);
        var third = UIAlertController.ShowAlert("3", "", AlertButton.Ok);
        // An open alert puts the waiting cover away, otherwise nobody could answer it.
        Assert.False(UI.IsUIWaitingActive());
        Assert.Equal("1", Read("@[Text] Title"));
        Play(0.1);
        Press(Keys.Escape);
        Play(0.1);
        Assert.Equal(("2", "leave it"), (Read("@[Text] Title"), Read("@[Text] Negative")));
        Press(Keys.Enter);
        // The Enter that answered the second alert must not answer the third one, too.
        Assert.False(third.IsDone);
        Play(0.1);
        // Clearing the screens also ends the alert that is still open. Its asker isn't left
        // waiting but gets Unknown.
        UI.HideAll();
        Play(0.1);
        Assert.Equal((AlertButton.No, AlertButton.PositiveCustom, AlertButton.Unknown), (first.Result, second.Result, third.Result));
        Assert.False(UIAlertController.IsOpen);
    }

    [Fact]
    public void The_game_stays_covered_until_the_last_work_has_ended()
    {
        var call = new AsyncAction<int>();
        // Two pieces of work hold the cover at once: this call, and the one below that first asks,
        // then waits, then throws.
        var answered = Busy.While(call);
        var failing = new AsyncAction();
        var work = Busy.While(async () =>
        {
            await UIAlertController.ShowAlert("title", "message");
            await failing;
            throw new InvalidOperationException("broken work");
        });
        // The alert takes the cover's place.
        Assert.False(UI.IsUIWaitingActive());
        Click("Ok");
        Play(0.1);
        Assert.True(UI.IsUIWaitingActive());
        call.Invoke(true, "", 7);
        // Neither the end of the first call nor hiding the cover by hand may uncover the game,
        // since the second work is still running.
        UI.HideWaiting();
        Play(0.1);
        Assert.Equal((7, true), (answered.Result.Result, UI.IsUIWaitingActive()));
        // Awaiting a failed action does not throw by itself; the work goes on to its own
        // exception, which is the error expected below.
        failing.Invoke(false);
        Play(0.1);
        ExpectError("broken work");
        // Busy turns the exception into a false result, a logged error and an alert with the
        // general message, so whoever awaits the work sees no exception.
        Assert.False(work.Result);
        Assert.Equal(LocalizationManager.I!.Get(LangCode.UNKNOWN_ERROR), Read("@[Text] Message"));
        Click("Ok");
        Play(0.1);
        Assert.False(UI.IsUIWaitingActive());
    }

    /// <summary>
    /// Asks whether the screen is active in the tree, not whether it is on the stack: a covered
    /// screen is on the stack and still gives false.
    /// </summary>
    bool IsSeen(string name) => UI.TryGetAny(name, out var screen) && screen.Host.ActiveInTree;

    void Note(UIController? top) => log.Add($"top {top?.ControllerName}");

    /// <summary>
    /// Empties the log, so each assertion covers only what happened since the one before it.
    /// </summary>
    string[] Taken()
    {
        var taken = log.ToArray();
        log.Clear();
        return taken;
    }
}

public sealed class LoggingScreen : UIController
{
    /// <summary>
    /// A list of its own until the test puts the shared one in, so a hook that runs earlier has
    /// somewhere to write.
    /// </summary>
    public List<string> Log = [];

    protected override void OnDataContextChanged() => Log.Add($"{ControllerName} data {DataContext}");
    protected override void InstallHookOnAppear() => Log.Add($"{ControllerName} install");
    protected override void UninstallHookOnDisappear() => Log.Add($"{ControllerName} uninstall");
    protected override void OnBeforeAppear() => Log.Add($"{ControllerName} before");
    protected override void OnAfterAppear() => Log.Add($"{ControllerName} after");
    protected override void OnBeforeDisappear() => Log.Add($"{ControllerName} gone");
    protected override void OnAfterDisappear() => Log.Add($"{ControllerName} away");
}
