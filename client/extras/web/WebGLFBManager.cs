/*
 * Turns the page's sign-in, which answers by calling methods here, into an action that can be
 * awaited. Login starts a routine that waits until the page's script is ready, sets loginCb, asks
 * the page and waits again. The answer comes in through ReceiveAccessToken or
 * OnFacebookLoginFailed, and Answer hands it to loginCb a frame later. Only then does the routine
 * fill in the user's properties. Instant games take the same way with other calls to the page.
 */
using System.Collections;
using Newtonsoft.Json;

namespace Tolvix.Extras;

/// <summary>What the page tells after a sign-in.</summary>
public sealed class FacebookAuthResult
{
    public string accessToken = "", userID = "", userName = "", avatar = "", payload = "";
}

/// <summary>Signs in through the web page around the program: by its own script, or by the host of instant games that it is.</summary>
public sealed class WebGLFBManager : Component, IFacebookService
{
    /// <summary>
    /// In seconds: first the wait for the page's script, then the wait for the player's answer.
    /// </summary>
    const float LongestInit = 2;
    const float LongestLogin = 120;

    /// <summary>
    /// Replaced by each login that gets as far as asking the page, so an answer goes to the latest
    /// of them.
    /// </summary>
    Action<FacebookAuthResult?, string?>? loginCb;
    bool isInitialized;

    /// <summary>The game's own at the provider.</summary>
    public static string AppId { get; set; } = "";

    public bool IsLogin { get; private set; }
    public string UserId { get; private set; } = "";
    public string Token { get; private set; } = "";
    public string UserName { get; private set; } = "";
    public string Avatar { get; private set; } = "";
    public string Payload { get; private set; } = "";

    static WebglUtils? Bridge => WebglUtils.I;

    static bool IsInstant => Bridge is { IsFbInstant: true };

    /// <summary>
    /// Without a page no routine starts: the caller gets an action that has already failed.
    /// </summary>
    public AsyncAction Login() => Bridge is { HasPage: true } bridge ? ActionRoutine.Start(result => Login(bridge.Page, result)) : AsyncAction.FromResult(false, message: "Not supported");

    public AsyncAction LoginSilently() => Login();

    public AsyncAction Logout() => ActionRoutine.Start(Leave);

    public async void ShareLink(string? contentURL, string? contentTitle, string? contentDescription, string? photoURL, Action<bool?>? callback)
    {
        await PaymentTime.Wait(0.2);
        callback?.Invoke(null);
    }

    // The page calls these by name.

    public void OnFacebookInitialized(string message)
    {
        GameLogger.I.Log($"Facebook SDK Initialized: {message}");
        isInitialized = true;
    }

    public void OnFacebookInitializationFailed(string errorMessage)
    {
        GameLogger.I.LogError($"Facebook SDK Initialization Failed: {errorMessage}");
        isInitialized = false;
    }

    public void ReceiveAccessToken(string jsonResult)
    {
        try
        {
            var result = JsonConvert.DeserializeObject<FacebookAuthResult>(jsonResult);
            GameLogger.I.Log($"User ID: {result?.userID}");
            // The text "null" is valid JSON and gives a null result without an exception. Login's
            // check of token and id then turns it into a failure.
            Answer(result, null);
        }
        catch (JsonException exception)
        {
            Log.Exception(exception);
            Answer(null, exception.Message);
        }
    }

    public void OnFbInstantLoginSuccess(string jsonResult) => ReceiveAccessToken(jsonResult);

    public void OnFacebookLoginFailed(string message)
    {
        GameLogger.I.LogError($"Facebook Login Failed: {message}");
        Answer(null, message);
    }

    public void OnFbInstantLoginFailed(string message) => OnFacebookLoginFailed(message);

    public void OnFbInstantLoginError(string message) => OnFacebookLoginFailed(message);

    public void OnFacebookLoggedOut(string message) => GameLogger.I.Log($"User logged out: {message}");

    public void OnFacebookLoginCheck(string status) => GameLogger.I.Log($"Facebook Login Status: {status}");

    protected override void OnStarted()
    {
        // Instant games don't go through FacebookInit, so a login may go ahead at once. Elsewhere
        // it has to wait for OnFacebookInitialized.
        if (IsInstant) isInitialized = true;
        else if (Bridge is { HasPage: true } bridge) bridge.Page.FacebookInit(AppId);
    }

    void Answer(FacebookAuthResult? result, string? error) => GlobalCoroutine.I.WaitForFrames(1, () => loginCb?.Invoke(result, error));

    IEnumerator Login(IWebPage page, AsyncAction result)
    {
        // Looks once a frame and goes on as soon as the script is ready, or after two seconds of
        // real time.
        for (var end = World.Current.Time.Real + LongestInit; !isInitialized && World.Current.Time.Real < end;) yield return null;
        if (!isInitialized)
        {
            result.WithCodeStr("timeout").Invoke(false, "timeout");
            yield break;
        }
        var answer = new AsyncAction<FacebookAuthResult>();
        // Both a token and a user id are needed. An answer that lacks one fails, even if the page
        // called it a success.
        loginCb = (auth, error) => answer.Invoke(auth is { accessToken.Length: > 0, userID.Length: > 0 }, error, auth);
        // The last user is cleared before the page is asked, so a refused or unanswered login
        // leaves nobody signed in. The timeout above ends earlier and leaves that user in place.
        Forget();
        if (IsInstant) page.FbInstantLogin($"{Guid.NewGuid()}");
        else page.FacebookLogin();
        yield return answer.WaitC(LongestLogin);
        if (!answer.IsSuccess)
        {
            result.Invoke(false, answer.Message);
            yield break;
        }
        // Not null here: success needs the pattern in loginCb to match, and null doesn't.
        var user = answer.Result!;
        (Token, UserId, UserName, Avatar, Payload, IsLogin) = (user.accessToken, user.userID, user.userName, user.avatar, user.payload, true);
        result.Invoke(true, "OK");
    }

    IEnumerator Leave(AsyncAction result)
    {
        // Without a signed-in user the page isn't asked and the answer comes without the half
        // second.
        if (IsLogin)
        {
            (IsLogin, Token, UserId) = (false, "", "");
            if (!IsInstant) Bridge?.Page.FacebookLogout();
            yield return Wait.Seconds(0.5);
        }
        result.Invoke(true, "OK");
    }

    void Forget() => (IsLogin, Token, UserId, UserName, Avatar, Payload) = (false, "", "", "", "", "");
}
