using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// The screen that a Tien Len table lies on, and the only door to it: whoever wants to play, watch or come back calls one
/// of the static operations. There is one table at a time.
/// </summary>
public sealed class TLMN2GameSpawner : UIController
{
    const float SecondsUntilSoundsGo = 5;

    TLMN2GameSceneComponents? currentGame;

    /// <summary>Shows what lies behind the table.</summary>
    [UIOutlet("@bgMain")] public ResourcePlaceholder Background { get; set; } = null!;

    /// <summary>Takes a place at any table. Who hasn't enough to be led anywhere may choose a table that fits, or get some gold.</summary>
    public static void QuickPlay()
    {
        if (IsBlocked()) return;
        if (AccountData.I.Gold >= TLMN2Data.LeastGoldForQuickPlay) Create(static client => client.QuickPlay()).Forget();
        else ManualMatchMakingController.OpenForLittle(TLMN2Data.LeastGoldForQuickPlay);
    }

    /// <summary>Takes a place at a table with such stakes, or only watches.</summary>
    public static void MatchMaking(string category, long minBet, long maxBet, bool isReadonly, long minCurrency, bool isRanked, bool fromTutorial = false)
    {
        if (!isReadonly && IsBlocked()) return;
        var input = new JoinNormalTableInput { category = category, minBet = minBet, maxBet = maxBet, userGold = AccountData.I.Gold };
        Create(client => isRanked ? client.JoinRankedTable(input) : isReadonly ? client.ViewNormalTable(input) : client.JoinNormalTable(input), minCurrency, fromTutorial: fromTutorial).Forget();
    }

    public static void CreateCasualGame(ITLMN2TableSetting setting, long minCurrencyRequired)
    {
        if (setting.Category == TLMN2Category.Casual) Create(client => client.CreateCasualTable(setting), minCurrencyRequired).Forget();
        else UIToast.I?.Show_LOC("error.create_casual_table_invalid_category");
    }

    public static void ViewCasualTable(ViewCasualTableInput input) => Create(client => client.ViewCasualTable(input)).Forget();

    /// <inheritdoc cref="ITLMN2GameSpawner.ShowTable"/>
    public static Task ShowTable()
    {
        UIManager.I!.Show<TLMN2GameSpawner>(UIMode.FullScreen)!.SpawnScene("GameSceneComponents_TLMN2");
        return TLMN2GameSceneComponents.I!.WaitUntilStanding();
    }

    /// <summary>Shows a recorded match from its begin.</summary>
    /// <param name="mainPlayerId">Whose place is the lower one; the record's own choice when there is none.</param>
    /// <param name="index">Which match of a series.</param>
    public static void Replay(string? mainPlayerId, IMatchHistoryRecord? record, int index)
    {
        // A match that somebody plays must not end by this.
        if (Utils.IsInGame() && TLMN2GameSceneComponents.I is not TLMN2GameSceneComponents_Replay)
        {
            UIToast.I?.Show_LOC("REPLAY_WHILE_PLAYING");
            return;
        }
        var ready = TLMN2ReplayData.I.Replay(mainPlayerId, record, index);
        if (ready.IsSuccess) UIManager.I!.Show<TLMN2GameSpawner>(UIMode.FullScreen)!.SpawnScene("GameSceneComponents_TLMN2_Replay");
        else UIToast.I?.Show_LOC(ready.CodeStr ?? "");
    }

    /// <summary>Back to the lobby, which learns what the match has changed.</summary>
    /// <param name="table">The table that was left, if it is known.</param>
    public static void DestroyGame(ITLMN2TableData? table)
    {
        if (UIManager.I?.GetOnStack<TLMN2GameSpawner>() is not { } screen) return;
        UnloadGameSounds(SecondsUntilSoundsGo);
        screen.RemoveScene();
        var isPlayed = table is { Settings.IsReplay: false };
        if (isPlayed && table!.Settings.BetAmount.GetId() == ItemIds.Gold && LobbyController.I.Exists()) LobbyController.I.CheckOutOfGold();
        screen.HideThis();
        if (TutorialController.MatchFromTutorial && LobbyController.I.Exists()) TutorialDirectionController.ReturnTo();
        TutorialController.MatchFromTutorial = false;
        if (!isPlayed) return;
        MatchBlocks.LeaveMatch();
        MatchHistoryData.I.DeleteCache(AccountData.I.UserId);
        DataEvent[] events = table!.Settings.IsRankingMatch ? [DataEvent.PlayedGame, DataEvent.PlayedRanked] : [DataEvent.PlayedGame];
        GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvents(events));
        if (BattlePassData.I.HasRunningSession()) BattlePassData.I.Load(true);
        if (AccountData.I.IsDirty) AccountData.I.RefreshInventory().Forget();
        // A match may have ended while the user could not see it.
        else AccountData.I.RefreshMeWallet().Forget();
    }

    /// <summary>Forgets the tables' sounds after so many seconds, unless another table needs them by then.</summary>
    public static void UnloadGameSounds(float delay) => GlobalCoroutine.I.WaitFor(delay, static () =>
    {
        var isTienLen = UIManager.I?.GetOnStack<TLMN2GameSpawner>() != null;
        if (!isTienLen) AssetSounds.I?.UnloadPhase(SoundPhase.TLMN);
        if (!Utils.IsInGame()) AssetSounds.I?.UnloadPhase(SoundPhase.GameScene);
    });

    /// <summary>The table is left by its own button.</summary>
    public override bool HandleBack() => true;

    public override bool CanShowAnew => false;

    /// <summary>Whoever has run away from a match is told how long to wait for the next.</summary>
    static bool IsBlocked()
    {
        if (!GlobalApp.Resolve<IConfigAll>().ConfigConstants.IsOnBlockMatching(out var remain)) return false;
        var texts = LocalizationManager.I!;
        UIAlertController.ShowAlert(texts.Get(LangCode.TITLE_ALERT), texts.Get("MATCH_BLOCKED", Utils.FormatTimeSpan(remain)), AlertButton.Ok).Forget();
        return true;
    }

    static async Task Create(Func<ITLMN2Tables, AsyncAction<ITLMN2TableData>> join, long minCurrencyRequired = 0, bool fromTutorial = false)
    {
        if (Utils.IsInGame())
        {
            Log.Error("TLMN2GameSpawner: already spawned TLMN.");
            return;
        }
        if (GlobalApp.Resolve<NetMaintainManager>() is { IsMaintain: true } notice)
        {
            notice.ShowMaintainMessage();
            return;
        }
        var client = TLMN2Data.I;
        try
        {
            AsyncAction<ITLMN2TableData> joined;
            using (Busy.Cover())
            {
                await GlobalApp.Resolve<IFeatureDataManager>().GetFeatureData<TLMN2Data>()!.Load(false);
                joined = await join(client);
                if (joined.IsSuccess)
                {
                    var showing = ShowTable();
                    TutorialController.MatchFromTutorial = fromTutorial;
                    await showing;
                }
            }
            if (joined.IsSuccess || client.IsComingBack) return;
            TellWhyNot(joined, minCurrencyRequired);
            // The place may have been given all the same.
            if (joined.CodeStr == CoroutineExtension.TimeoutCode) client.ComeBack();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            // The place may be taken already, and nobody would play there.
            if (client.Data != null) client.RequestLeaveTable().Forget();
            DestroyGame(null);
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "TLMN2_JOIN_EXCEPTION", AlertButton.Ok).Forget();
        }
    }

    /// <param name="minCurrencyRequired">For a server that doesn't say how much it is.</param>
    static void TellWhyNot(AsyncAction<ITLMN2TableData> joined, long minCurrencyRequired)
    {
        var (texts, code) = (LocalizationManager.I!, joined.CodeStr ?? "");
        if (code == "error.not_enough_currency" && joined.DeserializeRawResult<not_enough_currency>() is { minCurrencyRequired: > 0 and var required }) minCurrencyRequired = required;
        var reason = code == "error.not_enough_currency" ? texts.Get(code, Utils.FormatMoneyBKM(minCurrencyRequired)) : texts.Get(code);
        UIAlertController.ShowAlert(texts.Get(LangCode.TITLE_ALERT), reason, AlertButton.Ok).Forget();
    }

    /// <summary>Puts a new table in place of the one before.</summary>
    void SpawnScene(string template)
    {
        RemoveScene();
        GlobalCoroutine.I.StartCoroutine(AssetSounds.I!.PreloadPhase(SoundPhase.GameScene, SoundPhase.TLMN));
        var scene = Templates.Instantiate(template, Host, false);
        TLMN2GameSceneComponents.I = currentGame = scene.Get<TLMN2GameSceneComponents>()!;
        GlobalApp.Resolve<TableState>().Table = scene;
        scene.SetActive(true);
        ShowBackground();
    }

    /// <summary>The player's own choice for this kind of match.</summary>
    void ShowBackground()
    {
        var id = CheatController.TakeBackground() ?? TLMN2GameSceneComponents.TLMN2?.Data?.Settings.Category switch
        {
            TLMN2Category.Ranked => RemoteData.I.ModeRankBackground,
            TLMN2Category.SatPhat => RemoteData.I.ModeSoloBackground,
            _ => RemoteData.I.ModeNormalBackground,
        };
        if (Background.ResourceId == id && Background.IsLoaded) return;
        Background.UnLoad(false);
        Background.SetId(id ?? "");
        Background.Load().Forget();
    }

    void RemoveScene()
    {
        TLMN2GameSceneComponents.I = null;
        if (!currentGame.Exists()) return;
        currentGame.Host.SetActive(false);
        currentGame.Host.Destroy();
        currentGame = null;
    }
}
