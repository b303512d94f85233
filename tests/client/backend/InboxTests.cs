/*
 * Checks the base classes for chat channels and for the player's inbox through small subclasses
 * whose hooks succeed at once, so the refusals seen here come from the base classes. The tests
 * call the public methods, let time pass with Play and compare the returned codes, the events and
 * the counters kept by the stubs. Both depend on the shared Authentication.UserId: changing it
 * halfway shows what becomes of an object that another user started.
 */
namespace Tolvix.Tests;

public sealed class InboxTests : BackendTest
{
    [Fact]
    public void Only_members_write_and_not_too_often()
    {
        Play(1);
        Assert.Equal(SocialChanelCode.IsNotMember, Done(new Chanel("lan", "minh").CreateChanel()));
        // Naming someone twice is refused with the same code as leaving out the current user,
        // whereas "me" alone gives InvalidPlayers.
        Assert.Equal(SocialChanelCode.IsNotMember, Done(new Chanel("me", "lan", "lan").CreateChanel()));
        Assert.Equal(SocialChanelCode.InvalidPlayers, Done(new Chanel("me").CreateChanel()));

        var chanel = new Chanel("me", "lan");
        // A push refused for want of a created channel doesn't count towards the interval: "a" is
        // accepted right after creation, without time passing.
        Assert.Equal(SocialChanelCode.NotCreated, Done(chanel.PushMessage("a")));
        Assert.Equal(SocialChanelCode.Successed, Done(chanel.CreateChanel()));
        Assert.Equal(SocialChanelCode.Successed, Done(chanel.PushMessage("a")));
        Assert.Equal(SocialChanelCode.NotInterval, Done(chanel.PushMessage("b")));
        Play(1.1);
        Assert.Equal(SocialChanelCode.Successed, Done(chanel.PushMessage("b")));

        Authentication.UserId = "lan";
        Assert.Equal(SocialChanelCode.UnAuthChanel, Done(chanel.PushMessage("c")));
        // Three errors are expected, as many as there are channels above that were refused
        // creation.
        for (var i = 0; i < 3; i++) ExpectError("Must contains");
    }

    [Fact]
    public void An_inbox_serves_one_user_at_a_time()
    {
        var inbox = new Inbox();
        var changes = new List<PlayerInboxEventArgs>();
        inbox.OnInboxChanged += (_, change) => changes.Add(change);
        Assert.Equal(InboxCode.Successed, Done(inbox.StartInbox()));
        Assert.Equal(InboxCode.SelfMessage, Done(inbox.Send("me", 0, "title", "text", "")));
        // With a refresh interval of 1000 ms, 2.5 seconds hold two whole intervals, so the hook
        // has run twice.
        Play(2.5);
        Assert.Equal(2, inbox.Refreshes);

        inbox.Receive([new Letter { Id = "1" }, new Letter { Id = "2" }], null, null);
        inbox.Receive(null, [new Letter { Id = "2", IsViewed = true }], ["1", "9"]);
        // Letter "9" was never there, so this third call changes nothing and raises no event. In
        // the call before it, "9" is still passed on in Removed beside "1", because that call did
        // change something.
        inbox.Receive(null, null, ["9"]);
        Assert.Equal(2, changes.Count);
        Assert.Equal(["1", "9"], changes[1].Removed!);
        // Letter "1" was removed and the modified "2" took the place of the unread one, so a
        // single viewed letter is left.
        Assert.True(Assert.Single(inbox.GetAllMessages()).IsViewed);

        // The letters belong to the user who started the inbox. After a switch they are hidden,
        // and StartInbox runs the start hook again instead of reporting the earlier start.
        Authentication.UserId = "lan";
        Assert.Empty(inbox.GetAllMessages());
        Assert.Equal(InboxCode.Successed, Done(inbox.StartInbox()));
        Assert.Equal(2, inbox.Starts);
    }

    static T Done<T>(Task<T> task)
    {
        // Checked first because Result would block on an unfinished task. It holds only while the
        // stubs answer with completed tasks.
        Assert.True(task.IsCompleted);
        return task.Result;
    }

    sealed class Chanel(params string[] players) : SocialMessageChanelBase("1", SocialChanelType.Group, 10, 1000, players)
    {
        protected override Task<bool> DoCreateChanel() => Task.FromResult(true);
        protected override void DoReleaseChanel() { }
        protected override Task DoDestroyChanel() => Task.CompletedTask;
        protected override Task<SocialChanelCode> DoPushMessage(string message) => Task.FromResult(SocialChanelCode.Successed);
        protected override Task<SocialChanelCode> DoDeleteMessage(string[] ids) => Task.FromResult(SocialChanelCode.Successed);
    }

    sealed class Inbox() : PlayerInboxBase(1000, 10)
    {
        public int Starts, Refreshes;

        public void Receive(IInboxMessage[]? added, IInboxMessage[]? modified, string[]? removed) => ReceiveInboxChanged(added, modified, removed);

        /// <summary>
        /// Counts the start and reports success in one go, since the count is above zero after the
        /// increment.
        /// </summary>
        protected override Task<bool> DoStartInbox() => Task.FromResult(++Starts > 0);
        protected override void DoReleaseInbox() { }
        protected override Task<InboxCode> DoSendMessage(string to, byte type, string title, string message, string metadata) => Task.FromResult(InboxCode.Successed);
        protected override Task<InboxCode> DoMarkAsViewed(string[] ids) => Task.FromResult(InboxCode.Successed);
        protected override Task<InboxCode> DoDeleteMessage(string[] ids) => Task.FromResult(InboxCode.Successed);
        protected override Task DoRefreshInterval() => Task.FromResult(++Refreshes);
    }

    sealed class Letter : IInboxMessage
    {
        public string Id { get; set; } = "";
        public string SenderId { get; set; } = "";
        public string SenderName { get; set; } = "";
        public string SenderAvatar { get; set; } = "";
        public long SendTime { get; set; }
        public bool IsViewed { get; set; }
        public byte Type { get; set; }
        public string Title { get; set; } = "";
        public string Message { get; set; } = "";
        public string Metadata { get; set; } = "";
    }
}
