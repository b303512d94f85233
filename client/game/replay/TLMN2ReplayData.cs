using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>
/// A recorded match in place of the one that the user plays: the table scene and the whole match client run on it and don't know
/// the difference. Every start begins with a fresh table.
/// </summary>
public sealed class TLMN2ReplayData : ITLMN2Data
{
    readonly TLMN2CommandQueue queue;
    TLMN2ReplayTableData? data;
    TLMN2ReplayServer? server;

    TLMN2ReplayData() => queue = new(this, handler => new TLMN2ReplayCommandHandler(handler, server!, data!.TrustedTime, this, data.MainPlayerId), static _ => { });

    public static TLMN2ReplayData I { get; } = new();

    public ITLMN2TableData? Data => data;

    public ITLMN2TableData? PrevData { get; private set; }

    /// <summary>The match that is shown, or its series.</summary>
    public TLMN2MatchHistoryRecordImpl? Record => data?.Record;

    /// <summary>Its number in the series.</summary>
    public int Index => data?.Index ?? 0;

    /// <summary>Makes a match ready to be shown from its begin, whatever was shown before.</summary>
    /// <param name="mainPlayerId">Whose place is the lower one.</param>
    public AsyncAction<ITLMN2TableData> Replay(string? mainPlayerId, IMatchHistoryRecord? record, int index)
    {
        if (record is not TLMN2MatchHistoryRecordImpl match || match.GetGameStartedTableData(index) is not { players: not null } start)
            return AsyncAction<ITLMN2TableData>.FromResult(false, codeStr: "TLMN2_REPLAY_NULL");
        DoReset();
        // The cards are still to be dealt.
        start.state = TLMN2TableState.WaitingToStart;
        data = new TLMN2ReplayTableData(this, match, start, match.SetMainPlayerId(mainPlayerId)!, index);
        foreach (var player in data.GetPlayers()) player.Profile = match.MakeProfile(player.Id, ((PlayerData)player).wallet);
        InGameCurrencyIcon.RaiseChange(data.Settings.IsRealMode ? ItemIds.Gold : ItemIds.Silver);
        return AsyncAction<ITLMN2TableData>.FromResult(true, data, "OK");
    }

    public IEnumerator SetHandlerAndStartGame(ITLMN2ActionHandler handler)
    {
        if (data is not { } table) yield break;
        server = new TLMN2ReplayServer(table.MainPlayerId, table.Record.GetReplayData()!.GetCommandAtIndex(table.Index), table.TrustedTime, table.Index);
        server.OnCommand += queue.Receive;
        yield return queue.Begin(handler);
        if (data != table) yield break;
        table.StartClock();
        server.SetHandlerAndStartGame(handler);
    }

    /// <summary>Runs to its end even when the table that asks for it is gone by then.</summary>
    public IEnumerator BackToLobby()
    {
        yield return GlobalCoroutine.I.StartCoroutine(Leave());
    }

    public Dictionary<string, ItemChangeGroup> ConvertMoneyFlows(IEnumerable<IMoneyFlow>? flows) =>
        data == null ? [] : data.Record.ConvertMoneyFlows(flows, data.GetPlayers().Select(static player => player.Profile).OfType<IPublicProfile>());

    // What a player may do is taken as done.

    public AsyncAction Send_LeaderStartGame() => AsyncAction.FromResult(true);

    public AsyncAction Send_LeaderKick(string playerId) => AsyncAction.FromResult(true);

    public AsyncAction Send_PlayCards(PlayCardsInput input) => AsyncAction.FromResult(true);

    public AsyncAction Send_PassTurn(PlayCardsInput input) => AsyncAction.FromResult(true);

    public AsyncAction<string> RequestLeaveTable() => AsyncAction<string>.FromResult(true, "now", "OK");

    public void SendChat(string chatType, string content) { }

    public AsyncAction<ITLMNN2CancelLeaveTable> CancelLeaveTable() => throw new InvalidOperationException("Nobody leaves a recorded match later");

    IEnumerator Leave()
    {
        GlobalApp.Resolve<IOnlineStatus>().OutMatch();
        World.Current.Time.Scale = 1;
        var handler = queue.Handler ?? TLMN2GameSceneComponents.I?.Table;
        PrevData = data;
        if (handler != null) yield return handler.BackToLobby();
        yield return null;
        DoReset();
    }

    void DoReset()
    {
        PrevData = data ?? PrevData;
        data = null;
        server?.Stop();
        server?.OnCommand -= queue.Receive;
        server = null;
        queue.Clear();
    }
}
