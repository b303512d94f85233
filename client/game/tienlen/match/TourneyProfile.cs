using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Somebody at a tournament's table, where points stand in the place of gold. His real purse isn't touched.</summary>
sealed class TourneyProfile(IPublicProfile player, UserWallet purse) : IPublicProfile
{
    public string? UserId => player.UserId;
    public string? ShortId => player.ShortId;
    public string? Name => player.Name;
    public string? Avatar => player.Avatar;
    public UserWallet Wallet { get; } = new() { gold = purse.gold, vora = purse.vora, silver = purse.silver, exp = purse.exp };
    public UserSingleMetadata? UserMetadata => player.UserMetadata;
    public ProfileAchievementInfo? Achievements => player.Achievements;
    public IUserRank? Ranked { get => player.Ranked; set => player.Ranked = value; }

    /// <summary>The profile as the table shows it.</summary>
    public static IPublicProfile? At(ITLMN2TableData table, ITLMN2PlayerData player, IPublicProfile? profile) =>
        profile != null && table.Settings.IsTourney() && player is PlayerData { wallet: { } purse } ? new TourneyProfile(profile, purse) : profile;
}
