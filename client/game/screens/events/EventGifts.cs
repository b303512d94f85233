namespace Tolvix.Game;

/// <summary>How a gift of an event stands.</summary>
public static class EventStatus
{
    public const string Locked = "locked", Active = "active", Completed = "completed", Claimed = "claimed";
}

static class EventGifts
{
    /// <summary>Takes a gift and tells people about it once it can be seen in the account. Gives the event as it is now, or nothing.</summary>
    public static async Task<EventResponse?> Claim(string id, int index)
    {
        EventResponse? answer = null;
        await Busy.While(async () =>
        {
            var call = await GlobalApp.Resolve<GameApiServices>().EventClaimRequest(new() { id = id, checkpointIndex = index });
            if (call.TryGet(out answer, out _) && answer != null) await AccountData.I.RefreshInventory();
            else await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "EVENT_CLAIM_FAILED", AlertButton.Ok);
        }, "EVENT_CLAIM_FAILED");
        if (answer?.id == id) UIToast.I?.Show_LOC("EVENT_CLAIMED_SUCCESSED");
        return answer;
    }
}
