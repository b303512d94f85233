/*
 * Lists the quests of the Tourney category and claims their rewards, calling GameApiServices
 * directly. Each appearance shows the rows at hand, and Refresh asks the server only if
 * AccountCounters has a change for this screen. Here a new user, the friend event or a refused
 * claim sets that mark, and a successful load clears it. A granted claim replaces its row without
 * loading the list again.
 */
namespace Tolvix.Game;

/// <summary>What there is to do at tournaments. It asks the server itself, when the account has changed since.</summary>
public sealed class QuestTournamentController : UIController, IQuestController
{
    UICellQuestData[] userQuests = [];
    string owner = "";

    [Inject] readonly GameApiServices apiServices = null!;

    [UIOutlet("Quests")] UIReusableScrollView scrollView = null!;

    public void OnWatchedAds() { }

    public void OnClickClaim(UICellQuestData data) => Claim(data).Forget();

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
        FriendData.I.onBeChanged += FriendData_onBeChanged;
    }

    protected override void OnDestroyed()
    {
        FriendData.I.onBeChanged -= FriendData_onBeChanged;
        base.OnDestroyed();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Rows of the former user go at once, and the mark makes Refresh ask for the new one's.
        // The owner starts empty, so the first appearance of a signed-in user takes this path too.
        if (owner != AccountData.I.UserId)
        {
            userQuests = [];
            AccountCounters.MarkDirty(this);
        }
        owner = AccountData.I.UserId;
        scrollView.DataContext.Set(userQuests);
        Refresh().Forget();
    }

    static Task Tell(string titleKey, string key) => UIAlertController.ShowAlertAsync_LOC(titleKey, key, AlertButton.Ok);

    void FriendData_onBeChanged(string _) => AccountCounters.MarkDirty(this);

    async Task Refresh()
    {
        if (!AccountCounters.HasChange(this)) return;
        var call = await Busy.While(apiServices.QuestsRequest(new(), 5, VisualConst.GetPatialRetryTimes(), VisualConst.GetPatialRetryDelayInSeconds()));
        if (!this.Exists()) return;
        var isLoaded = call.TryGet(out var quests, out var error);
        // After a failure the next showing tries again.
        if (isLoaded) AccountCounters.MarkUpToDate(this);
        // Missing quests count as none, so the former rows give way to an empty list.
        userQuests = [.. (quests ?? []).Where(static quest => quest.category == QuestCategory.Tourney).Select(quest => new UICellQuestData(quest, this))];
        scrollView.DataContext.Set(userQuests);
        if (isLoaded) return;
        // A call that got through but was refused brings a key to translate; one that failed has
        // none and gets a fixed text.
        if (call.IsSuccess) await Tell(LangCode.TITLE_ALERT, error!);
        else await UIAlertController.ShowAlertAsync(LocalizationManager.I!.Get(LangCode.TITLE_ALERT), "Error when fetching new quests", AlertButton.Ok);
    }

    async Task Claim(UICellQuestData data)
    {
        // An active VIP may ask for a quest that isn't completed; for others it ends here without
        // a request.
        if (!VIPData.I.HasVipAndActive() && data.Quest.status != QuestStatus.Completed)
        {
            UIToast.I?.Show_LOC("QUEST_CAN_NOT_CLAIM");
            return;
        }
        var call = await Busy.While(apiServices.QuestClaimRequest(new() { id = data.Quest.id }));
        if (!call.TryGet(out var claimed, out var error))
        {
            await Tell(LangCode.TITLE_ERROR, call.IsSuccess ? error : "QUEST_FAILED_TO_CLAIM");
            // What the server refuses isn't as it was shown, and it may have paid before.
            if (call.IsSuccess)
            {
                // Has to come before Refresh, which returns at once when there is no change.
                AccountCounters.MarkDirty(this);
                AccountData.I.RefreshInventory().Forget();
            }
            if (this.Exists()) await Refresh();
            return;
        }
        if (claimed == null) return;
        // The reward has been granted even if the screen is gone, so inventory, medals and quests
        // are renewed or marked before the check for its existence.
        AccountData.I.RefreshInventory().Forget();
        MedalData.I.MarkDirty();
        QuestData.I.MarkDirty();
        if (!this.Exists()) return;
        // Just the row with the claimed id is replaced, so the order stays as it was.
        userQuests = [.. userQuests.Select(other => other.Quest.id == claimed.id ? new UICellQuestData(claimed, this) : other)];
        scrollView.DataContext.Set(userQuests);
        VFXCollectAnyItems.Play(claimed.items);
    }
}
