using System.Collections;

namespace Tolvix.Game;

/// <inheritdoc cref="IXDData"/>
public sealed partial class XDData : TableStay<IXDGameCommand>, IXDData
{
    /// <summary>What the server has said of the table and nobody has seen yet.</summary>
    readonly LinkedList<IXDGameCommand> pendingCommands = [];

    IXDActionHandler? handler;
    XDCommandHandlers? commandHandler;
    Routine? showing;

    public XDData() => I = this;

    /// <summary>The one made last, which may be the simulator.</summary>
    public static IXDData? I { get; internal set; }

    public IXDTableData? Data { get; private set; }

    public IXDTableData? PrevData { get; private set; }

    IXDGameServer GameServer => field ??= GlobalApp.Resolve<IXDGameServer>();

    protected override ITableSocket<IXDGameCommand> Socket => GameServer;

    /// <summary>The simulator knows no connection.</summary>
    protected override bool IsInUse => I == this;

    protected override bool HasTable => Data != null;

    /// <summary>Null while there is no table on the screen.</summary>
    XDCommandHandlers? CommandHandler => Data == null || handler is not { IsValid: true }
        ? null
        : commandHandler ??= new XDCommandHandlers(Data, handler, GameServer, TrustedTime, new XDPeople());

    /// <summary>No other screen covers the table.</summary>
    bool IsSeen => CommandHandler != null && handler!.Context.IsActiveAndEnabled;

    public void OnLeavedAndBackToLobby() => ResetData();

    public IEnumerator SetHandlerAndStartGame(IXDActionHandler handler)
    {
        this.handler = handler;
        commandHandler = null;
        var unfinished = Data is XDTableData table ? GetUnfinishedPhase(table) : null;
        yield return handler.Construct(unfinished?.Command != XDCommands.ManualStartTurn, null);
        if (unfinished != null) pendingCommands.AddFirst(unfinished);
        showing?.Stop();
        showing = GlobalCoroutine.I.StartCoroutine(Show(handler));
    }

    public void SendChat(string xdChatType, string content)
    {
        if (!GameServer.IsValid || !IsSeen) return;
        var chat = new XDGameCommand
        {
            cmd = XDCommands.Chat,
            sender = GameServer.UserId,
            data = new XDServerModals.Misc_Chat_Request { chatType = xdChatType, content = content },
        };
        GameServer.Send(chat, static _ => { });
        // The server tells only the others.
        Receive(chat);
    }

    protected override void ForgetTable()
    {
        PrevData = Data ?? PrevData;
        Data = null;
        showing?.Stop();
        // It may be one of these routines that asks; then it ends with its present step.
        if (handler is { IsValid: true }) handler.Context.StopAllRoutines();
        (handler, commandHandler) = (null, null);
        pendingCommands.Clear();
    }

    /// <summary>What people say, and the question whether somebody is there, are not part of the game and wait for nothing.</summary>
    protected override void Receive(IXDGameCommand command)
    {
        if (command.Command == XDCommands.IdleCheck && CommandHandler is { } asking) RunBeside(asking.HandleCommand(command));
        else if (command.Command != XDCommands.Chat) pendingCommands.AddLast(command);
        else if (IsSeen) HandleNow(command);
    }

    void HandleNowOrLater(IXDGameCommand command)
    {
        if (IsSeen) HandleNow(command);
        else pendingCommands.AddLast(command);
    }

    void HandleNow(IXDGameCommand command) => handler!.Context.StartRoutine(CommandHandler!.HandleCommand(command));

    IEnumerator Show(IXDActionHandler table)
    {
        while (true)
        {
            yield return null;
            if (!table.IsValid) yield break;
            if (!table.Context.IsActiveAndEnabled)
            {
                // Another screen covers the table, and whatever it was showing has been broken off.
                yield return Wait.Until(() => !table.IsValid || table.Context.IsActiveAndEnabled);
                if (table.IsValid) ComeBack();
                yield break;
            }
            if (pendingCommands.First is not { } first) continue;
            pendingCommands.RemoveFirst();
            yield return Handle(first.Value);
        }
    }

    /// <summary>A command that can't be shown must not end the game for the user.</summary>
    IWaitable Handle(IXDGameCommand command)
    {
        var handling = handler!.Context.StartRoutine(CommandHandler!.HandleCommand(command));
        return Wait.While(() => handling.IsRunning);
    }
}
