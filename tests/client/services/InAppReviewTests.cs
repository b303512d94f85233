/*
 * The test class is itself the review sheet: it counts the openings and holds the answer back
 * until the test sets it. A fake sign-in decides whether the player is logged in. So two presses
 * can overlap on one open sheet.
 */
namespace Tolvix.Tests;

public sealed class InAppReviewTests : ClientTest, IReviewSheet
{
    readonly TaskCompletionSource<bool> rated = new();
    readonly SignIn google = new();
    int sheets;

    [Fact]
    public void Who_presses_twice_sees_one_page_and_who_wants_no_questions_gets_none()
    {
        App.Serve<IGoogleGameSigin>(google);
        var review = new InAppReview(this) { NeverAskAgain = true };
        Assert.Equal(ReviewCode.NeverAskAgain, review.ShowUserReviewPopup().Result);
        // Forcing gets past NeverAskAgain, but without a login it fails before a sheet opens.
        Assert.Equal((ReviewCode.Fairure, 0), (Await(review.ForceShowUserReviewPopup()), sheets));

        google.IsLogin = true;
        // Both calls start before the answer is set, so the second must join the first and share
        // its result.
        var presses = (Task<ReviewCode>[])[review.ForceShowUserReviewPopup(), review.ForceShowUserReviewPopup()];
        rated.SetResult(true);
        Assert.Equal([ReviewCode.Successed, ReviewCode.Successed], Await(Task.WhenAll(presses)));
        Assert.Equal(1, sheets);
    }

    Task<bool> IReviewSheet.Show()
    {
        sheets++;
        return rated.Task;
    }

    sealed class SignIn : IGoogleGameSigin
    {
        public bool IsLogin { get; set; }
        public string? UserId => null;
        public string? UserName => null;
        public string? Token => null;
        public AsyncAction Login() => AsyncAction.FromResult(IsLogin);
        public AsyncAction LoginSilently() => Login();
        public AsyncAction Logout() => Login();
    }
}
