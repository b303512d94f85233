namespace Tolvix.Server;

/// <summary>
/// Ends a request with a code that the client can show. Whatever the request had changed is undone.
/// </summary>
sealed class Refusal(string code, string? message = null) : Exception(message ?? code)
{
    /// <summary>A call that the catalogue knows but this server doesn't answer.</summary>
    public const string NotSupported = "api.not_supported";

    public const string NotFound = "api.not_found";

    /// <summary>Clients ask again a little later.</summary>
    public const string TooFast = "api.partial";

    public string Code { get; } = code;

    /// <summary>What a client can tell its user beyond the code, such as how much is missing.</summary>
    public object? Details { get; init; }

    /// <summary>What a caller learns of any failure; one that is ours is logged.</summary>
    public static Refusal From(Exception error, string where)
    {
        if (error is Refusal refusal) return refusal;
        Log.Exception(error, where);
        return new Refusal(ApiCode.ServerError, "Something went wrong here.");
    }

    public static Refusal BadInput(string message) => new(ApiCode.ClientError, message);

    public static Refusal NotSignedIn() => new(ApiCode.TokenExpired, "Sign in first.");
}
