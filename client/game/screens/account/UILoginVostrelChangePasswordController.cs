namespace Tolvix.Game;

/// <summary>Sets the new password of somebody who has shown the code.</summary>
public sealed class UILoginVostrelChangePasswordController : UILoginVostrelBaseController
{
    /// <param name="uuid">The id that came with the confirmation of the code.</param>
    /// <param name="token">The code.</param>
    public sealed record Model(string uuid, string token);

    new Model? DataContext => base.DataContext as Model;

    protected override void OnClickAccept()
    {
        base.OnClickAccept();
        if (!(CheckPassword() & CheckPasswordRetype())) return;
        Send(
            () => ApiServices.VostrelUpdatePasswordRequest(new() { password = Password, id = DataContext!.uuid, token = DataContext.token }),
            static _ =>
            {
                UIManager.I!.Hide<UILoginVostrelChangePasswordController>();
                UIManager.I.Hide<UILoginConfirmationCodeController>();
                UIManager.I.Hide<UILoginVostrelForgotPasswordController>();
                UIAlertController.ShowAlert_LOC(LangCode.TITLE_INFO, LangCode.client_auth_vostrel_change_pass_success, AlertButton.Ok);
            });
    }
}
