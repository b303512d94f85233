namespace Tolvix.Game;

/// <summary>Opens and closes the talk at the table on which it lies.</summary>
public sealed class TableChatButton : Component
{
    public GameChatType GameChatType { get; set; }

    /// <summary>The table's screen, above which the talk stays.</summary>
    public string ParentController { get; set; } = "";

    int ChatType => GameChatType == GameChatType.XiDach ? AllChatTypes.XiDach : AllChatTypes.TLMN2;

    protected override void OnStarted()
    {
        Get<Button>()!.Clicked += () => Toggle().Forget();
        // Somebody may have been asked to the table in the middle of a talk.
        AllChatController.I?.Hide();
        // What was said at another table stays there.
        AllChatController.I?.GetChatT<InGameQuickChatController>(ChatType)?.ResetHistory();
        AllChatController.ResetLastOpenedTabs();
    }

    protected override void OnDeactivated() => AllChatController.I?.Hide();

    async Task Toggle()
    {
        await ResourcePlaceholder.LoadCommand(nameof(AllChatController));
        if (!this.Exists() || AllChatController.I is not { } panel) return;
        if (panel.IsShowing)
        {
            panel.Hide();
            return;
        }
        panel.Initialize();
        panel.SetChatState("@[State] Table");
        panel.ShowChat(ChatType, true, ParentController);
    }
}
