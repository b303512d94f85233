using System.Collections;
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

/// <summary>
/// A user at a table with the client's whole match code and nothing on the screen: each event is over as soon as it is applied. What would
/// have been shown is noted.
/// </summary>
sealed class SeatFollower : Component, ITLMN2ActionHandler, ITLMN2TableView
{
    ITLMN2Data source = null!;
    AsyncAction<ITLMN2TableData>? entering;

    /// <summary>Null when there is a real one.</summary>
    public SeatServer? Server { get; private set; }

    public TLMN2Data Match => (TLMN2Data)source;

    /// <summary>Null at no table.</summary>
    public ITLMN2TableData? Table => source.Data;

    public List<string> Shown { get; } = [];

    /// <summary>What happened at the table, and how everybody stood then.</summary>
    public List<string> Story { get; } = [];

    public List<IChatMessage> Talk { get; } = [];

    /// <summary>Called while a deal would be shown.</summary>
    public Action? OnDeal { get; set; }

    /// <summary>Answers for the user when it is the user's turn: a type, and cards as on the wire.</summary>
    public Func<ITLMN2Turn, (string Type, int[]? Cards)> Choose { get; set; } = static _ => ("none", null);

    /// <summary>Whether everything that has come is applied.</summary>
    public bool IsCaughtUp => entering is { IsDone: true } && Server is not { IsEmpty: false } && Match.IsIdle;

    ITLMN2TableView ITLMN2ActionHandler.View => this;
    bool ITLMN2ActionHandler.IsValid => this.Exists();
    Component ITLMN2ActionHandler.Context => this;

    /// <inheritdoc cref="SeatServer(string, Func{string, JToken, string?})"/>
    public static SeatFollower Of(string userId, Func<string, JToken, string?> ask)
    {
        var server = new SeatServer(userId, ask);
        var follower = Of(new TLMN2Data(server));
        follower.Server = server;
        return follower;
    }

    public static SeatFollower Of(ITLMN2Data match)
    {
        var follower = new SceneObject("Seat").Add<SeatFollower>();
        follower.source = match;
        return follower;
    }

    /// <summary>Lets everybody's profile be known, as it would be from the server.</summary>
    public static void Introduce(params IEnumerable<string> userIds)
    {
        foreach (var id in userIds) PublicProfileCache.LightApiUsers.Add(Profile(id, new()));
    }

    /// <summary>Goes to a table and follows it from there.</summary>
    public void Enter(Func<ITLMN2Tables, AsyncAction<ITLMN2TableData>> way)
    {
        StopAllRoutines();
        StartRoutine(Go());

        IEnumerator Go()
        {
            yield return Match.Load();
            yield return entering = way(Match);
            if (entering.IsSuccess) yield return Match.SetHandlerAndStartGame(this);
        }
    }

    /// <summary>Follows the table that the user is at by now.</summary>
    public void Show()
    {
        StopAllRoutines();
        StartRoutine(Match.SetHandlerAndStartGame(this));
    }

    /// <summary>Comes back after a lost connection.</summary>
    public void Resume() => Enter(static match =>
    {
        return ActionRoutine.Start<ITLMN2TableData>(Go);

        IEnumerator Go(AsyncAction<ITLMN2TableData> result)
        {
            yield return match.GetUnFinishedGame();
            var resume = match.Resume();
            yield return resume;
            result.Invoke(resume);
        }
    });

    /// <summary>What the client believes somebody to have.</summary>
    public long Money(string userId, bool isSilver = false) =>
        Table?.GetPlayerById(userId)?.Profile?.Wallet is { } wallet ? isSilver ? wallet.silver : wallet.gold : -1;

    protected override void OnUpdate() => Server?.Deliver();

    IEnumerator ITLMN2ActionHandler.Construct(ITLMN2TableData table, bool isResume)
    {
        // Otherwise all who follow a table in this process would count the same money.
        foreach (var player in table.GetPlayers()) OwnProfile(player);
        return Note($"table {(isResume ? "goes on" : "is there")}");
    }

    void ITLMN2TableView.OnGuestChange(string[] guestsIds) => Shown.Add($"guests: {string.Join(' ', guestsIds)}");

    IEnumerator ITLMN2ActionHandler.BackToLobby() => Note("lobby");

    IEnumerator ITLMN2TableView.OnJoinSpecificTableAccepted() => Note("own seat");

    IEnumerator ITLMN2TableView.OnWinPokerBetByLeaving(ITLMN2LeavingPlayers players) => Note("pot won");

    IEnumerator ITLMN2ActionHandler.OnPlayerLeaving(ITLMN2LeavingPlayers players) =>
        Note($"gone: {string.Join(' ', players.Players.Select(static player => player.PlayerId))}");

    IEnumerator ITLMN2ActionHandler.OnGameStarted()
    {
        yield return Note("deal");
        OnDeal?.Invoke();
    }

    IEnumerator ITLMN2ActionHandler.OnPlayerJoinTable(ITLMN2PlayerData player)
    {
        OwnProfile(player);
        return Note($"joined: {player.Id}");
    }

    IEnumerator ITLMN2TableView.OnStartTurn() => Note($"turn {Table!.CurrentTurn!.Id}: {Table.CurrentTurn.GetMainActor()}");

    IEnumerator ITLMN2ActionHandler.AskInput(TLMN2InputCallback callback)
    {
        // Nobody presses again at once, least of all while the connection is gone.
        if (Shown is [.., "refused"]) yield return Wait.Seconds(0.5f);
        var (type, cards) = Choose(Table!.CurrentTurn!);
        callback(type, cards, cards is { Length: > 0 } ? SetBase.CreateSet(TLMN2Modals.ToCards(cards, Table.MainPlayerId), SetBase.AllKinds) : null);
    }

    IEnumerator ITLMN2TableView.OnPlayerPlayCards(ITLMN2PlayCards playCard) => Note($"{playCard.Actor!.Id} plays {Cards.Text(playCard.CardSet!.Cards)}");

    IEnumerator ITLMN2TableView.OnPlayerPassTurn(ITLMN2PassTurn passTurn) => Note($"{passTurn.Actor!.Id} passes");

    IEnumerator ITLMN2TableView.OnMyPlayerPlayCards_Locally(ITLMN2Turn turn, int[] set, ICardSet cardSet) => Note($"I play {Cards.Text(cardSet.Cards)}");

    IEnumerator ITLMN2TableView.OnMyPlayerPassTurn_Locally(ITLMN2Turn turn) => Note("I pass");

    void ITLMN2TableView.OnMyPlayerMove_Refused(ITLMN2Turn turn) => Shown.Add("refused");

    IEnumerator ITLMN2TableView.OnEndRound() => Note("round over");

    IEnumerator ITLMN2TableView.OnPlayerFinished(ITLMN2PlayerFinish finishedPlayers) =>
        Note($"finished: {string.Join(' ', finishedPlayers.NewFinishedPlayers.Select(static player => player.Id))}");

    IEnumerator ITLMN2ActionHandler.OnEndGame(ITLMN2GameEndData endData) => Note("settled");

    IEnumerator ITLMN2ActionHandler.CountdownStart(long startAt) => Note("countdown");

    IEnumerator ITLMN2ActionHandler.StopCountdownStart() => Note("no countdown");

    IEnumerator ITLMN2TableView.OnPlayerChatted(IChatMessage message)
    {
        Talk.Add(message);
        yield break;
    }

    IEnumerator ITLMN2TableView.OnPlayerDisconnect(ITLMN2PlayerData player) => Note($"lost: {player.Id}");

    IEnumerator ITLMN2TableView.OnPlayerReconnect(ITLMN2PlayerData player) => Note($"back: {player.Id}");

    IEnumerator ITLMN2ActionHandler.OnTableDestroyed(string leaveReason) => Note(leaveReason);

    IEnumerator ITLMN2TableView.AskIdleCheck(ITLMN2IdleCheck idle, Action<string> callback)
    {
        callback("yes");
        return Note("idle check");
    }

    void ITLMN2ActionHandler.SimulateSelectCardPlay(int[] cards) { }

    IEnumerator ITLMN2TableView.OnPokerBetAction(ITLMN2SatPhatData satphat) => Note($"bet, pot {satphat.Pot}");

    IEnumerator ITLMN2TableView.OnRankedUpDown(string userId) => Note($"rank of {userId}");

    static void OwnProfile(ITLMN2PlayerData player) => player.Profile = Profile(player.Id!, ((TLMN2Modals.PlayerData)player).wallet);

    static PublicProfileImpl Profile(string id, UserWallet? wallet) => PublicProfileImpl.FromApiProfile(new()
    {
        id = id,
        wallet = new() { gold = wallet?.gold ?? 0, silver = wallet?.silver ?? 0, vora = wallet?.vora ?? 0, exp = wallet?.exp ?? 0 },
    });

    IEnumerator Note(string what)
    {
        Shown.Add(what);
        Story.Add($"{what}: " + string.Join(" ", (Table?.GetPlayers() ?? []).Where(static player => !player.IsWaiting).Select(player => $"{player.Id}:{player.CardCount}:{Money(player.Id!)}:{Money(player.Id!, true)}:{player.Result?.Rank}")));
        yield break;
    }
}
