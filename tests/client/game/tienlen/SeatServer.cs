using System.Collections;
using Newtonsoft.Json.Linq;

namespace Tolvix.Tests;

/// <summary>
/// A user's table socket without a network. Everything goes through its text, as on the wire, and what is pushed while a question is being
/// answered comes after the answer.
/// </summary>
/// <param name="ask">Takes a question's name and payload, and gives the envelope of the answer; null for no answer at all.</param>
sealed class SeatServer(string userId, Func<string, JToken, string?> ask) : ITLMN2Server
{
    readonly Queue<string> inbox = [];

    public event Action<ITLMN2GameCommand>? OnCommand;
    public event Action<DisconnectCode>? OnDisconnected;

    public string UserId => userId;

    /// <summary>How often the client found itself out of step.</summary>
    public int ForcedDisconnects { get; private set; }

    public bool IsEmpty => inbox.Count == 0;

    public bool IsValid { get; set; } = true;
    public bool IsOpening => false;
    public bool MainSocket => false;
    public ISocketAny? SocketIO => null;

    /// <param name="envelope">As the server writes it.</param>
    public void Push(string envelope) => inbox.Enqueue(envelope);

    public void Push(string command, object data, string sender = "SYS", string? code = "success") =>
        Push(WireJson.Write(new { cmd = command, sender, data, code }));

    /// <summary>Hands on what has been pushed.</summary>
    public void Deliver()
    {
        while (inbox.TryDequeue(out var envelope)) OnCommand?.Invoke(WireJson.Read<TLMN2GameCommand>(envelope)!);
    }

    public void Send(ITLMN2GameCommand message, Action<JToken?>? onResponse = null) => Ask(message.Command!, message.Data);

    public IEnumerator SendCoroutine<T>(string rpc, AsyncAction<T>? callback, object? data, Action<T>? onDone = null)
    {
        Deliver();
        if (!IsValid || Ask(rpc, data) is not { } text)
        {
            callback?.WithCodeStr(IsValid ? CoroutineExtension.TimeoutCode : "SOCKET_NOT_READY").Invoke(false, "No answer");
            yield break;
        }
        var answer = WireJson.Read<TLMN2GameCommand>(text)!;
        if (!answer.IsSuccess)
        {
            callback?.WithRawResult(answer.Data).WithCodeStr(answer.Code).Invoke(false, answer.Code);
            yield break;
        }
        var result = answer.Deserialize<T>()!;
        onDone?.Invoke(result);
        callback?.Invoke(true, "OK", result);
    }

    public void ForceErrorDisconnect()
    {
        ForcedDisconnects++;
        OnDisconnected?.Invoke(DisconnectCode.Error);
    }

    public AsyncAction Open()
    {
        IsValid = true;
        return AsyncAction.FromResult(true);
    }

    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds) => Open();

    public void Close() => IsValid = false;

    string? Ask(string name, object? data) => ask(name, JToken.Parse(WireJson.Write(data)));
}
