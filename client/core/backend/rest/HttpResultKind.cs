namespace Tolvix.Core;

/// <summary>How an HTTP request ended. The number is the code that a call's result carries.</summary>
public enum HttpResultKind
{
    InProgress,
    Success,
    ConnectionError,

    /// <summary>The server answered with an error status.</summary>
    ProtocolError,

    DataProcessingError,
}
