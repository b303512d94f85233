/*
 * Makes single widgets from their templates, feeds them data and reads back what they show.
 * SampleServer is signed in first, since the purse, the ban and the avatars use account data.
 * Pictures and animations need time to arrive, which is why Play stands between a change and its
 * check.
 */
namespace Tolvix.Tests;

/// <summary>What screens are put together from: avatars, item icons, the purse, buttons, and the pictures of the web.</summary>
public sealed class WidgetTests : UITest
{
    public WidgetTests() => SampleServer.SignIn();

    [Fact]
    public void Avatars_show_whoever_was_asked_for_last()
    {
        var avatar = Make<AvatarPublicController>("SampleAvatar");
        // As id 9009 moves, it may arrive after the others.
        avatar.SetData("9009", "11007", null);
        avatar.SetData("9005", "11002", null);
        Play(0.2);
        // The later request wins, even if the picture for 9009 is ready only after the one for
        // 9005.
        Assert.Equal(("@[State] Sprite", "avatars/panda", "frames/lotus"), (avatar.State, avatar.ImgAvatar!.Sprite!.Name, avatar.Frame!.Sprite!.Name));
        avatar.SetData("9009", "no frame", null);
        Play(0.2);
        // An avatar that moves switches to the Spine state, and an unknown frame falls back to the
        // plain one.
        Assert.Equal(("@[State] Spine", "9009", "frames/plain"), (avatar.State, avatar.SkeletonAvatar!.Skeleton!.Skin!.Name, avatar.Frame.Sprite.Name));

        var profile = PublicProfileImpl.FromApiProfile(new()
        {
            metadata = new() { avatar = "9001", avatarFrame = "11003" },
            ranked_tournament = new() { current_rank = new() { rank_id = 6, medal = 8006 } },
        });
        // The same profile gives its chosen frame or the frame of its rank, depending only on the
        // flag; the rank reaches the model in both cases.
        foreach (var (isRank, frame) in new[] { (false, "frames/lantern"), (true, "frames/rank-gold") })
        {
            avatar.SetProfile(profile, isRank);
            Play(0.2);
            Assert.Equal((frame, 6), (avatar.Frame.Sprite.Name, avatar.Model!.Rank));
        }
    }

    /// <summary>
    /// Millions are shortened while 1500 is written out, both with Vietnamese separators. An
    /// unknown id still shows its amount but has no name.
    /// </summary>
    [Theory]
    [InlineData(ItemIds.Gold, 1_500_000, true, false, "x 1,5M", "")]
    [InlineData(ItemIds.Egg, 1500, true, true, "x 1.500", "Trứng")]
    [InlineData(1050001, 1, false, true, "", "Chân váy kem")]
    [InlineData(424242, 3, true, true, "x 3", "")]
    public void Item_icons_say_how_many_and_what(int id, long amount, bool showQuantity, bool showName, string quantity, string name)
    {
        var icon = Make<UIItemId>("ItemIcon");
        icon.SetItem(id, amount, showQuantity, showName);
        Assert.Equal((quantity, name), (icon.TextAmount!.Text, icon.TextName!.Text));
        // A background without text would show as an empty box, so each is active only along with
        // its text.
        Assert.Equal((quantity != "", name != ""), (icon.BgAmount!.ActiveSelf, icon.BgName!.ActiveSelf));
    }

    [Fact]
    public void An_icon_forgets_the_medal_that_it_showed()
    {
        var icon = Make<UIItemId>("ItemIcon");
        icon.SetItem(6009, 1);
        Play(0.2);
        Assert.True(icon.Skeleton!.Host.ActiveInTree);
        icon.SetItem(6008, 1);
        // Follows within the same frame, so 6008 may still be loading. Its picture must not
        // replace the one asked for last.
        icon.SetItem(ItemIds.Vora, 1);
        Play(0.2);
        Assert.Equal((false, true, "icons/diamond"), (icon.Skeleton.Host.ActiveInTree, icon.Image!.Enabled, icon.Image.Sprite!.Name));
    }

    [Fact]
    public void The_purse_follows_the_account()
    {
        Make<CurrencyController>("WalletBar");
        AccountData.I.SetGold(2_000, false);
        AccountData.I.SetVora(1_234, false);
        Play(Pace.Arrive + 0.1);
        // Silver was not set here; its value comes from the sample account. Gold is shortened to
        // 2K, while Vora is written out.
        Assert.Equal(("2K", "1.234", "86,4K"), (Read("@[Text] Gold"), Read("@[Text] Vora"), Read("@[Text] Silver")));
    }

    [Fact]
    public void A_banned_user_reads_why_instead_of_clicking()
    {
        var clicks = 0;
        Templates.Add("Gated", "test", """<UIButton name="Gated" style="gold" enableBan="true" userBanKey="chat"/>""");
        var button = Make<UIButton>("Gated");
        Templates.Remove("Gated");
        button.OnClick += () => clicks++;
        Click("Gated");
        AccountData.I.Me!.metadata.banInfo["chat"] = new() { toTime = long.MaxValue, hiddenToTime = true };
        // A simulated click on a banned button fails silently; only a real click opens the alert
        // with the reason.
        Assert.False(button.SimulateClickNow());
        Assert.False(UIAlertController.IsOpen);
        Click("Gated");
        Assert.Equal("Bạn đang bị cấm làm việc này.", Read("@[Text] Message"));
        Click("Ok");
        AccountData.I.Me.metadata.banInfo.Clear();
        Assert.True(button.SimulateClickNow());
        button.Interactable = false;
        Assert.False(button.SimulateClickNow());
        // One click before the ban and one after it. Those made during the ban or while the button
        // was not interactable do not count.
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_button_opens_the_screen_that_fits_the_window()
    {
        Templates.Add("Opener", "test", """
            <Button name="Opener" style="gold" with="UIButtonOpenPopup" controllerName="CardController" ipadControllerName="BroadcastChatController"/>
            """);
        var opener = Make<UIButtonOpenPopup>("Opener");
        Templates.Remove("Opener");
        Click("Opener");
        Assert.IsType<CardController>(UI.GetTopController());
        // At 1600 by 1200, a ratio of 4:3, the button chooses the controller meant for an iPad.
        World.Scaler.WindowSize = new Vector2(1600, 1200);
        (opener.CloseParentControllerName, opener.DisableWhenVIP) = ("CardController", true);
        opener.OnClickOpen();
        Assert.IsType<BroadcastChatController>(UI.GetTopController());
        UI.HideAll();
        (opener.UnderDevelopment, opener.UnderDevelopmentKey) = (true, "empty");
        opener.OnClickOpen();
        Play(0.1);
        // Under development the button opens no screen. With the key "empty" it shows no box
        // either.
        Assert.False(Sees("Box"));
        opener.UnderDevelopmentKey = "";
        opener.OnClickOpen();
        Play(0.1);
        Assert.True(Sees("Box"));
        Assert.Null(UI.GetTopController());
    }

    [Fact]
    public void What_was_collected_is_shown_once_and_told_once()
    {
        var told = new List<string>();
        IItem[] items = [new ApiItem { id = ItemIds.Gold, quantity = 5 }, new ApiItem { id = 9007, quantity = 1 }];
        VFXCollectAnyItems.Play(items, () => told.Add("first"));
        VFXCollectAnyItems.Play(items, () => told.Add("meanwhile"));
        VFXCollectAnyItems.Play([], () => told.Add("nothing"));
        // Only one show runs at a time. A call made meanwhile, or one without items, is told at
        // once, so no caller waits for a show that never comes.
        Assert.Equal(["meanwhile", "nothing"], told);
        VFXCollectAnyItems.I!.OnClickForceCloseVFX();
        Play(1.5);
        // The forced close came too early to end the show: its caller has not been told yet, and
        // only the click on the shade ends it.
        Assert.Equal(2, told.Count);
        Click("Shade");
        Assert.Equal(["meanwhile", "nothing", "first"], told);
        VFXCollectAnyItems.Play(items, () => told.Add("second"));
        // Left alone, the show ends by itself within this time and tells its caller.
        Play(10);
        Assert.Equal("second", told[^1]);
        Assert.Equal((4, false), (told.Count, VFXCollectAnyItems.I.IsPlaying));
    }

    [Fact]
    public void Only_pictures_are_kept_from_the_web()
    {
        using var peer = new HttpPeer();
        peer.Then("GIF89a, more or less").Then("<html>Not found</html>");
        var kept = Path.Combine(CorePaths.FileService, "WebImage");
        UIWebImage Show(string url)
        {
            var image = new SceneObject("picture").Add<UIWebImage>();
            image.Host.Add<Image>();
            image.ImageUrl = url;
            return image;
        }
        Show($"{peer.Url}/one");
        // The second picture with the same address must share the first one's request, as the list
        // of requests at the end proves.
        Show($"{peer.Url}/one");
        Await(() => File.Exists(Path.Combine(kept, Utils.StringToMD5($"{peer.Url}/one"))));
        // This answer is a page and not a picture, so it must not be stored; the file address
        // below must not even cause a request.
        Show($"{peer.Url}/two");
        Show("file:///etc/passwd");
        Await(() => peer.Requests.Count == 2);
        // The request is counted before its answer has been dealt with, so a little time has to
        // pass before the folder is looked at.
        Play(0.1);
        Assert.Single(Directory.GetFiles(kept));
        Assert.Equal(["GET /one", "GET /two"], peer.Requests);
    }

    static T Make<T>(string template) where T : Component => Templates.Instantiate(template).Get<T>()!;
}
