/*
 * Shows or takes the code of the friend who referred this player. Each activation runs
 * RefreshManualReferral, which starts closed and opens the entry only if naming a referrer is
 * possible and none could be fetched. A submit checks the code and the account locally, sends the
 * code, and refreshes after a success so that the stored referrer is shown.
 */
namespace Tolvix.Game;

/// <summary>Lets a new player name the friend who told him of the game. For everybody else it isn't there.</summary>
public sealed class UIManualReferral : UIResolver
{
    const string StateSubmit = "@[State] Submit";
    const string StateSubmited = "@[State] Submited";

    [UIOutlet("Entry")] SceneObject groupManualReferral = null!;
    [UIOutlet("@[Input] Referrer")] TextInput fieldManualReferral = null!;
    [UIOutlet("@[Button] Submit")] UIButton btnSubmitManualReferral = null!;

    public async Task RefreshManualReferral()
    {
        fieldManualReferral.SetWithoutNotify("");
        Show(false);
        if (!InviteFriendData.I.CanManualReferral()) return;
        // A success brings the referrer, whose id fills the field while it stays closed; a failed
        // answer opens the entry instead.
        var referrer = await InviteFriendData.I.GetReferralPlayer();
        if (!this.Exists()) return;
        if (referrer.IsSuccess) fieldManualReferral.SetWithoutNotify(referrer.Result?.shortId ?? "");
        else Show(true);
    }

    public async Task OnClickSubmitManualReferral()
    {
        var code = fieldManualReferral.Text.Trim();
        if (code == "") UIToast.I?.Show_LOC("SETTING_EMPTY_MANUAL_REFERRAL");
        else if (InviteFriendData.HasReferralPlayer) UIToast.I?.Show_LOC("SETTING_MANUAL_REFERRAL_ALREADY");
        else if (!AccountData.I.IsHardLinked()) UIToast.I?.Show_LOC("SETTING_MANUAL_REFERRAL_HARDLINK_REQUIRED");
        else
        {
            var named = AsyncAction.FromResult(false);
            // The lambda passes the server's answer out through named, since the awaited value
            // only tells whether to go on.
            if (!await Busy.While(async () => named = await InviteFriendData.I.SetReferralPlayer(code), "INVITE_FRIEND_MANUAL_REFERRAL_EXCEPTION")) return;
            UIToast.I?.Show_LOC(named.IsSuccess ? "SETTING_MANUAL_REFERRAL_SUCCESS" : named.GetLangCode(LangCode.UNKNOWN_ERROR));
            // Checked again because the view may have gone while the call ran.
            if (named.IsSuccess && this.Exists()) await RefreshManualReferral();
        }
    }

    protected override void OnCreated() => btnSubmitManualReferral.OnClick += () => OnClickSubmitManualReferral().Forget();

    protected override void OnActivated() => RefreshManualReferral().Forget();

    void Show(bool canEnter)
    {
        groupManualReferral.SetActive(canEnter);
        btnSubmitManualReferral.State = canEnter ? StateSubmit : StateSubmited;
        btnSubmitManualReferral.Interactable = fieldManualReferral.Interactable = canEnter;
    }
}
