namespace Tolvix.Core;

/// <summary>The signed-in user as the server last described them. Replaced as a whole.</summary>
public interface ILoginSession
{
    string AccessToken { get; }

    /// <summary>The public id, under which the sockets and other players know the user.</summary>
    string UserId { get; }

    SecureMe Me { get; }
}
