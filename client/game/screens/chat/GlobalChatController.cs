/*
 * Runs the public room: joins it, checks and sends the player's lines, and sorts what comes in
 * between the talk, the news strip and LastMessage. An outgoing line has to pass CheckValidToSend,
 * while DoSend decides whether it goes out flagged as fake. Incoming lines pass through
 * RaiseReceivedMessage, and FilterMessage keeps news out of the talk. After a lost connection
 * Renew waits for the room and loads it again, even when the panel is closed.
 */
using System.Collections;
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The room that everybody shares.</summary>
public sealed class GlobalChatController : BaseSocketChatController, INotifyPropertyChanged
{
    const int MeasuredInFrame = 10;
    const double LongestWaitForRoom = 5;
    const string ReportTag = nameof(GlobalChatController);

    readonly ChatSpamGuard spam = new();
    /// <summary>
    /// Each Renew takes the next number, and after waiting only the one that holds the newest goes
    /// on.
    /// </summary>
    int reconnectCounter;

    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>The newest line that somebody wrote.</summary>
    [NotAuthored]
    public IChatMessage? LastMessage
    {
        get;
        set
        {
            field = value;
            PropertyChanged?.Invoke(this, new PropertyChangedEventArgs(nameof(LastMessage)));
        }
    }

    protected override float ChatInterval => Config.ConfigConstants.GetFloat(ConstantEnums.GlobalChatInterval);

    public override void Preload()
    {
        base.Preload();
        // Measuring stretches over several frames, so it works on a copy that lines arriving
        // meanwhile can't change.
        if (Channel != null) GlobalCoroutine.I.StartCoroutine(MeasureHistory([.. History]));
    }

    public override Task Show()
    {
        // The task is returned, not awaited here, so the hint is set without waiting for the room
        // to load.
        var shown = base.Show();
        // Better to know before writing than after.
        InputMessage.Placeholder?.Get<Label>()?.Text = Texts.Get(AccountData.I.IsHardLinked() ? "CHAT_HINT" : "CHAT_HINT_GUEST");
        return shown;
    }

    /// <summary>Shows the room again once it was joined anew.</summary>
    public async Task Renew()
    {
        var reconnect = ++reconnectCounter;
        var latest = World.Current.Time.Real + LongestWaitForRoom;
        while (ChatManager.GetJoinedPublicChanel() == null && World.Current.Time.Real < latest) await World.Current.NextFrame();
        // Much can change in up to five seconds of waiting: the controller may be destroyed, a
        // later Renew may have taken over, or the room may still not be joined.
        if (!this.Exists() || reconnect != reconnectCounter || ChatManager.GetJoinedPublicChanel() == null) return;
        // The lobby's button shows the newest line although the room is closed.
        await (ObjContent.ActiveInTree ? Show() : Initialize());
    }

    protected override Task<IChatChanel?> JoinChannel() => ChatManager.JoinPublicChat();

    protected override async Task DoInitialize()
    {
        await base.DoInitialize();
        // History has the newest line first, so the first one that passes the filter is the latest
        // that somebody wrote.
        if (this.Exists()) LastMessage = History.FirstOrDefault(FilterMessage);
    }

    protected override bool CheckValidToSend(string message, bool isEmoji)
    {
        if (!AccountData.I.IsHardLinked())
        {
            UIToast.I?.Show_LOC("CHAT_HARD_LINK_REQUIRED");
            return false;
        }
        // What is only too early doesn't count as said.
        if (TellToWait(NextValidChatAt)) return false;
        // Accepts also records the line it is asked about, so it comes last and is asked once for
        // each attempt; asking twice would count as a repetition.
        if (spam.Accepts(message, out var reasonKey, out var remaining)) return true;
        UIToast.I?.Show(Texts.Get(reasonKey, Utils.FormatTimeSpan(remaining)));
        return false;
    }

    protected override void DoSend(string message)
    {
        // A banned player isn't refused here: the line still goes to Send, only with the flag set.
        var fakeSend = NotificationData.I.IsBannedFeature(UserBanCode.SEND_CHAT, false, out _);
        if (ChatTextDetector.I.IsTextContainsInvalidPatterns(message, out var hasKeyword))
        {
            // A found keyword sets the flag only when the setting is 1; other patterns are merely
            // reported. The |= keeps a flag that the ban has already set.
            fakeSend |= hasKeyword && Config.ConfigConstants.GetInt(ConstantEnums.ChatFilterFakeSend) == 1;
            var writer = string.Format(Config.ConfigConstants.GetString(ConstantEnums.ChatFilterUrlToUser) ?? "{0}", AccountData.I.UserId);
            DiscordAnalytic.SendAnalyticToChatWarn(ReportTag, [$"chat: {message}", $"url: {writer}"]);
        }
        Send(message, fakeSend).Forget();
    }

    /// <summary>News run through the strip above; they are no part of the talk.</summary>
    protected override bool FilterMessage(IChatMessage message) => ChatModel.From(message) is { } model && !IsNews(message, model);

    protected override void RaiseReceivedMessage(IChatMessage message)
    {
        base.RaiseReceivedMessage(message);
        if (ChatModel.From(message) is not { } model) return;
        // News that has a text goes to the strip and ends here. A player's broadcast runs through
        // the strip too, but then goes on to become LastMessage like an ordinary line.
        if (model is { Type: ChatModel.TYPE_GLOBAL_BROADCAST, Message: not "" })
        {
            if (IsNews(message, model))
            {
                UIGlobalBroadcaster.I?.Show(Texts.Get("CHAT_BROADCAST_SYS_FORMAT", Texts.Get(model.Message)));
                return;
            }
            UIGlobalBroadcaster.I?.Show(model.Name == "" ? model.Message : $"{model.Name}: {model.Message}");
        }
        LastMessage = message;
        PreloadChatMessage(message);
    }

    /// <summary>Only what the service itself has sent is news, whatever a message says of its writer.</summary>
    static bool IsNews(IChatMessage message, ChatModel model) => message.SenderId is ChatModel.SENDER_SYS or "" && model.Type == ChatModel.TYPE_GLOBAL_BROADCAST;

    /// <summary>So that the chat opens at once.</summary>
    IEnumerator MeasureHistory(IChatMessage[] history)
    {
        var measured = 0;
        // History is newest first, so Reverse measures the oldest lines first.
        foreach (var message in history.Where(FilterMessage).Reverse())
        {
            // Only lines for which PreloadChatMessage returns true count towards the ten. If 23
            // lines do, they take three frames: 10, 10 and 3.
            if (measured == MeasuredInFrame)
            {
                measured = 0;
                yield return null;
                if (!this.Exists()) yield break;
            }
            if (PreloadChatMessage(message)) measured++;
        }
    }
}
