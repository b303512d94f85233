namespace Tolvix.Game;

/// <summary>
/// Brings lost connections back. A loss that the player notices signs in again behind a waiting screen and, when that
/// fails, begins with the start scene; a check every ten seconds quietly reopens whatever else is closed.
/// </summary>
public sealed class Reconnector : Component
{
    const float CheckInterval = 10;
    const double LongestReopening = 25;

    /// <summary>Real seconds in which the sockets notice, one after the other, that the network has gone without a word.</summary>
    const double SameLoss = 15;

    float untilCheck = CheckInterval;
    bool isPaused;
    double toldAt = double.NegativeInfinity;

    /// <summary>Something was lost while others were brought back.</summary>
    bool isLostAgain;

    public static Reconnector? I { get; private set; }

    /// <summary>At least one socket came back.</summary>
    public static event Action? OnReconnected;

    public bool IsReconnecting { get; private set; }

    IReadOnlyList<IReconnectableSocket> Sockets => field ??= GlobalApp.Resolve<IReconnectableSockets>().All;
    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();
    IConnectionScreens Screens => field ??= GlobalApp.Resolve<IConnectionScreens>();
    IAlerts Alerts => field ??= GlobalApp.Resolve<IAlerts>();

    protected override void OnCreated() => I = this;

    protected override void OnStarted()
    {
        Authentication.OnPreLogout += () =>
        {
            foreach (var socket in Sockets) socket.Close();
        };
        foreach (var socket in Sockets) socket.OnDisconnected += code => Recover(code, isLoud: true).Forget();
    }

    protected override void OnPause(bool isPaused) => this.isPaused = isPaused;

    protected override void OnUpdate()
    {
        untilCheck -= World.Current.Time.UnscaledDelta;
        if (untilCheck >= 0) return;
        untilCheck = CheckInterval;
        if (!isPaused && Authentication.IsLogin && Screens.IsLobbyReady && Sockets.Any(static socket => !socket.IsValid))
            Recover(DisconnectCode.Error, isLoud: false).Forget();
    }

    async Task Recover(DisconnectCode code, bool isLoud)
    {
        if (code == DisconnectCode.Manual || Authentication.ManualLogout) return;
        if (IsReconnecting)
        {
            isLostAgain = true;
            return;
        }
        (IsReconnecting, isLostAgain) = (true, false);
        var outcome = Outcome.Failed;
        try
        {
            outcome = await Reopen(isLoud);
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        finally
        {
            IsReconnecting = false;
        }
        // Who has left meanwhile stays where they are.
        if (Authentication.ManualLogout) return;
        if (isLostAgain) untilCheck = 0;
        if (isLoud && !outcome.HasAll) await StartAgain();
        else if (outcome.HasAny) Resume(outcome.Lobby);
    }

    async Task<Outcome> Reopen(bool isLoud)
    {
        while (isPaused) await World.Current.NextFrame();
        // It goes by itself, so that nothing waits until somebody has read it.
        var notice = Utils.IsInGame() && World.Current.Time.Real - toldAt > SameLoss ? Tell(LangCode.TITLE_INFO, LangCode.RECONNECT_MESSAGE) : null;
        using var covering = isLoud ? Screens.Cover() : null;
        var outcome = Outcome.Failed;
        try
        {
            if (!isLoud || (await Authentication.Reconnect(15, 1)).IsSuccess) outcome = await OpenSockets();
        }
        finally
        {
            notice?.Invoke(true);
            if (notice != null) toldAt = World.Current.Time.Real;
        }
        if (isLoud && !outcome.HasAll && !Authentication.ManualLogout) await Tell(LangCode.TITLE_ERROR, LangCode.code_network_failed_to_reconnect);
        return outcome;
    }

    async Task<Outcome> OpenSockets()
    {
        var lost = Sockets.Where(static socket => !socket.IsValid && !socket.IsOpening).ToArray();
        var openings = lost.Select(static socket => socket.Reconnect(2, 1)).ToArray();
        var deadline = World.Current.Time.Real + LongestReopening;
        while (!openings.All(static opening => opening.IsDone) && World.Current.Time.Real < deadline) await World.Current.NextFrame();
        return new Outcome(
            openings.All(static opening => opening.IsSuccess),
            openings.Any(static opening => opening.IsSuccess),
            lost.FirstOrDefault(static socket => socket.MainSocket));
    }

    AsyncAction<AlertButton> Tell(string titleKey, string messageKey) => Alerts.ShowAlert_LOC(titleKey, messageKey, AlertButton.Ok);

    /// <param name="lobby">The lobby's socket, when it was among the lost.</param>
    void Resume(IReconnectableSocket? lobby)
    {
        OnReconnected?.Invoke();
        GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvent(DataEvent.Reconnected));
        if (lobby is not { IsValid: true }) return;

        GlobalApp.Resolve<ApiTimeSync>()?.OnReconnected();
        GlobalApp.Resolve<IChatManager>().JoinPublicChat().Forget();
        Screens.RenewChat();
        // Requests and letters may have come while nobody listened.
        FriendData.I.MarkDirty();
        FriendData.I.Load();
        GlobalApp.Resolve<GameApiServices>().RedDotsRequest(new());
        GlobalApp.Resolve<IOnlineStatus>().FetchStatuses();
    }

    async Task StartAgain()
    {
        await Authentication.Logout(false);
        Screens.Restart(silent: false);
    }

    readonly record struct Outcome(bool HasAll, bool HasAny, IReconnectableSocket? Lobby)
    {
        public static readonly Outcome Failed = default;
    }
}
