/*
 * Shows one level in the row of rewards with its first item, its state and its label. The data
 * settles at construction whether players see the real rewards or a single box in their place, and
 * Refresh only displays that.
 */
namespace Tolvix.Game;

/// <param name="visualBoxId">The box that stands for all rewards; -1 for none.</param>
public sealed class UICellLevelRewardAllData(int level, IItem[] rewards, int visualBoxId) : BaseCellData
{
    public readonly int level = level;
    public bool isUnlocked;
    public bool isHighestLevel;

    /// <summary>What players see of the rewards.</summary>
    public IItem[] Items { get; } = visualBoxId == -1 ? rewards : [new ApiItem { id = visualBoxId, quantity = 1 }];
}

/// <summary>A level with the best of its gifts.</summary>
public sealed class UICellLevelRewardAll : UICellLevelRewardBase
{
    [UIOutlet("States")] UIStateCore unlockStateManager = null!;
    [UIOutlet("Level")] Label textLevel = null!;
    [UIOutlet("Item")] SceneObject item = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellLevelRewardAllData data) return;
        // A level that brings nothing hides the item, which would otherwise keep showing what the
        // cell held before.
        item.SetActive(data.Items.Length > 0);
        if (data.Items.Length > 0) ShowItem(data.Items[0]);
        // The chest has its own state, whether or not its level is unlocked.
        unlockStateManager.EnableObjectsByState(data.isHighestLevel ? "@Highest" : data.isUnlocked ? "@Unlock" : "@Lock");
        textLevel.Text = data.isHighestLevel ? LocalizationManager.I!.Get("LEVEL_REWARD_CELL_HIGHEST_LEVEL_LABEL") : LocalizationManager.I!.Get("LEVEL_REWARD_CELL_LABEL", data.level);
    }
}
