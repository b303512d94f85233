/*
 * Tests the bridge to the web page, and the sign-in and video services built on it, against a fake
 * page. The fake calls nobody back: it queues its JSON answers, and the helpers hand them to the
 * bridge or the ads manager while frames are played. Each answer carries the id of its request, by
 * which the waiting call is found. With IsSilent set nothing is queued, which is how the tests
 * reach the timeouts.
 */
namespace Tolvix.Tests;

public sealed class WebPageTests : ClientTest
{
    readonly FakePage page = new();
    readonly WebglUtils bridge;

    public WebPageTests()
    {
        bridge = new SceneObject("bridge").Add<WebglUtils>();
        bridge.Page = page;
    }

    sealed class FakePage : IWebPage
    {
        readonly Dictionary<string, string> stored = [];
        public bool IsSilent;
        public readonly List<string> Answers = [];

        public void SaveToIndexedDB(string id, string key, string value)
        {
            stored[key] = value;
            Answer(id, "success", "null");
        }

        public void LoadFromIndexedDB(string id, string key)
        {
            // The value is put between quotes as it is, so it must hold nothing that JSON would
            // need escaped.
            if (stored.TryGetValue(key, out var value)) Answer(id, "success", $"\"{value}\"");
            else Answer(id, "file_not_found", "null");
        }

        public void FacebookInit(string appId) { }
        public void FacebookLogin() { }
        public void GoogleAuth_Login(string clientId) { }

        public void FBInstantAds_IsSupported(string id) => Answer(id, "success", "null");
        /// <summary>
        /// Only the placement "test" is accepted, so Initialize(true) succeeds only if it passes
        /// that one on.
        /// </summary>
        public void FBInstantAds_Initialize(string id, string placementId) => Answer(id, placementId == "test" ? "success" : "no place", "null");
        public void FBInstantAds_ShowRewarded(string id) => Answer(id, "closed", "null");

        public void GetDeviceDPI(string id) => Answer(id, "success", "1.5");

        void Answer(string id, string code, string data)
        {
            // With two dollar signs only doubled braces insert a value, and single ones stay as
            // part of the JSON.
            if (!IsSilent) Answers.Add($$"""{"id":"{{id}}","code":"{{code}}","data":{{data}}}""");
        }
    }

    T AwaitAnswer<T>(Task<T> task)
    {
        PlayUntil(() =>
        {
            foreach (var answer in page.Answers.ToArray()) bridge.OnAckReceived(answer);
            page.Answers.Clear();
            return task.IsCompleted;
        });
        // The task is complete by now, so reading Result does not block.
        return task.Result;
    }

    [Fact]
    public void The_page_signs_people_in_and_without_one_nobody_can()
    {
        var facebook = new SceneObject("Facebook").Add<WebGLFBManager>();
        var google = new SceneObject("Google").Add<WebGLGoogleManager>();
        Play(0.1);
        facebook.OnFacebookInitialized("");
        (string Said, bool Is, string Token)[] outcomes =
        [
            Outcome(facebook, () => facebook.ReceiveAccessToken("{\"accessToken\":\"a\",\"userID\":\"b\"}")),
            Outcome(facebook, () => facebook.ReceiveAccessToken("{\"accessToken\":\"a\"}")),
            Outcome(google, () => google.OnGoogleLoginSuccess("c")),
            Outcome(google, () => google.OnGoogleLoginFailed("no")),
        ];
        // The second answer lacks the userID and counts as a failure. Each service fails after a
        // success, so the empty tokens also show that the earlier token was cleared.
        Assert.Equal([("OK", true, "a"), ("", false, ""), ("OK", true, "c"), ("no", false, "")], outcomes);
        // A bridge that was given no page brings its default one, with which both logins fail at
        // once.
        bridge.Page = new WebglUtils().Page;
        Assert.Equal(("Not supported", "Not supported"), (facebook.Login().Message, google.Login().Message));

        (string, bool, string) Outcome(ISocialNetworkService service, Action answer)
        {
            // The login has to be under way before the page's answer comes, since the answer is
            // what completes it.
            var login = service.Login();
            answer();
            Play(0.1);
            return (login.Message ?? "", login.IsSuccess, service.Token!);
        }
    }

    [Fact]
    public void The_pages_host_shows_videos()
    {
        ServeAuthoredTables();
        var ads = new SceneObject("FbInstantAdsManager").Add<FbInstantAdsManager>();
        Assert.Equal("True OK", Outcome(ads.Initialize(true)));
        Assert.True(ads.IsReady);
        var show = ads.ShowRewardVideo();
        Assert.Equal("False closed", OutcomeOf(show.ToSimple, () => show.IsDone));
        // From here the question whether ads are supported gets no answer, and that ends like a
        // refusal.
        page.IsSilent = true;
        Assert.Equal("False not_supprted", Outcome(ads.Initialize(true)));
        // Broken JSON is logged as an error and must not throw into the caller.
        ads.HandleFBInstantMessage("{");
        ExpectError("Error handling FB Instant Ads message: ");

        string Outcome(AsyncAction action) => OutcomeOf(() => action, () => action.IsDone);

        string OutcomeOf(Func<AsyncAction> action, Func<bool> isDone)
        {
            PlayUntil(() =>
            {
                foreach (var answer in page.Answers.ToArray()) ads.HandleFBInstantMessage(answer);
                page.Answers.Clear();
                return isDone();
            });
            // The action is fetched only after the wait, so ToSimple converts a finished result.
            return $"{action().IsSuccess} {action().Message}";
        }
    }

    [Fact]
    public void Bytes_come_back_unless_there_are_none_or_the_page_is_silent()
    {
        // Saving is not awaited here. Its answer waits in the queue and is delivered together with
        // that of the first load, so the save is complete by the check below.
        var saved = bridge.SaveBytes("faces/1.png", [1, 2, 3]);
        Assert.Equal([1, 2, 3], AwaitAnswer(bridge.LoadBytes("faces/1.png"))!);
        Assert.True(saved.IsCompletedSuccessfully);
        // A file that is not there gives null without an error, while a silent page gives null and
        // logs a timeout.
        Assert.Null(AwaitAnswer(bridge.LoadBytes("faces/2.png")));
        page.IsSilent = true;
        Assert.Null(AwaitAnswer(bridge.LoadBytes("faces/1.png")));
        ExpectError("[WebglUtils] LoadPNG failed: timeout, at: faces/1.png");
    }

    [Fact]
    public void Touches_are_told_in_canvas_units()
    {
        var touches = new List<WebglInputArgs>();
        void Note(WebglUtils _, WebglInputArgs touch) => touches.Add(touch);
        WebglUtils.onWebglTouchChange += Note;
        // The touch arrives before the pixel ratio is known and is told only once, after it. With
        // 1.5 the x of 100 becomes 150, and y is counted from the other edge: 1080 - 50 * 1.5 =
        // 1005.
        bridge.OnAckReceived("""{"id":"touchstart","data":{"x":100,"y":50}}""");
        AwaitAnswer(bridge.GetDevicePixelRatio());
        World.Step();
        // The event is static, so a handler left on it would go on receiving touches after this
        // test.
        WebglUtils.onWebglTouchChange -= Note;
        Assert.Equal(new WebglInputArgs(new Vector2(150, 1005), "touchstart"), Assert.Single(touches));
        bridge.OnAckReceived("""{"id":"game-init","data":{"platform":"web","os":{"os":"linux","isMobile":false}}}""");
        // Linux counts as no desktop browser here, even with isMobile false.
        Assert.False(bridge.IsFbInstant || bridge.IsDesktopBrowser);
    }
}
