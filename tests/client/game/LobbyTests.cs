/*
 * Checks the lobby from the outside: what its character wears, where its buttons lead, how it
 * returns a player to an unfinished table and how it gives way to other screens. The class serves
 * itself as ITableDoors, so a request to enter a table only adds a name to a list that the tests
 * compare in order. OpenLobby replaces any lobby that exists, which lets a test enter it several
 * times. The matches left behind and the event for returning are static and outlive a single
 * lobby.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

public sealed class LobbyTests : UITest, ITableDoors
{
    readonly List<string> tables = [];

    public LobbyTests()
    {
        SampleServer.SignIn();
        Services.Serve<ITableDoors>(this);
    }

    [Fact]
    public void A_character_wears_what_goes_together_and_only_VIPs_show_VIP_pieces()
    {
        const int TopHat = 1010060, VipCrown = 1010080;
        int[] outfit = [.. DefaultSkins.GetDefaultSet(), TopHat];
        var place = new SceneObject("Place").Add<CharacterViewPlaceholder>();
        place.InitSet = outfit;
        Play(0.2);
        var character = place.View!;
        Assert.True(character.Graphic.Skeleton!.FindSlot("hair")!.Attachment == null, "The hair goes through the hat");

        // The last argument decides about a set that breaks the rules: with false it is refused
        // with a message, with true the call succeeds and the character wears the default set.
        var refused = character.SetSkinAsync([.. outfit, DefaultSkins.Clothes], true, false);
        Assert.Equal((false, "Clothes can not be used at the same time with Top or Bottom"), (refused.IsSuccess, refused.Message));
        Assert.True(character.SetSkinAsync([.. outfit, DefaultSkins.Clothes], true, true).IsSuccess);
        Assert.Equal(DefaultSkins.GetDefaultSet(), character.CurrentSet);
        Assert.NotNull(character.Graphic.Skeleton!.FindSlot("hair")!.Attachment);

        character.CheckVip = true;
        int[] royal = [.. DefaultSkins.GetDefaultSet(), VipCrown];
        // Without VIP the set is still accepted and kept as CurrentSet; only the crown is missing
        // from the hat slot.
        foreach (var isVip in (bool[])[false, true])
        {
            character.IsVip = isVip;
            Assert.True(character.SetSkinAsync(royal, true, false).IsSuccess);
            Assert.Equal((royal, isVip), (character.CurrentSet, character.Graphic.Skeleton!.FindSlot("hat")!.Attachment != null));
        }
        // An empty set is an error even where a wrong one would be replaced by the default.
        Assert.Equal("CHARACTER_VIEW_SET_IS_REQUIRED", character.SetSkinAsync([], true, true).CodeStr);
    }

    [Fact]
    public void The_lobby_leads_to_its_popups()
    {
        OpenLobby();
        foreach (var (button, popup) in new[] { ("@[Button] Ads", typeof(EarnGoldPopupController)), ("@[Button] Silver", typeof(DoiTienController)), ("Help", typeof(CardController)), ("@[Button] Avatar", typeof(ProfileController)), ("@[Button] Bio", typeof(UpdateEmojiStatusController)) })
        {
            Click(button);
            Assert.IsType(popup, UI.GetTopController());
            Click("@[Button] Close");
        }
        // Loaded beforehand, so that the check right after the click does not depend on how long
        // loading takes.
        Await(ResourcePlaceholder.LoadCommand(nameof(FriendController)));
        Click("@[Button] Friend");
        Assert.True(Sees("@[Button] Search Friends"));
    }

    [Fact]
    public void A_player_who_left_in_the_middle_is_brought_back_to_the_table()
    {
        // Both games have a match to return to. One opening of the lobby resumes one of them, Xi
        // Dach first, and the next opening takes the other.
        HomeSceneLoader.LastXDMatch = "xd-7";
        HomeSceneLoader.LastTLN2Match = LeftTable(AccountData.I.UserId);
        OpenLobby();
        Assert.Equal(["Xi Dach"], tables);
        OpenLobby();
        Assert.Equal(["Xi Dach", "Tien Len"], tables);
        // Here another user has the seat, so nobody is brought back. The count staying at 2 after
        // two more openings also shows that the earlier matches were used up.
        HomeSceneLoader.LastTLN2Match = LeftTable("somebody");
        OpenLobby();
        OpenLobby();
        Assert.Equal(2, tables.Count);
    }

    [Fact]
    public void The_lobby_makes_room_for_full_screens_and_renews_itself_afterwards()
    {
        OpenLobby();
        var returns = 0;
        void Count() => returns++;
        LobbyController.onBackToLobbyRoot += Count;
        Click("@[Button] QuickPlay");
        // Walks the focus to the button, so that Enter has to do the same as the click before. The
        // loop ends only when Tab can reach it.
        do Press(Keys.Tab);
        while (World.Keyboard.Focused != LobbyController.I!.BtnQuickPlay);
        Press(Keys.Enter);
        Assert.Equal(["quick", "quick"], tables);
        Click("@[Button] Setting");
        Assert.IsType<SettingController>(UI.GetTopController());
        Click("@[Button] Close");
        LobbyController.OpenScreen("StallToComeController");
        Play(0.1);
        Assert.Equal(LocalizationManager.I!.Get(LangCode.code_feature_under_development), Read("@[Text] Message"));

        Templates.Add("Shop", "test", """<UIController controllerName="ShopController"/>""");
        try
        {
            // The instance is made inactive and handed over in advance, so Show finds a controller
            // under this name.
            UIManager.I!.PreloadController(Templates.Instantiate("Shop", null, false).Get<UIController>());
            foreach (var mode in (UIMode[])[UIMode.Overlay, UIMode.FullScreen])
            {
                UI.Show("ShopController", mode);
                // An overlay leaves the lobby active beneath it, a full screen switches it off
                // until it is hidden.
                Assert.Equal(mode == UIMode.Overlay, LobbyController.I.Host.ActiveInTree);
                UI.Hide("ShopController");
                Assert.True(LobbyController.I.Host.ActiveInTree);
            }
            UI.Show("ShopController", UIMode.FullScreen);
            UI.HideAll();
            Play(0.1);
            Assert.True(LobbyController.I.Host.ActiveInTree);
        }
        finally
        {
            // Templates and the event are shared, so a failed check must not leave the shop or the
            // counter to later tests.
            Templates.Remove("Shop");
            LobbyController.onBackToLobbyRoot -= Count;
        }
        // There were four ways back: from the settings, from the shop as overlay, from the shop as
        // full screen, and through HideAll.
        Assert.Equal(4, returns);
    }

    void ITableDoors.QuickPlay() => tables.Add("quick");

    void ITableDoors.ResumeTienLen() => tables.Add("Tien Len");

    void ITableDoors.ResumeXiDach() => tables.Add("Xi Dach");

    void OpenLobby()
    {
        // The step lets the destruction take effect before the next lobby is made. On the first
        // call there may be none to destroy.
        LobbyController.I?.Host.Destroy();
        World.Step();
        Templates.Instantiate("Lobby");
        Play(1);
    }

    static TLMN2Modals.TableInfo LeftTable(string seated) => new()
    {
        table = new() { state = "initial", players = new() { [2] = new() { id = seated } } },
    };
}
