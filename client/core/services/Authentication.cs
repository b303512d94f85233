/*
 * Keeps the player's sign-in state: the access token, the session and the flags. Login first waits
 * for the server finder, then LoginAt picks the request for the mode; Facebook, Google and Apple
 * go through WithProvider for a token. The paths meet in CompleteLogin, which sets the state,
 * fetches the user's record through GetMe and raises OnPostLogin after that. Logout tells its
 * listeners first and clears Session afterwards. The work runs in coroutines that report through
 * an AsyncAction, so refusals arrive as codes and messages.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class Authentication : IAuthentication
{
    const string KeychainKey = "com.tolvix.device-login";

    public event Action? OnPostLogin;
    public event Action? OnPreLogout;
    public event Func<IWaitable>? OnLastWork;

    public bool IsLogin { get; private set; }

    public bool ManualLogout { get; set; }

    public ILoginSession? Session { get; private set; }

    public string? AccessToken { get; private set; }

    ILocalBaseStore LocalStore => field ??= GlobalApp.Resolve<ILocalBaseStore>();
    ISystemInfo SystemInfo => field ??= GlobalApp.Resolve<ISystemInfo>();
    IAuthActionHandler ActionHandler => field ??= GlobalApp.Resolve<IAuthActionHandler>();
    IFacebookService Facebook => field ??= GlobalApp.Resolve<IFacebookService>();
    IAppleSignInService Apple => field ??= GlobalApp.Resolve<IAppleSignInService>();
    IGoogleGameSigin Google => field ??= GlobalApp.Resolve<IGoogleGameSigin>();
    IFeatureDataManager FeatureData => field ??= GlobalApp.Resolve<IFeatureDataManager>();
    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    string DeviceId => SystemInfo.DeviceId;

    public AsyncAction Login(LoginMode mode, string? userName, string? password) => ActionRoutine.Start(result => FindServerAndLogin(mode, userName, password, result));

    /// <summary>
    /// Waits for a server before any request is built, then hands the outcome of LoginAt on as its
    /// own.
    /// </summary>
    IEnumerator FindServerAndLogin(LoginMode mode, string? userName, string? password, AsyncAction result)
    {
        if (GlobalApp.Resolve<IServerFinder>() is { } finder)
        {
            // The search is a Task, so the coroutine polls it between yields. A failed search is
            // only logged; the sign-in is still tried.
            var search = finder.FindServer();
            while (!search.IsCompleted) yield return null;
            if (search.Exception != null) GameLogger.I.LogException(search.Exception.GetBaseException());
        }
        var login = LoginAt(mode, userName, password);
        yield return login;
        result.Invoke(login);
    }

    AsyncAction LoginAt(LoginMode mode, string? userName, string? password)
    {
        switch (mode)
        {
            case LoginMode.Guest or LoginMode.GuestCreate:
                return ActionRoutine.Start(result => Enter(mode, "AUTH_GUEST_API_FAILED", result,
                    Api.LoginDeviceRequest(new() { deviceId = DeviceId, create = mode == LoginMode.GuestCreate })));
            case LoginMode.Facebook:
                return ActionRoutine.Start(result => WithProvider(Facebook, "FACEBOOK", result, token => Enter(mode, "AUTH_FACEBOOK_API_FAILED", result,
                    Api.LoginFacebookRequest(new() { deviceId = DeviceId, token = token }))));
            case LoginMode.Google:
                return ActionRoutine.Start(result => WithProvider(Google, "GOOGLE", result, token => Enter(mode, "AUTH_GOOGLE_API_FAILED", result,
                    Api.LoginGoogleRequest(new() { deviceId = DeviceId, token = token }))));
            case LoginMode.Apple:
                return ActionRoutine.Start(LoginApple);
            // Catches an empty name or password before the next case can send it to the server.
            case LoginMode.VostrelId when string.IsNullOrEmpty(userName) || string.IsNullOrEmpty(password):
                return AsyncAction.FromResult(false, message: "client.auth.vostrel.empty.input");
            case LoginMode.VostrelId:
                return ActionRoutine.Start(result => LoginOwnAccount(userName, password, result));
            default:
                var error = $"Not supported login mode: {mode}";
                GameLogger.I.LogError(error);
                return AsyncAction.FromResult(false, message: error);
        }
    }

    /// <summary>
    /// Goes to the server without FindServerAndLogin, so no server is looked for first, and
    /// completes as a Guest sign-in.
    /// </summary>
    public AsyncAction LoginAuto() => ActionRoutine.Start(result =>
        Enter(LoginMode.Guest, "AUTH_AUTO_API_FAILED", result, Api.LoginAuto(new() { deviceId = DeviceId })));

    public AsyncAction GetMe()
    {
        // Needs both: CompleteLogin sets IsLogin even when the reply carried no token, and then
        // this check makes the sign-in fail.
        if (IsLogin && !string.IsNullOrEmpty(AccessToken)) return ActionRoutine.Start(FetchMe);
        return AsyncAction.FromResult(false, message: "Player is not logged in yet.", codeStr: "AUTH_NO_LOGGED_PLAYER");
    }

    public AsyncAction Reconnect(int retryTimes, float retryIntervalInSeconds)
    {
        if (IsLogin) return ActionRoutine.Start(result => Retry(retryTimes, retryIntervalInSeconds, result));
        return AsyncAction.FromResult(false, message: "No login session to reconnect.", codeStr: "AUTH_NO_LOGGED_PLAYER_TO_RECONNECT");
    }

    public AsyncAction Logout(bool cleanup) =>
        IsLogin ? ActionRoutine.Start(result => SignOut(cleanup, result)) : AsyncAction.FromResult(true, message: "Already logout.");

    public AsyncAction LinkFacebook() => ActionRoutine.Start(result => WithProvider(Facebook, "FACEBOOK", result, token =>
        Link("AUTH_FACEBOOK_API_FAILED", result, Api.LinkFacebookRequest(new() { deviceId = DeviceId, token = token }))));

    public AsyncAction LinkApple() => ActionRoutine.Start(result => WithProvider(Apple, "APPLE", result, token =>
        Link("AUTH_APPLE_API_FAILED", result, Api.LinkAppleRequest(new() { deviceId = DeviceId, token = token }))));

    public AsyncAction LinkGoogle() => ActionRoutine.Start(result => WithProvider(Google, "GOOGLE", result, token =>
        Link("AUTH_GOOGLE_API_FAILED", result, Api.LinkGoogleRequest(new() { deviceId = DeviceId, token = token }))));

    /// <summary>Asks the provider for a token and goes on with it; without one the result has failed.</summary>
    static IEnumerator WithProvider(ISocialNetworkService provider, string name, AsyncAction result, Func<string?, IEnumerator> goOn)
    {
        // The token is read and goOn is called only after a successful sign-in, so no request is
        // built with an old token.
        var signIn = provider.Login();
        yield return signIn;
        if (signIn.IsSuccess) yield return goOn(provider.Token);
        else result.WithCodeStr($"AUTH_{name}_SERVICE_RETURN_FAILED").Invoke(false, signIn.Message, signIn.Result);
    }

    /// <summary>Whether the server was reached and agreed; otherwise the result says what went wrong.</summary>
    static bool IsAccepted<T>(AsyncAction<Response<T>> call, string unreachedCode, AsyncAction result)
    {
        // No reply gives unreachedCode, for example AUTH_GUEST_API_FAILED; a reply that refuses
        // gives the server's own code and message.
        if (!call.IsSuccess || call.Result == null) result.WithCodeStr(unreachedCode).Invoke(false, call.Message);
        else if (!call.Result.IsSuccess) result.WithCodeStr(call.Result.Code).WithCode(call.Code).Invoke(false, call.Result.Message);
        // Both branches above complete the result, so an unfinished one means acceptance. The
        // result must therefore come in unfinished.
        return !result.IsDone;
    }

    IEnumerator Enter(LoginMode mode, string unreachedCode, AsyncAction result, AsyncAction<Response<LoginResponse>> call)
    {
        yield return call;
        if (IsAccepted(call, unreachedCode, result)) yield return CompleteLogin(mode, call.Result!.Object, result);
    }

    IEnumerator LoginOwnAccount(string userName, string password, AsyncAction result)
    {
        var call = Api.LoginVostrelRequest(new() { deviceId = DeviceId, username = userName, password = password });
        yield return call;
        if (call.IsApiSuccess(out var data, out var message, out var code)) yield return CompleteLogin(LoginMode.VostrelId, data, result);
        else result.WithCodeStr(code == "" ? "client.auth.vostrel.failed" : code).Invoke(false, message);
    }

    /// <summary>When people revoked the token, they may sign in at the provider again.</summary>
    IEnumerator LoginApple(AsyncAction result)
    {
        // Starts true to let the first try run; after that only a Yes to the retry question sets
        // it again.
        var isRevoked = true;
        while (isRevoked)
        {
            // Cleared before the provider is asked: when its sign-in fails, Send does not run, the
            // result is already complete and the loop must end.
            isRevoked = false;
            yield return WithProvider(Apple, "APPLE", result, token => Send(token));
        }

        IEnumerator Send(string? token)
        {
            var call = Api.LoginAppleRequest(new() { deviceId = DeviceId, token = token });
            yield return call;
            if (call.IsApiSuccess(out var data, out var message, out var code))
            {
                yield return CompleteLogin(LoginMode.Apple, data, result);
                yield break;
            }
            // Only an expired token may be tried again. On Yes the result stays open for the next
            // round; on No it fails with the expired code.
            if (code == ApiCode.TokenExpired)
            {
                var answer = ActionHandler.RevokedTokenAskToRetryMessage();
                yield return answer;
                isRevoked = answer.IsSuccess;
            }
            if (!isRevoked) result.WithCodeStr(code).Invoke(false, message);
        }
    }

    IEnumerator CompleteLogin(LoginMode mode, LoginResponse? login, AsyncAction result)
    {
        // The state has to be set before GetMe, which refuses without IsLogin and a token.
        AccessToken = login?.accessToken;
        IsLogin = true;
        ManualLogout = false;
        SavedLogin.Save(LocalStore, mode);
        UUIDToolExtern.saveStr(KeychainKey, DeviceId);

        var getMe = GetMe();
        yield return getMe;
        // Without the user's record the sign-in counts as failed: OnPostLogin is not raised and
        // GetMe's error is handed on.
        if (!getMe.IsSuccess)
        {
            result.Invoke(getMe);
            yield break;
        }
        var userId = Session!.UserId;
        GlobalApp.Resolve<IAnalyticsManager>()?.IdentifyUser(userId);
        OnPostLogin?.Invoke();
        AuthDeviceViewStatus.Local.OnLogin(userId);
        yield return FeatureData.RaiseEvent(DataEvent.PostLogin);
        result.Invoke(true, "OK");
    }

    IEnumerator FetchMe(AsyncAction result)
    {
        // Remembered to notice a change during the call: if another sign-in replaced the token, or
        // a sign-out ended it, the record is dropped instead of landing in the wrong session.
        var token = AccessToken!;
        var call = Api.MeRequest(new());
        yield return call;
        if (!call.IsApiSuccess(out var me, out var message, out var code))
        {
            result.WithCodeStr(code).WithCode(call.Code).Invoke(false, message);
        }
        else if (token != AccessToken || !IsLogin)
        {
            result.WithCodeStr("AUTH_NO_LOGGED_PLAYER").Invoke(false, "Somebody else has signed in meanwhile.");
        }
        else if (me?.metadata == null)
        {
            // SecureMe throws on a record without metadata, so that case is turned into an error
            // result here.
            result.WithCodeStr(ApiCode.ServerError).Invoke(false, "The user's record is incomplete.");
        }
        else
        {
            Session = new LoginSession(token, me);
            result.Invoke(true, "Success");
        }
    }

    IEnumerator Retry(int retryTimes, float interval, AsyncAction result)
    {
        // With 3 retries the log counts 2, 1, 0; with 0 or fewer the loop is skipped and the
        // result fails at once.
        for (var left = retryTimes - 1; left >= 0; left--)
        {
            yield return Wait.RealSeconds(interval);
            // Looked at after the wait, since the player may have signed out during it.
            if (ManualLogout) break;
            GameLogger.I.Log($"Auth, reconnect times: {left}");
            // Signs in by device id as a guest, whichever way the player came in; CompleteLogin
            // runs in full, so OnPostLogin is raised again.
            var login = Login(LoginMode.Guest, null, null);
            yield return login;
            if (!login.IsSuccess) continue;
            result.Invoke(true, "OK");
            yield break;
        }
        result.Invoke(false, "Too many retries.");
    }

    /// <summary>Only with a clean-up the next start asks people to sign in.</summary>
    IEnumerator SignOut(bool cleanup, AsyncAction result)
    {
        // Set first, so that a running Retry stops at its next look instead of signing in again.
        ManualLogout = true;
        // One after another: each listener's work has finished before the next is asked. Without
        // listeners there is nothing to wait for.
        foreach (var work in Delegate.EnumerateInvocationList(OnLastWork)) yield return work();
        OnPreLogout?.Invoke();
        AuthDeviceViewStatus.Local.OnLogout();
        yield return FeatureData.RaiseEvent(DataEvent.PreLogout);
        if (cleanup)
        {
            var call = Api.LogoutRequest(new() { deviceId = DeviceId });
            yield return call;
            // The server would lead whoever plays here next into this account.
            if (!call.IsApiSuccess(out _, out _, out _)) SystemInfo.RenewDeviceId();
        }
        // Cleared only now, so that the work and the listeners above still find the user's
        // session.
        Session = null;
        IsLogin = false;
        if (cleanup)
        {
            UUIDToolExtern.saveStr(KeychainKey, "loggedOut");
            yield return Facebook.Logout();
            yield return Apple.Logout();
            LocalStore.Logout();
            LocalStore.LastLogin.Value = "";
        }
        result.Invoke(true, "OK");
    }

    IEnumerator Link(string unreachedCode, AsyncAction result, AsyncAction<Response<EmptyResponse>> call)
    {
        yield return call;
        if (!IsAccepted(call, unreachedCode, result)) yield break;
        result.Invoke(true, "OK");
        // Started apart once the result is complete, so the caller does not wait for the feature
        // data.
        GlobalCoroutine.I.StartCoroutine(FeatureData.RaiseEvent(DataEvent.LinkAccount));
    }
}
