namespace Tolvix.Core;

/// <summary>Stands in for the store's page for ratings: five stars to press, which nobody else sees.</summary>
public sealed class ReviewDialog : Component
{
    readonly TaskCompletionSource<bool> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>In the order of their number.</summary>
    public List<Toggle> Stars { get; set; } = [];

    public Button Send { get; set; } = null!;

    public static Task<bool> Ask(SceneObject parent) => Templates.Instantiate(nameof(ReviewDialog), parent).Get<ReviewDialog>()!.answer.Task;

    /// <summary>Closes without a rating.</summary>
    public void Cancel() => Close(false);

    protected override void OnCreated()
    {
        for (var i = 0; i < Stars.Count; i++)
        {
            var rating = i;
            Stars[i].Changed += _ => Rate(rating);
        }
        Send.Interactable = false;
        Send.Clicked += () => Close(true);
    }

    protected override void OnActivated() => World.Current.Keyboard.BackPressed += Cancel;

    protected override void OnDeactivated() => World.Current.Keyboard.BackPressed -= Cancel;

    protected override void OnDestroyed() => answer.TrySetResult(false);

    /// <summary>Lights the star and all before it.</summary>
    void Rate(int rating)
    {
        for (var i = 0; i < Stars.Count; i++) Stars[i].SetWithoutNotify(i <= rating);
        Send.Interactable = true;
    }

    void Close(bool isRated)
    {
        answer.TrySetResult(isRated);
        Host.Destroy();
    }
}

/// <summary>Shows the stand-in above everything else.</summary>
public sealed class LocalReviewSheet : IReviewSheet
{
    public Task<bool> Show() => UIManager.I is { } screens ? ReviewDialog.Ask(screens.DialogContainer) : Task.FromResult(false);
}
