/*
 * Shows the friends panel and the two search screens in the gallery, after a sample sign-in.
 */
namespace Tolvix.Game;

static class FriendsEntries
{
    [GalleryEntry("friends", "panel", "search", "found", "invite")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        switch (state)
        {
            case "search": SampleApp.Show<SearchNewFriendController>(stage); break;
            case "found":
                var search = SampleApp.Show<SearchNewFriendController>(stage);
                // The list is asked for "a" 0.1 seconds after the screen is shown.
                search.WaitFor(0.1f, () => search.RefreshFriendList("a").Forget());
                break;
            case "invite": SampleApp.Show<SearchFriendController>(stage); break;
            default:
                // The panel lies beside the lobby and isn't a screen, so a scene and the UI come
                // first. FriendController.I is set when the panel is created, so Show has to wait
                // for that.
                Templates.Instantiate("NightScene", stage);
                SampleApp.OpenUI(stage);
                SampleApp.WithPanel(nameof(FriendController), static () => FriendController.I!.Show()).Forget();
                break;
        }
    }
}
