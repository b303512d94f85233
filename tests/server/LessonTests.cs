/*
 * Checks the gifts of the tutorial: a first piece of clothing to choose, and a reward for each
 * lesson that was really done.
 */
namespace Tolvix.Tests;

public sealed class LessonTests
{
    [Fact]
    public async Task Newcomers_get_only_what_is_offered_and_everything_once()
    {
        await using var server = await TestServer.Start();
        var guest = await server.Guest();
        const int crown = 1010081, jadeTee = 1040001, amberTee = 1040002;
        // An item that isn't offered is refused, and so are two offered ones together. Neither
        // attempt uses up the choice, as the claim after them shows.
        Assert.Equal(ApiCode.ClientError, await guest.Refused(new TutorialClaimDefaultSkinRequest { itemIds = [crown] }));
        Assert.Equal(ApiCode.ClientError, await guest.Refused(new TutorialClaimDefaultSkinRequest { itemIds = [jadeTee, amberTee] }));
        await guest.Ask(new TutorialClaimDefaultSkinRequest { itemIds = [jadeTee] });
        // The choice is final, even for a piece that could have been taken before.
        Assert.Equal("api.quest.claimed", await guest.Refused(new TutorialClaimDefaultSkinRequest { itemIds = [amberTee] }));

        foreach (var lesson in (string[])["shop", "egg", "match", "link"])
            Assert.Equal("TUTORIAL_NOT_FINISHED_ERROR", await guest.Refused(new TutorialFinishAndClaimRequest { step = lesson }));
        // A step that doesn't exist gets a general error, not the one for an unfinished lesson.
        Assert.Equal(ApiCode.ClientError, await guest.Refused(new TutorialFinishAndClaimRequest { step = "all" }));
        // The lesson counts as done through the real requests: roll the basket, then break an egg.
        await guest.Ask(new EggBasketRollRequest());
        await guest.Ask(new EggBasketBreakRequest { indexes = [0], hammerId = ItemIds.Hammer });
        Assert.Equal(3, Assert.Single((await guest.Ask(new TutorialFinishAndClaimRequest { step = "egg" })).items!).quantity);
        Assert.Equal("api.quest.claimed", await guest.Refused(new TutorialFinishAndClaimRequest { step = "egg" }));
    }
}
