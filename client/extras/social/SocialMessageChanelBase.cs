/*
 * Holds the client side of one message channel: its members, its messages and the checks that come
 * before a request reaches the derived class. CreateChanel has to succeed first; until then,
 * sending and deleting are refused, reading gives no messages and news is ignored. Requests pass
 * from the public methods through IsValid to the Do methods, while the derived class hands the
 * server's news to the two Receive methods, which change the state and raise the events. Release
 * and destroy both go through End, after which the instance can't be created again.
 */
namespace Tolvix.Extras;

/// <summary>Keeps the messages and decides who may do what; the exchange with the server is the derived class's.</summary>
public abstract class SocialMessageChanelBase(string chanelId, SocialChanelType type, int capacity, int interval, string[]? players) : ISocialMessageChanel
{
    readonly IAuthentication authentication = GlobalApp.Resolve<IAuthentication>();
    readonly ITime time = GlobalApp.Resolve<ITime>();
    readonly List<ISocialMessage> messages = [];
    string[] players = players ?? [];
    /// <summary>
    /// The user for whom the channel was created. IsValid compares it with the current user, so a
    /// login as somebody else gives UnAuthChanel.
    /// </summary>
    string? sessionId;
    long lastSendTime;
    bool isCreated, isDestroyed, isCreating;

    public event Action<ISocialMessageChanel, SocialMessageChangedArgs>? OnMessageChanged;
    public event Action<string[]>? OnPlayerChanged;

    public string ChanelId => chanelId;
    public SocialChanelType ChanelType => type;
    public int Capacity => capacity;
    public long Interval => interval;

    string? UserId => authentication.Session?.UserId;

    /// <summary>
    /// A copy, so a caller that changes the array doesn't change who is a member.
    /// </summary>
    public string[] GetMembers() => [.. players];

    public async Task<SocialChanelCode> CreateChanel()
    {
        if (isDestroyed) throw new InvalidOperationException("Destroyed chanel.");
        if (isCreating) return Refuse(SocialChanelCode.DuplicateCalling, "Duplicate calling, chanel is creating.");
        if (!authentication.IsLogin) return Refuse(SocialChanelCode.UnAuth, "User must logged in to create message chanel");
        if (isCreated) return SocialChanelCode.Successed;
        if (type != SocialChanelType.Global)
        {
            // A list with duplicates is dropped as a whole: [a, a, b] becomes empty, and the
            // member check below then returns IsNotMember.
            var distinct = players.Distinct().ToArray();
            players = distinct.Length == players.Length ? distinct : [];
            if (!IsMember(UserId)) return Refuse(SocialChanelCode.IsNotMember, "Must contains current logged user.");
            if (players.Length < 2) return Refuse(SocialChanelCode.InvalidPlayers, "Must contains atleast two players.");
        }

        isCreating = true;
        try
        {
            // Read before the wait: if the login changes while the creation runs, sessionId keeps
            // the user who asked, and IsValid refuses the new one.
            var user = UserId;
            isCreated = await DoCreateChanel();
            if (isCreated) sessionId = user;
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        finally
        {
            // Reset after an exception too, so that a later call can try again instead of getting
            // DuplicateCalling.
            isCreating = false;
        }
        return isCreated ? SocialChanelCode.Successed : SocialChanelCode.Failed;
    }

    public void ChangeLeader(string leaderId) => throw new NotImplementedException("A channel's leader can't be changed");

    public ISocialMessage[] GetAllMessages() => IsValid(out _, false) ? [.. messages] : [];

    public async Task<SocialChanelCode> PushMessage(string message)
    {
        if (!IsValid(out var code, true)) return code;
        if (string.IsNullOrEmpty(message)) return SocialChanelCode.InvalidParams;
        var now = time.Timestamp;
        // The gap must exceed the interval: with an interval of 1000 and a last send at 5000, a
        // call at 6000 is refused and one at 6001 passes.
        if (now - lastSendTime <= interval) return SocialChanelCode.NotInterval;
        // Set before the wait, so a second call during a send is refused as well. A send that
        // fails uses up the interval too.
        lastSendTime = now;
        return await DoPushMessage(message);
    }

    public async Task<SocialChanelCode> DeleteMessage(string[]? ids)
    {
        if (!IsValid(out var code, true)) return code;
        return ids is { Length: > 0 } ? await DoDeleteMessage(ids) : SocialChanelCode.Successed;
    }

    public void ReleaseChanel()
    {
        if (!isCreated || isDestroyed) return;
        // Ended before the derived class is told, so news that arrives during DoReleaseChanel is
        // ignored.
        End();
        DoReleaseChanel();
    }

    public Task DestroyChanel()
    {
        if (!IsValid(out _, true)) return Task.CompletedTask;
        End();
        return DoDestroyChanel();
    }

    protected abstract Task<bool> DoCreateChanel();
    protected abstract void DoReleaseChanel();
    protected abstract Task DoDestroyChanel();
    protected abstract Task<SocialChanelCode> DoPushMessage(string message);
    protected abstract Task<SocialChanelCode> DoDeleteMessage(string[] ids);

    /// <summary>
    /// A list that is too short, has duplicates or lacks the current user is ignored, and the old
    /// members stay.
    /// </summary>
    protected void ReceiveUpdatePlayers(string[]? players)
    {
        if (type == SocialChanelType.Global || players is not { Length: > 1 } || !IsValid(out _, false)) return;
        if (players.Distinct().Count() != players.Length || !players.Contains(UserId)) return;
        this.players = players;
        OnPlayerChanged?.Invoke(players);
    }

    protected void ReceiveUpdateChanel(IReadOnlyCollection<ISocialMessage>? addMessages, string[]? rmMessages)
    {
        if (!IsValid(out _, false)) return;
        var added = addMessages is { Count: > 0 } ? addMessages.ToArray() : null;
        // Adding comes before removing, so a message named in both parts of one update doesn't
        // stay.
        messages.AddRange(added ?? []);
        // Stays null unless a message was really removed, so an update without effect raises no
        // event.
        var removed = rmMessages != null && messages.RemoveAll(message => rmMessages.Contains(message.Id)) > 0 ? rmMessages.Distinct().ToArray() : null;
        if (added != null || removed != null) OnMessageChanged?.Invoke(this, new SocialMessageChangedArgs(added, removed));
    }

    static SocialChanelCode Refuse(SocialChanelCode code, string reason)
    {
        GameLogger.I.LogError(reason);
        return code;
    }

    bool IsMember(string? id) => !string.IsNullOrEmpty(id) && (type == SocialChanelType.Global || players.Contains(id));

    /// <summary>
    /// Gives the first reason to refuse, in the order below. With writePermission the user must
    /// also be a member; if not, the channel is released on the spot, and later calls get
    /// Destroyed.
    /// </summary>
    bool IsValid(out SocialChanelCode code, bool writePermission)
    {
        code = !isCreated ? SocialChanelCode.NotCreated
            : isDestroyed ? SocialChanelCode.Destroyed
            : !authentication.IsLogin ? SocialChanelCode.UnAuth
            : sessionId != UserId ? SocialChanelCode.UnAuthChanel
            : SocialChanelCode.Successed;
        if (code == SocialChanelCode.Successed && writePermission && !IsMember(UserId))
        {
            code = SocialChanelCode.UnAuthChanel;
            ReleaseChanel();
        }
        return code == SocialChanelCode.Successed;
    }

    void End()
    {
        isDestroyed = true;
        messages.Clear();
    }
}
