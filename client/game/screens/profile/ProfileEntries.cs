/*
 * Opens the profile screens for the gallery, signed in to the sample server, with the state's name
 * choosing what is shown.
 */
namespace Tolvix.Game;

static class ProfileEntries
{
    [GalleryEntry("profile", "achievement", "friends", "in-game", "edit", "name", "status", "avatar", "medals")]
    static void ShowOwn(SceneObject stage, string state)
    {
        // Signing in comes first, because the screens read the account as they open.
        SampleServer.SignIn();
        MedalData.I.Load();
        switch (state)
        {
            case "in-game": SampleApp.Show<ProfileInGameController>(stage); break;
            case "edit": SampleApp.Show<UpdateProfileController>(stage); break;
            case "name": SampleApp.Show<UpdateDisplayNameController>(stage); break;
            case "status": SampleApp.Show<UpdateEmojiStatusController>(stage); break;
            case "avatar": SampleApp.Show<UpdateAvatarAndFrameController>(stage); break;
            case "medals": SampleApp.Show<UpdateAchievementController>(stage); break;
            // Here "achievement" and "friends" arrive. The state goes along as the data context,
            // which ProfileController looks up among its toggles as the tab to open.
            default: SampleApp.Show<ProfileController>(stage, state); break;
        }
    }

    /// <summary>Somebody else, a friend, and nobody.</summary>
    [GalleryEntry("public-profile", "na", "hung", "nobody")]
    static void ShowOther(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.Show<PublicProfileController>(stage, new PublicProfileUIData(state));
    }
}
