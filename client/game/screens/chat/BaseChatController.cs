namespace Tolvix.Game;

/// <summary>One chat: its lines, and a place to write. It joins when it is first shown.</summary>
public abstract class BaseChatController : UIResolver
{
    /// <summary>By message, for the whole run: measuring texts is the slow part.</summary>
    static readonly Dictionary<string, Vector2> cacheCal = [];

    Task initializing = Task.CompletedTask;
    bool justSent;
    long counter;

    [UIOutlet("Content")] public SceneObject ObjContent { get; set; } = null!;

    [UIOutlet("@[Input] Message")] public TextInput InputMessage { get; set; } = null!;

    [UIOutlet("@[Button] Send")] public Button BtnSend { get; set; } = null!;

    [UIOutlet("@[Button] Emoji", true)] public Button? BtnEmoji { get; set; }

    [UIOutlet("Messages")] public UIReusableScrollView ScrollView { get; set; } = null!;

    [UIOutlet("Emojis", true)] public EmojiPanel? EmojiPanel { get; set; }

    /// <summary>When the next line may be sent.</summary>
    protected double NextValidChatAt { get; private set; }

    public bool IsInit { get; private set; }

    /// <summary>Changes with each try to join and with each release; who has waited across a change comes too late.</summary>
    protected int Joins { get; private set; }

    /// <summary>Seconds between two lines.</summary>
    protected abstract float ChatInterval { get; }

    /// <summary>Whether there is anybody to write to.</summary>
    protected abstract bool IsValid { get; }

    /// <summary>The newest first.</summary>
    protected abstract IReadOnlyList<IChatMessage> History { get; }

    protected static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    protected static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    protected ITime TrustedTime => field ??= GlobalApp.Resolve<ITime>();

    protected IChatManager ChatManager => field ??= GlobalApp.Resolve<IChatManager>();

    static double Now => World.Current.Time.Real;

    /// <summary>Whoever asks while it still joins waits, too.</summary>
    public Task Initialize() => IsInit ? initializing : initializing = Join();

    public virtual async Task Show()
    {
        ObjContent.SetActive(true);
        EmojiPanel?.Hide();
        if (InputMessage.Host.ActiveInTree) InputMessage.Focus();
        await Initialize();
        if (this.Exists()) ShowAllMessages(true);
    }

    public void Hide()
    {
        EmojiPanel?.Hide();
        ObjContent.SetActive(false);
    }

    /// <summary>Forgets the channel; the next showing joins again.</summary>
    public void ReleaseChat(bool destroyed)
    {
        if (IsInit) DoReleaseChat(destroyed);
        IsInit = false;
        Joins++;
        if (destroyed) return;
        counter++;
        ScrollView.DataContext.Clear();
    }

    public virtual void Preload() => EmojiPanel?.Init();

    public virtual void OnJoinedAnyChannel(IChatChanel channel) { }

    public virtual void OnLeavedAnyChannel(IChatChanel channel) { }

    public virtual void OnLeaveAllChannels() => ReleaseChat(false);

    /// <summary>Whether the line was taken. If not, the player knows why.</summary>
    public bool SendChatMessage(string message, bool isEmoji)
    {
        message = message.Trim();
        if (message == "")
        {
            UIToast.I?.Show_LOC("CHAT_EMPTY_CHAT_REJECT");
            return false;
        }
        if (!CheckValidToSend(message, isEmoji)) return false;
        if (TellToWait(NextValidChatAt)) return false;
        if (!IsInit || !IsValid)
        {
            UIToast.I?.Show_LOC("CHAT_NOT_INIT");
            return false;
        }
        InputMessage.Text = "";
        NextValidChatAt = Now + ChatInterval;
        DoSend(message);
        justSent = true;
        return true;
    }

    /// <summary>Shows the history as it is now.</summary>
    public void ShowAllMessages(bool jumpToEnd)
    {
        if (!ObjContent.ActiveInTree) return;
        var rebuild = ++counter;
        if (!IsValid)
        {
            ScrollView.DataContext.Clear();
            return;
        }
        var cells = new List<UICellChatData>();
        for (var i = History.Count - 1; i >= 0; i--)
            if (FilterMessage(History[i])) PreloadChatMessage(History[i], cells);
        ScrollView.DataContext.Set(cells);
        GlobalCoroutine.I.WaitForFrames(1, () =>
        {
            if (!this.Exists() || rebuild != counter || !(jumpToEnd || justSent)) return;
            ScrollView.JumpTo(0);
            justSent = false;
        });
    }

    protected abstract Task DoInitialize();

    protected abstract void DoReleaseChat(bool destroyed);

    protected abstract void DoSend(string message);

    protected virtual bool CheckValidToSend(string message, bool isEmoji) => true;

    protected virtual bool FilterMessage(IChatMessage message) => true;

    protected virtual void RaiseReceivedMessage(IChatMessage message) => ShowAllMessages(false);

    /// <summary>Tells how long it is until a time; false when it has come.</summary>
    protected static bool TellToWait(double until)
    {
        if (Now >= until) return false;
        UIToast.I?.Show(Texts.Get("CHAT_INTERNVAL_INVALID", (int)Math.Ceiling(until - Now)));
        return true;
    }

    /// <summary>Whether the message had to be measured. One that says nothing readable gets no cell.</summary>
    protected bool PreloadChatMessage(IChatMessage message, List<UICellChatData>? cells = null)
    {
        if (ChatModel.From(message) is not { } model) return false;
        var cell = (UICellChat)ScrollView.CellTemplate;
        var key = $"{cell.Mode}_{message.SenderId}_{model.SendAt}_{model.Message}";
        var isNew = !cacheCal.TryGetValue(key, out var size);
        if (isNew) cacheCal[key] = size = cell.CalculateCellSize(cell.GetVisibleMessageText(message, model));
        cells?.Add(new UICellChatData(message, model, size));
        return isNew;
    }

    protected override void OnStarted()
    {
        BtnSend.Clicked += SendTyped;
        InputMessage.Submitted += _ => SendTyped();
        BtnEmoji?.Clicked += () =>
        {
            if (EmojiPanel is { Host.ActiveSelf: true }) EmojiPanel.Hide();
            else EmojiPanel?.Show();
        };
        EmojiPanel?.onEmojiClick += (_, tag) => SendChatMessage(tag, true);
    }

    async Task Join()
    {
        IsInit = true;
        var join = ++Joins;
        await DoInitialize();
        // The next showing tries again.
        if (join == Joins && !IsValid) IsInit = false;
    }

    void SendTyped() => SendChatMessage(ChatManager.RemoveTMPTag(InputMessage.Text), false);
}

/// <summary>A chat over a channel of the lobby's.</summary>
public abstract class BaseSocketChatController : BaseChatController
{
    protected IChatChanel? Channel { get; private set; }

    protected override bool IsValid => Channel != null;

    protected override IReadOnlyList<IChatMessage> History => Channel?.History ?? [];

    protected abstract Task<IChatChanel?> JoinChannel();

    protected override async Task DoInitialize()
    {
        var join = Joins;
        var joined = await JoinChannel();
        // It may have been released, and joined another channel, meanwhile.
        if (!this.Exists() || join != Joins || joined == null) return;
        Channel = joined;
        Channel.OnMessage += RaiseReceivedMessage;
        await ChatManager.GetMessages(joined.Id);
    }

    protected override void DoReleaseChat(bool destroyed)
    {
        Channel?.OnMessage -= RaiseReceivedMessage;
        Channel = null;
    }

    protected override void DoSend(string message) => Send(message, false).Forget();

    /// <param name="fakeSend">Shows it to the writer alone.</param>
    protected async Task Send(string message, bool fakeSend)
    {
        var sent = await ChatManager.SendMessage(Channel!.Id, OwnChat.Write(message, ChatModel.TYPE_GLOBAL).ToJson(), fakeSend);
        // Sent again by itself it could be there twice.
        if (sent == null) UIToast.I?.Show_LOC("CHAT_NOT_SENT");
    }

    protected override void OnDestroyed()
    {
        if (Channel != null) ReleaseChat(true);
    }
}
