/*
 * Claims the gift at the event's first checkpoint for an account with a linked provider. A press
 * on a link button claims at once if there is one; otherwise it opens the settings and sets a
 * flag. When the event screen is on top of the UI stack again, the flag leads to a second look at
 * the account and, if it is linked now, to the claim.
 */
namespace Tolvix.Game;

/// <summary>A gift for whoever links the account. It comes by itself when the player returns from the settings.</summary>
public sealed class EventAcountLinking : EventTabBase
{
    /// <summary>
    /// Only a visit to the settings that began with a press here may end in a claim.
    /// </summary>
    bool isOpenSettingController;

    [UIOutlet("Gift", true)] UIItemId? gift = null;

    public List<Button> LinkButtons { get; set; } = [];

    public EventResponse? Data { get; private set; }

    /// <summary>
    /// False as well while the account or its list of providers isn't there.
    /// </summary>
    static bool IsLinkedAccount => AccountData.I.Me?.providers?.Any(static provider => provider is LoginProviderType.Apple or LoginProviderType.Google or LoginProviderType.Facebook) ?? false;

    public override void SetData(object data)
    {
        if (data is not EventResponse shown) return;
        Data = shown;
        // Shows the first reward of the first checkpoint; if either is missing, the picture stays
        // as it was.
        if (shown.checkpoints is [{ rewards: [var reward, ..] }, ..]) gift?.SetItem(reward);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        foreach (var button in LinkButtons) button.Clicked += OnClickLinkButton;
        UIManager.OnUIStackChanged += I_OnUIStackChanged;
    }

    protected override void OnDestroyed()
    {
        // The event is static and would go on calling this tab after its end.
        UIManager.OnUIStackChanged -= I_OnUIStackChanged;
        base.OnDestroyed();
    }

    void OnClickLinkButton()
    {
        if (Data == null) return;
        if (IsLinkedAccount)
        {
            ClaimRewardIfNeed(false).Forget();
            return;
        }
        isOpenSettingController = true;
        UIManager.I?.Show<SettingController>(UIMode.Overlay);
    }

    void I_OnUIStackChanged(UIController? top)
    {
        if (top is not EventController || !Host.ActiveInTree || !isOpenSettingController) return;
        // Cleared before the claim, so the next change of the stack doesn't claim again.
        isOpenSettingController = false;
        if (IsLinkedAccount) ClaimRewardIfNeed(true).Forget();
    }

    /// <param name="force">The event was fetched before the account was linked, so only the server knows.</param>
    async Task ClaimRewardIfNeed(bool force)
    {
        if (Data is not { id: { } id, checkpoints: [var first, ..] }) return;
        // A claimed gift only brings a message. An unforced claim needs the status Completed, a
        // forced one skips that test. The answer is kept only if the tab still shows the same
        // event after the wait.
        if (first.status == EventStatus.Claimed) UIToast.I?.Show_LOC("EVENT_ALREADY_CLAIMED");
        else if ((force || first.status == EventStatus.Completed) && await EventGifts.Claim(id, 0) is { } answer && answer.id == Data?.id) Data = answer;
    }
}
