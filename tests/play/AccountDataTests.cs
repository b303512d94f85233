/*
 * Exercises the signed-in player's data against a test server: preferences, wallet, profile,
 * clothes, eggs and the change of day. The constructor signs in a new guest, so a test starts with
 * an account and may link it, sign out or come back from another device. Await completes a request
 * before the next line runs, and the tests compare what the client shows at once with what it
 * holds after a refresh from the server. Much of the state sits in singletons reached through I,
 * which outlive a sign-out and have to be emptied by it.
 */
using System.Diagnostics;

namespace Tolvix.Tests;

public sealed class AccountDataTests : PlayTest
{
    readonly AccountData account;

    public AccountDataTests()
    {
        // The login must be finished before the account is read on the next line.
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        account = AccountData.I;
    }

    [Fact]
    public void Preferences_follow_the_user_even_when_set_just_before_the_sign_out()
    {
        Dialog.Name = "Linh";
        // A guest account belongs to its device; linking it gives the player a way back in from
        // device-2 below.
        Await(Authentication.LinkGoogle());
        var data = RemoteData.I;
        data.StartIntervalSync();
        Assert.Equal(("BACKGROUND_Rank", false, 0L), (data.ModeRankBackground, data.IsFinishedShop, data.NextValueAdsTime));
        (data.LastMatchTourneyId, data.TourneyBanItems, data.BetChoices) = (null, "", "3;1");
        (data.IsFinishedShop, data.NextValueAdsTime, data.IsAutoReadyMatch) = (true, 1L << 40, true);
        // Nothing is stepped between the changes and the sign-out, so signing out itself has to
        // send what is still waiting.
        Await(Authentication.Logout(true));
        Assert.Equal(("", false), (data.BetChoices, data.IsFinishedShop));

        // With another device id the values can't come from what was kept for the first device.
        DeviceId = "device-2";
        Await(Authentication.Login(LoginMode.Google, null, null));
        Assert.Equal((null, "", "3;1"), (data.LastMatchTourneyId, data.TourneyBanItems, data.BetChoices));
        // 1L << 40 doesn't fit in 32 bits, so it would show a value cut short on its way.
        Assert.Equal((true, 1L << 40, true), (data.IsFinishedShop, data.NextValueAdsTime, data.IsAutoReadyMatch));
    }

    [Fact]
    public void What_somebody_likes_to_play_waits_for_them_and_for_nobody_else()
    {
        Dialog.Name = "Linh";
        Await(Authentication.LinkGoogle());
        RemoteData.I.StartIntervalSync();
        var choices = MatchMakingSaveChoices.I;
        choices.Set("toggle", 2);
        choices.Set("tlmn_2", 3);
        // Setting a name again replaces its index and keeps its place, so toggle stays first, with
        // 1 instead of 2.
        choices.Set("toggle", 1);
        choices.Save();
        Assert.Equal("""{"choices":[{"index":1,"name":"toggle"},{"index":3,"name":"tlmn_2"}]}""", RemoteData.I.BetChoices);
        Await(Authentication.Logout(true));
        // Saving while nobody is signed in must not leak the old choices into the next account,
        // which the new guest's 0 and empty string prove.
        MatchMakingSaveChoices.I.Save();

        DeviceId = "device-2";
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        Assert.Equal((0, ""), (MatchMakingSaveChoices.I.Get("toggle"), RemoteData.I.BetChoices));
        Await(Authentication.Logout(true));
        Await(Authentication.Login(LoginMode.Google, null, null));
        Assert.Equal((1, 3), (MatchMakingSaveChoices.I.Get("toggle"), MatchMakingSaveChoices.I.Get("tlmn_2")));
    }

    [Fact]
    public void Money_that_comes_while_the_purse_is_being_fetched_is_seen()
    {
        // The delay keeps the first request open while the money is given.
        Server.Tests.Faults.Delay("api/me/inventories", TimeSpan.FromMilliseconds(300));
        var before = (long)account.Gold;
        var first = account.RefreshInventory();
        // Waits 150 ms of real time, half the server's delay, while the tiny steps keep the world
        // running with hardly any game time passing.
        for (var clock = Stopwatch.StartNew(); clock.ElapsedMilliseconds < 150; Thread.Sleep(1)) World.Step(0.0001);
        Assert.False(first.IsDone);
        Server.Tests.Give(account.UserId, ItemIds.Gold, 500);
        // The first refresh is still under way; merely sharing its answer could miss the 500, so
        // this call has to bring a fresh one.
        Await(account.RefreshInventory());
        Assert.Equal(before + 500, (long)account.Gold);
    }

    [Fact]
    public void The_wallet_tells_of_changes_and_never_goes_below_nothing()
    {
        var raised = new List<string?>();
        account.PropertyChanged += (_, change) => raised.Add(change.PropertyName);
        var screen = new object();
        // A screen that was never marked counts as changed, so it fills itself the first time.
        Assert.True(AccountCounters.HasChange(screen));
        AccountCounters.MarkUpToDate(screen);
        Assert.False(AccountCounters.HasChange(screen));

        var gold = account.Gold.Value;
        // Takes 500 more than there is; the result must stop at 0 instead of -500.
        account.AddGold(-gold - 500, true);
        account.SetWallet(new() { gold = 7, vora = 8, silver = -9 });
        Assert.Equal((7, 8, 0), ((long)account.Gold, (long)account.Vora, (long)account.Silver));
        // Gold is named twice, once for AddGold and once for SetWallet.
        Assert.Equal(["Gold", "Gold", "Vora", "Silver"], raised);
        Assert.True(AccountCounters.HasChange(screen));

        Assert.True(Await(account.RefreshMeWallet()).IsSuccess);
        // The changes above were made on the client alone, so the server's wallet brings the old
        // amount back.
        Assert.Equal(gold, account.Gold.Value);
    }

    [Fact]
    public void A_new_name_and_face_are_kept_by_the_server()
    {
        Assert.True(Await(account.UpdateDisplayName("Linh Chi", true)));
        Assert.True(Await(account.UpdateAvatar("9000", "", true)));
        // A refused avatar must leave 9000 in place, as the check after the refresh shows.
        Assert.False(Await(account.UpdateAvatar("9011", "", true)));
        Assert.True(Await(account.UpdateEmojiAsync("So lucky")));
        Assert.False(Await(account.UpdateDisplayName("<b>", true)));
        Assert.Equal("Linh Chi", account.DisplayName);
        Await(account.RefreshInventory());
        Assert.Equal(("Linh Chi", "9000", "11000", "So lucky"),
            (account.DisplayName, account.Me!.metadata.avatar.Value, account.Me.metadata.avatarFrame.Value, account.Me.metadata.emojiStatus));

        Assert.True(Await(account.UpdateEmojiAsync(null)));
        Assert.True(Await(account.UpdateDisplayName("Linh Mai", true)));
        Await(account.RefreshInventory());
        // A status cleared with null reads as an empty string, and changing the name afterwards
        // must not bring the old one back.
        Assert.Equal("", account.Me.metadata.emojiStatus);
    }

    [Fact]
    public void A_bought_vip_card_shows_in_the_own_profile_at_once()
    {
        var mine = Await(PublicProfileCache.FullApiUsers.TryGetAsync([account.UserId])).Result![0]!;
        Assert.False(VIPData.I.HasVipAndActive(mine));
        var api = GlobalApp.Resolve<GameApiServices>();
        Assert.True(Await(api.CreateTransaction(new() { productId = 6 })).TryGet(out var purchase, out _));
        Await(api.ValidateReceipt(new() { id = purchase!.id, payload = "eA==" }));
        Await(VIPData.I.Load(true));
        // Asks about the very object fetched before the purchase, so the card has to show without
        // the profile being fetched again here.
        Assert.True(VIPData.I.HasVipAndActive(mine));
    }

    [Fact]
    public void Clothes_are_worn_and_only_what_came_later_is_new()
    {
        var inventory = InventoryData.I;
        var outfit = DefaultSkins.GetDefaultSet();
        Assert.All(inventory.GetUserInventory(), item => Assert.False(inventory.IsNewInInventory(item.itemId)));
        Assert.Equal(DefaultSkins.Hair, inventory.GetUserEquipedSkins(true)[(int)SkinType.Hair]);
        // The array is indexed by SkinType, and -1 stands for a slot with nothing in it.
        Assert.Equal(-1, inventory.GetUserEquipedSkins(true)[(int)SkinType.Hat]);

        inventory.SetUsedSkins([outfit[0]], true);
        // One piece is worn, yet with false the answer is the complete default set: the empty
        // slots are filled from it.
        Assert.Equal(outfit, inventory.GetUserEquipedSkins(false));
        Assert.Single(inventory.FilterSkin(skin => skin.Item.isUsing));

        Assert.True(inventory.IsNewInInventory(DefaultSkins.Hat));
        inventory.MarkViewedInInventory(DefaultSkins.Hat);
        Assert.False(inventory.IsNewInInventory(DefaultSkins.Hat));
        Assert.False(inventory.HasNewSkins());
    }

    [Fact]
    public void An_egg_costs_a_hammer_and_its_prize_is_there_at_once()
    {
        var eggs = EggData.I;
        var hammers = eggs.GetHammers();
        Assert.True(eggs.GetEggs() > 0 && hammers > 0);
        Assert.Equal("active", Await(eggs.Reroll()).Result!.updated!.eggs![0].status);
        Assert.Equal("OK", Await(eggs.Break([0], 0, ItemIds.Hammer, false)).Message);
        // The hammer is gone from the client's count before any refresh.
        Assert.Equal(hammers - 1, eggs.GetHammers());
        // The same egg can't be broken twice.
        Assert.False(Await(eggs.Break([0], 0, ItemIds.Hammer, false)).IsSuccess);
        Await(account.RefreshInventory());
        // A used-up item may be missing from the inventory altogether, which counts as 0.
        Assert.Equal(eggs.GetHammers(), InventoryData.I.TryGetFirstItemWithId(ItemIds.Hammer, out var left) ? left.itemQuantity : 0);
    }

    [Fact]
    public void The_day_turns_at_midnight_of_the_service()
    {
        var config = GlobalApp.Resolve<IConfigAll>();
        config.ConfigConstants.LoadManual(ConfigFiles.Read(config.ConfigConstants, Assets.Root));
        account.StartNewDateChecking();
        // A second start is allowed, and the expectations below have to hold after both.
        account.StartNewDateChecking();
        var time = GlobalApp.Resolve<ITime>();
        // Sets the clock 30 seconds before 17:00 UTC, which is midnight seven hours further east.
        time.Synchonize(new DateTimeOffset(2026, 3, 31, 16, 59, 30, TimeSpan.Zero).ToUnixTimeSeconds());
        AccountCounters.MarkUpToDate(this);
        Play(11);
        Assert.True(AccountCounters.HasChange(this));
        AccountCounters.MarkUpToDate(this);
        // 11 + 10 is still short of the 30 seconds left, so nothing may change; the next 11 make
        // 32 and cross midnight.
        Play(10);
        Assert.False(AccountCounters.HasChange(this));
        Play(11);
        Assert.True(AccountCounters.HasChange(this));
    }
}
