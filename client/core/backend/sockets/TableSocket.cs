using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>The socket of a table game. All of it happens on the main thread.</summary>
public interface ITableSocket<TCommand> : IReconnectableSocket
{
    /// <summary>What the server sent, in that order. What comes while nobody listens is lost.</summary>
    event Action<TCommand>? OnCommand;

    string UserId { get; }

    ISocketAny? SocketIO { get; }

    /// <summary>Sends a command's name and payload.</summary>
    /// <param name="onResponse">Gets the server's answer, or null after 10 s without one.</param>
    void Send(TCommand message, Action<JToken?>? onResponse = null);

    /// <summary>A routine that asks the server and completes the callback with its answer, after 10 s at the latest.</summary>
    /// <param name="onDone">
    /// Called on success only, before the callback, and at its place among the commands: all that the server sent before the answer has been
    /// handed on, nothing that it sent later.
    /// </param>
    IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null);
}

/// <inheritdoc cref="ITableSocket{TCommand}"/>
public abstract class TableSocket<TCommand, TEnvelope> : ReconnectableSocket, ITableSocket<TCommand>
    where TCommand : class, ITableCommand
    where TEnvelope : class, TCommand
{
    public event Action<TCommand>? OnCommand;

    public ISocketAny? SocketIO => Connection;

    private protected SocketInbox<TCommand> Inbox { get; } = new();

    /// <summary>The events that the server may send on its own.</summary>
    protected abstract IReadOnlyList<string> Events { get; }

    public void Send(TCommand message, Action<JToken?>? onResponse = null)
    {
        if (!IsValid) GameLogger.I.LogError("Socket client is not ready.");
        else if (onResponse == null) Connection!.Emit(message.Command!, message.Data);
        else Connection!.EmitAsync(message.Command!, message.Data, (answer, _) => onResponse(answer)).Forget();
    }

    public IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null)
    {
        if (!IsValid) Fail(NotReady, "Js socket is not ready.");
        else if (string.IsNullOrEmpty(rpc)) Fail("SOCKET_RPC_NAME_MUST_NOT_EMPTY", "CallRPC: name is null or empty.");
        else
        {
            yield return Connection!.EmitAsync(rpc, data, (answer, _) =>
            {
                // What came before the answer is handed on before it.
                Inbox.Dispatch(OnCommand);
                Finish(answer);
            });
        }

        void Finish(JToken? answer)
        {
            if (answer == null)
            {
                Fail(CoroutineExtension.TimeoutCode, CoroutineExtension.TimeoutMessage);
                return;
            }
            if (Read(answer) is not { } envelope)
            {
                Fail("RPC_FAILED_TO_PARSE", "Failed to parse network reponse");
                return;
            }
            callback?.WithRawResult(envelope.Data);
            if (!envelope.IsSuccess) Fail(envelope.Code, $"Server rejected with code: {envelope.Code}");
            else if (envelope.Data == null) Fail("RPC_FAILED_TO_PARSE_EMPTY_PAYLOAD", "Failed to parse empty network reponse");
            else if (envelope.Deserialize<T>() is not { } result) Fail("RPC_FAILED_TO_PARSE_EXCEPTION_PAYLOAD", "Failed to parse invalid network reponse");
            else
            {
                onDone?.Invoke(result);
                callback?.Invoke(true, "OK", result);
            }
        }

        void Fail(string? code, string message) => callback?.WithCodeStr(code).Invoke(false, message);
    }

    protected override void Listen(ISocketAny connection)
    {
        foreach (var name in Events) connection.On(name, Receive);
    }

    /// <summary>Takes in a command; the envelope says which it is, not the event that brought it.</summary>
    protected virtual void Take(TCommand command) => Inbox.Add(command);

    protected override void OnUpdate()
    {
        if (Connection == null) return;
        Connection.Tick();
        Inbox.Dispatch(OnCommand);
    }

    void Receive(JToken? value)
    {
        if (Read(value) is { } command) Take(command);
        else GameLogger.I.LogError($"Failed to parse: {value}");
    }

    static TEnvelope? Read(JToken? value)
    {
        try
        {
            return WireJson.Convert<TEnvelope>(value);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
