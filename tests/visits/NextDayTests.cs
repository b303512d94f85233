/*
 * Moves the server's clock forward while the program keeps running, and checks that gifts, daily
 * counters and the ranked season renew without a new start and that midnight passes unnoticed at a
 * table. Every jump goes through Pass, which shifts the server first, then has the program sync
 * its time and waits until it has followed. Both tests wait for a trusted ITime beforehand,
 * because Pass and the midnight sum are reckoned from the program's own time.
 */
namespace Tolvix.Tests;

/// <summary>The program stays open while a day, a month and a season end.</summary>
public sealed class NextDayTests : TableVisitTest
{
    const int Vora3000 = 6;

    static VipRewardItem DailyGift => VIPData.I.VIP!.rewards!.First(static reward => reward.type == VipRewardType.VIP_DAILY);

    static int Videos => AdsData.I.GetRemainingAdsForType(AdTicketType.DailyKit);

    [Fact]
    public void Every_gift_of_the_new_day_can_be_had_and_none_of_the_old_one()
    {
        Run(Server.BeginSeason);
        // The account is prepared before the program starts, under the same device id, so that
        // EnterAsGuest lands in it. All gifts are claimed here so that a claimable one can later
        // come only from the new day, and ten matches are what CanClaimDailyMatchesToday(10) asks
        // for.
        Run(async () =>
        {
            var member = await TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId);
            var card = await member.Ask(new CreateTransaction { productId = Vora3000 });
            await member.Ask(new ValidateReceipt { id = card.id, vendor = "google", payload = "cmVjZWlwdDE=" });
            await member.Ask(new VIPClaim { ids = [.. (await member.Ask(new VIPRequest())).rewards!.Select(static reward => reward.id!)] });
            for (var i = 0; i < 10; i++) Server.Tests.PlayRanked(member.Id, 15);
        });
        Launch();
        EnterAsGuest();
        Live(static () => GlobalApp.Resolve<ITime>().IsTrusted);
        Assert.Equal(VipRewardStatus.claimed, DailyGift.status);
        var videos = Videos;
        // Emptied in the program's own data, so that the old count can return only through a
        // renewal.
        AccountData.I.Me!.metadata.adTicket![AdTicketType.DailyKit] = 0;
        Do("Ranked");
        Live(() => CanClick("@[Button] Claim"));
        Assert.True(RankData.I.CanClaimDailyMatchesToday(10, out _));
        var season = RankData.I.GetRankSeasonId();

        Pass(TimeSpan.FromDays(1));
        Live(() => DailyGift.status == VipRewardStatus.claimable && Videos == videos);
        // The open screen follows by itself.
        Await("Today's matches: 0/10");

        // From any date, 31 days reach past the end of a calendar month.
        Pass(TimeSpan.FromDays(31));
        Do("@[Button] Play");
        Live(() => RankData.I.GetRankSeasonId() > season);
        Assert.Equal(RankedTournamentState.Running, RankData.I.GetRankedState(out _));
        // Without it the lobby would hide the way there.
        Live(static () => BattlePassData.I.HasRunningSession());
    }

    [Theory]
    [InlineData("TienLen")]
    [InlineData("XiDach")]
    public void Midnight_disturbs_nobody_at_a_table(string game)
    {
        Launch();
        EnterAsGuest();
        Live(static () => GlobalApp.Resolve<ITime>().IsTrusted);
        // Stops thirty seconds before midnight: at 15:00:00 the jump is 24 h less 15 h less 30 s,
        // that is 8:59:30, and the clock then shows 23:59:30.
        Pass(TimeSpan.FromDays(1) - GlobalApp.Resolve<ITime>().GMT7.TimeOfDay - TimeSpan.FromSeconds(30));
        var midnight = GlobalApp.Resolve<ITime>().GMT7.Date.AddDays(1);
        Do(game);
        Do("@[Button] Play");
        Hurry(static () => Utils.IsInGame());
        // The seat must be taken on the old day, or the wait below would cross no midnight.
        Assert.True(GlobalApp.Resolve<ITime>().GMT7 < midnight);
        Hurry(() => GlobalApp.Resolve<ITime>().GMT7 > midnight.AddSeconds(20));
        Assert.True(Utils.IsInGame());

        Hurry(() => CanClick("@[Button] Exit"));
        Click("@[Button] Exit");
        // Whoever does nothing thinks long about each card.
        Hurry(static () => !Utils.IsInGame(), 600);
        Live(static () => AccountData.I is { IsDirty: false } && !UIManager.I!.IsUIWaitingActive());
        // A second session of the same guest asks the server for the purse, so the program's
        // figure is held against one that it did not supply.
        Assert.Equal(Run(async () => (await (await TestPlayer.Guest(() => Server.Local.Address, new EngineSystemInfo().DeviceId)).Ask(new MeWalletRequest())).wallet!.gold), (long)AccountData.I.Gold);
    }

    void Pass(TimeSpan time)
    {
        Server.Tests.MoveClock(time);
        // Taken before the sync, since afterwards Now would already contain the jump. The second
        // less leaves room for a clock that lands slightly short of the sum.
        var after = GlobalApp.Resolve<ITime>().Now + time - TimeSpan.FromSeconds(1);
        GlobalApp.Resolve<ApiTimeSync>().SyncTimeAfter();
        Live(() => GlobalApp.Resolve<ITime>().Now > after);
    }
}
