/*
 * Registers gallery entries that put the account screens on a stage directly, without walking
 * through the flow before them. Where an entry lists states, the chosen one arrives as a string
 * and selects the screen or how it is prepared.
 */
namespace Tolvix.Game;

static class AccountEntries
{
    [GalleryEntry("login")]
    static void ShowLogin(SceneObject stage) => SampleApp.Show<UILoginController>(stage);

    [GalleryEntry("terms")]
    static void ShowTerms(SceneObject stage) => SampleApp.Show<TermOfServiceController>(stage);

    [GalleryEntry("own-account", "sign-in", "errors", "forgot", "code", "code-by-mail", "new-password", "link", "link-errors")]
    static void ShowOwnAccount(SceneObject stage, string state)
    {
        switch (state)
        {
            case "sign-in": SampleApp.Show<UILoginVostrelController>(stage); break;
            case "errors": ShowErrors<UILoginVostrelController>(stage, LangCode.client_auth_vostrel_username_empty, "api.auth.vostrel.password.wrong"); break;
            case "forgot": SampleApp.Show<UILoginVostrelForgotPasswordController>(stage); break;
            case "code" or "code-by-mail":
                // LocalMailPanel compares lists by reference on each update, so the array is made
                // once, outside the delegate.
                LocalMail[] mails = [new("minhanh@example.com", "", "482913"), new("linhchi@example.com", "", "077125")];
                SampleApp.Open().Serve(new LocalMailbox(() => state == "code" ? mails : null));
                SampleApp.Show<UILoginConfirmationCodeController>(stage, new UILoginConfirmationCodeController.Model(UILoginConfirmationCodeController.TYPE_LINK, ""));
                break;
            case "new-password": SampleApp.Show<UILoginVostrelChangePasswordController>(stage); break;
            case "link": SampleApp.Show<UILoginVostrelLinkController>(stage); break;
            // Here link-errors ends up, as would any state without a case. A second key for the
            // same field would replace the first one's text.
            default:
                ShowErrors<UILoginVostrelLinkController>(stage, "api.auth.vostrel.username.taken", LangCode.client_auth_vostrel_email_wrong,
                    LangCode.client_auth_vostrel_password_short, LangCode.client_auth_vostrel_password_retype_missmatch);
                break;
        }
    }

    [GalleryEntry("settings", "player", "staff")]
    static void ShowSettings(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // Me is used without a check, so SignIn has to run first.
        AccountData.I.Me!.providers = [LoginProviderType.Device, LoginProviderType.Google];
        var screen = SampleApp.Show<SettingController>(stage);
        // The objects belong to the shown screen, so they are switched after Show: on for staff,
        // off for player.
        foreach (var tool in screen.EnableForTesters) tool.SetActive(state == "staff");
    }

    [GalleryEntry("delete-account")]
    static void ShowDeletion(SceneObject stage) => SampleApp.Show<AccountDeletionController>(stage);

    [GalleryEntry("leave-table")]
    static void ShowExit(SceneObject stage) => SampleApp.Show<RegisterExitGameController>(stage);

    static void ShowErrors<T>(SceneObject stage, params string[] errors) where T : UILoginVostrelBaseController
    {
        // OnBeforeAppear empties the error labels, so errors set before the form appears would be
        // lost.
        var form = SampleApp.Show<T>(stage);
        foreach (var error in errors) form.SetError(error);
    }
}
