/*
 * Pins down how an AsyncAction ends: who is told and in which order, what a second ending or a
 * failing callback does, when a time-out applies, and how a server's answer turns into success or
 * failure. The first tests end the action by calling Invoke themselves. The time-out test lets a
 * coroutine wait while a timer does so, and the last one starts from a finished action made by
 * FromResult.
 */
namespace Tolvix.Tests;

public sealed class AsyncActionTests : ClientTest
{
    [Fact]
    public void A_result_completes_once_and_tells_the_callback_before_those_who_await()
    {
        var steps = new List<string>();
        var action = new AsyncAction<int>(done => steps.Add($"callback {done.Result}"));
        async Task Await() => steps.Add($"awaited {(await action).Result}");
        // The method runs up to its await at once, so it is already waiting when Invoke is called.
        _ = Await();
        action.WithCodeStr("code").Invoke(true, "first", 7);
        // The action is over by now, so neither the value 8 nor the message "late" may replace
        // what the first Invoke set.
        action.WithMessage("late").Invoke(false, "second", 8);
        World.Step();
        Assert.Equal(["callback 7", "awaited 7"], steps);
        Assert.Equal((true, "first", "code"), (action.IsSuccess, action.Message, action.CodeStr));
    }

    [Fact]
    public void A_failing_callback_does_not_leave_others_waiting()
    {
        var action = new AsyncAction(_ => throw new InvalidOperationException("callback"));
        var awaited = action.WaitAsync();
        // The exception reaches whoever calls Invoke, yet the waiting task has completed by then,
        // and without a fault of its own.
        Assert.Throws<InvalidOperationException>(() => action.Invoke(true));
        Assert.True(awaited.IsCompletedSuccessfully);
    }

    /// <summary>
    /// A negative time-out means no limit: a result after 100 seconds still counts. With a limit of
    /// 2, one that comes after 3 seconds is too late, and its success must not overwrite the
    /// "Timeout" already set.
    /// </summary>
    [Theory]
    [InlineData(2, 1.0, true, "made it")]
    [InlineData(2, 3.0, false, "Timeout")]
    [InlineData(-1, 100.0, true, "made it")]
    public void Waiting_fails_a_late_result_only_with_a_time_out(float timeout, double doneAt, bool isSuccess, string message)
    {
        var action = new AsyncAction();
        var told = false;
        GlobalCoroutine.I.StartCoroutine(action.WaitC(done => told = done, null, timeout));
        GlobalCoroutine.I.WaitFor((float)doneAt, () => action.Invoke(true, "made it"), true);
        // Playing a little past doneAt makes sure that the late Invoke has happened too before the
        // outcome is checked.
        Play(doneAt + 0.1);
        Assert.True(told);
        Assert.Equal((isSuccess, message), (action.IsSuccess, action.Message));
    }

    /// <summary>
    /// A server code other than success turns a call that went through into a failure, and the
    /// server's message and code replace the call's own. Without an answer from the server the
    /// call's message also serves as the code, and if that is empty too, the fixed "Unknown error"
    /// pair is used.
    /// </summary>
    [Theory]
    // the call's success, message and code; the server's code and message; what comes out
    [InlineData(true, "", "", null, null, true, "", "")]
    [InlineData(true, "", "", "api.success", "fine", true, "", "")]
    [InlineData(true, "call", "call.code", "api.partial", "half", false, "half", "api.partial")]
    [InlineData(false, "Request timeout.", "", null, null, false, "Request timeout.", "Request timeout.")]
    [InlineData(false, "", "", null, null, false, "Unknown error", "UNKNOWN_ERROR")]
    public void The_outcome_of_a_call_to_the_server(bool isSuccess, string message, string code, string? serverCode, string? serverMessage,
        bool expected, string expectedMessage, string expectedCode)
    {
        var response = serverCode == null ? null : new ResponseJson<long>(new NetResponse(serverCode, serverMessage, 5L, 0));
        var action = AsyncAction<Response<long>>.FromResult(isSuccess, response, message, 0, code);
        Assert.Equal(expected, action.IsApiSuccess(out var data, out var errorMessage, out var errorCode));
        Assert.Equal((expectedMessage, expectedCode), (errorMessage, errorCode));
        // Data is handed out on success only: "api.partial" carried a 5 as well, but the caller
        // gets 0.
        Assert.Equal(expected && response != null ? 5 : 0, data);
    }
}
