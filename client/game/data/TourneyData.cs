/*
 * Keeps the tournaments as last loaded, judges locally what the user may do and asks the server to
 * do it. DoFetch rebuilds the list, then plans the next reload and counts a pending leave.
 * Register and Rejoin go through Pay, CheckIn goes its own way; each marks the new state on the
 * Tourney once the server agrees, so it shows without a reload. Phases are worked out from trusted
 * time whenever they are asked for. News leaves through Tell, also that of the socket and the
 * timer.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The tournaments, one of each type, and the user's part in them.</summary>
public sealed partial class TourneyData : FeatureData
{
    /// <summary>
    /// Keyed by type. A load puts new objects in, so a Tourney held from before no longer gets the
    /// marks made here.
    /// </summary>
    readonly OrderedDictionary<string, Tourney> tournies = [];
    Routine? refreshTourniesC;
    bool bindHooks;

    public TourneyData() => I = this;

    /// <summary>Raised for whatever happens in a tournament.</summary>
    public event EventHandler<TourneyEventArgs>? OnNotification;

    public static TourneyData I { get; private set; } = null!;

    /// <summary>Where the user has played last.</summary>
    public (string? Tourney, string? Table) LastSeat { get; set; }

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected override long TimeoutDirtyMs => 120_000;

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    /// <summary>
    /// A copy, so a load doesn't disturb whoever walks through it.
    /// </summary>
    public Tourney[] GetAllTournies() => [.. tournies.Values];

    public Tourney? FindByType(string type) => tournies.GetValueOrDefault(type);

    /// <summary>
    /// Tourney.Id gives an empty text for a missing id, so null matches none.
    /// </summary>
    public Tourney? FindById(string? id) => tournies.Values.FirstOrDefault(tourney => tourney.Id == id);

    /// <summary>The one that the user takes part in now.</summary>
    public Tourney? FindPlayed() => tournies.Values.FirstOrDefault(static tourney => tourney.RegisterState == TourneyJoinState.Active);

    /// <summary>The last one whose doors the user knows to be open.</summary>
    public string? KnownOpen { get; set; }

    /// <summary>The one that waits for the user, who has registered, without being known to.</summary>
    public Tourney? FindOpen()
    {
        if (tournies.Count == 0) return null;
        var now = TrustedTime.Timestamp;
        // The window runs from the begin up to, but not including, the last check-in; the first
        // fit in list order wins.
        foreach (var (_, tourney) in tournies)
            if (tourney.RegisterState == TourneyJoinState.Registered && tourney.Id != KnownOpen && now >= tourney.Time_BeginAt && now < tourney.Time_AcceptLastCheckInAt) return tourney;
        return null;
    }

    public TourneyPhase GetToruenyState(Tourney tourney)
    {
        var now = TrustedTime.Timestamp;
        // Each test rests on the ones before it having failed. With registration at 1000, begin at
        // 2000, end at 3000 and the next at 4000, 2000 is Playing, 3500 is Ended and 4000 is Over.
        return now < tourney.Time_RegisterAt ? TourneyPhase.Closed
            : now < tourney.Time_BeginAt ? TourneyPhase.Registering
            : now < tourney.Time_EndAt ? TourneyPhase.Playing
            : now < tourney.Time_NextTourney ? TourneyPhase.Ended
            : TourneyPhase.Over;
    }

    /// <returns>Why the user can't register; null when they can.</returns>
    public string? CanRegister(string id) => FindById(id) switch
    {
        null => "TOURNEY_NOT_FOUND",
        { RegisterState: TourneyJoinState.Active } => "TOURNEY_ALREADY_REGISTER",
        { IsInRegisterTime: false } => "TOURNEY_NOT_OPEN_REGISTER",
        var tourney => EnoughGoldVora(tourney.Setting.register_price!),
    };

    /// <returns>Why the user can't come back; null when they can.</returns>
    public string? CanRejoin(string id) => FindById(id) switch
    {
        null => "TOURNEY_NOT_FOUND",
        not { RegisterState: TourneyJoinState.Eliminated } => "TOURNEY_NOT_ELIMINATED",
        { IsPlaying: false } => "TOURNEY_NOT_IN_PLAYING_TIME",
        var tourney => EnoughGoldVora(tourney.Setting.rejoin_price!),
    };

    /// <summary>
    /// Registered still calls for a CheckIn from the begin on, while Rejoin leads straight to
    /// Active.
    /// </summary>
    public AsyncAction Register(string id) => Pay(id, CanRegister(id), () => Api.TourneyRegister(new() { id = id }), TourneyJoinState.Registered);

    public AsyncAction Rejoin(string id) => Pay(id, CanRejoin(id), () => Api.TourneyRejoin(new() { id = id }), TourneyJoinState.Active);

    /// <summary>Tells the server that the user has come to play.</summary>
    public AsyncAction CheckIn(string id)
    {
        var now = TrustedTime.Timestamp;
        var tourney = FindById(id);
        // Null goes on to the server, an empty text means already checked in and succeeds without
        // a request, anything else is the code of the refusal. The state is judged before the
        // time, so an eliminated user hears of that and not of being late. The last moment itself
        // is still in time.
        var refusal = tourney switch
        {
            null => "TOURNEY_NOT_FOUND",
            { RegisterState: TourneyJoinState.NotJoined } => "TOURNEY_NOT_JOINED_TO_CHECKIN",
            { RegisterState: TourneyJoinState.Active } => "",
            { RegisterState: TourneyJoinState.Eliminated } => "TOURNEY_ELIMINATED_TO_CHECKIN",
            _ when now < tourney.Time_BeginAt => "TOURNEY_EARLY_CHECKIN",
            _ when now > tourney.Time_AcceptLastCheckInAt => "TOURNEY_LATE_CHECK_IN",
            _ => null,
        };
        if (refusal == "") return AsyncAction.FromResult(true, message: "OK");
        if (refusal != null) return Refuse(refusal);
        return Claim(Api.TourneyCheckIn(new() { id = id }), _ => tourney!.MarkParticipationState(TourneyJoinState.Active));
    }

    /// <summary>Everybody's place, with names and pictures as far as they are known. Empty until the server has counted.</summary>
    public AsyncAction<ITourneyPlayerRank[]> GetFinalRankingList(string? id) => string.IsNullOrEmpty(id)
        ? AsyncAction<ITourneyPlayerRank[]>.FromResult(true, [], "OK")
        : ActionRoutine.Start<ITourneyPlayerRank[]>(result => FetchRanking(id, result));

    /// <summary>For staff: sets the user's own points.</summary>
    public AsyncAction STAGING_SetPoints(string id, long points) =>
        Claim(Api.TourneyTool(new() { type = "point.update", payload = new() { tourneyId = id, userId = AccountData.I.UserId, points = points } }), static _ => { });

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        if (!bindHooks)
        {
            // DoFetch runs with each load; hooking again would deliver every notification once
            // more.
            bindHooks = true;
            GlobalApp.Resolve<ISocketManager>().OnNotification += Hear;
            GlobalApp.Resolve<IAuthentication>().OnPreLogout += ForgetBans;
        }
        var call = Api.TourneyListGet(new());
        yield return call;
        // Emptied before the answer is judged, so a failed load leaves no tournaments rather than
        // old ones.
        tournies.Clear();
        if (!call.TryGet(out var records, orFail: callback)) yield break;
        // CanRegister and CanRejoin read these prices without a null check, so a record that lacks
        // either is left out.
        foreach (var (type, record) in records ?? [])
            if (record is { settings: { register_price: not null, rejoin_price: not null } }) tournies[type] = new(record);
        RefreshWhenTheNextOneOpens();
        // Needs the filled list: the note is emptied before its tournament is looked up, so any
        // earlier the leave would be lost.
        ExcutePendingBan();
        callback.Invoke(true, "OK");
    }

    protected override void DoReset()
    {
        tournies.Clear();
        cacheTourneyMe.Clear();
        LastSeat = default;
        KnownOpen = null;
    }

    static AsyncAction Refuse(string code) => AsyncAction.FromResult(false, message: code, codeStr: code);

    /// <returns>What is missing; null when the purse is full enough.</returns>
    static string? EnoughGoldVora(TourneyPrice price) =>
        price.vora > 0 && AccountData.I.Vora < price.vora ? "TOURNEY_NOT_ENOUGH_VORA"
        : price.gold > 0 && AccountData.I.Gold < price.gold ? "TOURNEY_NOT_ENOUGH_GOLD"
        : null;

    static IEnumerator AddProfiles(TourneyLocalRank[] rows)
    {
        var profiles = PublicProfileCache.GetPublicProfilesByApiUserId("light", [.. rows.Select(static row => row.user_id).OfType<string>().Where(static id => id != "")]);
        yield return profiles;
        foreach (var row in rows)
        {
            // Without a profile a row stays as it is. With one, a missing name or frame keeps the
            // row's own, but a missing avatar becomes empty.
            if (profiles.Result?.FirstOrDefault(profile => profile?.UserId == row.user_id) is not { } profile) continue;
            (row.Name, row.Avatar, row.Frame) = (profile.Name ?? row.Name, profile.Avatar ?? "", profile.UserMetadata?.avatarFrame ?? row.Frame);
        }
    }

    /// <summary>
    /// The request comes as a function, so that a refused one is never sent.
    /// </summary>
    AsyncAction Pay<T>(string id, string? refusal, Func<AsyncAction<Response<T>>> ask, string state) => refusal != null ? Refuse(refusal) : Claim(ask(), _ =>
    {
        // Looked up again, since a load may have replaced the object while the server was
        // answering.
        FindById(id)?.MarkParticipationState(state);
        AccountData.I.RefreshMeWallet().Forget();
    });

    IEnumerator FetchRanking(string id, AsyncAction<ITourneyPlayerRank[]> result)
    {
        var call = Api.TourneyTopRanking(new() { id = id });
        yield return call;
        if (!call.TryGet(out var rows, orFail: result)) yield break;
        rows ??= [];
        // Fills the names and pictures into the same rows, so the result has to wait for it.
        if (rows.Length > 0) yield return AddProfiles(rows);
        result.Invoke(true, "OK", rows);
    }

    void RefreshWhenTheNextOneOpens()
    {
        // Otherwise each load could leave one more routine waiting.
        refreshTourniesC?.Stop();
        // The earliest next time among those that have ended. With none, DefaultIfEmpty gives 0,
        // the difference is negative and no wait starts.
        var next = tournies.Values.Where(tourney => GetToruenyState(tourney) == TourneyPhase.Ended).Select(static tourney => tourney.Time_NextTourney).DefaultIfEmpty().Min();
        var delta = next - TrustedTime.Timestamp;
        // Milliseconds to seconds, and one more so that the time has passed on waking: 4500 waits
        // 5.5 seconds.
        refreshTourniesC = delta > 0 ? GlobalCoroutine.I.StartCoroutine(WaitForNext(delta * 0.001f + 1)) : null;

        IEnumerator WaitForNext(float seconds)
        {
            yield return Wait.RealSeconds(seconds);
            // Marked first, so a listener that loads the list on this news doesn't take the old
            // one for fresh.
            MarkDirty();
            Tell(new() { EvtType = TourneyEventArgs.Type.OpenRegister });
        }
    }

    void Tell(TourneyEventArgs news) => OnNotification?.Invoke(this, news);
}
