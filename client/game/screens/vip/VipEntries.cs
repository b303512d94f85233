/*
 * Puts the VIP screens on a gallery stage with sample answers in place of a server. The order
 * matters: sign in, register the answers, load VIPData from them, and only then open the screen
 * that the state asks for.
 */
namespace Tolvix.Game;

static class VipEntries
{
    /// <summary>A VIP, somebody who is none, the highest level, and the VIP shop with and without a server.</summary>
    [GalleryEntry("vip", "benefits", "none", "highest", "shop", "shop-offline", "offer", "lock")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // The states for shop and offer, like "benefits", fall through to level 3.
        var level = state switch { "none" or "lock" => 0, "highest" => 8, _ => 3 };
        // At level 3 the rewards are up1 to up3, already claimed, and one claimable daily gift of
        // level 3, so both looks of the claim buttons can be seen. Level 0 has no rewards and no
        // expiry.
        SampleServer.Serve("api/user-vip", new VIPResponse
        {
            configVipId = level,
            currentScore = level switch { 0 => 40, 8 => 60_000, _ => 1_240 },
            expireTime = level == 0 ? 0 : GlobalApp.Resolve<ITime>().Timestamp + 1_052_400_000,
            rewards = level == 0 ? [] : [.. Enumerable.Range(1, level).Select(static up => new VipRewardItem { id = $"up{up}", configVipId = up, type = VipRewardType.VIP_UP, status = VipRewardStatus.claimed }), new() { id = "daily", configVipId = level, type = VipRewardType.VIP_DAILY, status = VipRewardStatus.claimable }],
        });
        SampleServer.Serve("v1/vip-shop/config", state == "shop-offline" ? new NetResponse(ApiCode.ServerError, "", null, 0) : offers);
        // Has to follow Serve, or the load would not meet the answer registered above.
        VIPData.I.Load(true);
        if (state == "lock")
        {
            SampleApp.OpenUI(stage);
            Templates.Instantiate("SampleVipLock", stage);
        }
        else if (state == "offer") SampleApp.Show<ShopVipPreviewItemController>(stage, new ShopVipPreviewItemControllerData(offers[4]));
        else SampleApp.Show<SVIPController>(stage, state.StartsWith("shop", StringComparison.Ordinal) ? "vip-shop" : "vip-benefit");
    }

    /// <summary>
    /// The "offer" state picks index 4, which is item 9008 for level 4 and so above the sample
    /// user's level 3. Reordering the list changes what that state shows.
    /// </summary>
    static readonly ShopVipConfigItem[] offers =
    [
        Offer(9004, 1, 30_000, 0, "market", "Hổ Con"), Offer(9005, 1, 30_000, 0, "bay", "Gấu Trúc"), Offer(9006, 1, 30_000, 0, "lanterns", "Khỉ Con"), Offer(9007, 2, 0, 25, "market", "Cáo Đỏ"),
        Offer(9008, 4, 0, 250, "lanterns", "Lân Sư"), Offer(9009, 5, 0, 250, "bay", "Thỏ Ngọc"), Offer(11006, 2, 0, 85, "bay", "Khung Ngọc Bích"), Offer(1010080, 3, 0, 120, "market", "Vương miện vua chợ"),
    ];

    /// <summary>
    /// Wraps exactly one item, as ShopSVIPPanel lists no others, and repeats the level in the
    /// description.
    /// </summary>
    static ShopVipConfigItem Offer(int item, int level, long gold, long vora, string picture, string name) => new()
    {
        id = $"{item}",
        active = true,
        metadata = new()
        {
            items = [new() { item_id = item, item_quantity = 1 }], required_vip_level = level, price = new() { gold = gold, vora = vora }, image_id = picture,
            name = new() { vn = name, en = name }, description = new() { vn = $"Dành cho VIP cấp {level} trở lên.", en = $"For VIP level {level} and above." },
        },
    };
}
