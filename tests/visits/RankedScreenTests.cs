namespace Tolvix.Tests;

public sealed class RankedScreenTests : ProgramTest
{
    [Fact]
    public void Ten_matches_bring_a_gift_once_and_a_place_among_the_others()
    {
        Launch();
        EnterAsGuest();
        // The device's clock is wrong.
        Live(static () => GlobalApp.Resolve<ITime>().IsTrusted);
        for (var i = 0; i < 10; i++) Server.Tests.PlayRanked(AccountData.I.UserId, 15);
        RankData.I.MarkDirty();
        // Two ranks have paid, too.
        var gold = AccountData.I.Gold + 30_000;
        Do("Ranked");
        Await("50/100 points");
        // The house's own players climb, too.
        Live(() => RankingboardData.I.GetBoard("elo") is { Records.Length: > 9 });
        Rest();
        // The new rank is celebrated first.
        Live(() => CanClick("@[Button] Claim"));
        Click("@[Button] Claim");
        Live(() => AccountData.I.Gold == gold + 50_000);
        Assert.False(RankData.I.CanClaimDailyMatchesToday(10, out _));
    }
}
