/*
 * Runs EggData against a peer that gives the answers queued with Then, one before each request.
 * After each answer the test reads the counters, the change notices or the request that was sent.
 * The numbers in the latest successful answer replace those held before.
 */
namespace Tolvix.Tests;

public sealed class EggDataTests : PeerTest
{
    readonly EggData eggs;

    public EggDataTests()
    {
        var features = new SceneObject("features").Add<Features>();
        App.Serve<IFeatureDataManager>(features);
        eggs = features.GetFeatureData<EggData>();
    }

    [Fact]
    public void The_servers_last_basket_counts()
    {
        Assert.Equal((0, 0, 61), (eggs.GetEggs(), eggs.GetLegendSetBrokenCount(3, out var most), most));
        // The wallet is keyed by item: 13 holds the eggs, 12 the hammers and 14010 the VIP
        // hammers. Progress is keyed by legend set, here 3.
        peer.Then("""{"code":"api.success","data":{"wallet":{"13":4,"12":2,"14010":1},"progress":{"3":{"current":12,"target":40}}}}""");
        Assert.True(Await(eggs.Load()).IsSuccess);
        Assert.Equal((4, 2, 1, 12, 40), (eggs.GetEggs(), eggs.GetHammers(), eggs.GetVIPHammers(), eggs.GetLegendSetBrokenCount(3, out most), most));

        var changes = new List<string?>();
        eggs.PropertyChanged += (_, change) => changes.Add(change.PropertyName);
        peer.Then("""{"code":"api.wallet.hammer.insufficient","message":"No hammer"}""");
        var refused = Await(eggs.Break([0, 1], 3, 12, false));
        // A refusal passes the server's code on, keeps the 4 eggs and raises no change.
        Assert.Equal((false, "api.wallet.hammer.insufficient", 4, 0), (refused.IsSuccess, refused.CodeStr, eggs.GetEggs(), changes.Count));

        peer.Then("""{"code":"api.success","data":{"wallet":{"13":3}}}""");
        Assert.True(Await(eggs.Break([0], 3, 12, true)).IsSuccess);
        // The final argument, true, is what makes the source "tutorial".
        Assert.Equal("""POST /api/game/egg-basket/break {"indexes":[0],"source":"tutorial","hammerId":12,"configLegendSetId":3}""", peer.Requests.Last());
        // A reroll answers with two wallets: the store takes the updated one, 2 eggs, while the
        // caller can still read the previous 3.
        peer.Then("""{"code":"api.success","data":{"previous":{"wallet":{"13":3}},"updated":{"wallet":{"13":2}}}}""");
        Assert.Equal(3, Await(eggs.Reroll()).Result!.previous!.wallet!["13"]);
        Assert.Equal(2, eggs.GetEggs());
        Assert.Equal(["ALL_PROPERTIES", "ALL_PROPERTIES"], changes);

        eggs.ResetData();
        Assert.Null(eggs.GetCurrentPack());
    }

    sealed class Features : FeatureDataManagerBase
    {
        protected override void RegisterFeatureData() => Register(new EggData());
    }
}
