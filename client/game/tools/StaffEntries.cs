/*
 * Opens the staff screens in the gallery with made-up data. Every entry signs in to the sample
 * server first, then puts in place what its screen will read, and shows the screen last.
 */
namespace Tolvix.Game;

static class StaffEntries
{
    [GalleryEntry("staff-tools")]
    static void ShowTools(SceneObject stage)
    {
        SampleServer.SignIn();
        SampleApp.Show<StaffToolsController>(stage);
    }

    /// <summary>
    /// Both sheets are stored whichever state is asked for; the state only picks the screen, and
    /// anything but "tienlen" opens the second one.
    /// </summary>
    [GalleryEntry("card-sheets", "tienlen", "xidach")]
    static void ShowSheets(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // Chosen by somebody who wants to see a straight beaten.
        Preferences.SetString(CheatController.Key, "{\"tables\":[[[[1,3],[2,4],[3,5],[4,6],[1,7],[4,15]],[[1,8],[1,9],[1,10]],[],[[3,15]]]]}");
        Preferences.SetString(XDCheatController.Key, "{\"tables\":[[[[1,14],[2,14]],[[1,13],[4,14]],[],[],[[3,5],[4,5],[1,4]],[]]]}");
        if (state == "tienlen") SampleApp.Show<CheatController>(stage);
        else SampleApp.Show<XDCheatController>(stage);
    }

    [GalleryEntry("outfit-designs")]
    static void ShowOutfits(SceneObject stage)
    {
        SampleServer.SignIn();
        SampleApp.Show<ClothesDesignController>(stage);
    }

    [GalleryEntry("player-file")]
    static void ShowPlayer(SceneObject stage)
    {
        SampleServer.SignIn();
        var now = GlobalApp.Resolve<ITime>().Timestamp;
        // Has to be served before the screen appears, as AdminController asks for the record then.
        // The ends lie 24 hours after and before now, so the list shows one running ban and one
        // that is over.
        SampleServer.Serve("api/internal/game-master/users/hung", new InternalUserResponse
        {
            id = "hung",
            metadata = new()
            {
                banInfo = new()
                {
                    [UserBanCode.SEND_CHAT] = new() { toTime = now + 86_400_000, reason = "Chửi bậy trong phòng chat" },
                    [UserBanCode.BAN_MATCH_JOIN] = new() { toTime = now - 86_400_000, reason = "Bỏ bàn nhiều lần" },
                },
            },
        });
        ShowFor(stage, "hung").Forget();
    }

    /// <summary>
    /// The profile is fetched first because AdminController takes its player from what it is opened
    /// with. If none is found it gets null and shows dashes.
    /// </summary>
    static async Task ShowFor(SceneObject stage, string player)
    {
        var found = await PublicProfileCache.GetPublicProfilesByApiUserId("full", [player]);
        SampleApp.Show<AdminController>(stage, found.Result?.FirstOrDefault());
    }
}
