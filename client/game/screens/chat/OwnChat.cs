/*
 * Stamps a chat text with the signed-in user's id, name, avatar and frame, the app's clock and the
 * VIP state, all read when Write is called.
 */
namespace Tolvix.Game;

public static class OwnChat
{
    /// <summary>A message of the signed-in user.</summary>
    /// <param name="type">One of <see cref="ChatModel"/>'s.</param>
    public static ChatModel Write(string msg, string type)
    {
        // Without loaded account details avatar and frame become empty strings, never null.
        var me = AccountData.I.Me?.metadata;
        return new ChatModel
        {
            UserId = AccountData.I.UserId,
            Name = AccountData.I.DisplayName,
            Avatar = (string?)me?.avatar ?? "",
            Frame = (string?)me?.avatarFrame ?? "",
            Message = msg,
            SendAt = GlobalApp.Resolve<ITime>().Timestamp,
            Type = type,
            IsVip = VIPData.I.HasVipAndActive(),
            ConfigVipLevel = VIPData.I.VIP?.configVipId ?? 0,
        };
    }
}
