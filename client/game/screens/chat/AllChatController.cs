namespace Tolvix.Game;

/// <summary>The program's one chat panel. Everybody reaches the chats through it, by their <see cref="AllChatTypes"/>.</summary>
public sealed class AllChatController : UIResolver
{
    const string LastTabKey = "CHAT_LAST_ACTIVE_TAB_";

    static readonly Dictionary<string, int> CHAT_LAST_ACTIVE_TABs = [];

    bool isInit;

    public static AllChatController? I { get; private set; }

    [UIOutlet("@Container")] public SceneObject GaContainer { get; set; } = null!;

    public Button[] CloseButtons { get; set; } = [];

    public List<ChatDefine> Chats { get; set; } = [];

    /// <summary>What the panel looks like in the lobby and at tables.</summary>
    [UIOutlet("States", true)] public UIStateCore? StateManager { get; set; }

    /// <summary>The name under which the last tab is remembered; empty for not at all.</summary>
    public string AllChatId { get; set; } = "";

    public FriendChatController? FriendChat => Chats.Find(static chat => chat.Chat is FriendChatController)?.Chat as FriendChatController;

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    IChatManager ChatManager => field ??= GlobalApp.Resolve<IChatManager>();

    public bool IsShowing => GaContainer.ActiveInTree;

    /// <summary>Makes every place open its first tab again.</summary>
    public static void ResetLastOpenedTabs() => CHAT_LAST_ACTIVE_TABs.Clear();

    public void Initialize()
    {
        if (isInit) return;
        isInit = true;
        Authentication.OnPreLogout += OnPreLogout;
        ChatManager.OnLeaveAllChannels += OnLeaveAllChannels;
        ChatManager.OnJoinedChanel += OnJoinedChanel;
        ChatManager.OnLeavedChanel += OnLeavedChanel;
        GetChatT<GlobalChatController>(AllChatTypes.Global)?.Preload();
    }

    /// <param name="parentController">The screen above which the panel stays.</param>
    public void ShowChat(int tabIndex, bool show, string parentController = "")
    {
        if (!isInit || Chats.Find(chat => chat.Index == tabIndex) is not { Chat: not null } tab) return;
        GaContainer.SetActiveSoftly(show);
        if (tab.Toggle.Exists() && tab.Toggle.IsOn != show) tab.Toggle.IsOn = show;
        else OnToggleChat(tabIndex, show);
        UIBoardOrderTarget.TrySetParentController(Host, parentController);
    }

    public void ShowLastChatTab(string parentController = "") => ShowChat(LoadLastActiveTab(), true, parentController);

    /// <summary>Opens the talk with one friend.</summary>
    public void ShowChatWithFriend(string? friendId)
    {
        Initialize();
        if (Chats.Find(static chat => chat.Chat is FriendChatController) is not { Chat: FriendChatController chat } tab) return;
        SetChatState("@[State] Lobby");
        // First, so that the last talk doesn't show for a moment and count as read.
        chat.ShowChatWithFriend(friendId).Forget();
        ShowChat(tab.Index, true);
    }

    public BaseChatController? GetChat(int chatType) => Chats.Find(chat => chat.Index == chatType)?.Chat;

    public T? GetChatT<T>(int chatType) where T : BaseChatController => (T?)GetChat(chatType);

    /// <summary>Keeps what is said at the open table.</summary>
    public void OnTableChatted(IChatMessage message)
    {
        GetChatT<InGameQuickChatController>(AllChatTypes.XiDach)?.XDData_OnChatted(message);
        GetChatT<InGameQuickChatController>(AllChatTypes.TLMN2)?.TLMN2_OnChatted(message);
    }

    public void SetChatState(string state) => StateManager?.EnableObjectsByState(state);

    /// <summary>The public room and the tables' talk go on unseen; a talk with a friend ends.</summary>
    public void Hide()
    {
        GaContainer.SetActiveSoftly(false);
        Each(static chat =>
        {
            if (chat is not (GlobalChatController or InGameQuickChatController)) chat.ReleaseChat(false);
        });
    }

    public int LoadLastActiveTab() => AllChatId == "" ? 0 : CHAT_LAST_ACTIVE_TABs.GetValueOrDefault(LastTabKey + AllChatId);

    protected override void OnCreated()
    {
        I ??= this;
        GaContainer.SetActive(false);
        foreach (var button in CloseButtons) button.Clicked += Hide;
        foreach (var tab in Chats)
        {
            tab.Chat?.Hide();
            tab.Toggle?.Changed += isOn => OnToggleChat(tab.Index, isOn);
        }
        Get<UIBoardOrderTarget>()?.BackPressed += Hide;
    }

    protected override void OnDestroyed()
    {
        if (I != this) return;
        I = null;
        ResetLastOpenedTabs();
        if (!isInit) return;
        Authentication.OnPreLogout -= OnPreLogout;
        ChatManager.OnLeaveAllChannels -= OnLeaveAllChannels;
        ChatManager.OnJoinedChanel -= OnJoinedChanel;
        ChatManager.OnLeavedChanel -= OnLeavedChanel;
    }

    void OnPreLogout()
    {
        Each(static chat => chat.ReleaseChat(false));
        GaContainer.SetActive(false);
    }

    void OnLeaveAllChannels() => Each(static chat => chat.OnLeaveAllChannels());

    void OnJoinedChanel(IChatChanel channel) => Each(chat => chat.OnJoinedAnyChannel(channel));

    void OnLeavedChanel(IChatChanel channel) => Each(chat => chat.OnLeavedAnyChannel(channel));

    void OnToggleChat(int index, bool isCheck)
    {
        if (!isCheck) return;
        foreach (var tab in Chats)
        {
            if (tab.Index != index) tab.Chat?.Hide();
            else
            {
                tab.Chat?.Show().Forget();
                if (AllChatId != "") CHAT_LAST_ACTIVE_TABs[LastTabKey + AllChatId] = index;
            }
        }
    }

    /// <summary>What goes wrong in one chat does not keep the others.</summary>
    void Each(Action<BaseChatController> act)
    {
        foreach (var tab in Chats)
        {
            if (!tab.Chat.Exists()) continue;
            try
            {
                act(tab.Chat);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    [Authored]
    public sealed class ChatDefine
    {
        /// <summary>One of <see cref="AllChatTypes"/>, or a number of its own.</summary>
        public int Index;

        public BaseChatController? Chat;

        public Toggle? Toggle;
    }
}
