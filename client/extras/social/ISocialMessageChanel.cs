namespace Tolvix.Extras;

public enum SocialChanelType { Global = 1, Group, Friend, InGame }

public enum SocialChanelCode
{
    Unknow,
    NotCreated,
    Successed,
    Failed,
    InvalidParams,
    UnAuth,

    /// <summary>The last message was sent too short a time ago.</summary>
    NotInterval,

    UnAuthChanel,
    IsNotOwner,
    IsNotMember,
    DuplicateCalling,
    InvalidPlayers,
    InvalidLoginSession,
    Destroyed,
}

public interface ISocialMessage
{
    string Id { get; }
    string From { get; }
    long SendTime { get; }
    string Message { get; }
}

/// <summary>What came and went; null for nothing.</summary>
public sealed record SocialMessageChangedArgs(ISocialMessage[]? Added, string[]? Removed);

/// <summary>A message channel that a server keeps, with a local copy of its messages.</summary>
public interface ISocialMessageChanel
{
    event Action<ISocialMessageChanel, SocialMessageChangedArgs>? OnMessageChanged;
    event Action<string[]>? OnPlayerChanged;

    string ChanelId { get; }
    SocialChanelType ChanelType { get; }
    int Capacity { get; }

    /// <summary>Milliseconds that must lie between two messages of the user.</summary>
    long Interval { get; }

    string[] GetMembers();
    Task<SocialChanelCode> CreateChanel();
    void ChangeLeader(string leaderId);
    ISocialMessage[] GetAllMessages();
    Task<SocialChanelCode> PushMessage(string message);
    Task<SocialChanelCode> DeleteMessage(string[]? ids);

    /// <summary>Ends our part in it.</summary>
    void ReleaseChanel();

    /// <summary>Ends it for everybody.</summary>
    Task DestroyChanel();
}
