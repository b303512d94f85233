using Newtonsoft.Json;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>What the server keeps of a match beside its moves. Each field is a JSON key.</summary>
public sealed class TLMN2SaveTableMetadata
{
    public string? serializer = MatchHistorySerializer.TLMN2;

    /// <summary>Milliseconds since 1970.</summary>
    public long startedAt;

    public string? id, gameId;

    /// <summary>The highlight's.</summary>
    public string? name;

    public string? mainPlayerId;
    public TableSettings? settings;
    public ScoreboardData? scoreBoard;
    public List<TLMN2SavePlayer>? players;
    public List<MergedMoneyFlow>? moneyFlows;

    /// <summary>What chops have cost during the match.</summary>
    public List<MergedMoneyFlow>? penatiesMoneyFlows;

    public List<PlayerReward>? rewards;

    /// <summary>The dealt hand, from the lowest card up.</summary>
    public int[] GetShowCaseCards(string? userId, bool toLegacy)
    {
        int[] cards = [.. (Find(userId)?.cards ?? []).Order()];
        return toLegacy ? TLMN2Utils.ToLegacy_CardIds(cards) : cards;
    }

    public TLMN2SavePlayer? Find(string? userId) => players?.Find(player => player.id == userId);
}

/// <summary>Somebody who played, as they were then.</summary>
public sealed class TLMN2SavePlayer : IMatchSimpleProfile
{
    public string? id, name;
    public int configVipId;
    public bool isVip;

    /// <summary>The rank's id in the ladder.</summary>
    public int tournamentRankId;

    public string? avatar, avatarFrame;
    public int[]? skinIds;
    public UserWallet? wallet;

    /// <summary>As dealt, by their wire ids.</summary>
    public int[]? cards;

    [JsonIgnore] public string? ProfileId => id;
    [JsonIgnore] public string? DisplayName => name;
    [JsonIgnore] public string? Avatar => avatar;
    [JsonIgnore] public string? Frame => avatarFrame;

    public int GetConfigRankId() => tournamentRankId;

    public string GetRankedFrame() => VisualConst.TryGetRankedMedal(tournamentRankId, out var medal) ? $"{medal + InventoryConst.DELTAL_RANK_MEDAL_TO_FRAME}" : InventoryConst.RankedDefaultFrame;

    public long GetGold() => wallet?.gold ?? 0;

    public long GetSilver() => wallet?.silver ?? 0;

    public int[] GetEquipedSkinIds() => skinIds ?? [];
}

/// <summary>The profile of a player at the replay's table. What the replay does to it stays there.</summary>
public sealed class TLMN2SaveProfile : IPublicProfile
{
    readonly TLMN2SavePlayer player;

    public TLMN2SaveProfile(TLMN2SavePlayer recorded)
    {
        player = WireJson.Read<TLMN2SavePlayer>(WireJson.Write(recorded))!;
        UserMetadata = new() { vipConfigId = player.configVipId, avatarFrame = player.avatarFrame, avatar = player.avatar, skinIds = player.skinIds };
        VisualConst.TryGetRankedMedal(player.tournamentRankId, out var medal);
        Ranked = new UserSingleRankedTournament
        {
            UserId = player.id, elo = 1, public_elo = 1,
            current_rank = new() { rank_id = player.tournamentRankId, medal = medal, name = "replay", final_rewards = [], rankup_rewards = [] },
        };
    }

    public string? UserId => player.id;
    public string ShortId => "N/a";
    public string? Name => player.name;
    public string? Avatar => player.avatar;
    public UserWallet? Wallet => player.wallet;
    public UserSingleMetadata UserMetadata { get; }
    public ProfileAchievementInfo? Achievements => null;
    public IUserRank? Ranked { get; set; }
}
