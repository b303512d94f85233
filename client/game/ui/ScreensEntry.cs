/*
 * Shows alerts and toasts over the sample scene in the gallery. Both methods build the scene
 * first, then open the UI, and only then call the static alert or toast functions.
 */
namespace Vostrel.Game;

static class ScreensEntry
{
    [GalleryEntry("alerts", "question", "notice", "custom", "long")]
    static void ShowAlert(SceneObject stage, string state)
    {
        Templates.Instantiate("SampleScene", stage);
        SampleApp.OpenUI(stage);
        switch (state)
        {
            case "question": UIAlertController.ShowAlert_LOC("UPDATE_TITLE", "UPDATE_MESSAGE", AlertButton.Yes, AlertButton.No); break;
            case "notice": UIAlertController.ShowAlert_LOC("TITLE_ERROR", "code_network_timeout"); break;
            case "custom": UIAlertController.ShowAlertCustom_LOC("TITLE_ALERT", "CONFLICT_LOGIN_MSG", "DIALOG_BUTTON_OK", "DIALOG_BUTTON_CANCEL", AlertButton.PositiveCustom, AlertButton.NegativeCustom); break;
            // "long" is the state left over for this branch. It repeats one localized message four
            // times, a line each, to make the alert tall.
            default: UIAlertController.ShowAlert_LOC("TERM_AND_SERVICE_TITLE", string.Join("\n", Enumerable.Repeat(LocalizationManager.I!.Get("MAINTAIN_MESSAGE"), 4)), AlertButton.Ok, AlertButton.Cancel); break;
        }
    }

    [GalleryEntry("toasts")]
    static void ShowToasts(SceneObject stage)
    {
        Templates.Instantiate("SampleScene", stage);
        SampleApp.OpenUI(stage);
        // The second toast follows at once, without waiting for the first to go.
        UIToast.I!.Show_LOC("code_network_timeout", 3);
        UIToast.I!.Show_LOC("INFO_COPIED_TEXT_TO_CLIPBOARD", 3);
    }
}
