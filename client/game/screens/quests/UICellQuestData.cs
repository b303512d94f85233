namespace Tolvix.Game;

/// <summary>A screen with quests.</summary>
public interface IQuestController
{
    void OnWatchedAds();

    void OnClickClaim(UICellQuestData data);
}

/// <summary>What can be claimed comes first, what was claimed last.</summary>
public sealed class UICellQuestData(UserQuest quest, IQuestController parent) : BaseCellData, IComparable<UICellQuestData>
{
    public UserQuest Quest { get; } = quest;

    public IQuestController Parent { get; } = parent;

    int StatusPriority => Quest.status switch { QuestStatus.Completed => 1, QuestStatus.Active => 2, QuestStatus.Claimed => 3, _ => 0 };

    public int CompareTo(UICellQuestData? other) => other == null ? 1 : StatusPriority.CompareTo(other.StatusPriority);
}
