namespace Tolvix.Core;

public static class AsyncActionExtensions
{
    /// <summary>Whether a call reached the server and the server agreed; otherwise what to tell people.</summary>
    public static bool IsApiSuccess<T>(this AsyncAction<Response<T>>? task, out string errorMessage, out string errorCode) =>
        task.IsApiSuccess(out _, out errorMessage, out errorCode);

    /// <summary>The data may be missing even after a success: callers require what they use.</summary>
    public static bool IsApiSuccess<T>(this AsyncAction<Response<T>>? task, out T? data, out string errorMessage, out string errorCode)
    {
        data = default;
        errorMessage = errorCode = "";
        if (task == null) return false;
        var response = task.Result;
        if (task.IsSuccess && (response == null || response.IsSuccess))
        {
            if (response != null) data = response.Object;
            return true;
        }
        errorMessage = FirstText(response?.Message, task.Message);
        errorCode = FirstText(response?.Code, task.CodeStr, errorMessage);
        if (errorCode == "") (errorMessage, errorCode) = ("Unknown error", LangCode.UNKNOWN_ERROR);
        return false;
    }

    /// <summary>The answer's data, if the call reached the server and the server agreed; otherwise the key of what to tell people.</summary>
    public static bool TryGet<T>(this AsyncAction<Response<T>> call, out T? data, out string errorKey) => call.IsApiSuccess(out data, out _, out errorKey);

    /// <summary>The answer's data; without them <paramref name="orFail"/> has failed like the call. For routines that complete a result.</summary>
    public static bool TryGet<T, TSelf, TResult>(this AsyncAction<Response<T>> call, out T? data, AsyncOutcome<TSelf, TResult> orFail)
        where TSelf : AsyncOutcome<TSelf, TResult>
    {
        if (call.IsApiSuccess(out data, out var message, out var code)) return true;
        orFail.WithCodeStr(code).Invoke(false, message);
        return false;
    }

    static string FirstText(params ReadOnlySpan<string?> texts)
    {
        foreach (var text in texts)
            if (!string.IsNullOrEmpty(text)) return text;
        return "";
    }
}
