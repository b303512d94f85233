/*
 * Runs the client's command handlers for one seat without a scene or a socket, driven from
 * outside. Sit has to come first, as it builds the model and the handlers and empties both queues.
 * Hear then merely queues commands, and CatchUp puts them through the handlers. These call back
 * into the same object, which is their table view, their socket and their source of profiles; what
 * they send lands in Requests, where the caller fetches it.
 */
using System.Collections;
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Tests;

/// <summary>
/// The client's real model of a table, with somebody before it who decides at once or lets the time run out. What it sends
/// waits in <see cref="Requests"/>.
/// </summary>
sealed class RefereeClient(string id, Random random, Func<string, long> purse) : UnseenTable, IXDGameServer, IXDPeople
{
    readonly Queue<IXDGameCommand> inbox = [];
    /// <summary>
    /// Draws a number from the shared generator, so creating a client already changes what a seeded
    /// run does next.
    /// </summary>
    readonly XiDachMind mind = new(random, random.NextDouble());
    /// <summary>
    /// Null until Sit; Answer cannot be called before.
    /// </summary>
    XDCommandHandlers? handlers;

    public IXDTableData Table { get; private set; } = null!;

    /// <summary>The chance that the person is not looking.</summary>
    public double Absence { get; set; }

    public Queue<(string Command, JToken Payload)> Requests { get; } = [];

    /// <summary>What the account shows.</summary>
    public long Gold { get; private set; }

    public string UserId => id;

    /// <summary>
    /// Once true it stays true, even through another Sit.
    /// </summary>
    public bool HasLeft { get; private set; }

    /// <summary>What was told of the last dealer; null for who has not seen one chosen.</summary>
    public LeaderType? WhyDealer { get; set; }

    /// <summary>Has no connection.</summary>
    public bool IsLost { get; set; }

    public void Sit(JoinTable_Response answer)
    {
        // Goes through JSON and back, so the model shares no objects with the table that gave the
        // answer.
        var table = new XDTableData(Travel(answer), false, id);
        foreach (var player in table.Players) player.Profile = ProfileOf(player.Id);
        Table = table;
        Gold = purse(id);
        handlers = new XDCommandHandlers(table, this, this, new TrustedTime(), this);
        inbox.Clear();
        Requests.Clear();
        // Has to follow the clearing of the inbox. Somebody who sits down in the middle of a phase
        // gets its question from here, as the command that began it has passed.
        if (XDData.GetUnfinishedPhase(table) is { } phase) inbox.Enqueue(phase);
    }

    public void Hear(object envelope)
    {
        // What is missed is not kept; a later Sit brings the whole state instead.
        if (IsLost) return;
        foreach (var step in XDGameServer.Unfold(WireJson.Read<XDGameCommand>(WireJson.Write(envelope))!)) inbox.Enqueue(step);
    }

    /// <summary>
    /// Runs at once and so overtakes commands that still wait in the inbox.
    /// </summary>
    public void Answer(string command, object data) => Finish(handlers!.HandleCommand(new XDGameCommand { cmd = command, data = JToken.FromObject(data) }));

    /// <summary>Handles everything that has come.</summary>
    public void CatchUp()
    {
        while (inbox.TryDequeue(out var command)) Finish(handlers!.HandleCommand(command));
    }

    static T Travel<T>(T record) => WireJson.Read<T>(WireJson.Write(record))!;

    /// <summary>Runs a routine without waiting: nothing here takes time.</summary>
    static void Finish(IEnumerator routine)
    {
        // A nested routine runs to its end before the outer one goes on; any other yielded value
        // is passed over.
        while (routine.MoveNext())
            if (routine.Current is IEnumerator nested) Finish(nested);
    }

    IPublicProfile ProfileOf(string player) =>
        PublicProfileImpl.FromApiProfile(new() { id = player, display_name = player, wallet = new() { gold = purse(player) } });

    /// <summary>
    /// The dice fall when the routine runs, not when it is made. NextDouble stays below 1, so an
    /// Absence of 0 misses nothing and 1 misses everything; either way one number is drawn.
    /// </summary>
    IEnumerator Decide(Action decide, Action miss)
    {
        if (random.NextDouble() < Absence) miss();
        else decide();
        yield break;
    }

    // What the handlers know of people.

    public AsyncAction<IPublicProfile?[]> GetProfiles(params string[] userIds) =>
        AsyncAction<IPublicProfile?[]>.FromResult(true, [.. userIds.Select(ProfileOf)]);

    public void OnSettled(IXDPlayerData player)
    {
        if (player.IsMainPlayer) Gold = player.Profile!.Wallet!.gold;
    }

    // What the person before the screen does.

    public override IEnumerator AskTakeLeader(long expiredAt, AsyncAction? cb) => Decide(
        () => cb!.Invoke(mind.WantsToDeal(Gold, 0)),
        () => cb!.WithCodeStr("timeout").Invoke(false));

    public override IEnumerator AskBet(long expired, long[] bets, AsyncAction<long>? cb)
    {
        // The dealer places no bet. This answer comes during the call itself and draws no number.
        if (Table.GetMainPlayer() is { IsLeader: true })
        {
            cb!.WithCodeStr("Ignore").Invoke(false);
            return Nothing();
        }
        return Decide(() => cb!.Invoke(true, "", mind.ChooseBet(Gold, bets)), () => cb!.WithCodeStr("timeout").Invoke(false));
    }

    public override IEnumerator AskInput(IXDPlayerData player, TakeCardInfo? info, AsyncAction? cb) => Decide(
        () => cb!.Invoke(XiDachMind.WantsToHit(player.IsLeader, [.. player.Cards!.Select(static card => card.Identify)])),
        () => cb!.WithCodeStr("timeout").Invoke(false));

    /// <summary>
    /// Absence is a plain false here, without the "timeout" code that the other questions give.
    /// </summary>
    public override IEnumerator OnServerIdleCheck(long startAt, long endAt, AsyncAction? cb) => Decide(() => cb!.Invoke(true), () => cb!.Invoke(false));

    public override IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers)
    {
        HasLeft |= leavePlayers.Any(static player => player.IsMainPlayer);
        return Nothing();
    }

    public override IEnumerator OnPlayerBecomeLeader(string playerId, string[] registered, LeaderType reason, AsyncAction? cb)
    {
        WhyDealer = reason;
        return Nothing();
    }

    // The socket, as far as the handlers use it.

    public void Send(IXDGameCommand message, Action<JToken?>? onResponse = null) => Requests.Enqueue((message.Command!, JToken.FromObject(message.Data!)));

    /// <summary>
    /// An iterator, so the request is queued when the routine is run. Neither callback is invoked:
    /// whatever follows from the request has to come in through Hear.
    /// </summary>
    public IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null)
    {
        Requests.Enqueue((rpc, JToken.FromObject(data!)));
        yield break;
    }

    public event Action<IXDGameCommand>? OnCommand { add { } remove { } }
    public event Action<DisconnectCode>? OnDisconnected { add { } remove { } }
    public ISocketAny? SocketIO => null;
    public bool MainSocket => false;
    public bool IsOpening => false;
    public void ManualEnqueue(IXDGameCommand command) => inbox.Enqueue(command);
    /// <summary>
    /// Nothing here can connect, so a handler that tried to would fail the test.
    /// </summary>
    public AsyncAction Open() => throw new NotSupportedException();
    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) => throw new NotSupportedException();
    public void Close() { }
}
