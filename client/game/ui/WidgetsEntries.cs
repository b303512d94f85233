/*
 * Puts the smaller widgets on the gallery stage: avatars, item icons, buttons, the wallet and
 * lists of claimed items. Most entries sign in to the sample server first, then make their
 * templates and fill them through the components found in them. ShowDetails only opens its screen
 * with fixed values.
 */
namespace Tolvix.Game;

static class WidgetsEntries
{
    [GalleryEntry("avatars")]
    static void ShowAvatars(SceneObject stage)
    {
        SampleServer.SignIn();
        Templates.Instantiate("NightScene", stage);
        var avatars = Templates.Instantiate("SampleAvatars", stage);
        Find<AvatarPublicController>(avatars, "Friend").SetData("9005", "11002", "Bảo");
        // A web address stands here where the other avatars pass a number, which covers pictures
        // that have to be fetched.
        Find<AvatarPublicController>(avatars, "Web").SetData("http://127.0.0.1:9/nobody.png", "11005", "Linh");
        var all = Find<GridLayout>(avatars, "All").Host;
        for (var i = 0; i < 19; i++)
        {
            var avatar = Templates.Instantiate("SampleAvatar", all).Get<AvatarPublicController>()!;
            // The first number wraps after twelve, so i = 12 gives 9000 again. The second runs
            // from 11000 to 11009, then from 10001 to 10008, and i = 18 starts again at 10001.
            avatar.SetData($"{9000 + i % 12}", $"{(i < 10 ? 11000 + i : 10001 + (i - 10) % 8)}", null);
        }
    }

    [GalleryEntry("item-icons")]
    static void ShowItems(SceneObject stage)
    {
        SampleServer.SignIn();
        Templates.Instantiate("NightScene", stage);
        var grid = Templates.Instantiate("SampleItems", stage);
        // Each call appends a new icon to the grid, so the order of the calls below is the order
        // of the icons.
        UIItemId Add() => Templates.Instantiate("ItemIcon", grid).Get<UIItemId>()!;
        Add().SetItem(ItemIds.Gold, 1_500_000);
        Add().SetItem(ItemIds.Silver, 86_400);
        Add().SetItem(ItemIds.Egg, 1500, showName: true);
        Add().SetItem(6009, 1, false, true);
        Add().SetItem(8004, 1, false, true);
        Add().SetItem(9007, 1, false, true);
        Add().SetItem(11003, 1, false, true);
        Add().SetItem(10005, 1, false, true);
        Add().SetItem(DefaultSkins.Top, 1, false, true);
        Add().SetItem(1050001, 1, false, true, isDuplicate: true);
        Add().SetItem(1020020, 1, false, true, overridedName: "Chỉ hôm nay");
        Add().SetItem(424242, 3);
        var large = Add();
        // Set before SetItem, as is the flag on the figure below, so that the item is filled in
        // with the option already on.
        large.OverridedCurrencyByRarity = true;
        large.SetItem(ItemIds.Gold, 1_000_000);
        var figure = Add();
        figure.UseSkinSpineThumbIfCan = true;
        figure.SetItem(1120020, 1, false, true);
        Add().SetItem(20, 2);
        Add().SetItem(ItemIds.Vora, 12_000);
    }

    [GalleryEntry("buttons", "gates", "settings")]
    static void ShowButtons(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        if (state == "settings")
        {
            SampleApp.Show<GameSettingController>(stage);
            return;
        }
        // Needs the sign-in above, since it writes into the account's own data. The largest
        // possible time makes a ban that does not run out while the entry is shown.
        AccountData.I.Me!.metadata.banInfo["sample"] = new() { toTime = long.MaxValue, hiddenToTime = true };
        Templates.Instantiate("NightScene", stage);
        var group = Find<UIButtonGroup>(Templates.Instantiate("SampleButtons", stage), "Group");
        // Keeps one button on at a time: after a click on 1, button 1 is set on and all others
        // off. It is attached before the first selection is made below.
        group.OnClicked += (clicked, _) => { foreach (var (index, button) in group.Buttons.Index()) button.SetState(index == clicked); };
        group.OnSelect(1);
        SampleApp.OpenUI(stage);
    }

    [GalleryEntry("wallet")]
    static void ShowWallet(SceneObject stage)
    {
        SampleServer.SignIn();
        Templates.Instantiate("NightScene", stage);
        Templates.Instantiate("WalletBar", stage);
        SampleApp.OpenUI(stage);
    }

    [GalleryEntry("claimed-items", "few", "many")]
    static void ShowClaimed(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        ApiItem[] items = [new() { id = ItemIds.Gold, quantity = 50_000 }, new() { id = 9007, quantity = 1 }, new() { id = 6009, quantity = 1 }, new() { id = 20, quantity = 2 }];
        // Three copies of the four items make twelve, enough to see how the screen lays out a
        // longer list.
        if (state == "many") items = [.. items, .. items, .. items];
        SampleApp.Show<ClaimedItemController>(stage, new ClaimedItemData(items));
    }

    [GalleryEntry("avatar-details")]
    static void ShowDetails(SceneObject stage) => SampleApp.Show<AvatarDetailController>(stage, new AvatarDetailsProps("9010", "11008", "Minh Anh"));

    /// <summary>
    /// Matches both the component's type and its object's name. First throws when nothing fits, so
    /// renaming an object in a template breaks the entry at once instead of leaving it half filled.
    /// </summary>
    static T Find<T>(SceneObject below, string name) where T : Component => below.GetAllInChildren<T>(true).First(found => found.Host.Name == name);
}
