/*
 * Signs people in and shares links through a LocalProvider, whose current account supplies
 * IsLogin, UserId and Token. Login and ShareLink return at once; SignIn and Share go on in the
 * background and report through the AsyncAction or the callback.
 */
namespace Tolvix.Core;

public sealed class FacebookService : IFacebookService
{
    readonly LocalProvider provider = new(LoginProviderType.Facebook);
    AsyncAction? loginTask;

    public bool IsLogin => provider.Current != null;

    public string UserId => provider.Current?.Id ?? "";

    public string Token => provider.Current?.Secret ?? "";

    public string UserName => "";

    public string Avatar => "";

    public string Payload => "";

    /// <summary>Always asks anew. Whoever calls while people are being asked shares their answer.</summary>
    public AsyncAction Login()
    {
        if (loginTask is { IsDone: false }) return loginTask;
        loginTask = new AsyncAction();
        SignIn(loginTask).Forget();
        return loginTask;
    }

    public AsyncAction LoginSilently() => Login();

    public AsyncAction Logout()
    {
        provider.SignOut();
        return AsyncAction.FromResult(true);
    }

    public void ShareLink(string? contentURL, string? contentTitle, string? contentDescription, string? photoURL, Action<bool?>? callback)
    {
        // A missing link or a missing sign-in ends in null for the callback, unlike false, which
        // means the link was offered but not shared.
        var error = string.IsNullOrEmpty(contentURL) ? "contentUrl can not be null." : !IsLogin ? "facebook is not logged in." : null;
        if (error == null)
        {
            Share(contentURL!, contentTitle ?? "", callback).Forget();
            return;
        }
        GameLogger.I.LogError($"[FacebookService] {error}");
        callback?.Invoke(null);
    }

    async Task Share(string link, string title, Action<bool?>? callback)
    {
        var isShared = false;
        try
        {
            isShared = await provider.Share(link, title);
        }
        finally
        {
            callback?.Invoke(isShared);
        }
    }

    async Task SignIn(AsyncAction result)
    {
        // Forgets the last account first, so IsLogin is false while people are being asked.
        provider.SignOut();
        try
        {
            // Should this throw, the finally still completes the result; otherwise loginTask would
            // stay open and later calls would wait on it.
            await provider.SignIn();
        }
        finally
        {
            result.Invoke(IsLogin);
        }
    }
}
