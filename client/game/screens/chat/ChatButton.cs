/*
 * Keeps a preview of the public room's last line and a mark for unread friends' messages, and
 * opens the chat panel on a click. The first activation that finds the panel loaded subscribes to
 * the room and to the friends' chat; later ones just show their present state. Half a second after
 * that the room is joined, if the button is still in view and the socket is up. A click does not
 * depend on this: it checks for a ban, reopens a lost socket and sets up the panel itself.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>Shows the public room's newest line, and opens the chat.</summary>
public sealed class ChatButton : UIResolver
{
    const float InitializeAfter = 0.5f;

    GlobalChatController? followed;
    FriendChatController? friends;
    /// <summary>
    /// Numbers the activations, so that a delayed join can tell it is outdated. Switched off and on
    /// again within half a second, the button drops the first join and keeps the second.
    /// </summary>
    int activations;

    public bool EnableBan { get; set; }

    public string UserBanKey { get; set; } = "";

    [UIOutlet("@[Text] Preview")] public Label GlobalChatPlaceholder { get; set; } = null!;

    [UIOutlet("Vip", true)] public UIVipIcon? GlobalChatPlaceholderVip { get; set; }

    /// <summary>Friends have written.</summary>
    [UIOutlet("New", true)] public SceneObject? UnreadMark { get; set; }

    /// <summary>The screen above which the panel stays.</summary>
    public string ParentController { get; set; } = "";

    public string ShowChatState { get; set; } = "@[State] Lobby";

    public bool KeepLastTabOpen { get; set; }

    static NodejsWebSocketManager? Socket => GlobalApp.Resolve<ISocketManager>() as NodejsWebSocketManager;

    protected override void OnStarted() => Get<Button>()!.Clicked += () => OnOpenChat().Forget();

    protected override void OnActivated() => Follow(++activations).Forget();

    protected override void OnDestroyed()
    {
        // The room and the friends' chat may outlive the button and would go on calling it.
        followed?.PropertyChanged -= OnLastMessage;
        friends?.UnreadChanged -= ShowUnread;
    }

    async Task Follow(int activation)
    {
        if (followed == null)
        {
            ShowPreview(null);
            await ResourcePlaceholder.LoadCommand(nameof(AllChatController));
            // Two activations can wait for the same load; the one that comes second must not
            // subscribe again.
            if (!this.Exists() || followed != null || AllChatController.I?.GetChatT<GlobalChatController>(AllChatTypes.Global) is not { } room) return;
            followed = room;
            followed.PropertyChanged += OnLastMessage;
            friends = AllChatController.I.FriendChat;
            friends?.UnreadChanged += ShowUnread;
        }
        ShowUnread();
        ShowPreview(followed.LastMessage);
        // The lobby has other things to do while it appears.
        this.WaitFor(InitializeAfter, () =>
        {
            if (activation == activations && Host.ActiveInTree && Socket is { IsValid: true }) followed.Initialize().Forget();
        });
    }

    void OnLastMessage(object? sender, PropertyChangedEventArgs change) => ShowPreview(followed!.LastMessage);

    void ShowUnread() => UnreadMark?.SetActive(friends is { UnreadCount: > 0 });

    void ShowPreview(IChatMessage? message)
    {
        var model = ChatModel.From(message);
        GlobalChatPlaceholder.Text = model == null
            ? GlobalApp.Resolve<ILocalizationManager>().Get("CHAT_PREVIEW_EMPTY")
            : $"{ChatEmojis.Clean(model.Name)}: {ChatEmojis.Clean(model.Message)}";
        GlobalChatPlaceholderVip?.Host.SetActive(model != null && UICellChat.HasBadge(model));
        if (model != null) GlobalChatPlaceholderVip?.SetData(model.ConfigVipLevel, true);
    }

    async Task OnOpenChat()
    {
        if (EnableBan && NotificationData.I.IsBannedFeature(UserBanKey, true, out _)) return;
        // Skipped when the socket manager is of another type, as Socket is then null.
        if (Socket is { IsValid: false } lost)
        {
            var opening = await AccountData.I.DoOpenSocketLoop(0, 2, lost);
            if (!opening.IsSuccess)
            {
                UIToast.I?.Show_LOC(opening.CodeStr ?? LangCode.UNKNOWN_ERROR);
                return;
            }
        }
        // Reopening the socket takes time, and the button may be gone or hidden by now.
        if (!this.Exists() || !Host.ActiveInTree || AllChatController.I is not { } panel) return;
        // Must come before ShowChat, which does nothing on a panel that has not been initialized.
        panel.Initialize();
        GlobalApp.Resolve<IChatManager>().Initialize();
        panel.SetChatState(ShowChatState);
        panel.ShowChat(KeepLastTabOpen ? panel.LoadLastActiveTab() : AllChatTypes.Global, true, ParentController);
    }
}
