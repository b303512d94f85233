namespace Tolvix.Protocol;

/// <summary>With what a client opens a socket: its public user id, and the access token that proves it.</summary>
public sealed class SocketCredentials
{
    public string? token, bearer;
}
