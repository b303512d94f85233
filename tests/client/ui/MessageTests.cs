/*
 * Checks the messages a player gets: toasts, notices, alerts and the broadcast strip. The tests
 * show several at once, let time pass in small steps and compare what could be read, in which
 * order, and which answers came back. The class also plays the table: while Messages is set it
 * counts as in a game, and toasts are to appear at that object.
 */
namespace Tolvix.Tests;

public sealed class MessageTests : UITest, ITableState
{
    public bool IsInGame => Messages != null;

    public SceneObject? Messages { get; private set; }

    [Fact]
    public void Toasts_come_one_by_one_without_repeating_themselves()
    {
        // A paused game still talks to its player.
        World.Time.Scale = 0;
        var toast = UIToast.I!;
        foreach (var text in new[] { "a", "b", "b", "", "c", "d" }) toast.Show(text, 1);
        Play(0.1);
        toast.Show("a", 1);
        var seen = "";
        for (var i = 0; i < 60; i++)
        {
            Play(0.1);
            var now = toast.Container.ActiveSelf ? toast.Text.Text : "";
            if (now != "" && !seen.EndsWith(now)) seen += now;
        }
        // The second b and the empty text are dropped, and so is d, which comes while a, b and c
        // are still pending. The a sent while a is on the screen is not shown again.
        Assert.Equal("abc", seen);
        Assert.False(toast.Container.ActiveSelf);
    }

    [Fact]
    public void Toasts_come_back_from_the_table_to_their_usual_place()
    {
        var corner = new SceneObject("Corner");
        (corner.Rect.AnchorMin, corner.Rect.AnchorMax, corner.Rect.AnchoredPosition) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(100, -20));
        Services.Serve<ITableState>(this);
        Messages = corner;
        Show();
        Assert.Equal(corner.Rect.AnchoredPosition, UIToast.I!.Container.Rect.AnchoredPosition);
        Messages = null;
        for (var i = 0; i < 2; i++)
        {
            Show();
            Assert.Equal(UIToast.I!.Usual.Rect.AnchoredPosition, UIToast.I.Container.Rect.AnchoredPosition);
        }

        void Show()
        {
            // Long enough for the last toast to end; the same text would otherwise be taken for a
            // repetition. The 0.5 afterwards is short enough to find the new one still there.
            Play(2);
            UIToast.I!.Show("a", 1);
            Play(0.5);
        }
    }

    [Fact]
    public void Notices_wait_for_room_and_answer_themselves_in_time()
    {
        var answers = new List<string>();
        foreach (var name in new[] { "first", "second", "third", "third" })
            UINotification.I!.Show(new UINotificationData
            {
                Message = name, Timeout = name == "first" ? 3 : 30, IgnoreMessage = "never again",
                OnOk = () => answers.Add($"{name} ok"), OnCancel = args => answers.Add($"{name} {args.IsIgnored}"),
            });
        Play(1);
        // Two notices fit at a time, and the newer one is read. The third moves up when the first
        // runs out after 3, which counts as a cancel without the ignore mark.
        Assert.Equal("second", Read("@[Text] Message"));
        Play(4);
        Assert.Equal("third", Read("@[Text] Message"));
        Click("@[Button] OK");
        Play(1);
        Click("@[Toggle] Ignore");
        // Once Ignore is ticked, OK gives no answer; only Cancel does, and it passes the mark on.
        // The notice sent twice as third has answered just once.
        Click("@[Button] OK");
        Click("@[Button] Cancel");
        Assert.Equal(["first False", "third ok", "second True"], answers);
    }

    [Fact]
    public void What_fails_together_is_told_once_and_goes_when_it_is_over()
    {
        string[] failures = ["code_network_timeout", "code_network_timeout", LangCode.RECONNECT_MESSAGE, LangCode.code_network_connection];
        var told = failures.Select(static failure => UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, failure, AlertButton.Ok)).ToArray();
        var asked = Enumerable.Range(0, 2).Select(static _ => UIAlertController.ShowAlert("", "Really?", AlertButton.Yes, AlertButton.No)).ToArray();
        Play(0.1);
        told[2].Invoke(true);
        Play(0.1);
        // All four tell of the same trouble with the connection, so closing one closes every one.
        // The two questions below are equal in text too, but each needs its own answer, in the
        // order they were asked.
        Assert.All(told, static notice => Assert.True(notice.IsDone));
        Click("Yes");
        Play(0.1);
        Click("No");
        Play(0.1);
        Assert.Equal([AlertButton.Yes, AlertButton.No], asked.Select(static question => question.Result));
        Assert.Null(UI.GetTopController());
    }

    [Fact]
    public void A_broadcast_passes_three_times()
    {
        var strip = UIGlobalBroadcaster.I!;
        strip.Show("x");
        strip.Show("y");
        var (passes, before) = ("", 0f);
        for (var i = 0; i < 4000; i++)
        {
            World.Step();
            var at = strip.Text.Rect.AnchoredPosition.X;
            // The text runs to the left, so its position grows only when it is put back for a new
            // pass. Each such jump notes the text, which gives three letters for each message.
            if (at > before && strip.Container.ActiveSelf) passes += strip.Text.Text;
            before = at;
        }
        Assert.Equal("xxxyyy", passes);
        Assert.False(strip.Container.ActiveSelf);
    }
}
