namespace Tolvix.Game;

/// <summary>
/// The screen that a Xi Dach table lies on, and the only door to it: whoever wants to play or come back calls one of the
/// static operations. There is one table at a time.
/// </summary>
public sealed class XDGameSpawner : UIController
{
    const float SecondsUntilSoundsGo = 5;

    XDGameSceneComponents? currentGame;

    /// <param name="tier">Decides about the table.</param>
    public static void PlayGame(IXDBet bet, int tier) => DoPlayGame(table => table.JoinTable(bet, tier, "Spawner")).Forget();

    /// <inheritdoc cref="IXDData.JoinTestTable"/>
    public static void PlayTest(int[][][][] sheets) => DoPlayGame(table => table.JoinTestTable(sheets)).Forget();

    /// <summary>Shows the table that the user sits at now, in place of what was there before.</summary>
    public static Task ShowTable() => UIManager.I!.Show<XDGameSpawner>(UIMode.FullScreen)!.SpawnGame().WaitUntilStanding();

    /// <summary>Makes the table's scene, in place of an older one.</summary>
    public XDGameSceneComponents SpawnGame()
    {
        RemoveScene();
        GlobalCoroutine.I.StartCoroutine(AssetSounds.I!.PreloadPhase(SoundPhase.GameScene, SoundPhase.XiDach));
        var scene = Templates.Instantiate("GameSceneComponents_XiDach", Host, false);
        XDGameSceneComponents.I = currentGame = scene.Get<XDGameSceneComponents>()!;
        GlobalApp.Resolve<TableState>().Table = scene;
        scene.SetActive(true);
        return currentGame;
    }

    /// <summary>Back to the lobby, which learns what the rounds have changed.</summary>
    public void DestroyGame()
    {
        UnloadSoundsLater();
        RemoveScene();
        HideThis();
        if (XDData.I?.PrevData == null) return;
        if (LobbyController.I.Exists()) LobbyController.I.CheckOutOfGold();
        GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvents(DataEvent.PlayedGame));
        if (BattlePassData.I.HasRunningSession()) BattlePassData.I.Load(true);
        PublicProfileCache.FullApiUsers.Remove(AccountData.I.UserId);
        if (AccountData.I.IsDirty) AccountData.I.RefreshInventory().Forget();
        // A round may have ended while the user could not see it.
        else AccountData.I.RefreshMeWallet().Forget();
    }

    /// <summary>The table is left by its own button.</summary>
    public override bool HandleBack() => true;

    public override bool CanShowAnew => false;

    static async Task DoPlayGame(Func<IXDData, AsyncAction<IXDTableData>> join)
    {
        if (Utils.IsInGame())
        {
            Log.Error("XDGameSpawner: a table is open already.");
            return;
        }
        if (GlobalApp.Resolve<NetMaintainManager>() is { IsMaintain: true } notice)
        {
            notice.ShowMaintainMessage();
            return;
        }
        try
        {
            AsyncAction<IXDTableData> joined;
            using (Busy.Cover())
            {
                await XDData.I!.Load();
                joined = await join(XDData.I!);
                if (joined.IsSuccess) await ShowTable();
            }
            if (joined.IsSuccess || XDData.I is XDData { IsComingBack: true }) return;
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, joined.GetCodeStrFallback(joined.Message ?? ""), AlertButton.Ok).Forget();
            // The place may have been given all the same.
            if (joined.CodeStr == CoroutineExtension.TimeoutCode) (XDData.I as XDData)?.ComeBack();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            // The seat may be taken already, and nobody would play there.
            XDData.I?.RegisterLeaveTable(true);
            XDData.I?.OnLeavedAndBackToLobby();
            UIManager.I?.GetOnStack<XDGameSpawner>()?.DestroyGame();
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "XI_DACH_JOIN_EXCEPTION", AlertButton.Ok).Forget();
        }
    }

    static void UnloadSoundsLater() => GlobalCoroutine.I.WaitFor(SecondsUntilSoundsGo, static () =>
    {
        if (UIManager.I?.GetOnStack<XDGameSpawner>() == null) AssetSounds.I?.UnloadPhase(SoundPhase.XiDach);
        if (!Utils.IsInGame()) AssetSounds.I?.UnloadPhase(SoundPhase.GameScene);
    });

    void RemoveScene()
    {
        XDGameSceneComponents.I = null;
        if (!currentGame.Exists()) return;
        currentGame.Host.SetActive(false);
        currentGame.Host.Destroy();
        currentGame = null;
    }
}
