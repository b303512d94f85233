/*
 * Asks the player in a yes/no alert whether to sign in again after a token expired; only Yes makes
 * the result succeed.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class AuthActionHandler : IAuthActionHandler
{
    public AsyncAction RevokedTokenAskToRetryMessage() => ActionRoutine.Start(Ask);

    static IEnumerator Ask(AsyncAction result)
    {
        var answer = GlobalApp.Resolve<IAlerts>().ShowAlert_LOC(LangCode.TITLE_ALERT, "AUTH_TOKEN_EXPIRED_RETRY", AlertButton.Yes, AlertButton.No);
        yield return answer;
        result.Invoke(answer.Result == AlertButton.Yes);
    }
}
