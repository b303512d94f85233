/*
 * Checks the data kept about levels, VIP cards and stamina against a scripted peer. Each test
 * queues the peer's answers with Then before the call that uses them, and small config tables are
 * loaded from text where the rules need them. The constructor serves the config before it resolves
 * the feature manager. Time is played forward to see what the data does by itself, and the number
 * of requests shows whether the peer was asked at all.
 */
namespace Tolvix.Tests;

public sealed class ProgressDataTests : PeerTest
{
    readonly ConfigAll config;

    public ProgressDataTests()
    {
        App.Serve<IConfigAll>(config = new SceneObject("Config").Add<ConfigAll>());
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Features").Add<FeatureDataManager>());
        GlobalApp.Resolve<IFeatureDataManager>();
    }

    [Fact]
    public void Levels_say_what_they_take_and_bring()
    {
        Load(config.ConfigLevel, "Id\n1,0\n2,100\n3,300");
        // The columns are level, name, quantity, item id and box. The box of level 2 is the first
        // one that is a number, so abc is passed over and 18 wins over 19. Level 9 is missing from
        // the level table and its row brings nothing.
        Load(config.ConfigLevelReward, "Id\n2,Gold,5,2,abc\n2,Vora,1,1,18\n2,Hammer,1,12,19\n9,Lost,1,1,20");
        var level = LevelData.I;
        // Before anything is loaded the given level comes back unchanged.
        Assert.Equal(7, level.GetMaxLevelWithCurrentEXP(7));
        Assert.Equal("LEVEL_NO_PENDING_CLAIM", level.ClaimPendingReward().CodeStr);
        // The result is the level the player is working towards: 99 Exp still lead to level 2, 100
        // reach it and lead to 3, and beyond the last level it stays at 3.
        foreach (var (exp, next) in ((int, int)[])[(0, 2), (99, 2), (100, 3), (300, 3), (9000, 3)])
        {
            peer.Then($$$"""{"code":"api.success","data":{"level":2,"exp":{{{exp}}},"lastClaimedLevel":1}}""");
            Assert.True(Await(level.Load(true)).IsSuccess);
            Assert.Equal(next, level.GetMaxLevelWithCurrentEXP(1));
        }
        Assert.Equal([2, 1, 12], level.GetRewards(2, out var box).Select(item => item.GetId()));
        Assert.Equal(18, box);
        Assert.Empty(level.GetRewards(9, out box));
        Assert.Equal(-1, box);

        // Level 2 is reached but only level 1 was claimed; the answer to the claim raises that to
        // 2.
        Assert.True(level.HasPendingClaimReward);
        peer.Then("""{"code":"api.success","data":{"lastClaimedLevel":2,"rewards":[{"level":2}]}}""");
        Assert.True(Await(level.ClaimPendingReward()).IsSuccess);
        Assert.False(level.HasPendingClaimReward);
    }

    [Fact]
    public void A_vip_card_is_looked_at_again_when_it_runs_out()
    {
        var vip = VIPData.I;
        var end = GlobalApp.Resolve<ITime>().Timestamp + 60_000;
        // The list of skins has to survive spaces, empty entries and one that is no number.
        Load(config.ConfigConstants, "a\nb\nVIP_ACTIVE_SKIN_LIST,,1010080; x;;1100030;");
        peer.Then($$$"""{"code":"api.success","data":{"configVipId":3,"expireTime":{{{end}}},"rewards":[{"id":"a","status":"claimed","items":[{"id":1,"quantity":5}]},{"id":"b","status":"claimable"}]}}""");
        Assert.False(vip.HasVip() || vip.CanShowVIPSkin(1010080));
        Assert.True(Await(vip.Load(true)).IsSuccess);
        Assert.True(vip.HasVipAndActive() && vip.CanShowVIPSkin(1010080));
        Assert.False(vip.CanShowVIPSkin(1100030, 0, end));

        // Reward a was claimed already in the data loaded before, so only the items of b are
        // reported as new.
        peer.Then($$$"""{"code":"api.success","data":{"configVipId":3,"expireTime":{{{end}}},"rewards":[{"id":"a","status":"claimed","items":[{"id":1,"quantity":5}]},{"id":"b","status":"claimed","items":[{"id":2,"quantity":9}]}]}}""");
        var claim = new AsyncAction<ApiItem[]>();
        GlobalCoroutine.I.StartCoroutine(vip.ClaimUserVip(["a", "b"], claim));
        Assert.Equal([2], Await(claim).Result!.Select(item => item.id));

        // What comes for somebody who has left is nobody's.
        var departure = new TaskCompletionSource();
        peer.Then("""{"code":"api.success","data":{"configVipId":9}}""", after: departure.Task);
        var late = new AsyncAction<ApiItem[]>();
        GlobalCoroutine.I.StartCoroutine(vip.ClaimUserVip(["a"], late));
        // The data is reset while the answer is held back. When it arrives, the claim must fail
        // and the card must stay empty.
        vip.ResetData();
        departure.SetResult();
        Assert.Equal((false, "AUTH_NO_LOGGED_PLAYER"), (Await(late).IsSuccess, late.Message));
        Assert.Null(vip.VIP);

        peer.Then($$$"""{"code":"api.success","data":{"configVipId":3,"expireTime":{{{end}}}}}""");
        Await(vip.Load());
        peer.Then("""{"code":"api.success","data":{"configVipId":3,"expireTime":1}}""");
        // The card lasts 60 seconds. After 58 nothing may have been asked, and 6 more pass the end
        // and bring the new answer, with a card that exists but is no longer active.
        var before = peer.Requests.Count;
        Play(58);
        Assert.Equal(before, peer.Requests.Count);
        Play(6);
        Await(() => vip is { State: DataState.Loaded, VIP.expireTime: 1 });
        Assert.True(vip.HasVip() && !vip.HasVipAndActive());
    }

    [Fact]
    public void Stamina_comes_back_with_time_and_is_bought_when_one_can_pay()
    {
        var stamina = StaminaData.I;
        // These are the values before any fetch. The tuple is evaluated from left to right, so
        // gain is set before it is read.
        Assert.Equal((0, 5, 25), (stamina.Stamina_SatPhat, stamina.GetStaminaPrice(StaminaData.SatPhat, out var gain), gain));
        foreach (var (type, value) in ((string, int)[])[(StaminaData.Ranked, 98), (StaminaData.Ranked, 98), (StaminaData.SatPhat, 120)])
        {
            // The spaces between the last braces are needed, because three closing braces together
            // would end an inserted value in this kind of string.
            peer.Then($$$"""{"code":"api.success","data":{"stamina_type":"{{{type}}}","value":{{{value}}},"config":{"vora_cost":7,"recover_interval":300} } }""");
            Assert.Equal(value, Await(stamina.FetchStamina(type)).Result);
        }
        // 650 seconds hold two full intervals of 300, so 98 grows to 100, also after fetching
        // twice, while 120 does not grow.
        Play(650);
        Assert.Equal((100, 120), (stamina.Stamina_Rank, stamina.Stamina_SatPhat));
        stamina.SetStamina(StaminaData.SatPhat, 12);
        Assert.Equal(12, stamina.Stamina_SatPhat);

        var requests = peer.Requests.Count;
        Assert.Equal("STAMINA_INSUFFICIENT_VORA", stamina.BuyStaminaByVora(StaminaData.Ranked).CodeStr);
        Assert.Equal("STAMINA_INVALID_AD_TICKET", stamina.ClaimStaminaByAds(StaminaData.Ranked, "").CodeStr);
        // Both refusals are decided on the client, without a request.
        Assert.Equal(requests, peer.Requests.Count);
        stamina.ResetData();
        Assert.Equal(0, stamina.Stamina_Rank);
    }

    /// <summary>
    /// LoadManual takes the text in protected form. Checking the result here keeps a table that
    /// failed to load from showing up as a wrong value later.
    /// </summary>
    static void Load(IConfigBase table, string text) => Assert.True(table.LoadManual(Utils.ProtectString(text)));
}
