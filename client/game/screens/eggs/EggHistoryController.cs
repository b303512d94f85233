/*
 * Fetches the history of opened eggs when the account counters report a change and fills the list
 * with it. A successful load marks the screen as up to date, so a failed one is tried again at the
 * next appearance.
 */
namespace Tolvix.Game;

/// <summary>What came out of the player's eggs, the newest first.</summary>
public sealed class EggHistoryController : UIController
{
    [Inject] readonly GameApiServices apiService = null!;

    [UIOutlet("List")] UIReusableScrollView listHistory = null!;

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (AccountCounters.HasChange(this)) Load().Forget();
    }

    async Task Load()
    {
        // Carries the error code out of the callback, so the message comes after the busy state
        // has ended.
        var failure = "";
        await Busy.While(async () =>
        {
            var call = await apiService.GetGachaHistory(new());
            if (!this.Exists()) return;
            if (call.TryGet(out var history, out var code))
            {
                // Reverses the server's order; a missing history gives an empty list.
                listHistory.DataContext.Set((history ?? []).AsEnumerable().Reverse().Select(static item => new UICellGachaHistoryData(item)));
                AccountCounters.MarkUpToDate(this);
            }
            else failure = code;
        }, "GACHA_FAILED_TO_FETCH_HISTORY");
        if (failure != "") await UIAlertController.TellFailure(failure);
    }
}

public sealed class UICellGachaHistoryData(GachaHistoryItem item) : BaseCellData
{
    public GachaHistoryItem Item => item;
}
