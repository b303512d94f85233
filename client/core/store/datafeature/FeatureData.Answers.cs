using System.Collections;

namespace Tolvix.Core;

partial class FeatureData
{
    int resets;

    /// <summary>Changes when the data are dropped, which begins a sign-out, and when somebody else plays.</summary>
    protected (string?, int) Owner => (GlobalApp.Resolve<IAuthentication>()?.Session?.UserId, resets);

    /// <summary>
    /// All that <see cref="DoFetch"/> needs when one call brings the data: hands them to <paramref name="take"/> and
    /// completes the callback, which fails like the call did. The data may be missing although the server agreed.
    /// </summary>
    protected static IEnumerator Receive<T>(AsyncAction<Response<T>> call, AsyncAction callback, Action<T?> take) => Read(call, callback, take);

    /// <summary>
    /// Claims something for the signed-in user. <paramref name="take"/> gets the answer and gives what the result shall
    /// hold. An answer that comes when somebody else plays, or nobody, is dropped and the result fails.
    /// </summary>
    /// <param name="timeout">Real seconds after which the claim fails, none at 0 or less.</param>
    protected AsyncAction<TResult> Claim<T, TResult>(AsyncAction<Response<T>> call, Func<T?, TResult?> take, float timeout = -1) =>
        ActionRoutine.Start<TResult>(result => ReadForUser(call, result, answer => result.WithData(take(answer)), timeout));

    /// <inheritdoc cref="Claim{T, TResult}"/>
    protected AsyncAction Claim<T>(AsyncAction<Response<T>> call, Action<T?> take, float timeout = -1) =>
        ActionRoutine.Start(result => ReadForUser(call, result, take, timeout));

    static IEnumerator Read<T, TSelf, TResult>(AsyncAction<Response<T>> call, AsyncOutcome<TSelf, TResult> result, Action<T?> take)
        where TSelf : AsyncOutcome<TSelf, TResult>
    {
        yield return call;
        if (!call.TryGet(out var data, orFail: result)) yield break;
        take(data);
        result.Invoke(true, "OK");
    }

    IEnumerator ReadForUser<T, TSelf, TResult>(AsyncAction<Response<T>> call, AsyncOutcome<TSelf, TResult> result, Action<T?> take, float timeout)
        where TSelf : AsyncOutcome<TSelf, TResult>
    {
        var owner = Owner;
        yield return call.WaitC(timeout);
        if (Owner != owner)
        {
            result.WithCodeStr("AUTH_NO_LOGGED_PLAYER").Invoke(false, "The user has left meanwhile.");
            yield break;
        }
        // What was offered and is refused was not so any more.
        if (call is { IsSuccess: true, Result.IsSuccess: false }) MarkDirty();
        yield return Read(call, result, take);
    }
}
