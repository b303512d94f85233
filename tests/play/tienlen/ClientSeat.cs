/*
 * Sits one client at a table without network or screen, so that a test can compare its state with
 * the server's. What the table says comes in through Hear, waits in the inbox and reaches Table
 * when CatchUp runs, where Apply hands each command to the handler that belongs to it. Choose
 * turns the client's own suggestion into the input for the server. IsToMove, Bet and HasLeft tell
 * the test how this seat stands, and are up to date only after CatchUp.
 */
using System.Reflection;
using static Vostrel.Rules.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>The client's real state of a match, fed with what travels, and somebody before it who plays as the client suggests.</summary>
sealed class ClientSeat
{
    readonly Func<string, long> moneyOf;
    readonly TLMN2CommandQueue queue = new(static _ => throw new NotSupportedException());
    readonly Queue<TLMN2GameCommand> inbox = [];

    /// <param name="seen">The answer to who comes, or comes back.</param>
    public ClientSeat(string id, TableInfo seen, Func<string, long> moneyOf)
    {
        (Id, this.moneyOf) = (id, moneyOf);
        // A round trip through the wire format gives this seat its own copy, so that it shares no
        // objects with the table it is compared with.
        seen = Travel(seen);
        // The proxy is made before the table that needs it, and looks up Seat.Table only when
        // called. It must not be asked for money flows before Table is set.
        var context = DispatchProxy.Create<ITLMN2Data, Context>();
        ((Context)(object)context).Seat = this;
        Table = new TLMN2TableData(context, seen.table!, id);
        foreach (var player in Table.GetPlayers()) player.Profile = ProfileOf(player.Id!);
        Table.OnGameResume(seen);
    }

    public string Id { get; }

    public TLMN2TableData Table { get; }

    public bool HasLeft { get; private set; }

    public bool IsToMove => Table is { State: TLMN2TableState.Playing, CurrentTurn: { } turn } && turn.IsActor(Id);

    /// <summary>
    /// Null unless the bet is waiting for this very player.
    /// </summary>
    public IBetInfo? Bet => Table.SatPhatData?.GetBetInfo() is { ActorId: { } actor } bet && actor == Id ? bet : null;

    public void Hear(string envelope) => inbox.Enqueue(WireJson.Read<TLMN2GameCommand>(envelope)!);

    public void CatchUp()
    {
        // One command may stand for several steps; they are applied in order before the next one
        // is taken.
        while (inbox.TryDequeue(out var command))
            foreach (var step in queue.WithFollowUps(command)) Apply(step);
    }

    /// <summary>What the client would suggest; nothing to pass.</summary>
    public PlayCardsInput Choose()
    {
        // With a main actor, no target means a free lead, and a target has to be beaten; without
        // one, only a chain of four pairs may come in. Round and turn are taken as present, so a
        // match must be in play. No suggestion gives an empty list of cards, which passes.
        var me = Table.MainPlayer!;
        var target = Table.CurrentRound!.GetLastPlayedSet(Table.CurrentRound.LastPlayerId);
        var set = Table.CurrentTurn!.HasMainActor()
            ? target == null ? me.SuggestFirstTurn(Table.CurrentTurn.IsFirstTurnOnFreshTable) : me.SuggestedSet(target)
            : me.TryGetFourPairsChain();
        return new PlayCardsInput { turnId = Table.CurrentTurn.Id, cards = [.. set?.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId) ?? []] };
    }

    static T Travel<T>(T record) => WireJson.Read<T>(WireJson.Write(record))!;

    void Apply(ITLMN2GameCommand command)
    {
        switch (command.Command)
        {
            case TLMN2Event.GameStarted:
                Table.OnGameStarted(Read<GameStarted_Emit>());
                Table.UpdateWalletCache();
                break;
            case TLMN2Event.PlayCard:
                Assert.Null(Table.OnPlayCards(Read<PlayCardsEmit>()).Error);
                break;
            case TLMN2Event.PassTurn:
                Assert.Null(Table.OnPassTurn(Read<PassTurnEmit>()).Error);
                break;
            case TLMN2Event.ManualStartTurn:
                // Its data is already an object of this type, so it is cast where the others are
                // deserialized.
                Table.OnStartTurn((ManualStartTurnEmit)command.Data!);
                break;
            case TLMN2Event.PlayerFinish:
                Table.OnPlayerFinished(Read<PlayerFinishedEmit>().scoreboard);
                break;
            case TLMN2Event.GameEnded:
                Table.OnEndGame(Read<GameEndData>());
                break;
            case TLMN2Event.PokerBetAction:
                Table.OnPokerBetAction(Read<SatPhat_PokerBetAction_Emit>());
                break;
            case TLMN2Event.CountDownToStart:
                Table.OnCountdownStart(Read<GameCountdownStartEmit>());
                break;
            case TLMN2Event.JoinTable:
                var joined = Read<JoinTable_Emit>().player!;
                // A seat must not hear of its own joining, since it was built from the answer to
                // that.
                Assert.NotEqual(Id, joined.id);
                joined.Profile = ProfileOf(joined.id!);
                Table.OnPlayerJoinTable(joined);
                break;
            case TLMN2Event.PlayerLeave or TLMN2Event.KickPlayer:
                var left = Read<LeavingPlayers>();
                // Once true it stays true, whoever leaves later.
                HasLeft |= left.leavingPlayers!.Any(player => player.playerId == Id);
                Table.OnWinPokerBetByLeaving(left);
                Table.OnPlayerLeaving(left);
                break;
            case TLMN2Event.GuestJoinTable:
                Table.OnGuestLeaving(new LeavingGuests { guestsIds = Read<GuestJoinTable_Emit>().guestsIds });
                break;
            case TLMN2Event.GuestLeave:
                Table.OnGuestLeaving(Read<LeavingGuests>());
                break;
            case TLMN2Event.Disconnect:
                Table.OnPlayerDisconnect(Read<Disconnect_Emit>().playerId);
                break;
            case TLMN2Event.Reconnect:
                Table.OnPlayerReconnect(Read<Reconnect_Emit>().player!.id);
                break;
        }

        T Read<T>() => command.Deserialize<T>()!;
    }

    IPublicProfile ProfileOf(string player) =>
        PublicProfileImpl.FromApiProfile(new() { id = player, display_name = player, wallet = new() { gold = moneyOf(player), silver = moneyOf(player) } });

    /// <summary>Of all that surrounds a table, its state only asks what money flows do.</summary>
    class Context : DispatchProxy
    {
        public ClientSeat Seat { get; set; } = null!;

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            // Any other question fails the test, so a new need of the client's state shows up
            // here.
            Assert.Equal(nameof(ITLMN2Data.ConvertMoneyFlows), method!.Name);
            var item = Seat.Table.Settings.IsFriendMode ? ItemIds.Silver : ItemIds.Gold;
            return MoneyFlows.ToItemChanges((IEnumerable<IMoneyFlow>?)arguments![0], item, id => Seat.Table.GetPlayerById(id)?.Profile);
        }
    }
}
