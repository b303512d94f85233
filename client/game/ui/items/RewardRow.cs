namespace Tolvix.Game;

/// <summary>The items that somebody gets, side by side. A few stand in the middle; more can be scrolled.</summary>
public sealed class RewardRow : UIResolver
{
    const int ReadyIcons = 5;

    QuickPool<UIItemId>? pool;

    [UIOutlet("Content")] SceneObject content = null!;
    [UIOutlet("Content")] FitContent controlChildSize = null!;
    [UIOutlet("Cache")] SceneObject cache = null!;
    [UIOutlet("Item")] UIItemId template = null!;

    /// <summary>The room for items that don't scroll.</summary>
    public float MaxViewPortW { get; set; } = 660;

    public int ItemCountToBeginScroll { get; set; } = 5;

    /// <summary>Also before the row was ever seen.</summary>
    public void Show(IReadOnlyCollection<IItem> items)
    {
        if (pool == null)
        {
            pool = new(template, content, ReadyIcons, cache);
            pool.InitializeSync();
        }
        pool.CollectAll();
        foreach (var item in items) pool.ProvideT().SetItem(item, showQuantity: item.GetQuantity() != 1 || !InventoryConst.IsSkin(item.GetId()));
        controlChildSize.Enabled = items.Count >= ItemCountToBeginScroll;
        if (!controlChildSize.Enabled) content.Rect.SizeDelta = content.Rect.SizeDelta with { X = MaxViewPortW };
        content.Rect.AnchoredPosition = Vector2.Zero;
    }
}
