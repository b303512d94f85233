/*
 * Stands in for the HTTP service with a table of ready answers, so that screens run without a
 * network. SignIn opens the sample app, serves what the lobby resolves, logs in and then loads
 * friends and red dots; once somebody is logged in, calling it again changes nothing. Get, Post,
 * Put and Delete all end in Answer, which looks up the path of the URL, though Post tries two
 * answers of its own first. Serve replaces an entry in the instance that GlobalApp resolves, so a
 * SampleServer must have been served before it is called.
 */
namespace Tolvix.Game;

/// <summary>Answers the screens that are looked at without a server: somebody is signed in and owns a few things.</summary>
public sealed class SampleServer : IHttpService
{
    /// <summary>
    /// Shared by the signed-in profile, the first row of players and the isUsing marks of the
    /// inventory, so that the three agree. Static fields are set in the order they are written:
    /// this one and played must stay above players, or its rows would be built with null.
    /// </summary>
    static readonly int[] outfit = [DefaultSkins.SkinColor, 1020020, DefaultSkins.Face, DefaultSkins.Top, 1050001, DefaultSkins.Shoes, DefaultSkins.Cards];

    /// <summary>
    /// The same object goes into every row of players and into the achievements answer, so a change
    /// made through one shows in the others.
    /// </summary>
    static readonly ProfileAchievementInfo played = new() { WIN_ALL = 738, LOSE_ALL = 546, CHAT_HEO = 86, NHOT_HEO = 41, SKIN_COUNT = 64 };

    /// <summary>The signed-in player, and who else sits at the tables.</summary>
    static readonly FindUserSingleResponse[] players =
    [
        Player("sample", "Minh Anh", 1_250_000, outfit, "9007", "11003", "Tối nay ai chơi không?", 8, 8006),
        Player("ba", "Thầy Ba", 96_000, [1000002, 1020050, 1030040, 1060030, 1070010, 1090000, 1110000], "9003", "11001", "Chơi vui là chính", 4, 8007),
        Player("na", "Bé Na", 1_100_000, [1000000, 1020020, 1030020, 1060000, 1070041, 1090000], "9008", "11005", "Rảnh nè, ai chơi không?", 12, 8005),
        Player("hung", "Hùng Cờ", 842_000, [1000002, 1020071, 1030010, 1040020, 1050030, 1070010, 1090000], "9002", "11002", "Chặt heo!", 0, 0),
        Player("linh", "Linh", 230_000, [1000001, 1020031, 1030090, 1060020, 1070040, 1090020, 1110030], "9005", "11004", "Xem thôi nha", 2, 8008),
    ];

    /// <summary>
    /// Keys are paths without the leading slash, and case counts. Three ranks share a medal, as
    /// (rank - 1) / 3 drops the remainder: ranks 1 to 3 get 8008, rank 6 gets 8007 and rank 21 gets
    /// 8002. Medals written out by hand, here and in players, have to follow that. The user search
    /// skips the first row of players to leave out the signed-in player, so "sample" must stay
    /// first there. find-many returns all rows, whichever ids were asked for.
    /// </summary>
    readonly Dictionary<string, object> answers = new()
    {
        ["api/auth/device"] = new LoginResponse { accessToken = "sample" },
        ["api/me"] = new MeResponse
        {
            id = "sample",
            shortId = "27180281",
            displayName = "Minh Anh",
            createTime = "2025-05-01T12:00:00Z",
            wallet = new() { gold = 1_250_000, silver = 86_400, vora = 320 },
            metadata = new()
            {
                avatar = "9007", avatarFrame = "11003", emojiStatus = "Tối nay ai chơi không?", skinIds = outfit, totalReactions = 328, adTicket = new() { [AdTicketType.DailyKit] = 3 },
                medalInfo = new() { medal2Ids = ["6012", "6003", "", "6004", "6008"] },
            },
            providers = [LoginProviderType.Device, LoginProviderType.Vostrel],
        },
        ["api/me/inventories"] = ((int[])[.. outfit, 9000, 9002, 9004, 9005, 9007, 9008, 11000, 11001, 11003, 11005]).Select(static id => new UserInventoryItem { id = $"{id}", itemId = id, itemQuantity = 1, isUsing = outfit.Contains(id) }).ToArray(),
        ["api/user-vip"] = new VIPResponse(),
        ["api/user-level"] = new UserLevelResponse { level = 12, exp = 4_800, lastClaimedLevel = 12 },
        ["v1/ranked_tournaments/current"] = new RankedV1Response
        {
            ranked_tournament = new()
            {
                start_at = "2020-01-01T00:00:00Z", end_at = "2100-01-01T00:00:00Z",
                settings = new() { ranks = [.. Enumerable.Range(1, 21).Select(static rank => new RankedConfigLevel { rank_id = rank, name = $"RANK_TITLE_{rank}", medal = 8008 - (rank - 1) / 3, final_rewards = [new() { item_id = ItemIds.Gold, item_quantity = 50_000 * rank }, new() { item_id = ItemIds.Vora, item_quantity = rank }] })] },
            },
            ranked_tournament_user = new() { user_id = "sample", elo = 1_240, current_rank = new() { rank_id = 6, medal = 8007 } },
        },
        ["v1/users/find-many"] = players,
        ["v1/friends"] = new[]
        {
            Friend("na", "Bé Na", FriendState.Connected, "9008", "11005", "Rảnh nè!"), Friend("hung", "Hùng Cờ", FriendState.Connected, "9002", "11002", "Chặt heo!"),
            Friend("ba", "Thầy Ba", FriendState.Connected, "9003", "11001", "Chơi vui là chính"), Friend("ut", "Cô Út", FriendState.Connected, "9004", "11000", "Đi chợ về sẽ chơi"),
            Friend("ti", "Tí Sún", FriendState.Connected, "9005", "11004", ""),
            Friend("nam", "Chú Năm", FriendState.Pending, "9006", "11000", "Mới biết đánh bài"), Friend("lan", "Lan Anh", FriendState.Pending, "9008", "11003", "Ai chơi Xì Dách?"),
            Friend("sau", "Sáu Lúa", FriendState.Pending, "9000", "11000", ""), Friend("tuan", "Tuấn", FriendState.Sent, "9007", "11000", ""),
        },
        ["v1/users/search"] = players.Skip(1).Select(static player => new FriendSearchResponse
        {
            id = player.id, display_name = player.display_name, avatar = player.metadata!.avatar, wallet = player.wallet, metadata = new() { avatarFrame = player.metadata.avatarFrame, emojiStatus = player.metadata.emojiStatus },
        }).ToArray(),
        ["v1/medals"] = new[] { 6001, 6003, 6004, 6007, 6008, 6010, 6012 }.Select(static id => new UserMedal { medal_id = id, equip_id = $"{id}" }).Append(new UserMedal { medal_id = 8006, equip_id = "8006_3" }).ToArray(),
        ["api/game/achievements"] = new Protocol.ProfileAchievement { data = played },
    };

    /// <summary>
    /// The state goes out as a number, hence the cast; accepted, pending and sent requests share
    /// one list.
    /// </summary>
    static ApiFriend Friend(string id, string name, FriendState state, string avatar, string frame, string status) =>
        new() { id = id, display_name = name, state = (int)state, metadata = new() { avatar = avatar, avatarFrame = frame, emojiStatus = status } };

    /// <summary>
    /// Some values are derived from the arguments. The short id adds the gold to a fixed number, so
    /// rows with different gold get different ids: 96,000 gives 18498236. Silver is a tenth of the
    /// gold, here 9,600. Only "na" has a VIP level, the same 5 as in the sample chat, and its end
    /// lies at the largest long, so it does not run out.
    /// </summary>
    static FindUserSingleResponse Player(string id, string name, long gold, int[] skins, string avatar, string frame, string status, int rank, int medal) => new()
    {
        id = id,
        short_id = $"{18_402_236 + gold}",
        display_name = name,
        wallet = new() { gold = gold, silver = gold / 10, exp = 4_800 },
        metadata = new()
        {
            avatar = avatar, avatarFrame = frame, emojiStatus = status, skinIds = skins, level = 12, medals = ["6005", "6004", "6010", "6006", "6001"], totalReactions = 1284, totalSkins = 88,
            vipConfigId = id == "na" ? 5 : 0, vipExpireTime = long.MaxValue,
        },
        ranked_tournament = new() { current_rank = new() { rank_id = rank, medal = medal } },
        achievements = played,
    };

    public int RequestCount { get; private set; }

    public bool IsPauseDownload { get; set; }

    public int MaxConcurrentDownloads { get; set; } = 1;

    /// <summary>For an entry's own screen: what a path answers from now on. A whole <see cref="NetResponse"/> can be a refusal.</summary>
    public static void Serve(string path, object answer) => ((SampleServer)GlobalApp.Resolve<IHttpService>()).answers[path] = answer;

    /// <summary>
    /// Expects an id from players; any other gives null in spite of the return type. The row itself
    /// is returned, so changing it also changes later answers.
    /// </summary>
    public static FindUserSingleResponse Find(string player) => Array.Find(players, known => known.id == player)!;

    /// <summary>Signs the sample player in, with everything that the lobby shows.</summary>
    public static void SignIn()
    {
        // Has to come first, because the lines below resolve and serve through the open app.
        var app = SampleApp.Open();
        if (GlobalApp.Resolve<IAuthentication>() is { IsLogin: true }) return;
        T Make<T>() where T : Component, new() => new SceneObject(typeof(T).Name, app.Host).Add<T>();

        // One object serves both alerts and toasts.
        var screens = new AppScreens();
        app.Serve<IAlerts>(screens);
        app.Serve<IToasts>(screens);
        // Goes in before the login and the loading of friends at the end, so that their requests
        // find it.
        app.Serve<IHttpService>(new SampleServer());
        app.Serve<INetworkApiConfig>(new NetworkApiConfig());
        app.Serve<ISocketManager>(Make<NodejsWebSocketManager>());
        app.Serve(new GameApiServices());
        app.Serve<ISkinManager>(Make<SkinManager>());
        app.Serve<IAuthentication>(new Authentication());
        app.Serve(new TableState());
        // Resolves the instance served just above, so that both types lead to the same table
        // state.
        app.Serve<ITableState>(GlobalApp.Resolve<TableState>());
        app.Serve<IChatManager>(new SampleChat());
        app.Serve<IOnlineStatus>(new SamplePresence());
        app.Serve<IScreenRecorder>(new ScreenRecorderDefault());
        app.Serve(Make<MouseUpDownDetector>());
        app.Serve<IFeatureDataManager>(Make<FeatureDataManager>());
        app.Serve<IPaymentService>(SamplePayments());
        // The result is not awaited. Answers from this server are already complete when they are
        // returned, so no request has to wait for a later frame.
        GlobalApp.Resolve<IAuthentication>().Login(LoginMode.GuestCreate, null, null);
        FriendData.I.Load();
        (RemoteData.I.IsSetClothes, RemoteData.I.IsChangedName, RemoteData.I.IsFinishedIntroduction) = (true, true, true);
        foreach (var lesson in TutorialLesson.All) (lesson.IsFinished, lesson.IsClaimed) = (true, true);
        // Handed straight to the manager in the form of a socket notification, to show one mail
        // and two quests.
        RedDotManager.I.Receive(new SocketNotification(SocketNotificationType.RedDot, new() { ["mail"] = 1L, ["quest"] = 2L }));
    }

    static PaymentService SamplePayments()
    {
        // The store service and the payment service must share this handler, so it is made once
        // and passed to both.
        var handler = new PaymentActionHandler();
        var payments = new PaymentService(new GameShopConfigProvider(), new UnityIAPService(new LocalPlatformStore(new StoreDialogs()), handler), handler, new PaymentServer());
        // Starts without being awaited, so the service may be returned and served before it is
        // ready.
        payments.Initialize().Forget();
        return payments;
    }

    /// <summary>
    /// Fails at once, without calling onProgress or counting as a request.
    /// </summary>
    public AsyncAction<bool> Download(string url, string savePath, Dictionary<string, string>? header, Action<float>? onProgress, bool useHeader) =>
        AsyncAction<bool>.FromResult(false);

    public AsyncAction<NetResponse> Get(string url, Dictionary<string, string>? header) => Answer(url);

    /// <summary>
    /// A match here wins over the table, so an answer set with Serve for stamina does not reach a
    /// Post. An unknown player gives null, and Answer then turns to the table. These paths keep
    /// their leading slash, unlike the keys of answers.
    /// </summary>
    public AsyncAction<NetResponse> Post(string url, string? json, Dictionary<string, string>? header) =>
        Answer(url, new Uri(url).AbsolutePath switch
        {
            "/v1/users/find-single" => Array.Find(players, player => player.id == WireJson.Read<FindUserSingle>(json ?? "{}")?.user_id),
            "/v1/stamina" => new StaminaV1Response { value = 75 },
            _ => null,
        });

    public AsyncAction<NetResponse> Put(string url, string? json, Dictionary<string, string>? header) => Answer(url);

    public AsyncAction<NetResponse> Delete(string url, Dictionary<string, string>? header) => Answer(url);

    /// <summary>At once, and to what it doesn't know with nothing.</summary>
    AsyncAction<NetResponse> Answer(string url, object? answer = null)
    {
        RequestCount++;
        // The query plays no part: "/api/me?x=1" finds "api/me". The URL must be absolute, or Uri
        // throws.
        answer ??= answers.GetValueOrDefault(new Uri(url).AbsolutePath.TrimStart('/'));
        // A stored NetResponse goes out untouched, so a refusal keeps its own code while the call
        // itself still counts as completed. Anything else is wrapped as a success, and an unknown
        // path becomes a success with null data.
        return AsyncAction<NetResponse>.FromResult(true, answer as NetResponse ?? new NetResponse(ApiCode.Success, "", answer, 0), code: (int)HttpResultKind.Success);
    }
}
