namespace Tolvix.Core;

/// <summary>The lobby's chat: one room for all, and a direct channel for each pair of friends.</summary>
public interface IChatManager
{
    /// <summary>A direct channel was joined.</summary>
    event Action<IChatChanel>? OnJoinedChanel;

    event Action<IChatChanel>? OnLeavedChanel;

    /// <summary>The connection or the user went, and all channels with it.</summary>
    event Action? OnLeaveAllChannels;

    void Initialize();

    /// <summary>Null when the server can't be asked; so for the other channel.</summary>
    Task<IChatChanel?> JoinPublicChat();

    IChatChanel? GetJoinedPublicChanel();
    Task<IDirectChatChanel?> JoinDirectChat(string? friendId);
    Task LeaveChat(string? chanelId);

    /// <summary>The newest first; empty for a channel that is not joined, null without an answer.</summary>
    Task<IChatMessage[]?> GetMessages(string? chanelId);

    /// <summary>The message enters the history when it comes back from the server. Null when it may not have arrived there.</summary>
    /// <param name="fakeSend">Shows it to the writer alone.</param>
    Task<IChatMessage?> SendMessage(string? chanelId, string content, bool fakeSend);

    /// <summary>Takes the text tags out of what people typed, except the pictures they may use.</summary>
    string RemoveTMPTag(string input);

    IDirectChatChanel[] GetFriendChanels();
    IDirectChatChanel? GetFriendChanel(string? friendId);
}
