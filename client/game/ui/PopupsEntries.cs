/*
 * Opens the game's popups one at a time in the gallery, each filled with sample values. Both
 * methods sign in to the sample server before they open anything. Show then picks a controller by
 * the state's name, while ShowCollected builds a scene with its UI and plays the effect for
 * collected items over it.
 */
namespace Tolvix.Game;

static class PopupsEntries
{
    [GalleryEntry("popups", "download", "downloading", "gold", "gold-vip", "stamina", "stamina-empty", "equip", "broadcast", "exchange", "cards")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        switch (state)
        {
            // Both states ask the same question first. "download" stops there, and "downloading"
            // goes on to the progress view at 42 percent.
            case "download" or "downloading":
                var question = SampleApp.Show<DownloadAlertController>(stage);
                // The question is a coroutine, so it is handed to the global runner and this
                // method goes on without waiting for an answer.
                GlobalCoroutine.I.StartCoroutine(question.AskForDownload(LocalizationManager.I!.Get("START_ASK_FOR_DOWNLOAD_NEW_ASSETS", 12.5.ToString(Utils.Numbers)), new AsyncAction()));
                if (state == "download") break;
                question.State = "@[State] Download";
                question.ReportProgress(0.42f, LocalizationManager.I.Get("DOWNLOADING_ASSET", "Thumbnail_Hat"));
                break;
            case "gold": SampleApp.Show<EarnGoldPopupController>(stage); break;
            case "gold-vip":
                // The popup must be shown first, because the VIP look is switched on in a
                // UIStateCore found among its children.
                SampleApp.Show<EarnGoldPopupController>(stage, LocalizationManager.I!.Get("EARN_GOLD_MATCH_MAKING_TITLE", "50K")).Host.GetInChildren<UIStateCore>()!.EnableObjectsByState(EarnGoldPopupController.STATE_VIP);
                break;
            case "stamina": SampleApp.Show<FindMoreStaminaController>(stage, new FindMoreStaminaController.Modal(StaminaData.Ranked, 40, false)); break;
            case "stamina-empty": SampleApp.Show<FindMoreStaminaController>(stage, new FindMoreStaminaController.Modal(StaminaData.SatPhat, 1200, true)); break;
            // Nobody waits for the answer: the entry only shows the question, so the task is let
            // go.
            case "equip": SampleApp.Show<UIEquipSkinAlertController>(stage).WaitConfirm(new ApiItem { id = 1060001, quantity = 1 }).Forget(); break;
            case "broadcast": SampleApp.Show<BroadcastChatController>(stage); break;
            case "exchange": SampleApp.Show<DoiTienController>(stage); break;
            // "cards" has no case of its own and ends here, as would any state added to the
            // attribute without a case.
            default: SampleApp.Show<CardController>(stage); break;
        }
    }

    [GalleryEntry("collected")]
    static void ShowCollected(SceneObject stage)
    {
        SampleServer.SignIn();
        Templates.Instantiate("NightScene", stage);
        SampleApp.OpenUI(stage);
        // Comes last, when the scene and the UI are in place. The three items differ in quantity:
        // 50,000, one and two.
        VFXCollectAnyItems.Play([new ApiItem { id = ItemIds.Gold, quantity = 50_000 }, new ApiItem { id = 9007, quantity = 1 }, new ApiItem { id = 20, quantity = 2 }], showName: true);
    }
}
