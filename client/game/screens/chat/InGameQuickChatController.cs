/*
 * Offers ready phrases as buttons at a table and tells listeners through OnPlayerChat what was
 * said. The first ShowQuickChat makes the buttons from the texts that exist for the game, and a
 * click sends its phrase through the base class. GameChatType must therefore be set before the
 * chat is first shown, since the phrases are not made again when it changes.
 */
namespace Tolvix.Game;

/// <summary>The talk at a table with phrases that need no typing.</summary>
public sealed class InGameQuickChatController : InGameChatController
{
    const int MostPhrases = 10;

    double nextSendQuickChatAt;
    List<string>? locKeys;

    /// <summary>Somebody at the table, or the player, has said something.</summary>
    public event Action<ChatModel>? OnPlayerChat;

    /// <summary>One phrase; the others are copies.</summary>
    [UIOutlet("Phrase")] public Button ButtonTemplate { get; set; } = null!;

    public override async Task Show()
    {
        await base.Show();
        // The controller may have been destroyed while the base was loading.
        if (this.Exists()) ShowQuickChat();
    }

    public void ShowQuickChat()
    {
        if (locKeys == null) MakePhrases();
        if (locKeys!.Count == 0) UIToast.I?.Show_LOC("CHAT_QUICK_CHAT_LIST_IS_NULL");
        else if (GameChatType == GameChatType.XiDach && !IsValid) UIToast.I?.Show_LOC("CHAT_NO_GAME_IS_PLAYING");
        else if (GameChatType == GameChatType.TLMN) UIToast.I?.Show_LOC("legacy_feature");
    }

    protected override bool CheckValidToSend(string message, bool isEmoji)
    {
        if (TellToWait(nextSendQuickChatAt)) return false;
        // A yes starts the next pause at once, whether or not the line then goes out. With the
        // default of 5, a yes at 100 seconds sets the next time to 105.
        nextSendQuickChatAt = World.Current.Time.Real + Config.ConfigConstants.GetInt(ConstantEnums.InGameQuickChatInterval, 5);
        return true;
    }

    protected override void RaiseReceivedMessage(IChatMessage message)
    {
        base.RaiseReceivedMessage(message);
        if (ChatModel.From(message) is { } model) OnPlayerChat?.Invoke(model);
    }

    protected override void OnDestroyed() => ReleaseChat(true);

    void MakePhrases()
    {
        var prefix = GameChatType == GameChatType.XiDach ? "XIDACH_QUICK_CHAT_{0}" : "QUICK_CHAT_{0}";
        // Numbers without a text are left out, so gaps do no harm: texts for 1, 2 and 4 give three
        // buttons.
        locKeys = [.. Enumerable.Range(1, MostPhrases).Select(number => string.Format(prefix, number)).Where(key => Texts.TryGet(key, out _))];
        var template = ButtonTemplate.Host;
        foreach (var key in locKeys)
        {
            var phrase = template.Clone(template.Parent);
            phrase.Name = key;
            phrase.GetInChildren<Label>(true)!.Text = Texts.Get(key);
            phrase.Get<Button>()!.Clicked += () => SendChatMessage(Texts.Get(key), false);
            phrase.SetActive(true);
        }
        // Hidden only after copying, as it carries no phrase of its own.
        template.SetActive(false);
    }
}
