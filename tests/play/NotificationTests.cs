/*
 * Changes things on the test server and waits until the signed-in guest's client has noticed:
 * bans, a higher level, a reaction and a tournament's prize.
 */
namespace Tolvix.Tests;

public sealed class NotificationTests : LobbyTest
{
    [Fact]
    public void The_server_tells_of_bans_levels_and_reactions()
    {
        App.Serve<ILocalizationConfigProvider>(new LocalizationServer());
        App.Serve<ILocalizationManager, LocalizationManager>(() => new SceneObject("Texts").Add<LocalizationManager>());
        // The client's clock is set to the server's, since bans are judged by when they end.
        GlobalApp.Resolve<ITime>().Synchonize(Server.Tests.Now.ToUnixTimeSeconds());
        // Listening starts before the bans are made, so that no change is missed.
        var raised = new List<string?>();
        AccountData.I.PropertyChanged += (_, change) => raised.Add(change.PropertyName);
        var bans = NotificationData.I;

        // This ban ended an hour ago: it is still reported and known, but no longer in force.
        Server.Tests.Ban(UserId, UserBanCode.SEND_CHAT, TimeSpan.FromHours(-1));
        Server.Tests.Ban(UserId, UserBanCode.BAN_MAIL, TimeSpan.FromHours(1), "Spam");
        Await(() => raised.Contains("BanInfo_BAN_MAIL"));
        Assert.Contains("BanInfo_BAN_CHAT_SEND", raised);
        Assert.False(bans.IsBannedFeature(UserBanCode.SEND_CHAT, true, out var ended));
        Assert.NotNull(ended);
        Assert.True(bans.IsBannedFeature(UserBanCode.BAN_MAIL, false, out _));
        // Neither the ended ban nor the question with false may show the player anything; only the
        // next one does.
        Assert.Equal("", Screens.Story);
        bool? isTold = null;
        bans.IsBannedFeature(UserBanCode.BAN_MAIL, true, isBanned => isTold = isBanned, out _);
        Await(() => isTold == true);
        Assert.NotEqual("", Screens.Story);

        var level = LevelData.I.GetCurrentLevel;
        Server.Tests.AddExp(UserId, 1_000_000);
        Await(() => LevelData.I.GetCurrentLevel > level);

        var friend = Run(Server.Guest);
        Run(() => friend.Ask(new ProfileReactionRequest { id = UserId }));
        Await(() => AccountData.I.TotalReactions == 1);
    }

    [Fact]
    public void A_tournaments_prize_is_seen_in_the_purse_of_who_is_elsewhere_when_it_ends()
    {
        Await(TourneyData.I.Load());
        var gold = (long)AccountData.I.Gold;
        // The gold is given first, so it is already there when the notice makes the client look.
        Server.Tests.Give(UserId, ItemIds.Gold, 50_000);
        Server.Tests.Ledger.Do(work => work.Notify(UserId, SocketNotificationType.TourneyEnded, new TourneyEndedPayload { tourneyId = TourneyData.I.FindByType("quick")!.Id }));
        Await(() => AccountData.I.Gold == gold + 50_000);
    }
}
