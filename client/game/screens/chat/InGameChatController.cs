/*
 * Carries the talk of one table for the game set in GameChatType. The table passes its lines to
 * the OnChatted method of its game; Receive unwraps the text, stores the line in history and
 * raises it for display. Sending goes the other way: DoSend packs the player's line as JSON and
 * gives it to the running game. No channel is joined, so history holds only what was received
 * since it was last cleared.
 */
namespace Tolvix.Game;

public enum GameChatType { TLMN, XiDach, TLMN2 }

/// <summary>The talk at the table where the player sits. The table hands over what is said there.</summary>
public abstract class InGameChatController : BaseChatController
{
    /// <summary>
    /// The newest first, as Receive inserts at the front.
    /// </summary>
    readonly List<IChatMessage> history = [];

    public GameChatType GameChatType { get; set; }

    protected override float ChatInterval => Config.ConfigConstants.GetFloat(ConstantEnums.InGameChatInterval);

    /// <summary>
    /// Without data of a running game nothing can be sent. TLMN falls to the last case, so DoSend
    /// does nothing there.
    /// </summary>
    protected override bool IsValid => GameChatType switch
    {
        GameChatType.TLMN2 => TLMN2GameSceneComponents.TLMN2?.Data != null,
        GameChatType.XiDach => XDData.I?.Data != null,
        _ => false,
    };

    protected override IReadOnlyList<IChatMessage> History => history;

    /// <summary>A new match begins with nothing said.</summary>
    public void ResetHistory()
    {
        history.Clear();
        ScrollView.DataContext.Clear();
    }

    /// <summary>The table has a line of its own.</summary>
    public override void OnLeaveAllChannels() { }

    public void XDData_OnChatted(IChatMessage message)
    {
        if (GameChatType == GameChatType.XiDach && message is XDData.XDChatMessage) Receive(message, static (content, sender) => new XDData.XDChatMessage(TableChatType.Chat, content, sender));
    }

    public void TLMN2_OnChatted(IChatMessage message)
    {
        if (GameChatType == GameChatType.TLMN2 && message is TLMN2ChatMessage) Receive(message, static (content, sender) => new TLMN2ChatMessage(TableChatType.Chat, content, sender));
    }

    /// <summary>
    /// There is no earlier talk to fetch; lines come only through Receive.
    /// </summary>
    protected override Task DoInitialize() => Task.CompletedTask;

    protected override void DoReleaseChat(bool destroyed) => history.Clear();

    protected override void DoSend(string message)
    {
        if (!AccountData.I.IsValid || !IsValid || NotificationData.I.IsBannedFeature(UserBanCode.SEND_CHAT, false, out _)) return;
        var own = OwnChat.Write(message, ChatModel.TYPE_INGAME_CHAT);
        var content = WireJson.Write(new { own.Name, own.Message, own.Avatar, own.Frame, own.SendAt });
        // IsValid was checked above, so the component of the chosen game exists here.
        if (GameChatType == GameChatType.TLMN2) TLMN2GameSceneComponents.TLMN2!.SendChat(TableChatType.Chat, content);
        else XDData.I!.SendChat(TableChatType.Chat, content);
    }

    void Receive(IChatMessage message, Func<string, string, IChatMessage> make)
    {
        // The text is wrapped twice: the model's Message is itself JSON, and what was said lies in
        // its message field. A line without a readable one is dropped.
        if (ChatModel.From(message) is not { } model || WireJson.ReadOrDefault<SmInGameChatModel>(model.Message) is not { message: { } said }) return;
        // The model belongs to all who read the same message.
        var line = new ChatModel
        {
            UserId = model.UserId, Name = model.Name, Avatar = model.Avatar, Frame = model.Frame, Message = said,
            SendAt = model.SendAt, Type = model.Type, IsVip = model.IsVip, ConfigVipLevel = model.ConfigVipLevel,
        };
        var entry = make(line.ToJson(), message.SenderId);
        // Stored before it is raised, so whoever reacts to the line already finds it in History.
        history.Insert(0, entry);
        RaiseReceivedMessage(entry);
    }
}
