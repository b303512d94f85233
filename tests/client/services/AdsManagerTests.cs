/*
 * Runs AdsManager with fake networks that write their type into one shared list as they are
 * initialized, so the list shows the start-up order. AdMob is the main mediation in each row, and
 * a row names the networks, then the expected result, code, video code and order. After the start
 * a video is asked for, and the code of the refusal tells whether the manager came up.
 */
namespace Tolvix.Tests;

public sealed class AdsManagerTests : ClientTest
{
    readonly List<string> story = [];

    [Theory]
    [InlineData("", true, "", "ADS_NOT_INIT")]
    [InlineData("UnityAds", false, "ADS_NO_MAIN_MEDIATION", "ADS_NOT_INIT")]
    [InlineData("AdMob AdMob", false, "ADS_MULTIPLE_MAIN_MEDIATION", "ADS_NOT_INIT")]
    [InlineData("AdMob UnityAds", true, "", "ADS_NO_VIDEO_AVAILABLE", "UnityAds AdMob")]
    public void The_main_network_comes_up_last_and_shows_the_videos(string networks, bool succeeds, string code, string video, string order = "")
    {
        var manager = new SceneObject("Ads").Add<AdsManager>();
        manager.mediationDefine[Platform.PC] = ProviderType.AdMob;
        foreach (var name in networks.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var network = new SceneObject(name).Add<Network>();
            (network.Stands, network.Story) = (Enum.Parse<ProviderType>(name), story);
            manager.providers.Add(network);
        }
        var start = Await(manager.Initialize(true));
        Assert.Equal((succeeds, code, order), (start.IsSuccess, start.CodeStr ?? "", string.Join(' ', story)));
        Assert.Equal(video, manager.ShowRewardVideo().CodeStr);
    }

    sealed class Network : AdsProviderBase
    {
        public ProviderType Stands { get; set; }

        public List<string> Story { get; set; } = [];

        public override ProviderType Type => Stands;

        public override AsyncAction Initialize(bool isTest)
        {
            Story.Add($"{Type}");
            // Reports failure for a side network, so "AdMob UnityAds" passes only if the main
            // network alone decides the result.
            return AsyncAction.FromResult(IsMainNetwork);
        }

        public override bool IsRewardVideoAvailable() => false;

        /// <summary>
        /// Throws because no video is available: the manager has to check that first.
        /// </summary>
        public override AsyncAction<AdsCode> ShowRewardVideo() => throw new InvalidOperationException();
    }
}
