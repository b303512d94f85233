/*
 * Presents an ApiFriend as an IFriend without copying it. The getters read the record that was
 * passed in and setting State writes to it, so whoever else holds that record sees the change. The
 * second constructor builds a new record from a public profile.
 */
namespace Tolvix.Core;

/// <summary>A friend relation over the server's record: a changed state is changed there.</summary>
public sealed class Friend(ApiFriend source) : IFriend
{
    public Friend(IPublicProfile profile, FriendState state) : this(new ApiFriend
    {
        id = profile.UserId,
        short_id = profile.ShortId,
        display_name = profile.Name,
        state = (int)state,
        metadata = new ApiFriendMetadata
        {
            avatar = profile.UserMetadata?.avatar,
            avatarFrame = profile.UserMetadata?.avatarFrame,
            emojiStatus = profile.UserMetadata?.emojiStatus,
        },
    })
    {
    }

    public string? Id => source.id;
    public FriendState State { get => (FriendState)source.state; set => source.state = (int)value; }
    public string? ShortId => source.short_id;
    public string? Name => source.display_name;
    public string? Avatar => source.metadata?.avatar;
    /// <summary>
    /// Wraps the metadata object present at construction, while Avatar looks it up in the record at
    /// each read.
    /// </summary>
    public IFriendMetadata UserMetadata { get; } = new FriendMetadata(source.metadata);

    sealed class FriendMetadata(ApiFriendMetadata? source) : IFriendMetadata
    {
        public string? EmojiStatus => source?.emojiStatus;
        public string? Avatar => source?.avatar;
        public string? AvatarFrame => source?.avatarFrame;
        public int ConfigRankId => 0;
        public int VipLevel => 0;
    }
}
