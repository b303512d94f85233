/*
 * Opens the rating request when its button is clicked and shows a toast for the outcome. It uses
 * the forced request, so a player who chose not to be asked still gets it.
 */
namespace Tolvix.Core;

/// <summary>On a button: lets the player rate the game.</summary>
public sealed class InAppReviewButton : Component
{
    public async Task OnClickReview() => UIToast.I?.Show_LOC(await GlobalApp.Resolve<IInAppReview>().ForceShowUserReviewPopup() switch
    {
        ReviewCode.NeverAskAgain => "INAPP_REVIEW_NEVER_ASK_AGAIN",
        ReviewCode.Successed => "INAPP_REVIEW_SUCCESS",
        _ => "INAPP_REVIEW_FAIL",
    });

    protected override void OnStarted() => Get<Button>()!.Clicked += () => OnClickReview().Forget();
}
