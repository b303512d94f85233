using static Tolvix.Protocol.XDServerModals;

namespace Tolvix.Game;

public interface IXDGameServer : ITableSocket<IXDGameCommand>
{
    /// <summary>Lets a command follow what the server has sent.</summary>
    void ManualEnqueue(IXDGameCommand command);
}

/// <summary>
/// The socket of the Xi Dach tables. The hit or stand that ends a game carries its settlement; here it is followed by the
/// commands that this implies, so that listeners see each step on its own.
/// </summary>
public sealed class XDGameServer : TableSocket<IXDGameCommand, XDGameCommand>, IXDGameServer
{
    protected override string ServerAddress => Config.XdServer;

    protected override IReadOnlyList<string> Events { get; } =
    [
        XDCommands.JoinMatchingTable, XDCommands.JoinTable, XDCommands.Disconnect, XDCommands.LeaveTable,
        XDCommands.NotEnoughReadyPlayers, XDCommands.WaitForCuopCai, XDCommands.CuopCai, XDCommands.PlayerCuopCai,
        XDCommands.WaitForBet, XDCommands.PlayerBet, XDCommands.GameStarted, XDCommands.PlayerStand, XDCommands.PlayerHit,
        XDCommands.GameEnded, XDCommands.Reconnect, XDCommands.GameInfo, XDCommands.RequestLeaveTable,
        XDCommands.CancelLeaveTable, XDCommands.ManualStartTurn, XDCommands.Chat, XDCommands.IdleCheck, XDCommands.TableInfo,
        // Servers may say these too, and nothing follows from them.
        "xidach.waitForReady", "xidach.playerReady", "xidach.dealCards", "xidach.playerDrawCard", "xidach.playerCheat", "connection",
    ];

    public void ManualEnqueue(IXDGameCommand command) => Inbox.Add(command);

    /// <summary>The command and what it implies, in the order in which players see it.</summary>
    internal static IEnumerable<IXDGameCommand> Unfold(IXDGameCommand command)
    {
        yield return command;
        GameEndData? end = null;
        if (command.Command == XDCommands.PlayerHit && command.Deserialize<PlayerHit_Emitted>() is { gameEnd: not null } hit)
        {
            end = hit.gameEnd;
            yield return Follow(XDCommands.PlayerStand, new PlayerStand_Emitted
            {
                playerId = hit.playerId,
                playerPosition = hit.playerPosition,
                turn = hit.turn,
                timer = hit.timer,
                gameEnd = end,
            });
        }
        else if (command.Command == XDCommands.PlayerStand)
        {
            end = command.Deserialize<PlayerStand_Emitted>()?.gameEnd;
        }
        if (end == null) yield break;
        end.isManual = true;
        yield return Follow(XDCommands.GameEnded, new GameEnded_Passive { gameEnd = end });
        if (end.leavingPlayers is { Length: > 0 } leaving) yield return Follow(XDCommands.LeaveTable, leaving);
    }

    protected override void Take(IXDGameCommand command)
    {
        foreach (var step in Unfold(command)) base.Take(step);
    }

    static XDGameCommand Follow(string command, object data) => new() { cmd = command, sender = SocketMessage.SYS, data = data };
}
