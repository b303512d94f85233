/*
 * Starts the client and decides which class stands behind each contract. Open creates the app,
 * gives it its options, makes it the global one, and only then shows the loading view and loads
 * the boot scene. BindingContracts registers a factory for each contract; many of them read the
 * options or resolve other services when they run. Where several contracts must share one object,
 * it is either made beforehand and captured or resolved through another binding.
 */
namespace Tolvix.Game;

/// <summary>What the program around the game decides.</summary>
public sealed record GameOptions
{
    /// <summary>Gives the server's address, such as "http://127.0.0.1:5080"; asked again when that one is gone.</summary>
    public required Func<Task<string>> FindServer { get; init; }

    /// <summary>The profile that was asked for, when another program plays with it and this one got <see cref="Profile"/> instead.</summary>
    public string? BusyProfile { get; init; }

    public string Profile { get; init; } = "";

    /// <summary>Where templates, sounds and animations come from.</summary>
    public ResourceMode Resources { get; init; }

    /// <summary>Replaces the language that the player chose last.</summary>
    public Language? Language { get; init; }

    public LocalMailbox Mailbox { get; init; } = new(static () => null);
}

/// <summary>The accounts of this machine's own server can't be read any more.</summary>
public sealed class DamagedServerException(string file, Action putAside) : IOException($"{file} is damaged.")
{
    /// <summary>
    /// The same text that begins the message, for a handler that wants to name the file itself.
    /// </summary>
    public string File => file;

    /// <summary>Keeps them elsewhere, so that a new server can start.</summary>
    public Action PutAside => putAside;
}

/// <summary>The composition root: who serves what, in the order in which the services are made.</summary>
public sealed class GameApp : GlobalApp, IServerFinder
{
    /// <summary>
    /// Hides the base's property to give the app its own type. Null while no app is set, or when it
    /// is of another class.
    /// </summary>
    public static new GameApp? I => GlobalApp.I as GameApp;

    /// <summary>
    /// Null until Open sets it, so nothing that runs while the app is being created may read it.
    /// </summary>
    public GameOptions Options { get; private set; } = null!;

    /// <summary>Where the servers are.</summary>
    public NetworkApiConfig Network { get; } = NetworkApiConfig.Load();

    /// <summary>What can be done on another thread while the window is being made.</summary>
    public static void Prepare() => Templates.Prepare();

    /// <summary>Makes the services and opens the first scene.</summary>
    public static GameApp Open(GameOptions options)
    {
        var app = (GameApp)Create<GameApp>();
        // Has to come before anything is resolved: the factories for the mailbox, the resource
        // setting and the resource manager read the options when they run.
        app.Options = options;
        GlobalApp.I = app;
        // Screens ask for services as soon as they are made.
        LoadingView.Create(Resolve<UIManager>());
        // Has to be in place before the load below, which gives only a scene's name; the builder
        // makes the scene from the template of that name.
        World.Current.Scenes.Builder = static name => Templates.Instantiate(name);
        World.Current.Scenes.Load(GameScenes.BootScene);
        return app;
    }

    /// <summary>Also when it is gone: then the program may run one itself.</summary>
    public async Task FindServer() => Network.Use(await Options.FindServer());

    /// <summary>
    /// The lambdas run when a service is made, not when it is bound, so they may use options and
    /// services that come later. The locals are different: sockets, screens and table doors are
    /// made right here, while the bindings are being registered.
    /// </summary>
    protected override void BindingContracts()
    {
        // Shortens the lines below. A binding without it takes the default mode of Bind.
        const Mode Now = Mode.NoneLazy;

        // The world of the game
        Bind<ApiTimeSync, ApiTimeSync>(FromNewComponentOnNewObject<ApiTimeSync>, Now);
        Bind<IChecksum, Checksum>(static () => new Checksum(), Now);
        Bind<WebglUtils, WebglUtils>(FromNewComponentOnNewObject<WebglUtils>, Now);
        Bind<ISystemInfo, EngineSystemInfo>(static () => new EngineSystemInfo(), Now);
        Bind<IScheduler, Scheduler>(FromNewComponentOnNewObject<Scheduler>, Now);
        Bind<ITime, TrustedTime>(static () => new TrustedTime(), Now);
        Bind<IGameLogger, GameLogger>(static () => new GameLogger([new ConsoleLog(false)]), Now);
        Bind<ILocalDatabase, LocalDatabase>(static () => new LocalDatabase(CorePaths.LocalDatabase));
        Bind<ILocalBaseStore, LocalStore>(static () => new LocalStore());
        // Goes through the binding above, so that both contracts share one store and not two that
        // overwrite each other. The cast holds only as long as ILocalBaseStore is bound to a
        // LocalStore.
        Bind<ILocalStore, LocalStore>(static () => (LocalStore)Resolve<ILocalBaseStore>());
        Bind<IFirebaseService, FirebaseService>(static () => new FirebaseService(), Now);
        // Made from a template and not as a bare component: in the class itself the addresses are
        // empty, and with those every report would be dropped.
        Bind<DiscordAnalytic, DiscordAnalytic>(() => FromNewComponentOnTemplateResource<DiscordAnalytic>(nameof(DiscordAnalytic)), Now);
        // The providers are chosen here. Code that logs an event doesn't name them, so another one
        // needs only to be added to this list.
        Bind<IAnalyticsManager, AnalyticsManager>(static () => new AnalyticsManager(new MixPanelLogProvider(), new FirebaseLogProvider()), Now);

        // Resources
        Bind<IResourceSetting, ResourceSetting>(() => new ResourceSetting(Options.Resources));
        Bind<RTReader, RTReader>(FromNewComponentOnNewObject<RTReader>, Now);
        Bind<MouseUpDownDetector, MouseUpDownDetector>(FromNewComponentOnNewObject<MouseUpDownDetector>, Now);
        // Bound to the interface itself, because the class is known only when MakeResourceManager
        // has looked at the options.
        Bind<IResourceManager, IResourceManager>(MakeResourceManager);
        Bind<ISoundSetting, SoundSetting>(() => FromNewComponentOnTemplateResource<SoundSetting>(nameof(SoundSetting)), Now);
        Bind<ISoundManager, SoundManager>(FromNewComponentOnNewObject<SoundManager>);

        // Servers
        Bind<INetworkApiConfig, NetworkApiConfig>(() => Network, Now);
        Bind<IHttpService, HttpService>(FromNewComponentOnNewObject<HttpService>);
        Bind<GameApiServices, GameApiServices>(static () => new GameApiServices());
        // Resolves the derived contract and makes nothing new, so that code asking for either one
        // works with the same service.
        Bind<ApiServices, GameApiServices>(static () => Resolve<GameApiServices>());
        Bind<IConfigAll, ConfigAll>(FromNewComponentOnNewObject<ConfigAll>, Now);
        Bind<ILocalizationConfigProvider, LocalizationServer>(static () => new LocalizationServer(), Now);
        Bind<ILocalizationManager, LocalizationManager>(FromNewComponentOnNewObject<LocalizationManager>);
        Bind<NetMaintainManager, NetMaintainManager>(static () => NetMaintainManager.I, Now);
        // Made once and captured, because three bindings need this very socket: its interface, its
        // class and the list of reconnectable sockets. With a factory in each, they could end up
        // with different connections.
        var lobby = FromNewComponentOnNewObject<NodejsWebSocketManager>();
        Bind<ISocketManager, NodejsWebSocketManager>(() => lobby, Now);
        Bind<NodejsWebSocketManager, NodejsWebSocketManager>(() => lobby, Now);
        var xiDach = FromNewComponentOnNewObject<XDGameServer>();
        Bind<IXDGameServer, XDGameServer>(() => xiDach, Now);
        var tienLen = FromNewComponentOnNewObject<TLMN2Server>();
        Bind<ITLMN2Server, TLMN2Server>(() => tienLen, Now);
        // The list holds just these three. The socket of a further game has to be added here too,
        // or whoever goes through the list won't find it.
        Bind<IReconnectableSockets, UserSockets>(() => new UserSockets(lobby, xiDach, tienLen), Now);
        Bind<IOnlineStatus, NodejsOnlineStatus>(static () => new NodejsOnlineStatus(), Now);

        // The player
        Bind<LocalMailbox, LocalMailbox>(() => Options.Mailbox);
        Bind<IProviderDialog, ProviderDialogs>(static () => new ProviderDialogs());
        Bind<IFacebookService, FacebookService>(static () => new FacebookService());
        Bind<IGoogleGameSigin, GoogleGameSigin>(static () => new GoogleGameSigin(), Now);
        Bind<IAppleSignInService, AppleSignInService>(static () => new AppleSignInService());
        Bind<IAuthentication, Authentication>(static () => new Authentication());
        // The app serves this contract itself: its FindServer asks the options for an address and
        // gives it to the network configuration.
        Bind<IServerFinder, GameApp>(() => this, Now);
        Bind<IAuthActionHandler, AuthActionHandler>(static () => new AuthActionHandler(), Now);
        Bind<Reconnector, Reconnector>(FromNewComponentOnNewObject<Reconnector>, Now);
        Bind<RedDotManager, RedDotManager>(static () => RedDotManager.I, Now);
        Bind<IFeatureDataManager, FeatureDataManager>(FromNewComponentOnNewObject<FeatureDataManager>, Now);

        // Screens
        Bind<UIManager, UIManager>(static () => Templates.Instantiate(nameof(UIManager)).Get<UIManager>()!);
        // One object for the four contracts below, so that its subscription to the UI's changes is
        // made once and all of them see the same screens.
        var screens = new AppScreens();
        Bind<IAlerts, AppScreens>(() => screens, Now);
        Bind<IToasts, AppScreens>(() => screens, Now);
        Bind<IFailureNotice, AppScreens>(() => screens, Now);
        Bind<IConnectionScreens, AppScreens>(() => screens, Now);
        Bind<TableState, TableState>(static () => new TableState());
        // The same state under its interface: a table that changes TableState and a service that
        // reads ITableState must not hold different objects.
        Bind<ITableState, TableState>(static () => Resolve<TableState>());
        // Shared by the two contracts below, so that a table opened through one is known to the
        // other.
        var tables = new TableDoors();
        Bind<ITableDoors, TableDoors>(() => tables);
        Bind<ITLMN2GameSpawner, TableDoors>(() => tables);
        Bind<IAdNetwork, LocalAdNetwork>(static () => new LocalAdNetwork());
        Bind<IAdMediation, LocalAdMediation>(static () => new LocalAdMediation());
        Bind<FbInstantAdsManager, FbInstantAdsManager>(FromNewComponentOnNewObject<FbInstantAdsManager>, Now);
        Bind<IUserRights, UserRights>(static () => new UserRights());
        // The settings come from a function, so they are looked up when the recorder asks and not
        // now. While VisualConst isn't there, default ones are used.
        Bind<IScreenRecorder, ScreenRecorderAndroid>(static () => new ScreenRecorderAndroid(new LocalScreenRecorder(), static () => VisualConst.I?.recordConfig ?? new()));
        Bind<IInAppReview, InAppReview>(static () => new InAppReview(new LocalReviewSheet()));
        Bind<ILoadingManager, LoadingManager>(FromNewComponentOnNewObject<LoadingManager>, Now);
        Bind<IChatManager, NodejsChatManager>(static () => new NodejsChatManager(), Now);
        Bind<TableInvitations, TableInvitations>(static () => new TableInvitations());
        Bind<TournamentDoors, TournamentDoors>(static () => new TournamentDoors());
        Bind<ISkinManager, SkinManager>(FromNewComponentOnNewObject<SkinManager>);

        // Purchases
        Bind<IShopConfigProvider, GameShopConfigProvider>(static () => new GameShopConfigProvider());
        Bind<IPaymentActionHandler, PaymentActionHandler>(static () => new PaymentActionHandler());
        Bind<IPaymentServer, PaymentServer>(static () => new PaymentServer());
        Bind<IPlatformStore, LocalPlatformStore>(static () => new LocalPlatformStore(new StoreDialogs()));
        // The store and the action handler are resolved when this service is made, so another
        // store needs only a change in the binding above.
        Bind<IUnityIAPService, UnityIAPService>(static () => new UnityIAPService(Resolve<IPlatformStore>(), Resolve<IPaymentActionHandler>()));
        // Making this service also makes those of its four parts that don't exist yet. None of
        // them may ask for IPaymentService in its constructor, or the making would go round in a
        // circle.
        Bind<IPaymentService, PaymentService>(static () => new PaymentService(Resolve<IShopConfigProvider>(), Resolve<IUnityIAPService>(), Resolve<IPaymentActionHandler>(), Resolve<IPaymentServer>()));
        Bind<IAppflyerService, AppflyerService>(FromNewComponentOnNewObject<AppflyerService>, Now);
        Bind<IATTServices, ATTServices>(static () => new ATTServices(), Now);
    }

    protected override void OnQuit() => Preferences.Save();

    /// <summary>
    /// Runs when the resource manager is made, by which time Open has set the options. A new
    /// ResourceMode needs its own arm here; until then it ends in the exception and not in a wrong
    /// manager.
    /// </summary>
    IResourceManager MakeResourceManager() => Options.Resources switch
    {
        ResourceMode.BuildIn => MakeBuildIn(),
        ResourceMode.Remote => FromNewComponentOnNewObject<RemoteResourceManager>(),
        ResourceMode.StreamingAsset => FromNewComponentOnNewObject<StreamingResourceManager>(),
        _ => throw new NotSupportedException($"Not support {Options.Resources}"),
    };

    BuildInResourceManager MakeBuildIn()
    {
        var manager = FromNewComponentOnNewObject<BuildInResourceManager>();
        // Set before the manager is handed out, so that nobody gets one that doesn't know its
        // scenes.
        manager.Scenes = GameScenes.GetBundleScenes();
        return manager;
    }
}

/// <summary>The sockets that there are.</summary>
sealed class UserSockets(params IReconnectableSocket[] sockets) : IReconnectableSockets
{
    /// <summary>
    /// In the order of the constructor's arguments; the app passes the lobby first, then the
    /// sockets of the two games.
    /// </summary>
    public IReadOnlyList<IReconnectableSocket> All => sockets;
}
