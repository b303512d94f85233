/*
 * Shows one checkpoint of an event with its target, reward and state, and claims its gift on a
 * press. EventTabProgres fills the cells through SetData and passes itself along. After a claim
 * the cell hands the server's answer back to that parent, which then fills its cells anew.
 */
namespace Tolvix.Game;

/// <summary>A stall with a gift: closed, next, open or empty.</summary>
public sealed class EventCheckpointCell : UIResolver
{
    /// <summary>
    /// Each constant's value is its own name, and the state objects are chosen by that text, so
    /// renaming one changes the key.
    /// </summary>
    public const string STATE_LOCK = nameof(STATE_LOCK);
    public const string STATE_ACTIVE = nameof(STATE_ACTIVE);
    public const string STATE_READY = nameof(STATE_READY);
    public const string STATE_CLAIMED = nameof(STATE_CLAIMED);

    [UIOutlet("@[Text] Points")] Label textPoints = null!;
    [UIOutlet("@[Text] Amount")] Label textRewardAmount = null!;
    [UIOutlet("@[Text] Missing", true)] Label? textMissing = null;
    [UIOutlet("Picture")] Image iconReward = null!;
    [UIOutlet("@[Button] Claim", true)] Button? btnClaim = null;
    [UIOutlet("States", true)] UIStateCore? uiState = null;

    public Sprite? FallbackRewardIcon { get; set; }

    /// <summary>Otherwise the picture of the template stays.</summary>
    public bool IconFromThumbnails { get; set; } = true;

    public EventCheckpoint? Data { get; private set; }

    /// <summary>
    /// Gives the score for the missing points and the event id for the claim.
    /// </summary>
    public EventTabProgres? Parent { get; private set; }

    public int Index { get; private set; }

    public void SetData(EventTabProgres parent, EventCheckpoint? data, int index)
    {
        (Parent, Data, Index) = (parent, data, index);
        // With null the old texts stay, but a press does nothing, since there is no status.
        if (data == null) return;
        textPoints.Text = $"{data.targetScore}";
        // Never below 0: with a score of 112, a target of 150 leaves 38 and a target of 100 leaves
        // 0. The parent must have its new Data by now, or the old score is used.
        textMissing?.Text = LocalizationManager.I!.Get("EVENT_POINTS_LEFT", Math.Max(0, data.targetScore - (parent.Data?.currentScore ?? 0)));
        // Only the first reward is shown, even if there are more.
        if (data.rewards is not [{ } reward, ..])
        {
            textRewardAmount.Text = "x0";
            iconReward.Sprite = FallbackRewardIcon;
            return;
        }
        textRewardAmount.Text = Utils.FormatItemQuantity(reward.id, reward.quantity, "x ");
        if (IconFromThumbnails) iconReward.Sprite = AssetItems.GetAnyItemFromId(reward.id, null);
        // A status that isn't listed here looks locked.
        uiState?.EnableObjectsByState(data.status switch { EventStatus.Active => STATE_ACTIVE, EventStatus.Completed => STATE_READY, EventStatus.Claimed => STATE_CLAIMED, _ => STATE_LOCK });
    }

    protected override void OnStarted() => btnClaim?.Clicked += () => OnClickClaim().Forget();

    async Task OnClickClaim()
    {
        // Only Completed gets past this switch. Claimed, Locked and Active explain themselves in a
        // toast; a missing or unknown status ends without a word.
        switch (Data?.status)
        {
            case EventStatus.Claimed:
                UIToast.I?.Show_LOC("EVENT_ALREADY_CLAIMED");
                return;
            case EventStatus.Locked or EventStatus.Active:
                UIToast.I?.Show_LOC("EVENT_LOCKED");
                return;
            case not EventStatus.Completed:
                return;
        }
        // During the wait the cell may be destroyed or the parent may turn to another event, so
        // both are checked before the answer is shown.
        if (Parent?.Data?.id is { } id && await EventGifts.Claim(id, Index) is { } answer && this.Exists() && answer.id == Parent.Data?.id) Parent.SetData(answer);
    }
}
