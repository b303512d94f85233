/*
 * A view of another user in which only Ranked can be set; implementers may answer null for
 * whatever is not known.
 */
namespace Tolvix.Protocol;

/// <summary>Another user, as everybody may see them.</summary>
public interface IPublicProfile
{
    string? UserId { get; }
    string? ShortId { get; }
    string? Name { get; }
    string? Avatar { get; }
    UserWallet? Wallet { get; }
    UserSingleMetadata? UserMetadata { get; }
    ProfileAchievementInfo? Achievements { get; }
    IUserRank? Ranked { get; set; }
}
