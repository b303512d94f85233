using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Lets results, routines and tasks wait for one another. Time-outs are real seconds, none at 0 or less, and end in
/// the code and message of a slow network.
/// </summary>
public static class CoroutineExtension
{
    public const string TimeoutCode = "code_network_timeout";
    public const string TimeoutMessage = "Your internet connection is unstable, please try again later.";

    /// <summary>Tells how a task went, once it has ended: done, success, the failure. Failures are logged too.</summary>
    public static async void CallTask(this Task task, Action<bool, bool, Exception?>? callback)
    {
        Exception? error = null;
        try
        {
            await task;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            error = exception;
        }
        callback?.Invoke(true, error == null, error);
    }

    /// <summary>Like the untyped form, with the task's value before the failure.</summary>
    public static void CallTask<T>(this Task<T> task, Action<bool, bool, T?, Exception?>? callback) =>
        CallTask((Task)task, (isDone, isSuccess, error) => callback?.Invoke(isDone, isSuccess, isSuccess ? task.Result : default, error));

    /// <summary>A routine that waits for the task and then completes <paramref name="onDone"/> with its outcome.</summary>
    public static IEnumerator ToCoroutine(this Task task, float timeout = -1, AsyncAction? onDone = null) =>
        WaitForTask(task, timeout, onDone, () => onDone?.Invoke(true, "OK"));

    /// <inheritdoc cref="ToCoroutine"/>
    public static IEnumerator ToCoroutine<T>(this Task<T> task, float timeout = -1, AsyncAction<T>? onDone = null) =>
        WaitForTask(task, timeout, onDone, () => onDone?.Invoke(true, "OK", task.Result));

    /// <summary>
    /// For a wait with a time-out, which makes the task fail; a failed result doesn't. Without one, await the result itself.
    /// </summary>
    public static Task ToTask(this AsyncAction? action, float timeout = -1)
    {
        if (action == null) throw new InvalidOperationException("ActionResult.ToTask: The Action to convert is null.");
        return WaitForAction(action, () => true, timeout);
    }

    /// <inheritdoc cref="ToTask"/>
    public static Task<T?> ToTask<T>(this AsyncAction<T>? action, float timeout = -1)
    {
        if (action == null) throw new InvalidOperationException("ActionResult.ToFrameTask: The Action to convert is null.");
        return WaitForAction(action, () => action.Result, timeout);
    }

    /// <summary>
    /// Waits until all are done, failed ones too, and then succeeds. Except for an empty list this takes a frame at least.
    /// </summary>
    public static IEnumerator WhenAll(this IEnumerable<IWaitable?>? actions, float timeout = -1, AsyncAction? onDone = null) =>
        WaitForList(actions, static actions => actions.All(static action => action?.IsDone ?? true), timeout, onDone, timeout > 0 ? "OK" : null);

    /// <summary>Like <see cref="WhenAll"/>, but until the first is done.</summary>
    public static IEnumerator WhenAny(this IEnumerable<IWaitable?>? actions, float timeout = -1, AsyncAction? onDone = null) =>
        WaitForList(actions, static actions => actions.Any(static action => action?.IsDone ?? false), timeout, onDone, null);

    /// <inheritdoc cref="GlobalCoroutinExtensions.WhenAll"/>
    public static IEnumerator WhenAllCoroutine(this Component? host, params Func<IEnumerator>[]? routines) => host.WhenAll(routines);

    /// <inheritdoc cref="GlobalCoroutinExtensions.WhenAny"/>
    public static IEnumerator WhenAnyCoroutine(this Component? host, params Func<IEnumerator>[]? routines) => host.WhenAny(routines);

    static IEnumerator WaitForTask<TSelf, TResult>(Task task, float timeout, AsyncOutcome<TSelf, TResult>? onDone, Action succeed)
        where TSelf : AsyncOutcome<TSelf, TResult>
    {
        var isDone = false;
        Exception? error = null;
        task.CallTask((_, _, failure) => (isDone, error) = (true, failure));
        var deadline = DeadlineOf(timeout);
        while (!isDone && World.Current.Time.Real < deadline) yield return null;
        if (!isDone) FailSlowNetwork(onDone);
        else if (error == null) succeed();
        else (timeout > 0 ? onDone : onDone?.WithCodeStr(error.Message))?.Invoke(false, error.Message);
    }

    static Task<T> WaitForAction<T>(IWaitable action, Func<T> result, float timeout)
    {
        if (action.IsDone) return Task.FromResult(result());
        var source = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        GlobalCoroutine.I.StartCoroutine(Finish());
        return source.Task;

        IEnumerator Finish()
        {
            var deadline = DeadlineOf(timeout);
            while (!action.IsDone && World.Current.Time.Real < deadline) yield return null;
            if (action.IsDone) source.SetResult(result());
            else source.SetException(new TimeoutException(TimeoutMessage));
        }
    }

    static IEnumerator WaitForList(IEnumerable<IWaitable?>? actions, Func<IEnumerable<IWaitable?>, bool> isOver, float timeout,
        AsyncAction? onDone, string? message)
    {
        if (actions != null && actions.Any())
        {
            var deadline = DeadlineOf(timeout);
            yield return null;
            while (!isOver(actions))
            {
                if (World.Current.Time.Real >= deadline)
                {
                    FailSlowNetwork(onDone);
                    yield break;
                }
                yield return null;
            }
            if (message != null) onDone?.WithMessage(message);
        }
        onDone?.Invoke(true);
    }

    static double DeadlineOf(float timeout) => timeout > 0 ? World.Current.Time.Real + timeout : double.PositiveInfinity;

    static void FailSlowNetwork<TSelf, TResult>(AsyncOutcome<TSelf, TResult>? onDone) where TSelf : AsyncOutcome<TSelf, TResult> =>
        onDone?.WithCodeStr(TimeoutCode).Invoke(false, TimeoutMessage);
}
