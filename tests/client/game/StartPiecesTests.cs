/*
 * Checks pieces that are mostly met around the start: an alert that answers by itself, the loading
 * view, reports to a webhook, the look of money and names, and the chat filter. The classes do not
 * depend on each other; each sets up its own services on top of its base class. The alert and
 * loading tests hold an AsyncAction as the handle to the outcome: the alert writes its answer into
 * one, while a load waits until the test invokes its own. Their checks sit just before and just
 * after a deadline, so the played times add up and cannot be changed one by one.
 */
namespace Tolvix.Tests;

public sealed class TimedAlertTests : UITest
{
    /// <summary>
    /// The routine started by the latest Ask, kept so that a test can stop whoever is waiting for
    /// the answer.
    /// </summary>
    Routine? asking;

    [Fact]
    public void It_answers_by_itself_unless_somebody_was_faster()
    {
        var answer = Ask(timeout: 3);
        Play(0.1);
        // The countdown shows whole seconds rounded down, so 2.9 seconds left read as 2.
        Assert.Equal("Còn 2 giây", Read("@[Text] Countdown"));
        Play(2.7);
        // At 2.8 seconds there is no answer yet; the next 0.3 take it to 3.1, past the timeout of
        // 3.
        Assert.False(answer.IsDone);
        Play(0.3);
        Assert.Equal(AlertButton.No, answer.Result);
        Assert.Null(UI.GetTopController());

        answer = Ask(timeout: 3);
        Click("Yes");
        // Plays past the timeout to show that the automatic No does not replace the Yes already
        // given.
        Play(5);
        Assert.Equal(AlertButton.Yes, answer.Result);

        // A timeout of 0 means that it waits without end, not that it answers at once.
        answer = Ask(timeout: 0);
        Play(100);
        Assert.False(answer.IsDone);
        Assert.Equal("Còn 0 giây", Read("@[Text] Countdown"));
    }

    [Fact]
    public void It_goes_with_whoever_asked_and_leaves_the_next_one_its_time()
    {
        // The two ways an alert can lose its asker: the screens are hidden, or the routine that
        // waits is stopped.
        foreach (var end in new Action[] { () => UI.HideAll(), () => asking!.Stop() })
        {
            var forgotten = Ask(timeout: 3);
            Play(2);
            end();
            // Together 4 seconds have passed since the alert opened, so a timer still running
            // would have answered No by now.
            Play(2);
            Assert.Null(UI.GetTopController());
            Assert.NotEqual(AlertButton.No, forgotten.Result);

            var next = Ask(timeout: 3);
            Play(2);
            // Two of its own 3 seconds are gone; time used up by the forgotten alert must not
            // shorten this one.
            Assert.False(next.IsDone);
            Click("Yes");
            Play(0.1);
            Assert.Equal(AlertButton.Yes, next.Result);
        }
    }

    AsyncAction<AlertButton> Ask(float timeout)
    {
        var answer = new AsyncAction<AlertButton>();
        var data = new UIAlertAutoChoseData { Commands = [AlertButton.Yes, AlertButton.No], AutoChoseOption = AlertButton.No, Timeout = timeout };
        // Show has to come first, because the routine waits on the controller it returns and puts
        // the chosen button into the answer.
        asking = World.StartRoutine(UI.Show<UIAutoChoseOptions>(UIMode.Overlay, data)!.WaitButton(answer));
        return answer;
    }
}

public sealed class LoadingViewTests : UITest
{
    readonly LoadingManager manager;

    public LoadingViewTests()
    {
        // The manager is served before the view is created, so that the view can find it.
        manager = new SceneObject("loading").Add<LoadingManager>();
        Services.Serve<ILoadingManager>(manager);
        LoadingView.Create(UI);
    }

    string Percent => Read("Percent");

    [Fact]
    public void A_load_with_a_history_moves_evenly_until_a_screen_opens()
    {
        var work = new AsyncAction();
        manager.Run(new Load(4, work));
        Play(2);
        // The load is expected to take 4 seconds, so after 2 it stands at about half, though its
        // only step has reported nothing.
        Assert.InRange(int.Parse(Percent.TrimEnd('%')), 48, 52);
        UIAlertController.ShowAlert("", "", AlertButton.Ok);
        Play(1);
        Assert.Equal("0%", Percent);
        work.Invoke(true);
        Play(1.5);
        Assert.False(LoadingView.I!.IsActiveAndLoading());
        // The load has ended, yet no duration is kept for it, even though it asks for its time to
        // be saved.
        Assert.Empty(LoadingManager.GetPrevLoadingTimeArr("HomeSceneLoader"));
    }

    [Fact]
    public void Its_end_is_timed_and_a_failure_does_not_keep_it_open()
    {
        var work = new AsyncAction();
        manager.Run(new Load(0, work));
        Play(2);
        work.Invoke(true);
        Play(2);
        Assert.False(LoadingView.I!.IsActiveAndLoading());
        // Only the 2 seconds up to the end of the work are recorded, not the 2 played afterwards.
        Assert.Equal(2, Assert.Single(LoadingManager.GetPrevLoadingTimeArr("HomeSceneLoader")), 0.1);

        manager.Run(new Load(60, work = new AsyncAction()));
        Play(1);
        // Fails 1 second into an expected 60; the view must close within 0.1 seconds and not run
        // out the estimate.
        work.Invoke(false, "No");
        Play(0.1);
        Assert.False(LoadingView.I.IsActiveAndLoading());

        // This work has already failed when the load begins, so the load must notice a finished
        // action and not wait for another call.
        manager.Run(new Load(0, work), true);
        Play(0.1);
        Assert.False(LoadingView.I.IsActiveAndLoading());
    }

    /// <summary>
    /// A load with a single step that lasts until the test invokes the given action. The usual time
    /// stands for what earlier loads took, with 0 for no history, and LName is the key under which
    /// new times are looked up.
    /// </summary>
    sealed class Load(float usual, AsyncAction work) : ILoader
    {
        public bool SaveLoadingTime => true;
        public string LName => "HomeSceneLoader";
        public float PrevLoadingTime => usual;
        public ILoadingStep[] GetSteps() => [new SimpleLoadingStep("work", "", 1, () => work)];
    }
}

public sealed class WebhookReportTests : ClientTest
{
    [Fact]
    public void A_report_carries_no_secret_and_calls_nobody()
    {
        using var peer = new HttpPeer();
        App.Serve<ISystemInfo>(new EngineSystemInfo());
        App.Serve<IAuthentication>(new Authentication());
        _ = new AccountData();
        var reports = Templates.Instantiate(nameof(DiscordAnalytic)).Get<DiscordAnalytic>()!;
        // No address is set yet, so this must send nothing; otherwise the single request expected
        // below would be two.
        DiscordAnalytic.SendAnalytic("Start", ["to nowhere"]);
        reports.webhook_chat_warn = reports.webhook_build = peer.Url;
        DiscordAnalytic.SendAnalyticToChatWarn("", ["chat: **hi** @everyone"]);
        Await(() => peer.Requests.Count == 1);
        // The body is form-encoded. A plus has to become a space before unescaping, since
        // UnescapeDataString leaves it alone and a real plus arrives as %2B.
        var text = Uri.UnescapeDataString(Assert.Single(peer.Requests).Replace('+', ' '));
        Assert.Contains("**Info:** \n- *Tag: Unknown*\n- *Version: 1.0.21.8153*\n- *Id: UnAuth*\n- *Name: UnAuth*\n- *Device: ", text);
        // Stars get a backslash so they are not read as bold, and an invisible space after the @
        // keeps it from calling everyone.
        Assert.Contains("- *chat: \\*\\*hi\\*\\* @\u200Beveryone*\n", text);
        Assert.DoesNotContain(GlobalApp.Resolve<ISystemInfo>().DeviceId, text);

        DiscordAnalytic.SendFileAnalytic("Replay", "the whole match", null);
        Await(() => peer.Requests.Count == 2);
        Assert.Contains("the whole match", peer.Requests.Last());
        Assert.Contains("**Contents:** \nNo contents\n", peer.Requests.Last());
    }
}

public sealed class VisualConstTests : UITest
{
    [Fact]
    public void Money_and_names_look_as_the_template_says()
    {
        Play(0.1);
        var look = VisualConst.I!;
        Assert.Equal("icons/gold-pile", look.GetCurrencyIconByRarity(ItemIds.Gold, ItemRarity.Orange)!.Name);
        Assert.Equal("icons/diamond", look.GetCurrencyIconByRarity(ItemIds.Vora, 0, ItemRarity.Gray)!.Name);
        // Ids without a rarity of their own come out as gray.
        Assert.Equal((ItemRarity.Gray, ItemRarity.Gray), (look.GetItemRarity(999999, 5), look.GetItemRarity(2000000, 5)));
        Assert.Equal(look.GetModeIcon(GameMode.NhatAnTat), look.GetModeIconByCategory("casual", GameMode.NhatAnTat));
        // A table among friends shows the basic icon whatever its mode, while a casual one shows
        // the icon of the mode itself.
        Assert.Equal(look.GetModeIcon(GameMode.Basic), look.GetModeIconByCategory("friends", GameMode.NhatAnTat));
        // Level 1 has a colour and wraps the name in a tag; level 99 has none, so the name stays
        // bare.
        Assert.Equal(("<color=#B9E4C9>Linh</color>", "Linh"), (look.FormatVipNameByLevel(1, "Linh"), look.FormatVipNameByLevel(99, "Linh")));
        Assert.True(VisualConst.TryGetRankedMedal(21, out var medal));
        Assert.Equal(8001, medal);
        var skins = GlobalApp.Resolve<IConfigAll>().ConfigSkin;
        Assert.Equal((look.GetRarityColor(ItemRarity.Purple), Color.White), (skins.GetSkinRarityColor(1010080), skins.GetSkinRarityColor(1999999)));

        var store = GlobalApp.Resolve<ILocalBaseStore>();
        (store.VibrateOn.Value, store.SoundOn.Value) = (true, false);
        Assert.False(VisualConst.IsVibrationOn());
        // Until now vibration also needed the sound to be on. With the link cut, its own setting
        // decides alone.
        look.VibrationWithSoundOnOff = false;
        Assert.True(VisualConst.IsVibrationOn());
    }
}

public sealed class ChatFilterTests : ClientTest
{
    [Fact]
    public void A_server_without_a_chat_filter_holds_nobody_at_the_start()
    {
        // Takes out all constants, so the filter finds no setting at all. There is no assertion:
        // the test passes if ApplyChatFilter returns without throwing.
        ServeAuthoredTables().ConfigConstants.Clear();
        var start = new StartScene();
        GlobalApp.Inject(start);
        start.ApplyChatFilter();
    }
}
