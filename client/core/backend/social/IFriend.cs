namespace Tolvix.Core;

public interface IFriend
{
    string? Id { get; }
    FriendState State { get; set; }
    string? ShortId { get; }
    string? Name { get; }
    string? Avatar { get; }
    IFriendMetadata UserMetadata { get; }
}

public interface IFriendMetadata
{
    string? EmojiStatus { get; }
    string? Avatar { get; }
    string? AvatarFrame { get; }

    /// <summary>The server tells no rank with a friend, so this is 0.</summary>
    int ConfigRankId { get; }

    /// <inheritdoc cref="ConfigRankId"/>
    int VipLevel { get; }
}
