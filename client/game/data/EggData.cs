/*
 * Keeps the latest egg basket and answers all questions about eggs, hammers and legendary progress
 * from it. Loading, breaking and rerolling each take a basket from the server and replace the held
 * one, so nothing is counted up or down here. Break and Reroll store theirs through Keep, which
 * also raises a change, while DoFetch assigns it directly. Until a basket is there, the counts are
 * 0.
 */
using System.Collections;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>The user's basket of eggs: what can be broken, with which hammers, and how near the legendary outfits are.</summary>
public interface IEggData : IFeatureData
{
    ConfigLegendSet Config { get; }

    long GetEggs();

    long GetHammersAny(int hammerId);

    long GetHammers();

    long GetVIPHammers();

    /// <summary>How many eggs were broken for a legendary outfit.</summary>
    /// <param name="maxBreak">How many it takes.</param>
    int GetLegendSetBrokenCount(int legendSetId, out int maxBreak);

    ConfigLegendSetRecord? GetConfigLegend(int legendSetId);

    /// <summary>The basket as the server gave it last.</summary>
    EggBasketResponse? GetCurrentPack();

    /// <param name="indexes">The eggs' places in the basket.</param>
    AsyncAction Break(int[] indexes, int legendSetId, int hammerId, bool isTutorial);

    /// <summary>Gets new eggs. The answer has the old basket too.</summary>
    AsyncAction<EggBasketRollResponse> Reroll();
}

/// <inheritdoc cref="IEggData"/>
public sealed class EggData : FeatureData, IEggData
{
    /// <summary>
    /// The target reported when the basket has no progress entry for an outfit, as before the first
    /// load.
    /// </summary>
    const int UsualMaxBreak = 61;

    EggBasketResponse? response;

    public EggData() => I = this;

    public static IEggData I { get; private set; } = null!;

    public ConfigLegendSet Config => Configs.ConfigLegendSet;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Configs => field ??= GlobalApp.Resolve<IConfigAll>();

    protected override long TimeoutDirtyMs => 300_000;

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    /// <summary>
    /// Eggs lie in the same wallet as the hammers under an item id of their own, so the same lookup
    /// serves them.
    /// </summary>
    public long GetEggs() => GetHammersAny(ItemIds.Egg);

    public long GetHammersAny(int hammerId) => response?.wallet?.GetValueOrDefault(Key(hammerId)) ?? 0;

    public long GetHammers() => GetHammersAny(InventoryConst.HAMMER_ID);

    public long GetVIPHammers() => GetHammersAny(ItemIds.HammerVIP);

    public int GetLegendSetBrokenCount(int legendSetId, out int maxBreak)
    {
        // An entry with current 12 and target 40 gives 12 and 40; without an entry the result is 0
        // of 61.
        var progress = response?.progress?.GetValueOrDefault(Key(legendSetId));
        maxBreak = progress?.target ?? UsualMaxBreak;
        return progress?.current ?? 0;
    }

    public ConfigLegendSetRecord? GetConfigLegend(int legendSetId) => Config.Records.FirstOrDefault(record => record.Id == legendSetId);

    public EggBasketResponse? GetCurrentPack() => response;

    public AsyncAction Break(int[] indexes, int legendSetId, int hammerId, bool isTutorial)
    {
        var request = new EggBasketBreakRequest
        {
            indexes = indexes,
            source = isTutorial ? "tutorial" : null,
            hammerId = hammerId,
            configLegendSetId = legendSetId,
        };
        return Claim(Api.EggBasketBreakRequest(request), Keep);
    }

    public AsyncAction<EggBasketRollResponse> Reroll() => Claim(Api.EggBasketRollRequest(new()), roll =>
    {
        // Only the updated basket is kept; the caller gets the whole roll.
        Keep(roll?.updated);
        return roll;
    });

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.EggBasketRequest(new()), callback, basket => response = basket);

    protected override void DoReset() => response = null;

    /// <summary>
    /// Wallet and progress are keyed by ids as text. The invariant culture keeps that text
    /// independent of the device's language settings.
    /// </summary>
    static string Key(int id) => id.ToString(CultureInfo.InvariantCulture);

    void Keep(EggBasketResponse? basket)
    {
        // Assigned before the event, so that listeners read the new basket.
        response = basket;
        RaiseChange("ALL_PROPERTIES");
    }
}
