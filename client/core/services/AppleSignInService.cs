/*
 * Answers each sign-in, silent sign-in and sign-out with the same failed result, so IsLogin stays
 * false and Token stays null here.
 */
namespace Tolvix.Core;

/// <summary>There is no such sign-in on this platform.</summary>
public sealed class AppleSignInService : IAppleSignInService
{
    public bool IsLogin => false;

    public string? UserId => null;

    public string? Token => null;

    public AsyncAction Login() => Refuse();

    public AsyncAction LoginSilently() => Refuse();

    public AsyncAction Logout() => Refuse();

    static AsyncAction Refuse() => AsyncAction.FromResult(false, message: "Platform is not supported.");
}
