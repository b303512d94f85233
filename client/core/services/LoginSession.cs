/*
 * Pairs an access token with the user's record, masked in SecureMe.
 */
namespace Tolvix.Core;

public sealed class LoginSession(string accessToken, MeResponse me) : ILoginSession
{
    public string AccessToken => accessToken;

    public SecureMe Me { get; } = new(me);

    public string UserId => Me.id.Value ?? "";
}
