namespace Tolvix.Game;

public sealed class UICellChatData : BaseCellData
{
    public UICellChatData(IChatMessage message, ChatModel chatModel, Vector2 size)
    {
        (Message, ChatModel, Size) = (message, chatModel, size);
        CellSize = size.Y;
    }

    public IChatMessage Message { get; }

    public ChatModel ChatModel { get; }

    /// <summary>The bubble's width and the whole cell's height.</summary>
    public Vector2 Size { get; }

    /// <summary>As the cells show them. Lists that scroll have no time to clean texts.</summary>
    public string? Text { get; set; }

    /// <inheritdoc cref="Text"/>
    public string? Name { get; set; }
}

public enum ChatMode { Full, Quick }

/// <summary>One line of a chat. It tells how high it will be before it is shown.</summary>
public class UICellChat : UICell
{
    const string PictureSize = "<size=220%>";

    string shownAvatar = "";

    public ChatMode Mode { get; set; }

    /// <summary>{0} is the name, {1} the message.</summary>
    public string SelfMessageFormat { get; set; } = "{1}";

    /// <inheritdoc cref="SelfMessageFormat"/>
    public string OtherMessageFormat { get; set; } = "{1}";

    [UIOutlet("Avatar", true)] public AvatarPublicController? AvatarController { get; set; }

    [UIOutlet("Bubble", true)] public Image? BackgroundImage { get; set; }

    [UIOutlet("@[Text] Name", true)] public Label? TextName { get; set; }

    [UIOutlet("@[Text] Message")] public Label TextMessage { get; set; } = null!;

    [UIOutlet("@[Text] Time", true)] public Label? TextSendTime { get; set; }

    /// <summary>Stands before the name of higher VIPs.</summary>
    [UIOutlet("Vip", true)] public UIVipIcon? VipIcon { get; set; }

    /// <summary>Each opens the sender's profile.</summary>
    public Button[] BtnProfiles { get; set; } = [];

    public float MinCellSize { get; set; } = 120;

    public float MaxBubbleSizeX { get; set; } = 1000;

    /// <summary>How much larger bubble and cell are than the text.</summary>
    public Vector2 DeltaAdjustSize { get; set; }

    public string SelfBackground { get; set; } = "";

    public string OtherBackground { get; set; } = "";

    static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    /// <summary>VIPs' names have colours of their own.</summary>
    public static string FormatName(ChatModel model)
    {
        var name = ChatEmojis.Clean(model.Name);
        return model.IsVip && VisualConst.I is { } visuals ? visuals.FormatVipNameByLevel(model.ConfigVipLevel, name) : name;
    }

    /// <summary>Whether a badge belongs to the sender's name.</summary>
    public static bool HasBadge(ChatModel model) => model.IsVip && model.ConfigVipLevel >= (VisualConst.I?.MinVipLevelToShow ?? int.MaxValue);

    public string GetVisibleMessageText(IChatMessage message, ChatModel model)
    {
        if (Mode == ChatMode.Quick) return $"{ChatEmojis.Clean(model.Name)}: {ChatEmojis.Clean(GlobalApp.Resolve<ILocalizationManager>().Get(model.Message))}";
        var text = ChatEmojis.Clean(model.Message);
        if (ChatEmojis.IsAlone(text)) return PictureSize + text;
        return string.Format(IsMine(message) ? SelfMessageFormat : OtherMessageFormat, FormatName(model), text, "");
    }

    public Vector2 CalculateCellSize(string text)
    {
        if (text == "") return new Vector2(MinCellSize);
        TextMessage.Text = text;
        var size = TextMessage.GetPreferredSize(MaxBubbleSizeX - DeltaAdjustSize.X) + DeltaAdjustSize;
        return size with { Y = MathF.Max(MinCellSize, size.Y) };
    }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellChatData data) return;
        var model = data.ChatModel;
        var avatar = $"{model.Avatar}|{model.Frame}";
        if (avatar != shownAvatar) AvatarController?.SetData(model.Avatar, model.Frame, null);
        shownAvatar = avatar;
        TextName?.Text = data.Name ??= FormatName(model);
        VipIcon?.Host.SetActive(HasBadge(model) && VipIcon.SetData(model.ConfigVipLevel, true) | true);
        var text = TextMessage.Text = data.Text ??= GetVisibleMessageText(data.Message, model);
        var age = TimeSpan.FromMilliseconds(Now - Math.Clamp(model.SendAt, 0, Now));
        TextSendTime?.Text = age.TotalMinutes < 1 ? LocalizationManager.I!.Get("TIME_JUST_NOW") : LocalizationManager.I!.Get("TIME_AGO", Utils.FormatTimeSpan(TimeSpan.FromMinutes((long)age.TotalMinutes), true));
        if (BackgroundImage is not { } bubble) return;
        bubble.Rect.SizeDelta = bubble.Rect.SizeDelta with { X = MathF.Min(MaxBubbleSizeX, data.Size.X) };
        bubble.Sprite = Sprites.Get(IsMine(data.Message) ? SelfBackground : OtherBackground);
        bubble.Enabled = !text.StartsWith(PictureSize, StringComparison.Ordinal);
    }

    public override void OnCollect()
    {
        base.OnCollect();
        TextMessage.Text = "";
    }

    protected override void OnStarted()
    {
        foreach (var button in BtnProfiles) button.Clicked += ClickOpenProfile;
    }

    /// <summary>Who has sent a message is what the server says, not what the message says.</summary>
    static bool IsMine(IChatMessage message) => message.SenderId == AccountData.I.UserId;

    void ClickOpenProfile()
    {
        if (DataContext is not UICellChatData { Message: { SenderId: not (ChatModel.SENDER_SYS or "") } message }) return;
        if (IsMine(message)) ProfileController.ShowProfileController();
        else PublicProfileController.ShowPublicProfile(new(message.SenderId));
    }
}

/// <summary>A line at a table.</summary>
public sealed class UICellQuickChat : UICellChat;
