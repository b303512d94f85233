/*
 * Shows one referral gift and passes a click on it back to whoever supplied the data. The owner
 * calls SetData again after each load, and the cell keeps that data for the click.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>A stool, and the gift for the friend who takes it.</summary>
public sealed class EventInviteFriendCell : UIResolver
{
    const string STATE_LOCK = nameof(STATE_LOCK), STATE_READY = nameof(STATE_READY), STATE_CLAIMED = nameof(STATE_CLAIMED);

    [UIOutlet("Item")] UIItemId iconReward = null!;
    [UIOutlet("@[Button] Claim", true)] Button? btnClaim = null;
    [UIOutlet("States", true)] UIStateCore? uiState = null;

    public UICellReferralData? Data { get; private set; }

    public void SetData(UICellReferralData data)
    {
        Data = data;
        // A picture named in the config stands for the whole gift with quantity 1; an id that is
        // missing or no number falls to the gift's own items.
        if (int.TryParse(data.config.link_account?.image_id, CultureInfo.InvariantCulture, out var picture) && data.rewards.Length > 0) iconReward.SetItem(picture, 1);
        else Referrals.ShowGift(iconReward, data);
        // The lock is tested first, so what is neither locked nor claimable counts as claimed.
        uiState?.EnableObjectsByState(data.isLock ? STATE_LOCK : data.isClaimable ? STATE_READY : STATE_CLAIMED);
    }

    public void OnClickClaim() => Data?.onCellClick?.Invoke(Data);

    protected override void OnStarted() => btnClaim?.Clicked += OnClickClaim;
}
