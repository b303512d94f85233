/*
 * Connects the game's events with the table view and carries the user's answers back through
 * callbacks. OnStarted leads to Open, which needs a joined table, loads the scene and then
 * registers this object with XDData, after which the events arrive here. Most handlers pass
 * straight on to TableView and invoke the callback once its routine has ended. The three questions
 * share a pattern: a counter is raised when one opens, and its answer counts only while that
 * number is still the latest. Leaving ends in GoBackToLobby, whether the user, the game or a
 * missing table brings it about.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Through this the game drives the table on the screen. It runs each routine to its end before it goes on to the next
/// event, so what takes its time here holds back all that follows.
/// </summary>
public sealed class XDTable : UIResolver, IXDActionHandler
{
    /// <summary>Questions to the user that were opened so far. Only the last one of its kind may still be answered.</summary>
    long tCount, bCount, iCount;

    [UIOutlet("@[Button] Exit")] public UIButton BtnBack { get; set; } = null!;

    [UIOutlet("View")] public XDTableView TableView { get; set; } = null!;

    public bool IsValid => this.Exists() && Host.Exists();

    public Component Context => this;

    public IXDTableData? Data => XDData.I?.Data;

    public string MainPlayerId => AccountData.I.UserId;

    static ITime Time => GlobalApp.Resolve<ITime>();

    /// <summary>
    /// Clears the old table before the new one is built, and reports success only when the view's
    /// routine is over. The exit button is set without a toast, since a rebuilt table may find the
    /// user already registered to leave; for somebody with no seat it keeps its state.
    /// </summary>
    public IEnumerator Construct(bool newTable, AsyncAction? cb)
    {
        yield return TableView.Cleanup();
        if (Data?.GetMainPlayer() is { } me) yield return OnRegisterLeaveTable(me.IsLeaving, false);
        yield return TableView.Construct(this, newTable);
        XDGameSceneComponents.I!.IsStanding = true;
        cb?.Invoke(true, "OK");
    }

    public IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb)
    {
        // If a second question opens while the first is pending, tCount goes from 1 to 2. A late
        // answer to the first then compares 1 with 2 and is dropped without invoking its callback.
        // The number is taken at the call itself, as this method is no iterator; AskBet and
        // AskInput take theirs when their routine first runs.
        var count = ++tCount;
        return TableView.AskTakeLeader(expiredAt, (take, error) =>
        {
            if (count == tCount) cb?.WithCodeStr(error).Invoke(take, error);
        });
    }

    public IEnumerator AskBet(long expired, long[] bets, AsyncAction<long>? cb)
    {
        // The pattern also fails when there is no table or no main player, so both are refused
        // here as well. A refusal leaves bCount alone, and a bet question that is still open stays
        // valid.
        if (Data?.GetMainPlayer() is not { IsLeader: false, IsGuest: false })
        {
            cb?.WithCodeStr("Ignore").Invoke(false, "Main player no need to bet.");
            yield break;
        }
        var count = ++bCount;
        yield return TableView.AskBet(expired, bets, (amount, error) =>
        {
            // Success is judged by the missing error and not by the amount, so 0 without an error
            // still counts as a bet.
            if (count == bCount) cb?.WithCodeStr(error).Invoke(string.IsNullOrEmpty(error), error, amount);
        });
    }

    public IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb)
    {
        if (player.Id != MainPlayerId)
        {
            cb?.WithCodeStr("ignore").Invoke(false, "ignore");
            yield break;
        }
        var count = ++iCount;
        yield return TableView.AskTakeCard(player, info, (hit, error) =>
        {
            if (count == iCount) cb?.WithCodeStr(error).Invoke(hit, error);
        });
    }

    public void OnWalletUpdated(IXDPlayerData[] players)
    {
        foreach (var player in players) TableView.GetPlayerView(player.Id)?.OnWalletUpdated();
    }

    public IEnumerator OnPlayersPromoted(IXDPlayerData[] players)
    {
        foreach (var player in players) TableView.GetPlayerView(player.Id)?.OnPromoted();
        yield break;
    }

    public IEnumerator OnGameStarted()
    {
        OnWalletUpdated([.. Data?.Players ?? []]);
        yield break;
    }

    public IEnumerator Deal(AsyncAction? cb)
    {
        yield return TableView.Deal();
        cb?.Invoke(true, "OK");
    }

    public IEnumerator ResetToWaitingRoom(bool notEnoughPlayers)
    {
        TableView.ResetToWaitingRoom();
        yield break;
    }

    public IEnumerator PlayEndGameAndReward(AsyncAction? cb)
    {
        var isAutoWin = false;
        // The value stays false when there is no table or no leader, because GetPoints is then not
        // called.
        Data?.Players.FirstOrDefault(static player => player.IsLeader)?.GetPoints(out _, out _, out isAutoWin);
        yield return TableView.PlayEndGameAndReward(isAutoWin);
        // Has to come before Cleanup, while the result of the round is still on the table.
        UIManager.I?.Afterimage.Take();
        yield return TableView.Cleanup();
        // Not awaited, so the callback below doesn't wait for it.
        QuestData.I?.TellFinished().Forget();
        cb?.Invoke(true, "OK");
    }

    public IEnumerator Cleanup(AsyncAction? cb)
    {
        yield return TableView.Cleanup();
        cb?.Invoke(true, "OK");
    }

    public IEnumerator OnBeginTurn(IXDPlayerData player, long startAt, long endAt)
    {
        TableView.OnBeginTurn(player, startAt, endAt);
        yield break;
    }

    public IEnumerator OnPlayerTakeCard(IXDPlayerData player, Card newCard, AsyncAction? cb) => TableView.OnPlayerTakeCard(player, newCard, cb);

    public IEnumerator OnPlayerPassTurn(IXDPlayerData player, IXDPlayerData? nextOrderPlayer, IXDPlayerData? nextPlayer, AsyncAction? cb)
    {
        TableView.OnPlayerPassTurn(player, nextPlayer);
        cb?.Invoke(true, "OK");
        yield break;
    }

    public IEnumerator OnPlayerBecomeLeader(string playerId, string[] registered, LeaderType reason, AsyncAction? cb) => TableView.OnPlayerBecomeLeader(playerId, reason, cb);

    public IEnumerator OnPlayerBet(IXDPlayerData player, long currentBet, AsyncAction? cb)
    {
        // The bet sound is asked for only when the user's own bet arrives.
        TableView.OnPlayerBet(player, currentBet, player.Id == MainPlayerId, cb);
        yield break;
    }

    public IEnumerator OnServerIdleCheck(long startAt, long endAt, AsyncAction? cb)
    {
        // The time left is scaled by a thousandth: 15000 before endAt gives a Timeout of 15. When
        // endAt has passed already, Math.Max lifts the difference to 1, so the Timeout is 0.001
        // and never zero or negative. Without a choice by then the answer is No.
        var question = new UIAlertAutoChoseData
        {
            Title = LocalizationManager.I!.Get(LangCode.TITLE_INFO),
            Message = LocalizationManager.I.Get("XIDACH_IDLE_CHECK_MESSAGE"),
            Commands = [AlertButton.Yes, AlertButton.No],
            AutoChoseOption = AlertButton.No,
            Timeout = Math.Max(1, endAt - Time.Timestamp) * 0.001f,
        };
        var answer = new AsyncAction<AlertButton>();
        yield return UIManager.I!.Show<IdleCheckToContinueController>(UIMode.Overlay, question)!.WaitButton(answer);
        // Only Yes counts as success. Result may be read here because WaitButton has been run to
        // its end.
        cb?.Invoke(answer.Result == AlertButton.Yes, answer.Result.ToString());
    }

    public IEnumerator OnPlayerChatted(IChatMessage message)
    {
        XDPlayerInteraction.Show(message, TableView.GetPlayerView);
        yield break;
    }

    /// <summary>It shows when the dealer is chosen.</summary>
    public IEnumerator OnPlayerWantToBeLeader(string playerId, string[] cuopCaiPlayerIds)
    {
        yield break;
    }

    public IEnumerator OnPlayerJoined(IXDPlayerData newPlayer)
    {
        // A main player who joins may be registered to leave already, so the button follows the
        // data before the seats are drawn.
        if (newPlayer.IsMainPlayer) yield return OnRegisterLeaveTable(newPlayer.IsLeaving, false);
        yield return TableView.OnPlayerJoin(newPlayer);
    }

    public IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers)
    {
        // When the user is among those who leave, the others are not taken off their seats one by
        // one, as the whole table is closed.
        if (Array.Find(leavePlayers, player => player.Id == MainPlayerId) is not { } me)
        {
            yield return TableView.OnPlayerLeave(leavePlayers);
            yield break;
        }
        // Only these three reasons are explained to the user. The text key ends in the name of the
        // enum member, so renaming one changes the key that is looked up.
        if (me.LeaveReason is XDLeaveReason.Disconnected or XDLeaveReason.Idle or XDLeaveReason.NotEnoughGold) UIToast.I?.Show_LOC($"XIDACH_LEAVE_{me.LeaveReason}");
        GoBackToLobby();
    }

    public IEnumerator OnPlayerDisconnect(IXDPlayerData[] disconnectedPlayers) => ShowConnections(disconnectedPlayers);

    public IEnumerator OnPlayerReconnect(IXDPlayerData[] reconnectPlayers) => ShowConnections(reconnectPlayers);

    public IEnumerator OnRegisterLeaveTable(bool isLeaving, bool showToast)
    {
        BtnBack.State = isLeaving ? "@[State] Registered" : "@[State] Normal";
        if (showToast) UIToast.I?.Show_LOC(isLeaving ? "REGISTER_EXIT_APPROVED" : "REGISTER_CANCEL_EXIT_APPROVED");
        yield break;
    }

    protected override void OnStarted()
    {
        BtnBack.OnClick += OnClickBack;
        TableSceneComponents.Open(this, Open);
    }

    /// <summary>Has the scene prepared and hands it to the game.</summary>
    IEnumerator Open()
    {
        if (Data == null)
        {
            yield return UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, "XI_DACH_NO_JOINED_TABLE", AlertButton.Ok);
            GoBackToLobby();
            yield break;
        }
        InGameCurrencyIcon.RaiseChange(ItemIds.Gold);
        // Loading must be finished before the handler is set, because from then on events may
        // reach the views.
        yield return XDGameSceneComponents.I!.Load();
        yield return XDData.I!.SetHandlerAndStartGame(this);
    }

    /// <summary>During a round leaving is only registered, and a second press takes that back. Nobody has to wait for a table that can't be reached.</summary>
    void OnClickBack()
    {
        // Passes true when the user can leave at once, or can't but isn't registered yet. If he
        // can't and IsLeaving is true, the pattern fails and false withdraws the registration.
        // Without a main player the pattern fails too, so CanLeaveNow alone decides.
        if (Data is { } table) XDData.I!.RegisterLeaveTable(table.CanLeaveNow() || table.GetMainPlayer() is { IsLeaving: false });
        else GoBackToLobby();
    }

    static void GoBackToLobby()
    {
        // Tells the data first and then takes the game off the screen. Both steps are skipped when
        // their object is missing, so this also works when no table was ever joined.
        XDData.I?.OnLeavedAndBackToLobby();
        UIManager.I?.GetOnStack<XDGameSpawner>()?.DestroyGame();
    }

    IEnumerator ShowConnections(IXDPlayerData[] players)
    {
        // Serves disconnects and reconnects alike; players without a visible view are passed over.
        foreach (var player in players) TableView.GetPlayerView(player.Id)?.ShowConnection();
        yield break;
    }
}
