using System.Collections;
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>The result of a long operation, of any type.</summary>
public sealed class AsyncAction(Action<AsyncAction>? callback = null, object? defaultResult = null)
    : AsyncOutcome<AsyncAction, object>(callback, defaultResult)
{
    public static AsyncAction FromResult(bool isSuccess, object? data = null, string? message = null, int code = 0, string? codeStr = null)
    {
        var action = new AsyncAction().WithCodeStr(codeStr);
        action.Invoke(isSuccess, message, data, code);
        return action;
    }

    /// <summary>Takes over what a server answered.</summary>
    public void Invoke<T>(Response<T> response, int code)
    {
        if (!IsDone) WithCodeStr(response.Code).Invoke(response.IsSuccess, response.Message, response.Object, code);
    }

    /// <summary>The key of the text that tells people how it went.</summary>
    public string GetLangCode(string defaultCode) =>
        !string.IsNullOrEmpty(CodeStr) ? CodeStr : !string.IsNullOrEmpty(Message) ? Message : defaultCode;

    /// <summary>
    /// Waits until the result is done. A time-out (real seconds, above 0) fails the result with "Timeout".
    /// </summary>
    public IEnumerator WaitC(Action<bool>? onDone = null, Action? onFrame = null, float timeout = -1) => WaitUntilDone(timeout, onDone, onFrame);
}

/// <summary>The result of a long operation that gives a <typeparamref name="T"/>.</summary>
public sealed class AsyncAction<T>(Action<AsyncAction<T>>? callback = null, T? defaultResult = default)
    : AsyncOutcome<AsyncAction<T>, T>(callback, defaultResult)
{
    /// <summary>The server's payload as it came, for late conversion.</summary>
    public object? RawResult { get; private set; }

    public static AsyncAction<T> FromResult(bool isSuccess, T? data = default, string? message = null, int code = 0, string? codeStr = null)
    {
        var action = new AsyncAction<T>().WithCodeStr(codeStr);
        action.Invoke(isSuccess, message, data, code);
        return action;
    }

    public AsyncAction<T> WithRawResult(object? rawResult)
    {
        if (!IsDone) RawResult = rawResult;
        return this;
    }

    /// <summary>Takes over how a call to the server went; the result keeps its value.</summary>
    public void Invoke<TData>(Response<TData> response, int code) =>
        WithCodeStr(response.Code).WithCode(code).Invoke(response.IsSuccess, response.Message);

    public string GetCodeStrFallback(string fallback) => !string.IsNullOrEmpty(CodeStr) ? CodeStr : fallback;

    /// <inheritdoc cref="AsyncAction.WaitC"/>
    public IEnumerator WaitC(float timeout = -1, Action<bool>? onDone = null) => WaitUntilDone(timeout, onDone, null);

    public AsyncAction ToSimple() => AsyncAction.FromResult(IsSuccess, Result, Message, Code, CodeStr);

    public TOther? DeserializeRawResult<TOther>(TOther? defaultValue = default)
    {
        if (RawResult == null) return defaultValue;
        try
        {
            return WireJson.Read<TOther>(WireJson.Write(RawResult));
        }
        catch (JsonException exception)
        {
            Log.Exception(exception);
            return defaultValue;
        }
    }
}
