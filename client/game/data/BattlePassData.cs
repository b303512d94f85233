/*
 * Holds the season as the server last gave it and derives levels, progress and claim checks from
 * it. DoFetch loads the season and stores it through Keep. Level and special claims are checked
 * here before they are sent, then adjust the held season and refresh the inventory. A watched
 * video or bought points bring a whole new season instead, which TakeSeason stores. Response is
 * null before the first load, between seasons and after a reset, so readers have to cope with
 * that.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The season pass: how far the user is, and what each level brings. The server counts the points.</summary>
public sealed class BattlePassData : FeatureData
{
    static readonly DataEvent[] dirtyEvents = [DataEvent.BuyIAP, DataEvent.PostLogin, DataEvent.PlayedGame];

    /// <summary>
    /// Set once DoFetch has subscribed to the manager's changes, because each further load would
    /// otherwise add another handler. DoReset leaves it set, as the handler stays subscribed.
    /// </summary>
    bool initHooks;

    public BattlePassData() => I = this;

    public static BattlePassData I { get; private set; } = null!;

    /// <summary>Null between seasons.</summary>
    public BattlePassResponse? Response { get; private set; }

    /// <summary>Why the season could not be loaded; null when it could.</summary>
    public string? LastError { get; private set; }

    public bool HasTicket => Response?.is_vip ?? false;

    public int GetMaxAdsClaim => Response?.max_ads_claim ?? 0;

    public int GetSpecialRewardRequiredPoints => Response?.special_rewards_item_cost ?? 100;

    public int GetSpecialRewardMaxClaimable => Response?.special_rewards_max_claims ?? 0;

    /// <summary>What was collected beyond the last level and is not spent on special gifts yet.</summary>
    public int GetSpecialRewardCurrentExp => Response is not { } season ? 0 : Math.Max(0,
        season.total_exp + (season.remaining_special_claims - season.special_rewards_max_claims) * season.special_rewards_item_cost - season.TotalExpRequired);

    /// <summary>So long before its end no more levels are sold.</summary>
    public long GetFinalAcceptedTimeBeforeLockBuyTargetInMs => Response is { } season ? season.remaining_ms - season.complete_now_remaining_ms : 0;

    protected override long EndsAt => Response?.SessionEndAt ?? long.MaxValue;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    public override DataEvent[] GetDirtyEvents() => dirtyEvents;

    /// <summary>
    /// DoFetch reports success for an inactive season too, with Response null, so the state alone
    /// does not prove that a season is running.
    /// </summary>
    public bool HasRunningSession() => State == DataState.Loaded && Response is { levels.Length: > 0 } season && season.SessionEndAt >= TrustedTime.Timestamp;

    public BattlePassLevelResponse? GetLevel(int level) => Array.Find(Response?.levels ?? [], record => record.level == level);

    /// <summary>
    /// Any track other than Normal is read as premium. Null means that the level is missing or that
    /// it has no reward on this track; Claim tells the two apart by asking GetLevel.
    /// </summary>
    public BattlePassLevelReward? GetReward(int level, string track) =>
        track == BattlePassType.Normal ? GetLevel(level)?.normal_rewards : GetLevel(level)?.premium_rewards;

    public BattlePassRewardItem[][]? GetSpecialRewards() => Response?.special_rewards_json;

    /// <param name="current">The last level that is reached; null below the first.</param>
    /// <param name="next">The level that points are collected for; null after the last.</param>
    public void GetCurrentLevel(out BattlePassLevelResponse? current, out BattlePassLevelResponse? next)
    {
        var exp = Response?.total_exp ?? 0;
        // Both searches rely on levels that are sorted by rising ExpRequiredTotal. With totals of
        // 100 and 250, 120 points give the first as current and the second as next; exactly 100
        // points already reach the first.
        current = Array.FindLast(Response?.levels ?? [], level => level.ExpRequiredTotal <= exp);
        next = Array.Find(Response?.levels ?? [], level => level.ExpRequiredTotal > exp);
    }

    public static void GetNextLevelProgress(out int nextLevel, out float progress, out string text)
    {
        (nextLevel, progress, text) = (0, 0, "0 / 0");
        if (!I.HasRunningSession()) return;
        I.GetCurrentLevel(out var current, out var next);
        // HasRunningSession has made sure that there is a level, so if none lies above the points,
        // all are reached and current cannot be null.
        if (next == null)
        {
            (nextLevel, progress, text) = (current!.level, 1, $"{Utils.FormatNumber(current.exp_required)} / {Utils.FormatNumber(current.exp_required)}");
            return;
        }
        // Progress counts from the current level's total, or from 0 below the first level. With
        // totals of 100 and 250 and 160 points, into is 60 and span is 150, which gives 0.4.
        var start = current?.ExpRequiredTotal ?? 0;
        var (into, span) = (I.Response!.total_exp - start, next.ExpRequiredTotal - start);
        (nextLevel, progress, text) = (next.level, (float)into / span, $"{Utils.FormatNumber(into)} / {Utils.FormatNumber(span)}");
    }

    public bool IsSpecialRewardClaimable(out string code)
    {
        // The first obstacle found is the one reported. With total_exp 1500, TotalExpRequired
        // 1000, a cost of 100 and 3 of 5 claims left, GetSpecialRewardCurrentExp is 1500 - 200 -
        // 1000 = 300, which is enough for a claim.
        code = Response is not { } season ? "BATTLE_PASS_EMPTY_DATA"
            : !season.is_vip ? "BATTLE_PASS_TICKET_IS_NOT_ACTIVE"
            : GetSpecialRewardCurrentExp < season.special_rewards_item_cost ? "BATTLE_PASS_NOT_ENOUGH_SPECIAL_POINTS"
            : season.remaining_special_claims <= 0 ? "BATTLE_PASS_MAX_CLAIMABLE_REACHED"
            : "";
        return code == "";
    }

    /// <summary>The clothes of all levels, each once.</summary>
    public int[] GetAllRewardSkins() => State != DataState.Loaded ? [] :
    [
        .. (Response?.levels ?? []).SelectMany(static level => (level.premium_rewards?.items ?? []).Concat(level.normal_rewards?.items ?? []))
            .Select(static item => item.item_id).Where(InventoryConst.IsSkin).Distinct(),
    ];

    /// <param name="track">A <see cref="BattlePassType"/>.</param>
    public AsyncAction<IItem[]> Claim(string track, int level)
    {
        var reward = GetReward(level, track);
        // The order matters: reward is also null when the season or the level is missing, so those
        // cases come first to give their own codes, and the null check has to precede the reads of
        // claimed and claimable.
        var (code, message) =
            Response == null ? ("BATTLE_PASS_EMPTY_DATA", "No battlepass data found")
            : GetLevel(level) == null ? ("BATTLE_PASS_LEVEL_NOT_FOUND", "not found battlepass level to claim")
            : reward == null ? ("BATTLE_PASS_LEVEL_NO_REWARD", "Battlepass level contains no reward to claim")
            : reward.claimed ? ("BATTLE_PASS_LEVEL_CLAIMED", "Battlepass level has already claimed")
            : !reward.claimable ? ("BATTLE_PASS_LEVEL_NOT_CLAIMABLE", "Battlepass level is not claimable")
            : ("", "");
        if (code != "") return AsyncAction<IItem[]>.FromResult(false, message: message, codeStr: code);
        return Claim(Api.BattlePassClaimRequest(new() { type = track, level = level }), items =>
        {
            // Set here because Received refreshes the inventory and not the season. The null case
            // has returned above, so reward is present.
            reward!.claimed = true;
            return Received(items);
        });
    }

    public AsyncAction<IItem[]> ClaimSpecialReward()
    {
        if (!IsSpecialRewardClaimable(out var code))
            return AsyncAction<IItem[]>.FromResult(false, message: Response == null ? "No battlepass data found" : code, codeStr: code);
        return Claim(Api.BattlePassClaimSpecialRequest(new()), items =>
        {
            // One claim less also takes one cost off GetSpecialRewardCurrentExp: at a cost of 100,
            // going from 3 to 2 claims left turns 300 points into 200. The pattern keeps the count
            // from going below 0 and allows for a season that has been cleared meanwhile.
            if (Response is { remaining_special_claims: > 0 } season) season.remaining_special_claims--;
            return Received(items);
        });
    }

    /// <summary>Points for a video that was watched.</summary>
    public AsyncAction ClaimWatchAds(string? adTicketId) => Claim(Api.BattlePassClaimExpRequest(new() { ad_ticket_id = adTicketId }), TakeSeason);

    /// <summary>Buys what is missing to the next level.</summary>
    public AsyncAction CompleteNowNextTarget(Action? ok) => Claim(Api.BattlePassBuyPointsRequest(new()), season =>
    {
        // Stored first, so that ok already finds the new season.
        TakeSeason(season);
        ok?.Invoke();
    });

    /// <summary>The season is over; perhaps the next one has begun.</summary>
    public void DeleteSession()
    {
        // Cleared before the load, so that readers stop seeing the finished season while the
        // request is running.
        Response = null;
        MarkDirty();
        Load();
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        var call = Api.BattlePassRequest(new());
        yield return call;
        if (call.IsApiSuccess(out var season, out var message, out var code))
        {
            Keep(season);
            if (!initHooks) Manager.OnFeatureDataChanged += feature => { if (feature is AccountData) MarkDirty(); };
            initHooks = true;
            callback.Invoke(true, "OK");
            yield break;
        }
        // An inactive season keeps its code in LastError but counts as a successful load without a
        // Response, since a pause between seasons is a normal state. Any other code fails the load
        // and leaves the former Response in place.
        LastError = code;
        if (code == "api.battle_pass.inactive")
        {
            Response = null;
            callback.Invoke(true, "OK");
        }
        else callback.WithCodeStr(code).Invoke(false, message);
    }

    protected override void DoReset() => (Response, LastError) = (null, null);

    static IItem[] Received(BattlePassRewardItem[]? items)
    {
        // The items are handed back without waiting for this refresh.
        AccountData.I.RefreshInventory().Forget();
        return items ?? [];
    }

    void TakeSeason(BattlePassResponse? season)
    {
        Keep(season);
        AccountData.I.RefreshInventory().Forget();
        RaiseFeatureDataChanged();
    }

    void Keep(BattlePassResponse? season)
    {
        // Done before the season is published through Response, so that no reader meets it without
        // this update.
        season?.UpdateDataManual(TrustedTime);
        (Response, LastError) = (season, null);
    }
}
