/*
 * Signs people in through a LocalProvider and copies the account's id, name and secret into its
 * own properties. Login hands back an open result, which SignIn completes in the background.
 */
namespace Tolvix.Core;

public sealed class GoogleGameSigin : IGoogleGameSigin
{
    readonly LocalProvider provider = new(LoginProviderType.Google);

    public bool IsLogin { get; private set; }

    public string? UserId { get; private set; }

    public string? UserName { get; private set; }

    public string? Token { get; private set; }

    public AsyncAction Login()
    {
        var result = new AsyncAction();
        SignIn(result).Forget();
        return result;
    }

    public AsyncAction LoginSilently() => Login();

    /// <summary>The provider keeps people signed in; there is nothing to undo.</summary>
    public AsyncAction Logout() => AsyncAction.FromResult(true);

    async Task SignIn(AsyncAction result)
    {
        // Clears the last account first, so a cancelled or failed try leaves nobody signed in.
        IsLogin = false;
        Token = UserId = UserName = null;
        try
        {
            if (await provider.SignIn() is not { } account)
            {
                GameLogger.I.LogError("Google Play Games sign-in failed: Canceled");
                return;
            }
            (UserId, UserName, Token) = (account.Id, account.Name, account.Secret);
            IsLogin = true;
        }
        finally
        {
            // Runs after the early return and after an exception too, so whoever waits gets false.
            result.Invoke(IsLogin);
        }
    }
}
