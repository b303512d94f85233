/*
 * Checks medals, leaderboards, invitations and the chat limit from the client's side. The
 * constructor loads the config and signs in a new guest, each test then changes things on the
 * server through Server.Tests or a second guest, and reads the outcome through the client's shared
 * data objects. Such changes show only after the client loads again. Await takes the client's own
 * actions, while Run takes tasks such as those of the second guest.
 */
namespace Tolvix.Tests;

/// <summary>What the program knows of medals, boards and invitations, from the real server.</summary>
public sealed class SocialDataTests : PlayTest
{
    /// <summary>
    /// xUnit creates a new instance for each test, so each one starts with its own guest account.
    /// </summary>
    public SocialDataTests()
    {
        Await(GlobalApp.Resolve<IConfigAll>().DownloadLatestConfig(null));
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
    }

    static string UserId => AccountData.I.UserId;

    [Fact]
    public void Medals_are_worn_in_five_places()
    {
        var medals = MedalData.I;
        // The refusal can be read without Await, so it is there as soon as the call returns.
        Assert.Equal("MEDAL_FAILED_TO_EQUIP", medals.EquipMedals(["6001"]).CodeStr);
        foreach (var medal in (int[])[6001, 6004]) Server.Tests.Give(UserId, medal, 1);
        Await(medals.Load());
        Assert.Equal([6001, 6004], medals.GetMedals().Select(static medal => medal.GetItemId()));

        // Empty text and null both leave a place free, so places one, three and four come back as
        // -1.
        Assert.True(Await(medals.EquipMedals(["", "6004", null, "", "6001"])).IsSuccess);
        Assert.Equal([-1, 6004, -1, -1, 6001], medals.GetEquipedMedals(true).Select(static medal => medal.GetItemId()));
        // Medal 6012 was never given. The refusal must leave the two worn medals as they were,
        // even after the account is read again.
        Assert.False(Await(medals.EquipMedals(["6012", "", "", "", ""])).IsSuccess);
        Await(Authentication.GetMe());
        Assert.Equal([6004, 6001], medals.GetEquipedMedals(false).Select(static medal => medal.GetItemId()));
        Assert.Equal(["6004", "6001"], Await(PublicProfileCache.FullApiUsers.TryGetAsync([UserId])).Result![0]!.UserMetadata!.medals!);
    }

    [Fact]
    public void Boards_number_their_rows_and_know_the_user()
    {
        var boards = RankingboardData.I;
        Assert.True(Await(boards.Load()).IsSuccess);
        Assert.Null(boards.GetBoard("elo")!.Me);
        var rival = Run(Server.Guest).Id;
        Server.Tests.PlayRanked(UserId, 5_000);
        // The rival's 6,000 beats the user's 5,000, which makes the expected rows 1 and 2.
        Server.Tests.PlayRanked(rival, 6_000);
        Server.Tests.Give(UserId, ItemIds.Gold, 1L << 50);
        Server.Tests.MoveClock(TimeSpan.FromSeconds(2));
        Assert.True(Await(boards.Load(true)).IsSuccess);
        Assert.Equal([(rival, 1), (UserId, 2)], boards.GetBoard("elo")!.Records.Take(2).Select(static row => (row.UserId!, row.Position)));
        Assert.Equal(2, boards.GetBoard("elo")!.Me!.Position);
        Assert.Equal(1, boards.GetBoard("gold")!.Me!.Position);
    }

    [Fact]
    public void Who_brings_new_players_gets_a_gift_for_each()
    {
        var invitations = InviteFriendData.I;
        Assert.Equal("INVITE_FRIEND_NO_DATA", invitations.DoClaimAll().CodeStr);
        var host = Run(Server.Guest);
        var code = Run(() => host.Ask(new MeRequest())).shortId!;
        Assert.True(invitations.CanManualReferral());
        Assert.Equal("INVITE_FRIEND_LINK_FIRST", Await(invitations.SetReferralPlayer(code)).CodeStr);
        Dialog.Name = "Linh";
        Await(Authentication.LinkGoogle());
        Assert.Equal("INVITE_FRIEND_NO_REFERRAL_PLAYER", Await(invitations.GetReferralPlayer()).CodeStr);
        Assert.True(Await(invitations.SetReferralPlayer(code)).IsSuccess);
        Assert.Equal("INVITE_FRIEND_ALREADY_NAMED", Await(invitations.SetReferralPlayer(code)).CodeStr);
        Assert.Equal(host.Id, Await(invitations.GetReferralPlayer()).Result!.id);
        // The gift belongs to the host who was named, so the invited player has nothing to claim.
        Assert.Equal("INVITE_FRIEND_NO_REWARD", invitations.DoClaimAll().CodeStr);

        var gifts = Run(() => host.Ask(new InviteStatusClaimRequest()));
        Assert.Equal(ItemIds.Gold, Assert.Single(gifts).item_id);
        Assert.Equal("INVITE_FRIEND_ALERADY_CLAIM", Run(() => host.Refused(new InviteStatusClaimRequest())));
    }

    [Fact]
    public void Who_repeats_themselves_or_writes_too_fast_is_silent_for_longer_each_time()
    {
        var guard = new ChatSpamGuard();
        var (reason, left) = ("", 0L);
        // Lets the pause pass before the text is judged, and leaves the reason and the remaining
        // milliseconds in the variables above.
        bool Says(string text, double pause = 4)
        {
            Play(pause);
            return guard.Accepts(text, out reason, out left);
        }
        // Nobody is silenced for talking as fast as the room allows, nor for different pictures.
        foreach (var text in (string[])["Ai chơi không?", "Bàn 7 nhé", "Nhanh lên", "Ai chơi nào?", "Tôi", "<sprite=21>", "<sprite=22>", "<sprite=23>"]) Assert.True(Says(text, 3));
        for (var i = 0; i < 3; i++) Assert.True(Says("mời vào bàn 7"));
        // The same text passes three times and is refused the fourth time.
        Assert.False(Says("mời vào bàn 7"));
        // Adding 500 rounds to the nearest second: 10,500 to 11,499 milliseconds count as 11.
        Assert.Equal(("BAN_CHAT_DUP_MSG", 11), (reason, (left + 500) / 1000));

        // The record follows the player to another device.
        guard = new ChatSpamGuard();
        // About 7 of the 11 seconds are left after the usual pause of 4, so even a new text is
        // refused; the next pause of 12 outlasts them.
        Assert.False(Says("a"));
        Assert.True(Says("một", 12));
        foreach (var text in (string[])["hai ba", "bốn năm sáu", "bảy"]) Assert.True(Says(text, 1));
        // This is the fifth text within about four seconds. The silence is now 356 seconds instead
        // of 11.
        Assert.False(Says("tám"));
        Assert.Equal(("BAN_CHAT_FAST_MSG", 356), (reason, (left + 500) / 1000));
    }

    /// <summary>
    /// Task.Run starts the work without the caller's synchronization context, so blocking here
    /// can't hold up its continuations.
    /// </summary>
    static T Run<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
