/*
 * Holds the user's quests as one array that a fetch replaces whole and a claim patches in place. A
 * played match or a change among friends marks it dirty, and the day of the last fetch is kept in
 * local storage so that a new day can trigger a load. TellFinished compares statuses before and
 * after a forced reload, so it needs quests from before the match.
 */
using System.Collections;

namespace Tolvix.Game;

public interface IQuestData : IFeatureData
{
    UserQuest[] GetAllQuests();

    /// <param name="categories">All of them when there are none.</param>
    UserQuest[] FilterQuests(params string[]? categories);

    /// <summary>Takes a quest's reward, and gives the quest as it is now.</summary>
    AsyncAction<UserQuest> QuestClaim(UserQuest quest);

    /// <summary>Loads the new day's quests when they weren't loaded yet.</summary>
    void LazyInitOnNewDate();

    /// <summary>After a match: says which quests it has finished.</summary>
    Task TellFinished();
}

/// <summary>What the user is asked to do, today and in the long run. The server counts.</summary>
public sealed class QuestData : FeatureData, IQuestData
{
    const string LastFetch = "QuestData_LastFetch";

    UserQuest[]? response;
    bool followsFriends;

    public QuestData() => I = this;

    public static IQuestData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected override long TimeoutDirtyMs => 300_000;

    /// <summary>
    /// The UTC day of the year, from 1 to 366, so the default of -1 in LazyInitOnNewDate never
    /// matches it.
    /// </summary>
    int Today => DateTimeOffset.FromUnixTimeMilliseconds(TrustedTime.Timestamp).DayOfYear;

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public override DataEvent[] GetDirtyEvents() => [DataEvent.PlayedGame];

    /// <summary>
    /// Hands out the held array itself, so a later claim shows in it, while a fetch leaves it
    /// behind.
    /// </summary>
    public UserQuest[] GetAllQuests() => response ?? [];

    public UserQuest[] FilterQuests(params string[]? categories) =>
        categories is not { Length: > 0 } ? GetAllQuests() : Array.FindAll(GetAllQuests(), quest => categories.Contains(quest.category));

    /// <summary>
    /// An unfinished quest is refused here without a request, unless the user has an active VIP.
    /// </summary>
    public AsyncAction<UserQuest> QuestClaim(UserQuest quest) => quest.status != QuestStatus.Completed && !VIPData.I.HasVipAndActive()
        ? AsyncAction<UserQuest>.FromResult(false, message: "Quest is not finished", codeStr: "QUEST_CLAIM_UNFINISHED")
        : Claim(Api.QuestClaimRequest(new() { id = quest.id }), TakeClaim);

    public void LazyInitOnNewDate()
    {
        if (AuthDeviceViewStatus.Local.Get(LastFetch, -1) == Today) return;
        AuthDeviceViewStatus.Local.Set(LastFetch, Today);
        MarkDirty();
        Load();
    }

    public async Task TellFinished()
    {
        // Collected before the reload replaces the array. With quest 1 active and quest 2 already
        // completed, only 1 can be announced afterwards.
        var open = GetAllQuests().Where(static quest => quest.status == QuestStatus.Active).Select(static quest => quest.id).ToHashSet();
        if (open.Count == 0 || !(await Load(true)).IsSuccess) return;
        var finished = GetAllQuests().Where(quest => quest.status == QuestStatus.Completed && open.Contains(quest.id)).ToArray();
        var texts = LocalizationManager.I!;
        foreach (var quest in finished) UIToast.I?.Show(texts.Get("QUEST_DONE", texts.Get(quest.title ?? "", [.. quest.titleParams ?? []])));
        if (finished.Length > 0) AssetSounds.Play(SoundNames.ClaimAchievement);
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        // DoReset leaves the flag alone, so later fetches don't add a second handler.
        if (!followsFriends) FriendData.I.onBeChanged += _ => MarkDirty();
        followsFriends = true;
        var call = Api.QuestsRequest(new(), 5, VisualConst.GetPatialRetryTimes(), VisualConst.GetPatialRetryDelayInSeconds());
        return Receive(call, callback, quests =>
        {
            // Noted for loads from elsewhere too, which spares LazyInitOnNewDate another one that
            // day.
            AuthDeviceViewStatus.Local.Set(LastFetch, Today);
            response = quests;
        });
    }

    protected override void DoReset() => response = null;

    UserQuest? TakeClaim(UserQuest? claimed)
    {
        // An id that is no longer in the list gives -1 and changes nothing.
        if (claimed != null && response != null && Array.FindIndex(response, quest => quest.id == claimed.id) is >= 0 and var place) response[place] = claimed;
        AccountData.I.RefreshInventory().Forget();
        MedalData.I.MarkDirty();
        return claimed;
    }
}
