/*
 * Makes an awaitable action of the page's Google sign-in. Login sets loginCb, clears the state and
 * asks the page, which answers by calling OnGoogleLoginSuccess or OnGoogleLoginFailed. Both go
 * through Answer, which wakes the waiting routine a frame later.
 */
using System.Collections;

namespace Tolvix.Extras;

/// <summary>Signs in with Google through the web page around the program.</summary>
public sealed class WebGLGoogleManager : Component, IGoogleGameSigin
{
    const float LongestLogin = 120;

    /// <summary>The token and the error.</summary>
    Action<string?[]>? loginCb;

    /// <summary>The game's own at the provider.</summary>
    public static string ClientId { get; set; } = "";

    public bool IsLogin { get; private set; }
    public string UserId => "fake-id";
    public string UserName => "fake-name";
    public string Token { get; private set; } = "";

    /// <summary>
    /// Without a page the action has failed from the start and no routine runs.
    /// </summary>
    public AsyncAction Login() => WebglUtils.I is { HasPage: true } bridge ? ActionRoutine.Start(result => Login(bridge.Page, result)) : AsyncAction.FromResult(false, message: "Not supported");

    public AsyncAction LoginSilently() => Login();

    public AsyncAction Logout() => ActionRoutine.Start(Leave);

    // The page calls these by name.

    public void OnGoogleLoginSuccess(string token)
    {
        GameLogger.I.Log("[WebGLGoogleManager] OnGoogleLoginSuccess: ");
        Answer(token, null);
    }

    public void OnGoogleLoginFailed(string message)
    {
        GameLogger.I.Log($"[WebGLGoogleManager] OnGoogleLoginFailed: {message}");
        Answer(null, message);
    }

    public void OnLogout(string message) => GameLogger.I.Log($"[WebGLGoogleManager] OnLogout: {message}");

    /// <summary>
    /// The callback is read after the frame has passed, so it is the one of the latest login.
    /// </summary>
    void Answer(string? token, string? error) => GlobalCoroutine.I.WaitForFrames(1, () => loginCb?.Invoke([token, error]));

    IEnumerator Login(IWebPage page, AsyncAction result)
    {
        var answer = new AsyncAction<string>();
        // Set before the page is asked, so that no answer can come too early. A null or empty
        // token counts as a failure, even from OnGoogleLoginSuccess.
        loginCb = given => answer.Invoke(!string.IsNullOrEmpty(given[0]), given[1], given[0]);
        (IsLogin, Token) = (false, "");
        page.GoogleAuth_Login(ClientId);
        yield return answer.WaitC(LongestLogin);
        // The state was cleared before the page was asked, so a failed login needs no clean-up
        // here.
        if (answer.IsSuccess) (IsLogin, Token) = (true, answer.Result!);
        result.Invoke(answer.IsSuccess, answer.IsSuccess ? "OK" : answer.Message);
    }

    IEnumerator Leave(AsyncAction result)
    {
        if (IsLogin)
        {
            (IsLogin, Token) = (false, "");
            WebglUtils.I?.Page.GoogleAuth_Logout();
            yield return Wait.Seconds(0.5);
        }
        result.Invoke(true, "OK");
    }
}
