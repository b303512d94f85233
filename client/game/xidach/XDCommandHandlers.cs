using System.Collections;
using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

/// <summary>
/// Turns what the server says into changes of the table and into what is seen of them, and asks the user for decisions.
/// One command is handled to its end before the next begins. Only chat and questions run beside, and a question ends with what it is about.
/// </summary>
public sealed partial class XDCommandHandlers(IXDTableData data, IXDActionHandler handler, IXDGameServer gameServer, ITime trustedTime, IXDPeople people)
{
    /// <summary>Who wanted to deal this time.</summary>
    string[] volunteers = [];

    /// <summary>What the table asks the user to decide now.</summary>
    Routine? question;

    public IEnumerator HandleCommand(IXDGameCommand command)
    {
        if (command.Command is XDCommands.NotEnoughReadyPlayers or XDCommands.WaitForCuopCai or XDCommands.CuopCai or XDCommands.WaitForBet
            or XDCommands.GameStarted or XDCommands.PlayerHit or XDCommands.PlayerStand or XDCommands.GameEnded or XDCommands.ManualStartTurn) question?.Stop();
        return Find(command);
    }

    IEnumerator Find(IXDGameCommand command) => command.Command switch
    {
        XDCommands.JoinTable => Handle<JoinTable_Emitted>(command, OnJoinTable),
        XDCommands.LeaveTable => Handle<LeavingPlayer[]>(command, OnLeaveTable),
        XDCommands.Disconnect => Handle<Disconnect_Passive>(command, OnDisconnect),
        XDCommands.Reconnect => Handle<Reconnect_Passive>(command, OnReconnect),
        XDCommands.RequestLeaveTable => Handle<RequestLeaveTable_Response>(command, OnLeaveAnswered),
        XDCommands.CancelLeaveTable => Handle<CancelLeaveTable_Response>(command, OnLeaveCancelled),
        XDCommands.IdleCheck => Handle<IdleCheck_Passive>(command, OnIdleCheck),
        XDCommands.Chat => Handle<Misc_Chat_Emit>(command, chat => OnChat(chat, command.Sender)),
        XDCommands.NotEnoughReadyPlayers => OnNotEnoughReadyPlayers(),
        XDCommands.WaitForCuopCai => Handle<WaitForCuopCai_Passive>(command, OnWaitForCuopCai),
        XDCommands.PlayerCuopCai => Handle<CuopCai_Emitted>(command, OnPlayerCuopCai),
        XDCommands.CuopCai => Handle<CuopCai_Passive>(command, OnCuopCai),
        XDCommands.WaitForBet => Handle<WaitForBet_Passive>(command, OnWaitForBet),
        XDCommands.PlayerBet => Handle<PlayerBet_Emitted>(command, OnPlayerBet),
        XDCommands.GameStarted => Handle<GameStarted_Passive>(command, OnGameStarted),
        XDCommands.PlayerHit => Handle<PlayerHit_Emitted>(command, OnPlayerHit),
        XDCommands.PlayerStand => Handle<PlayerStand_Emitted>(command, OnPlayerStand),
        XDCommands.GameEnded => Handle<GameEnded_Passive>(command, OnGameEnded),
        XDCommands.ManualStartTurn => Handle<Manual_Utils_StartTurn>(command, OnManualStartTurn),
        _ => Nothing(),
    };

    void Ask(IEnumerator asking) => question = handler.Context.StartRoutine(asking);

    /// <summary>What can't be read is as if it had not come.</summary>
    static IEnumerator Handle<T>(IXDGameCommand command, Func<T, IEnumerator> handle) where T : class =>
        command.Deserialize<T>() is { } record ? handle(record) : Nothing();

    static IEnumerator Nothing()
    {
        yield break;
    }

    /// <summary>A deadline by this client's clock.</summary>
    long EndOf(XDServerModals.Timer? timer) => trustedTime.Timestamp + (timer?.countDownMs ?? 0);

    void Send(string command, object payload, Action<Newtonsoft.Json.Linq.JToken?>? onResponse = null) =>
        gameServer.Send(new XDGameCommand { cmd = command, sender = gameServer.UserId, data = payload }, onResponse ?? (static _ => { }));
}
