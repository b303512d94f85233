/*
 * Talks to the lobby's socket about tournaments, by asking and by listening. TourneyGetMe and
 * GetProfileAsync send their questions through Ask, which turns refusals, unreadable answers and
 * exceptions into an error code, and they keep the answers for later calls. Hear takes what the
 * server sends unasked, once DoFetch has hooked it to the socket. Standings, stakes, new tables
 * and endings go out to listeners through Tell.
 */
namespace Tolvix.Game;

// What the lobby's socket knows of tournaments.
public sealed partial class TourneyData
{
    // Beginnings of text keys.
    const string MineFailed = "TOURNEY_ME_GET", ProfilesFailed = "TOURNEY_FIND_MANY_GET";
    const long ProfilesStayFresh = 300_000;

    readonly Dictionary<string, ITourneyMe> cacheTourneyMe = [];
    /// <summary>
    /// Points belong to a tournament, so the key needs both ids; the expiry is in trusted
    /// milliseconds.
    /// </summary>
    readonly Dictionary<(string Tourney, string User), (ITourneyProfile Profile, long Expiry)> profiles = [];
    bool isFetchingProfiles;

    ISocketManager Socket => field ??= GlobalApp.Resolve<ISocketManager>();

    /// <summary>The user's standing as it was known last; null before the first.</summary>
    public ITourneyMe? TourneyGetCacheMe(string id) => cacheTourneyMe.GetValueOrDefault(id);

    /// <summary>The user's standing. Everybody hears of a fresh one.</summary>
    public async Task<AsyncAction<ITourneyMe>> TourneyGetMe(string id, bool useCache)
    {
        if (useCache && TourneyGetCacheMe(id) is { } known) return AsyncAction<ITourneyMe>.FromResult(true, known, "OK");
        var owner = Owner;
        var (mine, error) = await Ask<RpcTourneyMeResponse>(LobbyEvents.TourneyMe, new TourneyMeInput { tourneyId = id }, MineFailed);
        // It is no place of who plays by now.
        if (Owner != owner) (mine, error) = (null, "AUTH_NO_LOGGED_PLAYER");
        if (mine == null) return AsyncAction<ITourneyMe>.FromResult(false, message: error, codeStr: error);
        mine.Id = AccountData.I.UserId;
        cacheTourneyMe[id] = mine;
        if (FindById(id) is { } tourney)
        {
            // A stake of 0 makes CurrentBet fall back to bet_amount: betInit 100 and betCurrent 0
            // read as 100. Both are set before the listeners are told.
            tourney.Setting.bet_amount = mine.betInit;
            tourney.CurrentBet = mine.betCurrent;
        }
        Tell(new() { TourneyId = id, EvtType = TourneyEventArgs.Type.BetUpdate, CurrentBet = mine.betCurrent });
        Tell(new() { TourneyId = id, EvtType = TourneyEventArgs.Type.StatsUpdate, Stats = mine });
        return AsyncAction<ITourneyMe>.FromResult(true, mine, "OK");
    }

    /// <summary>Somebody's points as they were known last.</summary>
    public ITourneyProfile? GetProfile(string id, string userId) => profiles.TryGetValue((id, userId), out var known) ? known.Profile : null;

    /// <summary>The points of these players, in their order; null for who is unknown.</summary>
    public async Task<AsyncAction<ITourneyProfile?[]>> GetProfileAsync(string id, string[] userIds)
    {
        while (isFetchingProfiles) await World.Current.NextFrame();
        // Read after the wait, so that profiles brought by the other call count. The same moment
        // serves the whole call: what is stored below expires at now + 300,000 and passes the last
        // check however long the answer took.
        var now = TrustedTime.Timestamp;
        string[] missing = [.. userIds.Where(user => !profiles.TryGetValue((id, user), out var known) || known.Expiry <= now)];
        string? error = null;
        if (missing.Length > 0)
        {
            // No await lies between the loop above and this line, so two callers on the same
            // thread can't both come to ask.
            isFetchingProfiles = true;
            try
            {
                (var found, error) = await Ask<RpcTourneyFindManyProfiles>(LobbyEvents.TourneyFindProfiles, new TourneyFindProfilesInput { tourneyId = id, userIds = missing }, ProfilesFailed);
                foreach (var player in found?.players ?? [])
                    if (player.id is { } user && missing.Contains(user)) profiles[(id, user)] = (player, now + ProfilesStayFresh);
            }
            finally
            {
                // Left set, it would keep every later call in the waiting loop.
                isFetchingProfiles = false;
            }
        }
        // One entry for each id asked. After an error the fresh ones are still in it, though the
        // action counts as failed; an expired one is null here while GetProfile still gives it.
        ITourneyProfile?[] result = [.. userIds.Select(user => profiles.TryGetValue((id, user), out var known) && known.Expiry > now ? known.Profile : null)];
        return AsyncAction<ITourneyProfile?[]>.FromResult(error == null, result, error ?? "OK", codeStr: error);
    }

    /// <param name="errorPrefix">Of the codes for what is no refusal of the server.</param>
    async Task<(T? Answer, string? Error)> Ask<T>(string command, object data, string errorPrefix) where T : class
    {
        try
        {
            // If the callback hasn't been called when EmitAsync ends, this is still null and the
            // answer becomes a _PARSE error.
            AppResponseDto? reply = null;
            await Socket.EmitAsync<AppResponseDto>(command, (received, _) => reply = received, data, true);
            // A refusal's code is passed on unchanged; a missing or empty code is no refusal, and
            // the data decides.
            if (reply is { code: not (null or "" or AppResponseDto.Success) }) return (null, reply.code);
            return reply?.DeserializeData<T>() is { } answer ? (answer, null) : (null, errorPrefix + "_PARSE");
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            return (null, errorPrefix + "_EXCEPTION");
        }
    }

    /// <summary>The user has a seat there already, perhaps with cards.</summary>
    static async Task GoToTable(TourneyMatchAssigned seat)
    {
        // Nothing is done without the screen, or while the user is in a game and this screen isn't
        // open, so another game isn't interrupted.
        if (GlobalApp.Resolve<ITLMN2GameSpawner>() is not { } screen || Utils.IsInGame() && !screen.IsOpen) return;
        RemoteData.I.LastMatchTourneyId = seat.tourneyId;
        if ((await TLMN2Data.I.GetUnFinishedGame()).IsSuccess) TLMN2Data.I.ComeBack();
    }

    void Hear(SocketNotification news)
    {
        switch (news.Type)
        {
            // A table counts only for a tournament in the list, an ending for any that has an id.
            case SocketNotificationType.TourneyMatchAvailable when news.TryDeserialize<TourneyMatchAssigned>(out var seat) && FindById(seat!.tourneyId) != null:
                Tell(new() { TourneyId = seat.tourneyId, EvtType = TourneyEventArgs.Type.ShuffleTable, ShuffleMatchId = seat.matchId, ShuffleBet = seat.bet });
                GoToTable(seat).Forget();
                break;
            case SocketNotificationType.TourneyEnded when news.GetString("tourneyId") is { Length: > 0 } id:
                Tell(new() { TourneyId = id, EvtType = TourneyEventArgs.Type.EndedDirty });
                // The server has put the prize into the purse, wherever the user is by now.
                AccountData.I.RefreshMeWallet().Forget();
                break;
        }
    }
}
