/*
 * Shows the parts of the UI that lie over a scene: pages, popups, waiting covers, alerts,
 * messages, transitions and red dots. Most entries go through Open, which lays down the night
 * scene and then opens the UI, and only afterwards use the managers reached through their static
 * I. ShowPopup does without the UI and places its template straight on the scene.
 */
namespace Tolvix.Game;

static class ScreensEntries
{
    [GalleryEntry("screens", "popup", "page", "popup on page", "waiting", "waiting transparent", "alert above all")]
    static void ShowScreens(SceneObject stage, string state)
    {
        var screens = Open(stage);
        // The two conditions work by exclusion: "popup" gets only the popup, "page" only the page,
        // and every other state gets both, the page first. A new state therefore starts with a
        // popup on a page unless it is excluded here.
        if (state != "popup") screens.Show("SamplePage");
        if (state != "page") screens.Show("SamplePopup");
        if (state == "waiting") screens.ShowWaitingBlack();
        if (state == "waiting transparent") screens.ShowWaitingTransparent();
        if (state != "alert above all") return;
        // The alert is raised before the waiting cover, so the picture tells whether it stays on
        // top of something that was shown later.
        UIAlertController.ShowAlert_LOC("TITLE_ALERT", "CONFLICT_LOGIN_MSG", AlertButton.Ok);
        screens.ShowWaitingTransparent();
    }

    /// <summary>A popup's frame and what usually stands in it.</summary>
    [GalleryEntry("popup")]
    static void ShowPopup(SceneObject stage)
    {
        Templates.Instantiate("NightScene", stage);
        Templates.Instantiate("SampleOffer", stage);
    }

    [GalleryEntry("alerts", "question", "loss", "notice", "custom", "long")]
    static void ShowAlert(SceneObject stage, string state)
    {
        Open(stage);
        switch (state)
        {
            case "question": UIAlertController.ShowAlert_LOC("UPDATE_TITLE", "UPDATE_MESSAGE", AlertButton.Yes, AlertButton.No); break;
            // This one returns a task with the player's choice, which the gallery has no use for.
            case "loss": UIAlertController.ConfirmLoss_LOC("TITLE_ALERT", "SETTING_LOGOUT_UNLINK_MSG").Forget(); break;
            case "notice": UIAlertController.ShowAlert_LOC("TITLE_ERROR", "code_network_timeout"); break;
            case "custom": UIAlertController.ShowAlertCustom_LOC("TITLE_ALERT", "CONFLICT_LOGIN_MSG", "CONFLICT_LOGIN_PLAY", "CONFLICT_LOGIN_LEAVE", AlertButton.PositiveCustom, AlertButton.NegativeCustom); break;
            // "long" joins four copies of a finished text with line breaks to see how the alert
            // copes with a tall message. The other cases pass a key instead.
            default: UIAlertController.ShowAlert_LOC("TERM_AND_SERVICE_TITLE", string.Join("\n", Enumerable.Repeat(LocalizationManager.I!.Get("MAINTAIN_MESSAGE"), 4)), AlertButton.Ok, AlertButton.Cancel); break;
        }
    }

    [GalleryEntry("messages", "toast", "notices", "broadcast")]
    static void ShowMessages(SceneObject stage, string state)
    {
        Open(stage);
        switch (state)
        {
            // Two are sent in a row, so that the entry also covers a second message arriving while
            // the first is still up.
            case "toast":
                UIToast.I!.Show_LOC("code_network_timeout");
                UIToast.I!.Show_LOC("INFO_COPIED_TEXT_TO_CLIPBOARD");
                break;
            case "notices":
                // The first notice brings its own text for ignoring it and the second does not, so
                // both forms are seen.
                UINotification.I!.Show(new UINotificationData { Message = TextOf("SAMPLE_INVITATION"), IgnoreMessage = TextOf("SAMPLE_IGNORE"), Timeout = 20 });
                UINotification.I!.Show(new UINotificationData { Message = TextOf("SAMPLE_INVITATION_2"), Timeout = 15 });
                break;
            default: UIGlobalBroadcaster.I!.Show(TextOf("SAMPLE_BROADCAST")); break;
        }
    }

    [GalleryEntry("transitions")]
    static void ShowTransitions(SceneObject stage)
    {
        Open(stage);
        Templates.Instantiate("SampleTransitions", stage);
    }

    [GalleryEntry("red-dots")]
    static void ShowRedDots(SceneObject stage)
    {
        Open(stage);
        // The counts are received before the template is made, because a UIRedDotButton reads them
        // as soon as it is activated. "quests" is the case with nothing new.
        RedDotManager.I.Receive(new SocketNotification("red_dot", new() { ["shop"] = 3L, ["mail"] = 1L, ["quests"] = 0L }));
        Templates.Instantiate("SampleRedDots", stage);
    }

    /// <summary>Two screens open by themselves, one after the other.</summary>
    [GalleryEntry("auto-popups")]
    static void ShowAutoPopups(SceneObject stage)
    {
        Open(stage);
        Templates.Instantiate("SampleAutoPopups", stage);
    }

    /// <summary>
    /// The scene is made before the UI. Callers that need the manager take it from here, the others
    /// call this only for its effect.
    /// </summary>
    static UIManager Open(SceneObject stage)
    {
        Templates.Instantiate("NightScene", stage);
        return SampleApp.OpenUI(stage);
    }

    /// <summary>
    /// For messages that take finished text and not a key. It needs the LocalizationManager to
    /// exist already.
    /// </summary>
    static string TextOf(string key) => LocalizationManager.I!.Get(key);
}
