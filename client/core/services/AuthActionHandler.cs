using System.Collections;

namespace Vostrel.Core;

public sealed class AuthActionHandler : IAuthActionHandler
{
    public AsyncAction RevokedTokenAskToRetryMessage()
    {
        var result = new AsyncAction();
        GlobalCoroutine.I.StartCoroutine(Ask());
        return result;

        IEnumerator Ask()
        {
            var answer = GlobalApp.Resolve<IAlerts>().ShowAlert_LOC(LangCode.TITLE_ALERT, "AUTH_TOKEN_EXPIRED_RETRY", AlertButton.Yes, AlertButton.No);
            yield return answer;
            result.Invoke(answer.Result == AlertButton.Yes);
        }
    }
}
