/*
 * Checks the lobby's popups against a server whose answers the test decides. Server writes down
 * every request and then loses it, gives a prepared answer, or hands it to the sample server. The
 * tests click through a popup as a player would, then compare the requests sent with the account
 * and the messages on the screen. That shows whether something was paid for twice or claimed too
 * early.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>The lobby's small popups, with a server whose answers can get lost.</summary>
public sealed class PopupTests : UITest
{
    const string Exchange = "api/me/exchange-gold-for-silver";
    const string Kit = "api/game/daily-kit/claim";

    readonly Server server = new();

    public PopupTests()
    {
        // The server is put in place before signing in, so that requests made from then on go
        // through it.
        Services.Serve<IHttpService>(server);
        SampleServer.SignIn();
    }

    [Fact]
    public void Whoever_closes_a_question_has_said_no()
    {
        // Escape, hiding all screens and the Cancel button must each count as an answer, or the
        // code that waits for one would hang.
        foreach (var close in new Action[] { () => Press(Keys.Escape), () => UI.HideAll(), () => Click("@[Button] Cancel") })
        {
            var equip = UI.Show<UIEquipSkinAlertController>()!;
            var answer = equip.WaitConfirm();
            Play(0.1);
            close();
            Play(0.1);
            // The wait ends normally, with neither an error nor a cancelled task; the no is found
            // in Accepted.
            Assert.Equal((true, false), (answer.IsCompletedSuccessfully, equip.Accepted));

            var download = new AsyncAction();
            GlobalCoroutine.I.StartCoroutine(UI.Show<DownloadAlertController>()!.AskForDownload("12 MB?", download));
            Play(0.1);
            close();
            Play(0.1);
            Assert.Equal((true, false), (download.IsDone, download.IsSuccess));
            Assert.Null(UI.GetTopController());
        }
        var accepted = UI.Show<UIEquipSkinAlertController>()!;
        var yes = accepted.WaitConfirm();
        Click("@[Button] Accept");
        Play(0.1);
        Assert.True(yes.IsCompletedSuccessfully && accepted.Accepted);
    }

    [Fact]
    public void Gold_is_never_changed_twice()
    {
        AccountData.I.SetGold(60_000, false);
        UI.Show<DoiTienController>();
        Play(0.1);
        var slider = See("@[Slider] Convert").Get<Slider>()!;
        // The slider's value picks an amount from a row: 2 stands for 100K, more than the 60,000
        // in the account. The click therefore ends in a message, and no request is sent.
        slider.Value = 2;
        Assert.Equal(("100K", "100K", "500K"), (Read("@[Text] From"), Read("@[Text] To"), Read("Fourth")));
        Click("@[Button] Convert");
        Click("Ok");
        // This amount can be paid, so the popup asks first. After No there must still be no
        // request.
        slider.Value = 1;
        Click("@[Button] Convert");
        Click("No");
        Play(0.1);
        Assert.Equal(0, server.Count(Exchange));

        // The server does it, but its answer never comes.
        server.Lost = Exchange;
        server.Answers["api/me/wallet"] = new MeResponse { id = "sample", displayName = "", wallet = new() { gold = 10_000, silver = 136_400 }, metadata = new() };
        Click("@[Button] Convert");
        Click("Yes");
        PlayUntil(() => Sees("Ok"));
        // Asked once and not again, although no answer came. The gold of 10,000 comes from the
        // wallet answer prepared above, so the client has read the account anew instead of
        // trusting its own number, and the waiting screen is gone.
        Assert.Equal((1, 10_000, false), (server.Count(Exchange), (long)AccountData.I.Gold, UI.IsUIWaitingActive()));
        Click("Ok");

        server.Lost = "";
        server.Answers[Exchange] = new UserWallet { gold = 0, silver = 146_400 };
        slider.Value = 0;
        Click("@[Button] Convert");
        Click("Yes");
        PlayUntil(() => VFXCollectAnyItems.I!.IsPlaying);
        // The smallest amount is 10,000: gold falls from 10,000 to 0, and silver rises from
        // 136,400 to 146,400. Both are taken from the answer.
        Assert.Equal((0, 146_400), ((long)AccountData.I.Gold, (long)AccountData.I.Silver));
    }

    [Fact]
    public void A_watched_video_pays_once_and_tells_only_who_asked()
    {
        var told = new List<string>();
        // This popup is closed without a video, so its callback must never run, not even when the
        // next popup earns the reward.
        UI.Show<EarnGoldPopupController>()!.onWatchAdCompelete = () => told.Add("left");
        Click("@[Button] Close");
        UI.Show<EarnGoldPopupController>()!.onWatchAdCompelete = () => told.Add("watched");
        Click("@[Button] Ads");
        PlayUntil(() => Sees("Ok"));
        // No ads have been started yet, so the button leads to a message instead of a video.
        Assert.Equal(LocalizationManager.I!.Get("ADS_NOT_INIT"), Read("@[Text] Message"));
        Click("Ok");

        var start = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(AdsData.I.InitAds(start));
        PlayUntil(() => start.IsDone);
        server.Answers["api/ad-ticket"] = new GetAdTicketResponse { id = "ticket" };
        server.Answers[Kit] = new ClaimDailyKitResponse { items = [new() { id = ItemIds.Gold, quantity = 20_000 }] };
        Click("@[Button] Ads");
        PlayUntil(() => Sees("@[Slider] Left"));
        // Leaving while the video runs brings a message, and the kit must not be claimed.
        Press(Keys.Escape);
        PlayUntil(() => Sees("Ok"));
        Assert.Equal((LocalizationManager.I.Get("ADS_CLOSE_TOO_SOON"), 0), (Read("@[Text] Message"), server.Count(Kit)));
        Click("Ok");
        Click("@[Button] Ads");
        // Long enough for the second video to run to its end.
        Play(7);
        PlayUntil(() => told.Count > 0);
        Assert.Equal((1, null), (server.Count(Kit), UI.GetTopController()));
        Assert.Equal(["watched"], told);
        // Right after a watched video the next one is refused for a while.
        Assert.False(AdsData.I.CheckValidIntervalForAds(out _));
    }

    [Fact]
    public void Claimed_items_scroll_once_they_are_many()
    {
        foreach (var count in new[] { 4, 5 })
        {
            UI.Show<ClaimedItemController>(dataContext: new ClaimedItemData([.. Enumerable.Range(1, count).Select(static id => new ApiItem { id = id, quantity = id })]));
            Play(0.1);
            var content = See("Content");
            Assert.Equal(count, content.GetAllInChildren<UIItemId>().Count());
            // Four items fit into 1000 units; the fifth makes the content wider than that, so it
            // has to scroll.
            Assert.Equal(count == 5, content.Rect.Size.X > 1000);
            Click("@[Button] OK");
        }
    }

    /// <summary>The sample server with other answers, of which one kind never arrives.</summary>
    sealed class Server : IHttpService
    {
        readonly SampleServer usual = new();
        /// <summary>
        /// Endpoints in the order they were asked for, lost ones included.
        /// </summary>
        readonly List<string> asked = [];

        public Dictionary<string, object> Answers { get; } = [];
        public string Lost { get; set; } = "-";
        public int RequestCount => asked.Count;
        public bool IsPauseDownload { get; set; }
        public int MaxConcurrentDownloads { get; set; }

        /// <summary>
        /// Compares whole paths without the leading slash, so the constants above have to be
        /// written that way.
        /// </summary>
        public int Count(string endpoint) => asked.Count(url => url == endpoint);
        /// <summary>
        /// Downloads are not part of these tests and fail at once.
        /// </summary>
        public AsyncAction<bool> Download(string url, string path, Dictionary<string, string>? header, Action<float>? onProgress, bool useHeader) => AsyncAction<bool>.FromResult(false);
        public AsyncAction<NetResponse> Get(string url, Dictionary<string, string>? header) => Answer(url);
        public AsyncAction<NetResponse> Post(string url, string? json, Dictionary<string, string>? header) => Answer(url, json);
        public AsyncAction<NetResponse> Put(string url, string? json, Dictionary<string, string>? header) => Answer(url);
        public AsyncAction<NetResponse> Delete(string url, Dictionary<string, string>? header) => Answer(url);

        AsyncAction<NetResponse> Answer(string url, string? json = null)
        {
            // Only the path counts: host and query are dropped, so an address that ends in
            // /api/me/wallet?x=1 becomes api/me/wallet.
            var endpoint = new Uri(url).AbsolutePath.TrimStart('/');
            // Noted before the answer is chosen, so a request whose answer gets lost still counts
            // as sent.
            asked.Add(endpoint);
            if (endpoint == Lost) return AsyncAction<NetResponse>.FromResult(false, code: (int)HttpResultKind.ConnectionError);
            // A prepared answer is wrapped as a success. Anything else goes to the sample server
            // as a post, whichever method was called, and the headers are left out.
            return Answers.GetValueOrDefault(endpoint) is { } answer
                ? AsyncAction<NetResponse>.FromResult(true, new NetResponse(ApiCode.Success, "", answer, 0), code: (int)HttpResultKind.Success)
                : usual.Post(url, json, null);
        }
    }
}
