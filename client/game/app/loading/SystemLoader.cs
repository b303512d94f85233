/*
 * Lists the work between sign-in and lobby as steps: asset bundles first, then the resources in
 * them, then sounds, screens, social services, ads, shop, notifications and player data. The order
 * matters, as later steps use singletons and templates that the earlier ones load. The step
 * methods here end with done.Invoke(true) without looking at what their loads brought, so a friend
 * list that fails to load does not stop the start. PreloadUIsStep, in contrast, passes a failure
 * on.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Gets ready what the lobby and the tables need, once at each start after the sign-in.</summary>
public sealed class SystemLoader(float prevTime, bool saveLoadingTime) : Loader(prevTime, saveLoadingTime)
{
    /// <summary>
    /// Loaded together by the second step. Later steps rely on entries by name or through their
    /// static I, such as AssetSounds in LoadSounds and GachaPackController in LoadShop, so removing
    /// one can break a step further down.
    /// </summary>
    static readonly string[] preloadResources =
    [
        nameof(AssetCards), nameof(AssetSounds), nameof(AssetSkeletons), nameof(AssetSkinProvider), nameof(AssetItems), nameof(AssetLegendSetThumbnails),
        nameof(AssetPrefabProvider), nameof(VisualConst), GameScenes.HomeScene, nameof(AdsManager), nameof(AssetAvatarFrames), nameof(AssetAvatars), nameof(AssetMedals), nameof(AssetRankMedals),
        nameof(AssetCharacterBackgrounds), nameof(AssetCharacterForegrounds), nameof(AssetBins), nameof(AutoPopupManager), nameof(TutorialController), nameof(UIMatchThumbCreator),
        nameof(GachaPackController), nameof(UserBanAlertController), nameof(OverlayVFXManager), nameof(VFXCollectAnyItems), nameof(InGameCharacterTexts), "TEMPLATE_CharacterView",
        "GameSceneComponents_XiDach", "GameSceneComponents_TLMN2", "GameSceneComponents_TLMN2_Replay",
        .. AssetSkinThumbnails.ThumbnailsResourceIds,
    ];

    public override string LName => nameof(SystemLoader);

    protected override void RegisterSteps()
    {
        // Has to stay first: the steps below load from the bundles that it opens.
        AddStep(new LoadBundleStep());
        AddStep(new SimpleLoadingStep("Load required assets", "LOADING_HINT_CHECK_DOWNLOAD_DATA", 5, static () => GlobalApp.Resolve<IResourceManager>().Load(null, preloadResources)));
        AddStep(new AssetBinsLoader(["character"]));
        AddStep(new SimpleLoadingStep("Load default asset sounds", "LOADING_HINT_LOAD_SOUND", 4, LoadSounds));
        AddStep(new PreloadUIsStep());
        AddStep(new SimpleLoadingStep("Load social game", "LOADING_HINT_INIT_SOCIAL_NETWORK", 5, LoadSocial));
        AddStep(new SimpleLoadingStep("Wait Ads", "LOADING_HINT_ADS", 1, AdsData.I.InitAds));
        AddStep(new SimpleLoadingStep("Load shop", "LOADING_HINT_INIT_SHOP", 5, LoadShop));
        AddStep(new SimpleLoadingStep("Load notification", "LOADING_HINT_NOTIFICATION", 1, LoadNotifications));
        // Does no work of its own; its result is whether UIMatchThumbCreator exists, which the
        // preloaded resources provide.
        AddStep(new SimpleLoadingStep("Init match thumb", "LOADING_HINT_MATCH_REPLAY", 1, static () => AsyncAction.FromResult(UIMatchThumbCreator.I.Exists())));
        AddStep(new SimpleLoadingStep("Prepare datamanager for home scene", "LOADING_HINT_USER_DATA", 1, TellData));
    }

    static IEnumerator LoadSounds(AsyncAction done)
    {
        // AssetSounds.I is used without a null check, so this step belongs after the one that
        // loads preloadResources.
        yield return AssetSounds.I!.PreloadPhase(SoundPhase.Default);
        done.Invoke(true);
    }

    static IEnumerator LoadSocial(AsyncAction done)
    {
        yield return FriendData.I.Load(false);
        var chat = GlobalApp.Resolve<IChatManager>();
        var presence = GlobalApp.Resolve<IOnlineStatus>();
        // Both screens are loaded before the services start, and AllChatController is initialized
        // only after the chat manager.
        yield return ResourcePlaceholder.LoadCommand(nameof(FriendController));
        yield return ResourcePlaceholder.LoadCommand(nameof(AllChatController));
        chat.Initialize();
        presence.Initialize();
        GlobalApp.Resolve<TableInvitations>().Initialize();
        GlobalApp.Resolve<TournamentDoors>().Initialize();
        AllChatController.I?.Initialize();
        // Joining the public chat and fetching statuses need the live socket; without it they are
        // skipped and the step still succeeds. The join is not waited for.
        if (GlobalApp.Resolve<NodejsWebSocketManager>().IsValid)
        {
            chat.JoinPublicChat().Forget();
            presence.FetchStatuses();
        }
        done.Invoke(true);
    }

    /// <summary>Nobody waits for the store: who wants to buy something does.</summary>
    static IEnumerator LoadShop(AsyncAction done)
    {
        // An instance left from an earlier start is kept, so signing in again doesn't make a
        // second one.
        if (!GachaPackController.I.Exists()) Templates.Instantiate(nameof(GachaPackController), UIManager.I!.EffectContainer);
        var payments = GlobalApp.Resolve<IPaymentService>();
        if (!payments.IsReady) payments.Initialize().Forget();
        done.Invoke(true);
        yield break;
    }

    static IEnumerator LoadNotifications(AsyncAction done)
    {
        RedDotManager.I.Init();
        // Sent after RedDotManager is initialized, and not waited for.
        GlobalApp.Resolve<GameApiServices>().RedDotsRequest(new());
        if (!UserBanAlertController.I.Exists()) Templates.Instantiate(nameof(UserBanAlertController), UIManager.I!.Host);
        // Runs at every start, also for a controller that was there already; only the
        // instantiation is conditional.
        UserBanAlertController.I!.Initialize();
        if (!OverlayVFXManager.I.Exists()) Templates.Instantiate(nameof(OverlayVFXManager), UIManager.I!.EffectContainer);
        done.Invoke(true);
        yield break;
    }

    /// <summary>What could not be fetched at the sign-in is asked for again: nothing else would do so before the player misses it.</summary>
    static IEnumerator TellData(AsyncAction done)
    {
        FeatureData[] fetchedAtSignIn = [AccountData.I, RemoteData.I, VIPData.I, BattlePassData.I, LevelData.I, MatchHighlightData.I];
        // ToArray starts all the reloads before the first is waited for. Without it each would
        // begin only when the one before had ended: with VIPData and LevelData failed, the two
        // would load in turn instead of side by side.
        foreach (var load in fetchedAtSignIn.Where(static data => data.State == DataState.Failed).Select(static data => data.Load()).ToArray()) yield return load;
        // Raised after the reloads have ended, so listeners find their outcome in place.
        yield return GlobalApp.Resolve<IFeatureDataManager>().RaiseEvent(DataEvent.HomeSceneLoaded);
        done.Invoke(true);
    }
}

/// <summary>Makes the screens, a few in each frame.</summary>
sealed class PreloadUIsStep : ILoadingStep
{
    /// <summary>
    /// Set from the beginning so that Progress can be read before Run, which puts a new one in its
    /// place.
    /// </summary>
    IProgressReporter reporter = new ProgressReporter();

    public string Name => "Preload game UIs";

    public string Description => "LOADING_HINT_INIT_AUTO_POPUP";

    public float Progress => reporter.Progress;

    public int Weight => 20;

    public IEnumerator Run(AsyncAction callback)
    {
        reporter = new ProgressReporter();
        // An inner action takes the result, so that a failure can be handed on with a translated
        // message.
        var done = new AsyncAction();
        yield return UIManager.I!.PreloadDowloadedControllers(reporter, done);
        callback.Invoke(done.IsSuccess, done.IsSuccess ? "OK" : LocalizationManager.I!.Get("START_FAILED_TO_PRELOAD_UICONTROLLERS"));
    }
}
