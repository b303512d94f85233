/*
 * Puts the chat panel on a gallery stage in a chosen state, fed with sample data. Show signs in,
 * sets the number of sample lines, builds the scene and hands Open to WithPanel, which brings up
 * the room that the state names. ShowScrolling reuses the state with a thousand lines and then
 * moves its list from a coroutine.
 */
using System.Collections;

namespace Tolvix.Game;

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

    /// <summary>A thousand lines that never stand still, to be measured.</summary>
    [GalleryEntry("chat-scrolling")]
    static void ShowScrolling(SceneObject stage)
    {
        Show(stage, "thousand");
        GlobalCoroutine.I.StartCoroutine(Scroll());

        static IEnumerator Scroll()
        {
            const double secondsForAll = 40;
            while (AllChatController.I is not { IsShowing: true }) yield return null;
            var list = AllChatController.I.GetChat(AllChatTypes.Global)!.ScrollView;
            // Ends by itself once the list is gone.
            while (list.Exists())
            {
                // Share runs from 0 to 2, and the smaller of it and 2 - share turns that into a
                // way there and back: 0.5 after 20 seconds, 1 after 40, 1.5 and so 0.5 again after
                // 60, and 0 after 80.
                var share = World.Current.Time.Real / secondsForAll % 2;
                list.NormalizedPosition = (float)Math.Min(share, 2 - share);
                yield return null;
            }
        }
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
