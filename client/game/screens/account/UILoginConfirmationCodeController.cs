/*
 * Confirms a mailed code, either to link an account or to reset a password, as the Model's type
 * says. A confirmed link updates the account and closes both forms; a confirmed reset opens the
 * form for the new password with the answer's id and the same code.
 */
namespace Tolvix.Game;

/// <summary>Takes the code that the server has sent by e-mail.</summary>
public sealed class UILoginConfirmationCodeController : UILoginVostrelBaseController
{
    public const string TYPE_LINK = "link";
    public const string TYPE_RESET = "reset";

    /// <param name="type">What the code is for.</param>
    /// <param name="uuid">The id under which the server has sent it.</param>
    public sealed record Model(string type, string uuid);

    new Model? DataContext => base.DataContext as Model;

    public static void Open(string type, string uuid) =>
        UIManager.I!.Show<UILoginConfirmationCodeController>(UIMode.Single, new Model(type, uuid));

    protected override void OnClickAccept()
    {
        base.OnClickAccept();
        if (!CheckCode()) return;
        // Read once, so the next form gets the code that was sent even if the field is emptied
        // meanwhile.
        var code = Code;
        if (DataContext?.type == TYPE_LINK)
            Send(() => ApiServices.VostrelLinkOTPConfirmationRequest(new() { token = code, id = DataContext.uuid }), _ => OnLinked());
        else
            Send(() => ApiServices.VostrelResetOTPConfirmationRequest(new() { token = code, id = DataContext!.uuid }),
                answer => UIManager.I!.Show<UILoginVostrelChangePasswordController>(UIMode.Single, new UILoginVostrelChangePasswordController.Model(answer!.id!, code)));
    }

    static void OnLinked()
    {
        // The provider is added before OnHardLinkChanged runs, so whatever reads Me from there on
        // finds the link.
        if (AccountData.I.Me is { } me) me.providers = [.. me.providers, LoginProviderType.Vostrel];
        UIManager.I!.Hide<UILoginConfirmationCodeController>();
        UIManager.I.Hide<UILoginVostrelLinkController>();
        UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, LangCode.client_auth_vostrel_link_success, AlertButton.Ok);
        SettingController.OnHardLinkChanged();
    }
}
