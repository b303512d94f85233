/*
 * Plays two video ad providers against a fake network and a fake mediation, which the constructor
 * serves to the app before any provider is opened. The fakes decide nothing: a test answers or
 * refuses load requests by their number, raises events on a video or calls the mediation's
 * listener. It then checks the result that Initialize or ShowRewardVideo returned earlier. Frames
 * are played in between where a provider needs time to react or to give up.
 */
namespace Tolvix.Tests;

public sealed class AdProvidersTests : ClientTest
{
    readonly FakeNetwork network = new();
    readonly FakeMediation mediation = new();

    public AdProvidersTests()
    {
        App.Serve<IAdNetwork>(network);
        App.Serve<IAdMediation>(mediation);
    }

    [Fact]
    public void Videos_are_loaded_ahead_and_again_after_each_showing()
    {
        var provider = Open<AdMobManager>();
        (provider.RewardUnitId, network.IsReady) = ("unit", true);
        Assert.False(provider.IsRewardVideoAvailable());
        var start = provider.Initialize(false);
        // A second call during the first is refused at once and must not disturb the first, which
        // is awaited below.
        Assert.Equal("Admob is on initializing...", provider.Initialize(false).Message);
        Play(0.1);
        // Two videos are asked for ahead, so that one is at hand while the other is being
        // replaced.
        Assert.Equal(["unit", "unit"], network.Asked);
        network.Answer(0, 1);
        Assert.True(Await(start).IsSuccess);

        // A video counts as watched if it raised "reward" or "paid" before closing. Closing alone,
        // or failing to show, gives a failed result with its reason.
        var cases = new (int Video, string[] Happens, string Outcome)[]
        {
            (0, ["open", "close"], "False Closed Closed"),
            (1, ["open", "reward", "close"], "True OK None"),
            (2, ["paid", "close"], "True OK None"),
            (3, ["fail"], "False FailedToShow FailedToShow"),
        };
        foreach (var (video, happens, outcome) in cases)
        {
            Assert.True(provider.IsRewardVideoAvailable());
            var show = provider.ShowRewardVideo();
            Play(0.1);
            // Raise fails unless this very video was shown, so the numbers also check that videos
            // are used in the order they were loaded.
            foreach (var what in happens) network.Videos[video].Raise(what);
            // The string is filled from left to right, so Message and Result are read after the
            // wait has ended.
            Assert.Equal(outcome, $"{Await(show).IsSuccess} {show.Message} {show.Result}");
            Play(0.1);
            // Until then the other one of the two was at hand.
            if (video == 1) network.Answer(2, 3);
        }
        ExpectError("FullScreenContentFailed]: no");
        Play(31);
        // Five requests are the two at the start and three more over the four showings. All four
        // videos that were delivered have been destroyed, including the one that failed to show.
        Assert.Equal((5, 4), (network.Asked.Count, network.Videos.Count(static video => video.IsDestroyed)));
    }

    [Fact]
    public void A_network_that_answers_late_or_has_nothing_can_be_asked_again()
    {
        var provider = Open<AdMobManager>();
        var start = provider.Initialize(true);
        // The network never reports ready, so after five seconds the start ends as failed instead
        // of staying open.
        Play(5.1);
        Assert.Equal((true, false), (start.IsDone, start.IsSuccess));
        Assert.Equal(AdsCode.NotReady, Await(provider.ShowRewardVideo()).Result);

        network.IsReady = true;
        // The answer to the start that was given up comes late. It must ask for no videos, which
        // the count of four further down confirms.
        network.Ready!("late");
        start = provider.Initialize(true);
        Play(0.1);
        Assert.All(network.Asked, static unit => Assert.Equal(AdMobRewardVideo.TestUnit, unit));
        // No request has been answered, yet the start succeeds after about three seconds: a slow
        // first video does not hold it up for ever.
        Play(3);
        Assert.True(start.IsSuccess);

        network.Refuse(0, 1);
        Assert.False(provider.IsRewardVideoAvailable());
        // Each refusal brings a new request at once, with no frame played: 2 + 2.
        Assert.Equal(4, network.Asked.Count);
        // One video of the two is enough to be available.
        network.Answer(2);
        Assert.True(provider.IsRewardVideoAvailable());
    }

    [Fact]
    public void The_mediation_learns_what_the_user_allows_and_only_its_reward_counts()
    {
        var provider = Open<IronSourceAdsManager>();
        provider.Setting.is_child_directed = true;
        var start = provider.Initialize(false);
        // Joined into one text, the pairs are checked for their order and number as well as their
        // values. Only the last one was changed by the setting above.
        Assert.Equal("do_not_sell=true AdMob_TFCD=false AdMob_TFUA=false AdMob_MaxContentRating=MAX_AD_CONTENT_RATING_MA is_child_directed=true", string.Join(' ', mediation.MetaData));
        mediation.Listener!.OnInitFailed(5, "no net");
        Assert.Equal((false, "no net"), (Await(start).IsSuccess, start.Message));

        start = provider.Initialize(false);
        mediation.Listener.OnInitialized();
        Play(0.5);
        // Being initialized is not enough: the start stays open until the mediation reports a
        // video.
        Assert.False(start.IsDone);
        mediation.Listener.RewardedVideoOnAdAvailable();
        Play(0.1);
        Assert.True(start.IsSuccess);

        // Availability is asked of the mediation itself, which still says no, so the earlier
        // report does not count here.
        Assert.Equal("ADS_NO_VIDEO_AVAILABLE", provider.ShowRewardVideo().CodeStr);
        mediation.IsRewardedVideoAvailable = true;
        Assert.Equal(AdsCode.CloseButRewarded, Show(static events => events.RewardedVideoOnAdRewardedEvent(), static events => events.RewardedVideoOnAdClosedEvent()).Result);
        Assert.Equal("ADS_CLOSE_TOO_SOON", Show(static events => events.RewardedVideoOnAdClosedEvent()).CodeStr);
        // The first outcome stands, and the close that follows a failure does not change it.
        Assert.Equal(AdsCode.FailedToShow, Show(static events => events.RewardedVideoOnAdShowFailedEvent(), static events => events.RewardedVideoOnAdClosedEvent()).Result);

        AsyncAction<AdsCode> Show(params Action<IAdMediationListener>[] happens)
        {
            var show = provider.ShowRewardVideo();
            foreach (var what in happens) what(mediation.Listener!);
            // No frames are played here, so the listener calls themselves must complete the
            // showing.
            Assert.True(show.IsDone);
            return show;
        }
    }

    static T Open<T>() where T : AdsProviderBase, new()
    {
        var provider = new SceneObject("Ads").Add<T>();
        provider.IsMainNetwork = true;
        return provider;
    }

    sealed class FakeNetwork : IAdNetwork
    {
        /// <summary>
        /// Callbacks are kept in the order of the requests, so a number given to Answer or Refuse
        /// is also the index in Asked.
        /// </summary>
        readonly List<Action<IRewardedAd?, string?>> waiting = [];

        public readonly List<string> Asked = [];
        public readonly List<FakeVideo> Videos = [];
        public Action<string>? Ready;
        public bool IsReady;

        public void Initialize(Action<string> onReady)
        {
            // Kept even when the network is not ready, so that a test can report readiness later.
            Ready = onReady;
            if (IsReady) onReady("now");
        }

        public void Load(string unitId, Action<IRewardedAd?, string?> onLoaded)
        {
            Asked.Add(unitId);
            waiting.Add(onLoaded);
        }

        /// <summary>
        /// Videos are numbered by the order of answers. They match the request numbers only while
        /// requests are answered in turn with none refused.
        /// </summary>
        public void Answer(params int[] requests)
        {
            foreach (var request in requests)
            {
                Videos.Add(new FakeVideo());
                waiting[request](Videos[^1], null);
            }
        }

        public void Refuse(params int[] requests)
        {
            foreach (var request in requests) waiting[request](null, "nothing to show");
        }
    }

    sealed class FakeVideo : IRewardedAd
    {
        /// <summary>
        /// Set by Show alone, so it also tells whether the video was ever shown.
        /// </summary>
        Action? rewarded;

        public bool IsDestroyed;

        public event Action? Opened;
        public event Action<string>? FailedToShow;
        public event Action? Closed;
        public event Action? Paid;

        public void Show(Action onRewarded) => rewarded = onRewarded;

        public void Destroy() => IsDestroyed = true;

        /// <summary>
        /// Events can only come from a video that was shown. A word that is not listed here raises
        /// nothing, so a misspelt one would pass unnoticed.
        /// </summary>
        public void Raise(string what)
        {
            Assert.NotNull(rewarded);
            if (what == "open") Opened?.Invoke();
            if (what == "reward") rewarded();
            if (what == "paid") Paid?.Invoke();
            if (what == "close") Closed?.Invoke();
            if (what == "fail") FailedToShow?.Invoke("no");
        }
    }

    sealed class FakeMediation : IAdMediation
    {
        public readonly List<string> MetaData = [];
        /// <summary>
        /// Null until the provider initializes, so tests may call it only after that.
        /// </summary>
        public IAdMediationListener? Listener;

        public bool IsRewardedVideoAvailable { get; set; }

        /// <summary>
        /// Consent is expected to be given, and a provider that passes false fails the test here.
        /// </summary>
        public void SetConsent(bool isGiven) => Assert.True(isGiven);
        public void SetMetaData(string key, string value) => MetaData.Add($"{key}={value}");
        public void SetAdaptersDebug(bool isOn) { }
        public void ShouldTrackNetworkState(bool isOn) { }
        public void ValidateIntegration() { }
        public void Initialize(string appKey, string userId, IAdMediationListener listener) => Listener = listener;
        /// <summary>
        /// Shows nothing and reports nothing; the outcome comes from the listener calls the test
        /// makes.
        /// </summary>
        public void ShowRewardedVideo() { }
        public void OnApplicationPause(bool isPaused) { }
    }
}
