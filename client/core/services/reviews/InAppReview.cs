namespace Tolvix.Core;

public enum ReviewCode { NeverAskAgain, Successed, Fairure }

/// <summary>Asks the player to rate the game in the store, once at a time.</summary>
public interface IInAppReview
{
    /// <summary>The player doesn't want to be asked on this device.</summary>
    bool NeverAskAgain { get; set; }

    Task<ReviewCode> ShowUserReviewPopup();

    /// <summary>For players who come by themselves: asks whatever they have said before.</summary>
    Task<ReviewCode> ForceShowUserReviewPopup();
}

/// <summary>The store's page for ratings.</summary>
public interface IReviewSheet
{
    /// <summary>Whether the player has rated.</summary>
    Task<bool> Show();
}

/// <inheritdoc cref="IInAppReview"/>
public sealed class InAppReview(IReviewSheet sheet) : IInAppReview
{
    const string NeverAskAgainKey = "KEY_NEVER_ASK_AGAIN";

    Task<ReviewCode>? reviewTask;

    public bool NeverAskAgain { get => Preferences.GetInt(NeverAskAgainKey) != 0; set => Preferences.SetInt(NeverAskAgainKey, value ? 1 : 0); }

    static IGoogleGameSigin LocalSocial => GlobalApp.Resolve<IGoogleGameSigin>();

    public Task<ReviewCode> ShowUserReviewPopup() => NeverAskAgain ? Task.FromResult(ReviewCode.NeverAskAgain) : ForceShowUserReviewPopup();

    public async Task<ReviewCode> ForceShowUserReviewPopup()
    {
        reviewTask ??= Ask();
        try
        {
            return await reviewTask;
        }
        finally
        {
            reviewTask = null;
        }
    }

    async Task<ReviewCode> Ask()
    {
        try
        {
            if (!LocalSocial.IsLogin) await LocalSocial.Login();
            return LocalSocial.IsLogin && await sheet.Show() ? ReviewCode.Successed : ReviewCode.Fairure;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "The store's page for ratings failed");
            return ReviewCode.Fairure;
        }
    }
}
