/*
 * Answers questions about the user's rights from VIPData and NotificationData, without state.
 */
namespace Tolvix.Game;

sealed class UserRights : IUserRights
{
    public bool HasActiveVip => VIPData.I.HasVipAndActive();

    public bool IsBanned(string key, bool tell) => NotificationData.I.IsBannedFeature(key, tell, out _);
}
