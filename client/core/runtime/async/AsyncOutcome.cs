using System.Runtime.CompilerServices;

namespace Tolvix.Core;

/// <summary>
/// What the two kinds of asynchronous results share. A result starts pending, is completed once by whoever made it,
/// and never changes afterwards. Failures are data here, never raised. <c>await</c> gives the result itself once it is
/// done, on the main thread; routines yield it.
/// </summary>
public abstract class AsyncOutcome<TSelf, TResult> : IWaitable where TSelf : AsyncOutcome<TSelf, TResult>
{
    readonly Action<TSelf>? callback;
    TaskCompletionSource<TSelf>? awaited;
    string? forgottenBy;

    private protected AsyncOutcome(Action<TSelf>? callback, TResult? defaultResult)
    {
        this.callback = callback;
        Result = defaultResult;
    }

    public bool IsDone { get; private set; }

    /// <summary>Means something once the result is done.</summary>
    public bool IsSuccess { get; private set; }

    /// <summary>A text for people, or the key of one.</summary>
    public string? Message { get; private set; }

    public TResult? Result { get; private set; }

    public int Code { get; private set; }

    /// <summary>The server's code, or the key of a text.</summary>
    public string? CodeStr { get; private set; }

    TSelf Self => (TSelf)this;

    public TSelf WithData(TResult? result)
    {
        if (!IsDone) Result = result;
        return Self;
    }

    public TSelf WithMessage(string? message)
    {
        if (!IsDone) Message = message;
        return Self;
    }

    public TSelf WithCode(int code)
    {
        if (!IsDone) Code = code;
        return Self;
    }

    public TSelf WithCodeStr(string? code)
    {
        if (!IsDone) CodeStr = code;
        return Self;
    }

    /// <summary>Completes the result: first the callback runs, then whoever awaits goes on. Ignored when already done.</summary>
    public void Invoke(bool isSuccess)
    {
        if (IsDone) return;
        IsSuccess = isSuccess;
        IsDone = true;
        try
        {
            callback?.Invoke(Self);
        }
        finally
        {
            awaited?.TrySetResult(Self);
            LogIfForgotten();
        }
    }

    public void Invoke(bool isSuccess, string? message) => WithMessage(message).Invoke(isSuccess);

    public void Invoke(bool isSuccess, string? message, TResult? result) => WithMessage(message).WithData(result).Invoke(isSuccess);

    public void Invoke(bool isSuccess, string? message, TResult? result, int code) =>
        WithMessage(message).WithData(result).WithCode(code).Invoke(isSuccess);

    /// <summary>Takes over another result; ignored while that one is pending.</summary>
    public void Invoke(TSelf from)
    {
        if (from.IsDone) WithCodeStr(from.CodeStr).Invoke(from.IsSuccess, from.Message, from.Result, from.Code);
    }

    public TaskAwaiter<TSelf> GetAwaiter() => WaitAsync().GetAwaiter();

    /// <summary>Says that nobody waits for its end; a failure is logged.</summary>
    public void Forget([CallerMemberName] string by = "")
    {
        forgottenBy = by;
        LogIfForgotten();
    }

    /// <summary>The result as a task, to be combined with others.</summary>
    public Task<TSelf> WaitAsync()
    {
        if (IsDone) return Task.FromResult(Self);
        awaited ??= new TaskCompletionSource<TSelf>(TaskCreationOptions.RunContinuationsAsynchronously);
        return awaited.Task;
    }

    void LogIfForgotten()
    {
        if (forgottenBy != null && IsDone && !IsSuccess) GameLogger.I.Log($"{forgottenBy} went on without what failed: {CodeStr} {Message}");
    }

    private protected System.Collections.IEnumerator WaitUntilDone(float timeout, Action<bool>? onDone, Action? onFrame)
    {
        var deadline = timeout > 0 ? World.Current.Time.Real + timeout : double.PositiveInfinity;
        while (!IsDone && World.Current.Time.Real < deadline)
        {
            yield return null;
            onFrame?.Invoke();
        }
        Invoke(false, "Timeout");
        onDone?.Invoke(true);
    }
}
