/*
 * Checks the ranked screen before and after ten matches, and that their gift is paid once. The
 * matches are played on the server, and the screen is opened again to show them.
 */
using Vostrel.Game;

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
        Do("Ranked");
        Live(() => Sees("Boards") && Read("@[Text] Matches").Contains("0/10"));
        // The house's own players climb, too.
        Live(() => RankingboardData.I.GetBoard("elo") is { Records.Length: > 9 });
        Rest();
        Click("@[Button] Close");

        for (var i = 0; i < 10; i++) Server.Tests.PlayRanked(AccountData.I.UserId, 15);
        // The client took no part in these matches, so its copy of the rank has to be marked as
        // outdated.
        RankData.I.MarkDirty();
        // Two ranks have paid, too.
        var gold = AccountData.I.Gold + 30_000;
        Do("Ranked");
        Live(() => Read("@[Text] Matches").Contains("10/10") && Read("@[Text] Score").StartsWith("50/100"));
        Click("@[Button] Claim");
        Live(() => AccountData.I.Gold == gold + 50_000);
        // The second press must pay nothing. Rest lets a request that it may have sent finish
        // before the gold is compared.
        Click("@[Button] Claim");
        Rest();
        Assert.Equal(gold + 50_000, AccountData.I.Gold);
    }
}
