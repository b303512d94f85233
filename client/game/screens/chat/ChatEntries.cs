namespace Vostrel.Game;

static class ChatEntries
{
    [GalleryEntry("chat", "global", "emojis", "friends", "friend", "empty", "thousand", "table")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        if (GlobalApp.Resolve<IChatManager>() is SampleChat chat) chat.LineCount = state switch { "empty" => 0, "thousand" => 1000, _ => 5 };
        Templates.Instantiate(state == "table" ? "TableScene" : "NightScene", stage);
        SampleApp.OpenUI(stage);
        SampleApp.WithPanel(nameof(AllChatController), () => Open(AllChatController.I!, state)).Forget();
    }

    static void Open(AllChatController panel, string state)
    {
        panel.Initialize();
        switch (state)
        {
            case "friend": panel.ShowChatWithFriend("na"); break;
            case "table":
                panel.SetChatState("@[State] Table");
                panel.ShowChat(AllChatTypes.TLMN2, true);
                break;
            default:
                panel.ShowChat(state == "friends" ? 4 : AllChatTypes.Global, true);
                if (state == "emojis") panel.GetChat(AllChatTypes.Global)!.EmojiPanel!.Show();
                break;
        }
    }
}
