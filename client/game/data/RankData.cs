using System.Collections;

namespace Tolvix.Game;

public enum RankedTournamentState { None = 0, NotStarted = 1, Running = 2, Ended = 3 }

/// <summary>The ranked season: its ladder, and how the signed-in user stands.</summary>
public sealed class RankData : FeatureData
{
    const float ClaimTimeout = 10;
    const long Day = 24 * 60 * 60 * 1000;

    RankedV1Response? response;
    long nextGiftDay;

    public RankData() => I = this;

    public static RankData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    RankedTournament? Season => response?.ranked_tournament;

    RankedTournamentUser? Mine => response?.ranked_tournament_user;

    /// <summary>With the season, or with the day of the gift, which is the UTC one.</summary>
    protected override long EndsAt => string.IsNullOrEmpty(Season?.end_at) ? long.MaxValue : Math.Min((long)GetEndTimestamp(), nextGiftDay);

    public override DataEvent[] GetReloadEvents() => [];

    public override DataEvent[] GetDirtyEvents() => [DataEvent.PlayedRanked];

    public string GetSeasonId() => Season?.id ?? "";

    public IRankConfigRecord[] GetConfig() => Season?.settings?.ranks ?? [];

    /// <param name="fallback">Gives a rank for those without one, instead of null.</param>
    public IRankConfigRecord? GetConfig(int rankId, bool fallback) => Array.Find(GetConfig(), rank => rank.RankId == rankId)
        ?? (fallback ? new RankedConfigLevel { name = "UnRanked", medal = InventoryConst.RankedDefaultMedal } : null);

    /// <param name="fallback">Gives a user without a rank while there is no season, instead of null.</param>
    public IUserRank? GetMyRanked(bool fallback) => response != null ? Mine : fallback ? Unranked(AccountData.I.UserId) : null;

    /// <param name="errorKey">Says why nobody can play; null while the season runs.</param>
    public RankedTournamentState GetRankedState(out string? errorKey)
    {
        var now = TrustedTime.Timestamp;
        (var state, errorKey) =
            Season == null ? (RankedTournamentState.None, "RANK_NO_RUNNING_SESSION")
            : now < TimeConverter.FullDateTimeStringToTimestamp(Season.start_at) ? (RankedTournamentState.NotStarted, "RANKE_NOT_STARTED")
            : now > TimeConverter.FullDateTimeStringToTimestamp(Season.end_at) ? (RankedTournamentState.Ended, "RANK_SESSION_HAS_ENDED")
            : (RankedTournamentState.Running, (string?)null);
        return state;
    }

    /// <param name="errorCode">Says why not.</param>
    public bool CanClaimDailyMatchesToday(int requiredMatches, out string? errorCode)
    {
        errorCode = Mine == null ? "RANK_FAILD_TO_CLAIM_EMPTY"
            : Mine.today_matches < requiredMatches ? "RANK_FAILD_TO_CLAIM_NOT_REACH"
            : !string.IsNullOrEmpty(Mine.last_claimed_daily) && TimeConverter.FullDateTimeStringToDateTime(Mine.last_claimed_daily, true).Date == DateTimeOffset.FromUnixTimeMilliseconds(TrustedTime.Timestamp).UtcDateTime.Date
                ? "RANK_FAILD_TO_CLAIM_DAILY_ALREADY"
            : null;
        return errorCode == null;
    }

    public int TodayMatches() => Mine?.today_matches ?? 0;

    /// <summary>Matches a day for the daily gift.</summary>
    public int TargetDailyMatches() => Mine?.config is { target_daily_matches: > 0 and var target } ? target : 10;

    public IItem[]? GetDailySettingRewards() => Season?.settings?.daily_rewards;

    public string GetRankSeasonName() => Season == null ? "N/A" : GlobalApp.Resolve<ILocalizationManager>().Get(Season.name ?? "");

    public int GetRankSeasonId() => Season?.season ?? 0;

    public DateTime GetStartDate() => TimeConverter.FullDateTimeStringToDateTime(Season?.start_at);

    public DateTime GetEndDate() => TimeConverter.FullDateTimeStringToDateTime(Season?.end_at);

    /// <summary>The season's end in milliseconds since 1970.</summary>
    public double GetEndTimestamp() => Season == null ? 0 : TimeConverter.FullDateTimeStringToTimestamp(Season.end_at);

    public float GetWinRate() => Mine?.win_rate ?? 0;

    public int GetWinChain() => Mine?.win_chain ?? 0;

    /// <summary>Anybody's rank, as far as it is known; otherwise that of somebody without one.</summary>
    public IUserRank GetUserRanked(string userId)
    {
        var known = userId == AccountData.I.UserId ? GetMyRanked(true)
            : PublicProfileCache.LightApiUsers.TryGet(userId, out var light, false) && light?.Ranked != null ? light.Ranked
            : PublicProfileCache.FullApiUsers.TryGet(userId, out var full, false) ? full?.Ranked
            : null;
        return known ?? Unranked(userId);
    }

    /// <summary>Everybody who shows that user learns of it.</summary>
    public void SetUserRanked(IUserRank? ranked)
    {
        if (ranked == null) return;
        PublicProfileCache.UpdateProfileUserRankedCache(ranked);
        if (ranked.UserId != AccountData.I.UserId) return;
        AccountData.I.ManualRaise("Elo");
        AccountData.I.ManualRaise("ConfigRankId");
    }

    /// <summary>Gives what was claimed.</summary>
    public AsyncAction<IItem[]> ClaimDailyRewards() => Claim(Api.RankedClaimV1Request(new(), 15), mine =>
    {
        if (response != null && mine != null) response.ranked_tournament_user = mine;
        SetUserRanked(mine);
        return GetDailySettingRewards() ?? [];
    }, ClaimTimeout);

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.RankedV1Request(new()), callback, season =>
    {
        response = season;
        nextGiftDay = (TrustedTime.Timestamp / Day + 1) * Day;
        SetUserRanked(Mine);
    });

    protected override void DoReset() => response = null;

    static RankedTournamentUser Unranked(string userId) => new() { user_id = userId };
}
