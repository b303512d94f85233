/*
 * Joins the account's level and exp from the server with the configured levels to give progress,
 * rewards and whether a claim is waiting. DoFetch sets Response, while Dict is built from the
 * configuration on first use and kept until DoReset. ClaimPendingReward sends one claim for all
 * waiting levels, and TakeClaim then moves lastClaimedLevel in Response, which is what
 * HasPendingClaimReward compares. Several methods take the first or last record as the lowest or
 * highest level, so the records must be in ascending order of both level and exp.
 */
using System.Collections;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>The account's level and what each level brings.</summary>
public sealed class LevelData : FeatureData
{
    static readonly DataEvent[] dirtyEvents = [DataEvent.BuyIAP, DataEvent.BuyInternal, DataEvent.PlayedGame, DataEvent.LinkAccount];

    Dictionary<int, LevelInfo>? dict;
    /// <summary>
    /// Keeps later loads from adding a second handler. DoReset leaves it set because the handler
    /// stays subscribed too.
    /// </summary>
    bool followsAccount;

    public LevelData() => I = this;

    public static LevelData I { get; private set; } = null!;

    public UserLevelResponse? Response { get; private set; }

    public ConfigLevel configLevel => Config.ConfigLevel;

    public ConfigLevelReward configLevelReward => Config.ConfigLevelReward;

    /// <summary>The levels by number.</summary>
    public IReadOnlyDictionary<int, LevelInfo> Dict => dict ??= BuildLevels();

    public int GetCurrentLevel => Response?.level ?? 0;

    public long GetCurrentExp => Response?.exp ?? 0;

    public int MinLevel => configLevel.Records.FirstOrDefault()?.Id ?? 0;

    public int MaxLevel => configLevel.Records.LastOrDefault()?.Id ?? 0;

    /// <summary>
    /// At level 5 with level 3 claimed last, the rewards of 4 and 5 wait. A missing response or
    /// level 0 gives false.
    /// </summary>
    public bool HasPendingClaimReward => Response is { level: > 0 } my && my.lastClaimedLevel < my.level;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    public override DataEvent[] GetDirtyEvents() => dirtyEvents;

    /// <summary>The level that the exp is being collected for: the first one above it, at most the highest; 0 below the first.</summary>
    public int GetMaxLevelWithCurrentEXP(int levelToShowHighest)
    {
        var levels = configLevel.Records;
        // The argument is used only here, as the answer while nothing is loaded.
        if (Response == null) return levelToShowHighest;
        if (levels.Length == 0 || Response.exp < levels[0].Exp) return 0;
        // With levels 1, 2 and 3 at 0, 100 and 300 exp, 100 exp gives level 3, because the
        // comparison is strict; from 300 on nothing is above and the last level is returned.
        return levels.FirstOrDefault(level => level.Exp > Response.exp)?.Id ?? levels[^1].Id;
    }

    /// <summary>From 0 to 1, how far anybody's exp leads to the next level.</summary>
    public float GetProgress(int level, long exp)
    {
        // The highest level has no next record to measure against, so it counts as complete.
        if (level >= MaxLevel) return 1;
        // Below the lowest level the count starts at 0 exp and aims at that level: if the lowest
        // is 3, level 0 looks at record 3, not at record 1.
        var (from, next) = (0L, Math.Max(level + 1, MinLevel));
        if (level >= MinLevel)
        {
            if (!configLevel.Map.TryGet(level, out var own)) return 0;
            from = own.Exp;
        }
        // A next level that is missing or needs no more exp than this one would leave nothing
        // valid to divide by.
        if (!configLevel.Map.TryGet(next, out var record) || record.Exp <= from) return 0;
        // From 100 to 300 exp, 150 gives 50 / 200 = 0.25. The cast prevents an integer division,
        // and the clamp covers exp that does not fit the given level.
        return Math.Clamp((exp - from) / (float)(record.Exp - from), 0, 1);
    }

    /// <param name="visualBoxId">The box that stands for all of them; -1 for none.</param>
    public IItem[] GetRewards(int level, out int visualBoxId)
    {
        var info = Dict.GetValueOrDefault(level);
        visualBoxId = info?.visualBoxId ?? -1;
        // A copy, so that callers cannot change the list kept in Dict.
        return info == null ? [] : [.. info.rewards];
    }

    /// <summary>Takes the rewards of all levels that wait.</summary>
    public AsyncAction<UserLevelClaimResponse> ClaimPendingReward() => HasPendingClaimReward
        ? Claim(Api.UserLevelClaimRequest(new()), TakeClaim)
        : AsyncAction<UserLevelClaimResponse>.FromResult(false, message: "There is no claimable levels", codeStr: "LEVEL_NO_PENDING_CLAIM");

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.UserLevelRequest(new()), callback, level =>
    {
        Response = level;
        if (followsAccount) return;
        followsAccount = true;
        // Subscribed only after a first load; from then on a change in the account marks this data
        // as outdated.
        Manager.OnFeatureDataChanged += feature => { if (feature is AccountData) MarkDirty(); };
    });

    protected override void DoReset()
    {
        Response = null;
        dict = null;
    }

    UserLevelClaimResponse? TakeClaim(UserLevelClaimResponse? claim)
    {
        // Response may have been reset while the claim was under way, hence the check.
        if (claim != null && Response is { } my) my.lastClaimedLevel = claim.lastClaimedLevel;
        // Runs even when the claim is null, and is not waited for, so the inventory may still be
        // old when the caller gets the result.
        AccountData.I.RefreshInventory().Forget();
        return claim;
    }

    Dictionary<int, LevelInfo> BuildLevels()
    {
        var levels = new Dictionary<int, LevelInfo>();
        foreach (var record in configLevel.Records) levels[record.Id] = new(record);
        foreach (var reward in configLevelReward.Records)
        {
            // Rewards for a level that has no record are skipped.
            if (!levels.TryGetValue(reward.LevelId, out var level)) continue;
            level.rewards.Add(reward);
            // The first reward with a readable number decides the box; -1 means that none has been
            // found yet.
            if (level.visualBoxId == -1 && int.TryParse(reward.VisualItemId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var box))
                level.visualBoxId = box;
        }
        return levels;
    }

    public sealed class LevelInfo(ConfigLevelRecord config)
    {
        public readonly int Level = config.Id;
        public readonly ConfigLevelRecord config = config;
        public readonly List<IItem> rewards = [];
        public int visualBoxId = -1;
    }
}
