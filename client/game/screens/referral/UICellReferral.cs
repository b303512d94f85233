/*
 * Draws one reward from its data and passes a press back through the callback which that data
 * carries. The pool can give the same cell new data, so the handler is attached once and reads the
 * field when pressed.
 */
namespace Tolvix.Game;

/// <summary>A gift for a friend who came, or who is still to come.</summary>
public sealed class UICellReferral : UIResolver
{
    public const string STATE_LOCK = "@Lock", STATE_CLAIMABLE = "@Claimable", STATE_DONE = "@Done";
    public const string STATE_CURRENT_CLAIMABLE = "@CurrentClaimable", STATE_CURRENT_DONE = "@CurrentDone";

    UICellReferralData? data;

    [UIOutlet("States")] UIStateCore stateManager = null!;
    [UIOutlet("Press")] Button btnSelect = null!;
    [UIOutlet("@[Text] Number")] Label textDay = null!;
    [UIOutlet("Item")] UIItemId itemView = null!;

    public void Init(UICellReferralData data)
    {
        this.data = data;
        // The lock is tested first. With rewards_count 3 and claimed_count 2, index 1 is done,
        // index 2 is current and claimable, and index 3 is locked.
        stateManager.EnableObjectsByState(data switch
        {
            { isLock: true } => STATE_LOCK,
            { isClaimable: true } => data.isCurrent ? STATE_CURRENT_CLAIMABLE : STATE_CLAIMABLE,
            _ => data.isCurrent ? STATE_CURRENT_DONE : STATE_DONE,
        });
        textDay.Text = $"{data.index + 1}";
        Referrals.ShowGift(itemView, data);
    }

    protected override void OnCreated() => btnSelect.Clicked += () =>
    {
        if (data != null) data.onCellClick?.Invoke(data);
    };
}
