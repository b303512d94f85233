namespace Tolvix.Game;

/// <summary>What every view of the invited friends can do.</summary>
public static class Referrals
{
    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    public static void Share()
    {
        if (InviteFriendData.I.Response is not { } status) UIToast.I?.Show_LOC("INVITE_FRIEND_SHARE_NO_LOADED_DATA");
        else if (string.IsNullOrEmpty(status.referral_url)) UIToast.I?.Show_LOC("INVITE_FRIEND_SHARE_NO_LINK");
        else NativeShare.Share(status.referral_url);
    }

    /// <summary>Takes everything that was earned, whichever gift was pressed. True when there is something new to show.</summary>
    public static async Task<bool> Claim(UICellReferralData? data)
    {
        if (data == null || data.isLock)
        {
            UIToast.I?.Show_LOC(data == null ? "INVITE_FRIEND_NO_SELECTED_DATA" : "INVITE_FRIEND_CELL_IS_LOCK");
            return false;
        }
        if (!data.isClaimable) return false;
        var claim = await Busy.While(InviteFriendData.I.DoClaimAll());
        // Also after a failure: the server may have paid although its answer got lost.
        InviteFriendData.I.MarkDirty();
        AccountData.I.RefreshMeWallet().Forget();
        if (claim.IsSuccess) VFXCollectAnyItems.Play([.. (claim.Result ?? []).Where(static item => !Constants.IsBoxItemId(item.GetId()))]);
        else UIToast.I?.Show_LOC(claim.GetCodeStrFallback(LangCode.UNKNOWN_ERROR));
        return true;
    }

    /// <summary>The item that stands for a gift: its box, if there is one.</summary>
    public static void ShowGift(UIItemId view, UICellReferralData data)
    {
        var shown = data.rewards.FirstOrDefault(static item => Constants.IsBoxItemId(item.GetId())) ?? data.rewards.FirstOrDefault();
        view.SetItem(shown?.GetId() ?? -1, shown?.GetQuantity() ?? 0);
    }
}
