/*
 * Shows how many invited friends have come and hands their gifts to the cells of the tab.
 * Activation and a successful claim both go through Refresh, which loads InviteFriendData and
 * redraws everything from its response; only activation also sets the scroll position.
 */
namespace Tolvix.Game;

/// <summary>The invited friends as a tab of the events: each who came takes a stool.</summary>
public sealed class EventInviteFriendTab : UIResolver
{
    /// <summary>
    /// With more friends than this the row opens scrolled to X = 1 instead of 0.
    /// </summary>
    const int ShownAtFirst = 5;

    [UIOutlet("@[Slider] Progress")] Slider progressBar = null!;
    [UIOutlet("@[Text] Progress", true)] Label? textProgress = null;
    [UIOutlet("@[Button] Share")] UIButton btnShare = null!;
    [UIOutlet("Row")] ScrollArea scrollRect = null!;

    /// <summary>As many as are laid out; further gifts don't show.</summary>
    public List<EventInviteFriendCell> cells { get; set; } = [];

    public async Task Refresh(bool fromEnable)
    {
        await InviteFriendData.I.Load();
        // The tab may have been closed or switched off during the load.
        if (!this.Exists() || !Host.ActiveSelf) return;
        var gifts = UICellReferralData.All(InviteFriendData.I.Response, data => OnCellClick(data).Forget());
        var friends = InviteFriendData.I.Response?.rewards_count ?? 0;
        // Three friends for eight gifts give 0.375. It is set without notifying, since this is no
        // input by the player.
        progressBar.SetWithoutNotify(gifts.Length == 0 ? 0 : (float)friends / gifts.Length);
        textProgress?.Text = gifts.Length == 0 ? "" : LocalizationManager.I!.Get("INVITE_FRIEND_CAME", friends, gifts.Length);
        if (gifts.Length == 0) return;
        // Zip stops at the shorter list, so cells without a gift stay as they are.
        foreach (var (cell, gift) in cells.Zip(gifts)) cell.SetData(gift);
        if (!fromEnable) return;
        // The scroll position is set a frame after the cells are filled.
        await World.Current.NextFrame();
        if (this.Exists()) scrollRect.Position = scrollRect.Position with { X = friends > ShownAtFirst ? 1 : 0 };
    }

    protected override void OnCreated() => btnShare.OnClick += Referrals.Share;

    protected override void OnActivated() => Refresh(true).Forget();

    async Task OnCellClick(UICellReferralData data)
    {
        // Passing false leaves the row where the player scrolled it; a failed claim changes
        // nothing.
        if (await Referrals.Claim(data) && this.Exists()) await Refresh(false);
    }
}
