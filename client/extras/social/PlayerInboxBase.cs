/*
 * Holds one user's letters between StartInbox and ReleaseInbox. Public calls first pass IsValid,
 * which compares the logged-in user with the one the inbox was started for, and then go to the
 * derived class's Do methods. Changes come back through ReceiveInboxChanged, which updates the
 * local list and raises OnInboxChanged. If the interval is above 0, the scheduler calls Refresh to
 * have the derived class ask the server again.
 */
namespace Tolvix.Extras;

/// <summary>Keeps the letters and refreshes them; the exchange with the server is the derived class's.</summary>
public abstract class PlayerInboxBase(long refreshInterval, int capacity) : IPlayerInbox
{
    readonly IAuthentication authentication = GlobalApp.Resolve<IAuthentication>();
    readonly IScheduler scheduler = GlobalApp.Resolve<IScheduler>();
    readonly List<IInboxMessage> messages = [];
    /// <summary>
    /// Id of the user for whom the inbox was started; the letters belong to that user alone.
    /// </summary>
    string? sessionId;
    bool isStarted, isStarting, isRefreshing;

    public event Action<IPlayerInbox, PlayerInboxEventArgs>? OnInboxChanged;

    public long RefreshInterval => refreshInterval;
    public int Capacity => capacity;

    string? UserId => authentication.Session?.UserId;

    public async Task<InboxCode> StartInbox()
    {
        if (isStarting) return InboxCode.DuplicateCalling;
        if (!authentication.IsLogin)
        {
            GameLogger.I.LogError("User must logged in to start their inbox.");
            return InboxCode.UnAuth;
        }
        if (isStarted) return InboxCode.Successed;

        isStarting = true;
        try
        {
            // Taken before the wait: if somebody else logs in meanwhile, the ids differ and the
            // next IsValid releases the inbox.
            var user = UserId;
            // isStarted is still false while this runs, so letters handed to ReceiveInboxChanged
            // before it ends are dropped.
            isStarted = await DoStartInbox();
            if (!isStarted) return InboxCode.Failed;
            sessionId = user;
            scheduler.Stop(Refresh);
            if (refreshInterval > 0) scheduler.Interval(refreshInterval, Refresh);
            return InboxCode.Successed;
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            return InboxCode.Failed;
        }
        finally
        {
            isStarting = false;
        }
    }

    public void ReleaseInbox()
    {
        if (!isStarted) return;
        // The next user starts it anew.
        isStarted = false;
        messages.Clear();
        scheduler.Stop(Refresh);
        DoReleaseInbox();
    }

    /// <summary>
    /// A new array each time, so callers may keep it while the list changes; the letters in it are
    /// the same objects.
    /// </summary>
    public IInboxMessage[] GetAllMessages() => IsValid(out _) ? [.. messages] : [];

    public async Task<InboxCode> MarkAsRead(string[] messageIds) => IsValid(out var code) ? await DoMarkAsViewed(messageIds) : code;

    public async Task<InboxCode> Send(string toUser, byte type, string title, string message, string metadata)
    {
        if (!IsValid(out var code)) return code;
        if (string.IsNullOrEmpty(toUser) || string.IsNullOrEmpty(title) || string.IsNullOrEmpty(message)) return InboxCode.InvalidParams;
        return toUser == UserId ? InboxCode.SelfMessage : await DoSendMessage(toUser, type, title, message, metadata);
    }

    public async Task<InboxCode> Delete(string[]? messageIds)
    {
        if (!IsValid(out var code)) return code;
        return messageIds is { Length: > 0 } ? await DoDeleteMessage(messageIds) : InboxCode.Successed;
    }

    protected abstract Task<bool> DoStartInbox();
    protected abstract void DoReleaseInbox();
    protected abstract Task<InboxCode> DoSendMessage(string to, byte type, string title, string message, string metadata);
    protected abstract Task<InboxCode> DoMarkAsViewed(string[] ids);
    protected abstract Task<InboxCode> DoDeleteMessage(string[] ids);
    protected abstract Task DoRefreshInterval();

    protected void ReceiveInboxChanged(IReadOnlyCollection<IInboxMessage>? addMessages, IReadOnlyCollection<IInboxMessage>? modified, string[]? rmMessages)
    {
        // An answer that arrives after the release or after a change of user must not fill the
        // list.
        if (!IsValid(out _)) return;
        var added = addMessages is { Count: > 0 } ? addMessages.ToArray() : null;
        messages.AddRange(added ?? []);

        var replaced = new List<IInboxMessage>();
        // Runs after the adding, so a letter that is both new and modified ends up modified. If
        // two versions share an id, the last one wins; ids not held here are ignored.
        for (var i = 0; modified != null && i < messages.Count; i++)
            if (modified.LastOrDefault(message => message.Id == messages[i].Id) is { } newer) replaced.Add(messages[i] = newer);

        // Null unless at least one letter went; otherwise the ids asked for, each once.
        var removed = rmMessages != null && messages.RemoveAll(message => rmMessages.Contains(message.Id)) > 0 ? rmMessages.Distinct().ToArray() : null;
        if (added != null || replaced.Count > 0 || removed != null)
            OnInboxChanged?.Invoke(this, new PlayerInboxEventArgs(added, replaced.Count > 0 ? [.. replaced] : null, removed));
    }

    bool IsValid(out InboxCode code)
    {
        // The order matters: a logged-out user gets UnAuth and the letters stay, so the same user
        // finds them after logging in again.
        code = !isStarted ? InboxCode.NotCreated
            : !authentication.IsLogin ? InboxCode.UnAuth
            : sessionId != UserId ? InboxCode.InvalidSession
            : InboxCode.Successed;
        // Another user's letters are dropped at once, so the first call answers InvalidSession and
        // the next one NotCreated.
        if (code == InboxCode.InvalidSession) ReleaseInbox();
        return code == InboxCode.Successed;
    }

    void Refresh()
    {
        // Skips a tick while the last refresh is still under way, so a slow server never gets two
        // at a time.
        if (!isRefreshing && isStarted) RefreshOnce().Forget();
    }

    async Task RefreshOnce()
    {
        isRefreshing = true;
        try
        {
            await DoRefreshInterval();
        }
        finally
        {
            // Also after a failure, or no later tick would refresh again.
            isRefreshing = false;
        }
    }
}
