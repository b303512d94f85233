namespace Tolvix.Protocol;

/// <summary>How the signed-in user stands to another. The numbers travel.</summary>
public enum FriendState
{
    /// <summary>Only to ask for every relation.</summary>
    All = -1,

    Connected,

    /// <summary>The user has asked.</summary>
    Sent,

    /// <summary>The other has asked and waits for an answer.</summary>
    Pending,

    Blocked,
}
