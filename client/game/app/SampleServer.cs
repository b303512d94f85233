namespace Vostrel.Game;

/// <summary>Answers the screens that are looked at without a server: somebody is signed in and owns a few things.</summary>
public sealed class SampleServer : IHttpService
{
    static readonly int[] outfit = [DefaultSkins.SkinColor, 1020020, DefaultSkins.Face, DefaultSkins.Top, 1050001, DefaultSkins.Shoes, DefaultSkins.Cards];

    /// <summary>Who else sits at the tables.</summary>
    static readonly FindUserSingleResponse[] neighbours =
    [
        Player("ba", "Thầy Ba", 96_000, [1000002, 1020050, 1030040, 1060030, 1070010, 1090000, 1110000]),
        Player("na", "Bé Na", 1_100_000, [1000000, 1020020, 1030020, 1060000, 1070041, 1090000]),
        Player("hung", "Hùng Cờ", 842_000, [1000002, 1020071, 1030010, 1040020, 1050030, 1070010, 1090000]),
    ];

    readonly Dictionary<string, object> answers = new()
    {
        ["api/auth/device"] = new LoginResponse { accessToken = "sample" },
        ["api/me"] = new MeResponse
        {
            id = "sample",
            shortId = "27180281",
            displayName = "Minh Anh",
            wallet = new() { gold = 1_250_000, silver = 86_400, vora = 320 },
            metadata = new() { avatar = "9007", avatarFrame = "11003", skinIds = outfit, adTicket = new() { [AdTicketType.DailyKit] = 3 } },
        },
        ["api/me/inventories"] = outfit.Select(static id => new UserInventoryItem { id = $"{id}", itemId = id, itemQuantity = 1, isUsing = true }).ToArray(),
        ["api/user-level"] = new UserLevelResponse { level = 12, exp = 4_800, lastClaimedLevel = 12 },
        ["v1/ranked_tournaments/current"] = new RankedV1Response
        {
            ranked_tournament = new()
            {
                settings = new() { ranks = [.. Enumerable.Range(1, 21).Select(static rank => new RankedConfigLevel { rank_id = rank, name = $"RANK_TITLE_{rank}", medal = 8008 - (rank - 1) / 3 })] },
            },
            ranked_tournament_user = new() { user_id = "sample", elo = 1_240, current_rank = new() { rank_id = 6, medal = 8007 } },
        },
        ["v1/users/find-many"] = (FindUserSingleResponse[])[Player("sample", "Minh Anh", 1_250_000, outfit), .. neighbours],
        ["v1/stamina"] = new StaminaV1Response { value = 75 },
        ["v1/friends"] = new[] { "Bảo", "Linh", "Tuấn" }.Select(static name => new ApiFriend { id = name, display_name = name, state = (int)FriendState.Pending }).ToArray(),
    };

    static FindUserSingleResponse Player(string id, string name, long gold, int[] skins) =>
        new() { id = id, display_name = name, wallet = new() { gold = gold, silver = gold / 10 }, metadata = new() { skinIds = skins } };

    public int RequestCount { get; private set; }

    public bool IsPauseDownload { get; set; }

    public int MaxConcurrentDownloads { get; set; } = 1;

    /// <summary>Signs the sample player in, with everything that the lobby shows.</summary>
    public static void SignIn()
    {
        var app = SampleApp.Open();
        if (GlobalApp.Resolve<IAuthentication>() is { IsLogin: true }) return;
        T Make<T>() where T : Component, new() => new SceneObject(typeof(T).Name, app.Host).Add<T>();

        var screens = new AppScreens();
        app.Serve<IAlerts>(screens);
        app.Serve<IToasts>(screens);
        app.Serve<IHttpService>(new SampleServer());
        app.Serve<INetworkApiConfig>(new NetworkApiConfig());
        app.Serve<ISocketManager>(Make<NodejsWebSocketManager>());
        app.Serve(new GameApiServices());
        app.Serve<ISkinManager>(Make<SkinManager>());
        app.Serve<IAuthentication>(new Authentication());
        app.Serve(new TableState());
        app.Serve<ITableState>(GlobalApp.Resolve<TableState>());
        app.Serve<IOnlineStatus>(new NodejsOnlineStatus());
        app.Serve(Make<MouseUpDownDetector>());
        app.Serve<IFeatureDataManager>(Make<FeatureDataManager>());
        GlobalApp.Resolve<IAuthentication>().Login(LoginMode.GuestCreate, null, null);
        FriendData.I.Load();
        RedDotManager.I.Receive(new SocketNotification(SocketNotificationType.RedDot, new() { ["mail"] = 1L }));
    }

    public AsyncAction<bool> Download(string url, string savePath, Dictionary<string, string>? header, Action<float>? onProgress, bool useHeader) =>
        AsyncAction<bool>.FromResult(false);

    public AsyncAction<NetResponse> Get(string url, Dictionary<string, string>? header) => Answer(url);

    public AsyncAction<NetResponse> Post(string url, string? json, Dictionary<string, string>? header) => Answer(url);

    public AsyncAction<NetResponse> Put(string url, string? json, Dictionary<string, string>? header) => Answer(url);

    public AsyncAction<NetResponse> Delete(string url, Dictionary<string, string>? header) => Answer(url);

    /// <summary>At once, and to what it doesn't know with nothing.</summary>
    AsyncAction<NetResponse> Answer(string url)
    {
        RequestCount++;
        var answer = answers.GetValueOrDefault(new Uri(url).AbsolutePath.TrimStart('/'));
        return AsyncAction<NetResponse>.FromResult(true, new NetResponse(ApiCode.Success, "", answer, 0), code: (int)HttpResultKind.Success);
    }
}
