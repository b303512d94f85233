/*
 * Sends the chosen name, password and e-mail with the device id, then opens the code form with the
 * answer's id; the link is added to the account only once that code is confirmed.
 */
namespace Tolvix.Game;

/// <summary>Gives the signed-in player a user name and a password.</summary>
public sealed class UILoginVostrelLinkController : UILoginVostrelBaseController
{
    protected override void OnClickAccept()
    {
        base.OnClickAccept();
        // The single & runs each check, so all the fields at fault are marked together.
        if (!(CheckUserName() & CheckPassword() & CheckPasswordRetype() & CheckEmail())) return;
        Send(
            () => ApiServices.VostrelLinkRequest(new()
            {
                deviceId = GlobalApp.Resolve<ISystemInfo>().DeviceId,
                username = UserName,
                password = Password,
                email = Email,
            }),
            static answer => UILoginConfirmationCodeController.Open(UILoginConfirmationCodeController.TYPE_LINK, answer!.id!));
    }
}
