/*
 * Fills the reward row from the data context each time the popup is about to appear, and hides the
 * popup on OK.
 */
namespace Tolvix.Game;

public sealed record ClaimedItemData(ApiItem[] Items);

/// <summary>Shows what the player has just got.</summary>
public sealed class ClaimedItemController : UIController
{
    [UIOutlet("Rewards")] RewardRow rewards = null!;
    [UIOutlet("@[Button] OK")] Button btnOk = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnOk.Clicked += HideThis;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Other data or null Items empties the row, so no earlier rewards remain.
        rewards.Show(DataContext is ClaimedItemData { Items: { } items } ? items : []);
    }
}
