namespace Tolvix.Game;

/// <summary>Asks for a code by e-mail, with which a new password can be set.</summary>
public sealed class UILoginVostrelForgotPasswordController : UILoginVostrelBaseController
{
    protected override void OnClickAccept()
    {
        base.OnClickAccept();
        if (!CheckEmail()) return;
        Send(
            () => ApiServices.VostrelForgotPasswordRequest(new() { email = Email }),
            static answer => UILoginConfirmationCodeController.Open(UILoginConfirmationCodeController.TYPE_RESET, answer!.id!));
    }
}
