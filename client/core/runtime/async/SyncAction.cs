namespace Tolvix.Core;

/// <summary>How an operation went that ends at once.</summary>
public sealed class SyncAction
{
    public bool IsSuccess { get; set; }
    public string Message { get; set; } = "";
    public object? Result { get; set; }
    public int Code { get; set; } = -1;
    public string CodeStr { get; set; } = "";

    public static SyncAction FromResult(bool isSuccess, string message = "", object? data = null) => FromResult(isSuccess, -1, message, data);

    public static SyncAction FromResult(bool isSuccess, int code, string message = "", object? data = null, string codeStr = "") =>
        new() { IsSuccess = isSuccess, Code = code, Message = message, Result = data, CodeStr = codeStr };

    public static SyncAction FromResult<T>(SyncAction<T> from) => FromResult(from.IsSuccess, from.Code, from.Message, from.Result, from.CodeStr);

    /// <summary>The key of the text that tells people how it went; may be empty.</summary>
    public string GetLangCode() => !string.IsNullOrEmpty(CodeStr) ? CodeStr : Message;
}

/// <summary>How an operation went that ends at once and gives a <typeparamref name="T"/>.</summary>
public sealed class SyncAction<T>
{
    public bool IsSuccess { get; set; }
    public string Message { get; set; } = "";
    public T? Result { get; set; }
    public int Code { get; set; } = -1;
    public string CodeStr { get; set; } = "";

    public static SyncAction<T> FromResult(bool isSuccess, string message = "", T? data = default) => FromResult(isSuccess, -1, message, data);

    public static SyncAction<T> FromResult(bool isSuccess, int code, string message = "", T? data = default) =>
        new() { IsSuccess = isSuccess, Code = code, Message = message, Result = data };

    /// <summary>A result that is no <typeparamref name="T"/> is logged and left out.</summary>
    public static SyncAction<T> FromResult(SyncAction from)
    {
        var copy = FromResult(from.IsSuccess, from.Code, from.Message);
        copy.CodeStr = from.CodeStr;
        try
        {
            if (from.Result != null) copy.Result = (T)from.Result;
        }
        catch (InvalidCastException exception)
        {
            GameLogger.I.LogException(exception);
        }
        return copy;
    }
}
