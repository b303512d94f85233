namespace Vostrel.Game;

static class StaffEntries
{
    [GalleryEntry("staff-tools")]
    static void ShowTools(SceneObject stage)
    {
        SampleServer.SignIn();
        SampleApp.Show<StaffToolsController>(stage);
    }

    [GalleryEntry("player-file")]
    static void ShowPlayer(SceneObject stage)
    {
        SampleServer.SignIn();
        var now = GlobalApp.Resolve<ITime>().Timestamp;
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

    static async Task ShowFor(SceneObject stage, string player)
    {
        var found = await PublicProfileCache.GetPublicProfilesByApiUserId("full", [player]);
        SampleApp.Show<AdminController>(stage, found.Result?.FirstOrDefault());
    }
}
