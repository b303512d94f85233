using System.Collections;

namespace Tolvix.Game;

/// <inheritdoc cref="IXDData"/>
public sealed partial class XDData : FeatureData, IXDData
{
    /// <summary>What the server has said of the table and nobody has seen yet.</summary>
    readonly Queue<IXDGameCommand> pendingCommands = [];

    bool isInit;
    IXDActionHandler? handler;
    XDCommandHandlers? commandHandler;
    Routine? dequeueCoroutine;

    public XDData() => I = this;

    /// <summary>The one made last, which may be the simulator.</summary>
    public static IXDData? I { get; internal set; }

    public IXDTableData? Data { get; private set; }

    public IXDTableData? PrevData { get; private set; }

    IXDGameServer GameServer => field ??= GlobalApp.Resolve<IXDGameServer>();

    /// <summary>Null while nobody can see the table.</summary>
    XDCommandHandlers? CommandHandler => Data == null || handler?.Context.Exists() != true
        ? null
        : commandHandler ??= new XDCommandHandlers(Data, handler, GameServer, TrustedTime, new XDPeople());

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public void OnLeavedAndBackToLobby() => ResetData();

    public IEnumerator SetHandlerAndStartGame(IXDActionHandler handler)
    {
        this.handler = handler;
        commandHandler = null;
        var unfinished = Data is XDTableData table ? GetUnfinishedPhase(table) : null;
        if (unfinished != null) GameServer.ManualInsertFirstQueue(unfinished);
        yield return handler.Construct(unfinished?.Command != XDCommands.ManualStartTurn, null);
        dequeueCoroutine?.Stop();
        dequeueCoroutine = handler.Context.StartRoutine(DequeueMessages());
    }

    public void SendChat(string xdChatType, string content)
    {
        if (!GameServer.IsValid || CommandHandler == null) return;
        var chat = new XDGameCommand
        {
            cmd = XDCommands.Chat,
            sender = GameServer.UserId,
            data = new XDServerModals.Misc_Chat_Request { chatType = xdChatType, content = content },
        };
        GameServer.Send(chat, static _ => { });
        // The server tells only the others.
        OnCommand(chat);
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!isInit)
        {
            GameServer.OnCommand += OnCommand;
            Reconnector.OnReconnected += OnReconnected;
            isInit = true;
        }
        if (!GameServer.IsValid)
        {
            var opening = GameServer.Open();
            yield return opening;
            if (!opening.IsSuccess)
            {
                GameLogger.I.LogError($"XDData, can not open socket connection: {opening.CodeStr}");
                callback.Invoke(opening);
                yield break;
            }
        }
        callback.Invoke(true, "OK");
    }

    protected override void DoReset()
    {
        SetTable(null);
        // It may be one of these routines that asks; then it ends with its present step.
        if (handler?.Context.Exists() == true) handler.Context.StopAllRoutines();
        handler = null;
        pendingCommands.Clear();
    }

    void SetTable(IXDTableData? table)
    {
        PrevData = Data ?? PrevData;
        Data = table;
        commandHandler = null;
    }

    /// <summary>What people say is not part of the game and waits for nothing.</summary>
    void OnCommand(IXDGameCommand command)
    {
        if (command.Command != XDCommands.Chat) pendingCommands.Enqueue(command);
        else if (CommandHandler != null) HandleNow(command);
    }

    void HandleNowOrLater(IXDGameCommand command)
    {
        if (CommandHandler != null) HandleNow(command);
        else pendingCommands.Enqueue(command);
    }

    void HandleNow(IXDGameCommand command) => handler!.Context.StartRoutine(CommandHandler!.HandleCommand(command));

    IEnumerator DequeueMessages()
    {
        while (true)
        {
            yield return null;
            if (pendingCommands.TryDequeue(out var command)) yield return Handle(command);
        }
    }

    /// <summary>A command that can't be shown must not end the game for the user.</summary>
    IEnumerator Handle(IXDGameCommand command)
    {
        var handling = handler!.Context.StartRoutine(CommandHandler!.HandleCommand(command));
        yield return Wait.While(() => handling.IsRunning);
    }
}
