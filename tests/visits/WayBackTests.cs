/*
 * Interrupts matches of two card games at chosen moments and checks where the player ends up.
 * PlayUntil brings the game to a moment, an interruption follows, and Answer presses whatever can
 * be pressed until the player is at a table or in the lobby with nothing reconnecting or loading.
 * IsAtTable, IsInLobby and IsThere read the program's shared state afresh at each call, so they
 * can serve as conditions for the waits. Leave and CheckPurse then close the visit from the lobby,
 * where the gold is shown.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// Whatever happens at whatever moment of a match: afterwards the player is at his table or in the lobby, with the right money, and every
/// button answers.
/// </summary>
public sealed class WayBackTests(ITestOutputHelper output) : TableVisitTest
{
    /// <summary>
    /// Far above the stakes of 100 and 3000 played for here, so the rounds of a test don't use it
    /// up.
    /// </summary>
    const int Rich = 50_000_000;

    /// <summary>What is pressed to go on with a round, the first that can be.</summary>
    static readonly string[] answers = ["Ok", "@[Button] SameBet", "@[Button] TakeLeader", "Stake1", "@[Button] SkipTurn", "@[Button] TakeCard", "@[Button] Suggest", "@[Button] Pass"];

    static ITLMN2TableData? TienLen => TLMN2Data.I.Data;

    static IXDPlayerData? XiDach => XDData.I!.Data?.GetMainPlayer();

    /// <summary>
    /// Holds for either game: its page must be on top and its data present, and the first game must
    /// also have finished showing what happened. A page that covers the table makes it false.
    /// </summary>
    static bool IsAtTable => UIManager.I!.GetTopController() is TLMN2GameSpawner && TienLen != null && TLMN2Data.I.IsIdle || UIManager.I.GetTopController() is XDGameSpawner && XiDach != null;

    /// <summary>
    /// No controller on top means that no page covers the lobby.
    /// </summary>
    static bool IsInLobby => UIManager.I!.GetTopController() == null && LobbyController.I is { Host.ActiveInTree: true };

    /// <summary>
    /// Each moment runs through all six interruptions in one visit, so ten moments make sixty
    /// cases. An interruption starts from wherever the one before left the player, at the table or
    /// in the lobby.
    /// </summary>
    [Theory]
    [InlineData("countdown")]
    [InlineData("deal")]
    [InlineData("own turn")]
    [InlineData("their turn")]
    [InlineData("result")]
    [InlineData("dealer sought")]
    [InlineData("bets")]
    [InlineData("own draw")]
    [InlineData("their draw")]
    [InlineData("settlement")]
    public void There_is_a_way_back_from(string moment)
    {
        (string Name, Action Do)[] interruptions =
        [
            ("the connection is lost twice", () =>
            {
                // The first loss is mended before the second comes. The second is left open, and
                // the Answer after the interruption waits for it.
                LoseConnection();
                Hurry(() => !Reconnector.I!.IsReconnecting);
                LoseConnection();
            }),
            ("a page covers the table", () =>
            {
                UIManager.I!.Show<ShopController>(UIMode.FullScreen);
                // The page must really have opened before it is hidden, or the table would never
                // have been covered.
                Hurry(static () => UIManager.I!.GetTopController() is ShopController { Host.ActiveInTree: true });
                UIManager.I.Hide<ShopController>();
            }),
            ("a new day begins", static () => GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvent(DataEvent.NewDate))),
            ("the program starts again", () =>
            {
                EndProgram();
                Launch();
                ReturnToLobby();
            }),
            ("the server starts again", () =>
            {
                Run(Server.Restart);
                // Returns only when the loss has been noticed; otherwise the Answer that follows
                // could find nothing reconnecting yet and end too early.
                Hurry(static () => Reconnector.I!.IsReconnecting);
            }),
            ("somebody else plays here meanwhile", () =>
            {
                var id = AccountData.I.UserId;
                SignOut();
                Do("@[Button] Device");
                ReturnToLobby();
                Assert.NotEqual(id, AccountData.I.UserId);
                // CheckPurse reads the gold shown in the lobby, so the other account has to be
                // there first.
                Hurry(static () => IsInLobby);
                CheckPurse();
                SignOut();
                Do("@[Button] Google");
                Do("Account");
                ReturnToLobby();
                Assert.Equal(id, AccountData.I.UserId);
            }),
        ];
        Launch();
        // One interruption signs out and must get the same account back, which it does by choosing
        // Google again.
        EnterWithGoogle("Thảo");
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, Rich);
        foreach (var (name, interrupt) in interruptions)
        {
            output.WriteLine($"{moment}: {name}");
            PlayUntil(moment);
            interrupt();
            Answer(static () => !Reconnector.I!.IsReconnecting && !UIManager.I!.IsUIWaitingActive() && (IsAtTable || IsInLobby));
            output.WriteLine(IsAtTable ? "back at the table" : "back in the lobby");
        }
        Leave();
        CheckPurse();
    }

    /// <summary>
    /// The gift reaches the server's books while the player sits at a table, and only after leaving
    /// is the lobby asked for it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lobby_also_learns_of_money_that_moved_unseen_at_the_table(bool isXiDach)
    {
        Launch();
        EnterAsGuest();
        if (isXiDach) XDGameSpawner.PlayGame(new XDBet(3000, 0), 1);
        else TLMN2GameSpawner.CreateCasualGame(new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Nhà mình", password = "tám", maxPlayers = 4 }, 0);
        Live(static () => IsAtTable);
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, Rich);
        Leave();
        Live(static () => AccountData.I.Gold >= Rich);
    }

    [Fact]
    public void A_lobby_that_is_lost_and_found_leaves_the_table_alone()
    {
        Launch();
        EnterAsGuest();
        PlayUntil("own turn");
        var table = TienLen;
        Click("@[Button] Chat");
        Run(() => Server.Tests.DropLobby(AccountData.I.UserId));
        Hurry(static () => Reconnector.I!.IsReconnecting);
        Hurry(static () => !Reconnector.I!.IsReconnecting && !UIManager.I!.IsUIWaitingActive());
        // Asks for the very same object, not just an equal id: the table's data must have outlived
        // the loss of the lobby.
        Assert.Same(table, TienLen);
        Assert.True(AllChatController.I!.GetChat(AllChatTypes.TLMN2)!.SendChatMessage("mình đây", false));
    }

    /// <summary>
    /// A friend opens the table and the player only looks on. If the friend leaves during the
    /// interruption, no table is expected afterwards; if he stays, it must be the one with the same
    /// id.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_only_watches_comes_back_while_there_is_a_table(bool isOpen)
    {
        Launch();
        EnterAsGuest();
        var friend = Run(async () => await TienLenClient.Connect(Server, await Server.Guest()));
        var wish = new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Nhà mình", password = "tám", maxPlayers = 4 };
        var table = Run(() => friend.Send<CreateTableOutput>("createCasualTable", wish)).table!.id;
        TLMN2GameSpawner.ViewCasualTable(new() { tableId = table, password = "tám" });
        Hurry(static () => IsAtTable);
        LoseConnection();
        // Sent only after the connection is gone, so the player can't see the table close.
        if (!isOpen) Run(() => friend.Send("requestLeaveTable", new { }));
        Answer(static () => !Reconnector.I!.IsReconnecting && !UIManager.I!.IsUIWaitingActive() && (IsAtTable || IsInLobby));
        Assert.Equal(isOpen ? table : null, TienLen?.Id);
        Leave();
    }

    /// <summary>
    /// The first five moments belong to one game, the rest to the other. "deal" is a running match
    /// still being shown, "their turn" one that has come to rest, and "own turn" also needs the
    /// play button on screen. A name not listed is taken as the settlement.
    /// </summary>
    static bool IsThere(string moment) => moment switch
    {
        "countdown" => TLMN2GameSceneComponents.I?.VFXStartGameCountdown.IsPlaying == true,
        "deal" => TienLen is { State: TLMN2TableState.Playing } && !TLMN2Data.I.IsIdle,
        "own turn" => TienLen is { CurrentTurn: { } turn } table && turn.IsActor(table.MainPlayerId) && TLMN2GameSceneComponents.I!.MyPlayerView.BtnPlay.Host.ActiveInTree,
        "their turn" => TienLen is { State: TLMN2TableState.Playing, CurrentTurn: { } turn } table && !turn.IsActor(table.MainPlayerId) && TLMN2Data.I.IsIdle,
        "result" => TienLen is { State: TLMN2TableState.Ended },
        "dealer sought" => XDGameSceneComponents.I?.TableView.MainPlayerView.BtnTakeLeader.Host.ActiveInTree == true,
        "bets" => XDGameSceneComponents.I?.TableView.MainPlayerView.BetButtons.Host.ActiveInTree == true,
        "own draw" => XiDach is { State: XDPlayerState.InTurn },
        "their draw" => XDData.I!.Data?.Players.Any(static player => player is { IsMainPlayer: false, State: XDPlayerState.InTurn }) == true,
        _ => XiDach?.WinLose != null,
    };

    /// <summary>Sits down where that can happen, and answers whatever is asked until it does.</summary>
    void PlayUntil(string moment)
    {
        // Answer may also stop because the player has landed in the lobby, so the loop takes a new
        // seat and tries again until the moment is there.
        while (!IsThere(moment))
        {
            if (!IsInLobby) Hurry(static () => IsAtTable || IsInLobby);
            // Whoever was away for long may have lost his seat meanwhile, and takes another.
            if (IsInLobby)
            {
                if (moment is "countdown" or "deal" or "own turn" or "their turn" or "result") TLMN2GameSpawner.QuickPlay();
                else XDGameSpawner.PlayGame(new XDBet(3000, 0), 1);
                Answer(static () => IsAtTable);
            }
            Answer(() => IsThere(moment) || IsInLobby);
        }
    }

    /// <summary>Answers whatever is asked until it happens.</summary>
    void Answer(Func<bool> isDone)
    {
        // Each turn of the loop waits for the end or for a button, presses the first one in the
        // order of the list, and waits until it can't be pressed any more, so one question isn't
        // answered twice.
        while (true)
        {
            string? asked = null;
            // Who was away when the cards were dealt waits for the others' whole match.
            Hurry(() => isDone() || (asked = answers.FirstOrDefault(CanPress)) != null, 600);
            // The end is looked at before the buttons, so nothing is pressed once it is reached.
            // Past this line a button has been found.
            if (isDone()) return;
            ClickAtOnce(asked!);
            // Suggest alone plays no cards; Play has to follow it.
            if (asked == "@[Button] Suggest" && CanPress("@[Button] Play")) ClickAtOnce("@[Button] Play");
            Hurry(() => isDone() || !CanPress(asked!));
        }
    }

    /// <summary>
    /// Sees comes first, because See and the button on it are only asked for what is there.
    /// </summary>
    bool CanPress(string button) => Sees(button) && See(button).Get<Button>()!.Interactable && CanClick(button);

    void LoseConnection()
    {
        // Closes the game sockets from this side and the lobby's from the server's. A socket that
        // doesn't exist is passed over.
        foreach (var socket in new[] { GlobalApp.Resolve<ITLMN2Server>().SocketIO, GlobalApp.Resolve<IXDGameServer>().SocketIO }) socket?.Close(DisconnectCode.Error);
        Run(() => Server.Tests.DropLobby(AccountData.I.UserId));
        Hurry(static () => Reconnector.I!.IsReconnecting);
    }

    void SignOut()
    {
        SettingController.LogoutAndRestart().Forget();
        Live(() => Sees("@[Button] Device"));
    }

    /// <summary>By the table's own button, whatever goes on there.</summary>
    void Leave()
    {
        if (!IsAtTable) return;
        Hurry(() => CanClick("@[Button] Exit"));
        Click("@[Button] Exit");
        // Either the seat is given up at once, or leaving is only registered for the end of the
        // round. In the second case Answer plays on until the lobby appears.
        Hurry(() => IsInLobby || Sees("@[State] Registered"));
        Answer(static () => IsInLobby);
    }

    /// <summary>What the lobby shows is what the server has.</summary>
    void CheckPurse()
    {
        Play(1);
        // Noted before the refresh, so the comparison tells whether the program already knew the
        // right sum without asking.
        var shown = (long)AccountData.I.Gold;
        var refresh = AccountData.I.RefreshMeWallet();
        Live(() => refresh.IsDone);
        Assert.Equal(shown, (long)AccountData.I.Gold);
        Assert.Equal(Utils.FormatMoneyBKM(shown), Read("@[Text] Gold"));
    }
}
