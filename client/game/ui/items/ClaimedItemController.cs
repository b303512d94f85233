namespace Vostrel.Game;

public sealed record ClaimedItemData(ApiItem[] Items);

/// <summary>Shows what the player has just got. A few items stand in the middle; more can be scrolled.</summary>
public sealed class ClaimedItemController : UIController
{
    const int ReadyIcons = 5;

    QuickPool<UIItemId>? pool;

    [UIOutlet("Content")] SceneObject content = null!;
    [UIOutlet("Content")] FitContent controlChildSize = null!;
    [UIOutlet("Cache")] SceneObject cache = null!;
    [UIOutlet("Item")] UIItemId template = null!;
    [UIOutlet("@[Button] OK")] Button btnOk = null!;

    /// <summary>The room for items that don't scroll.</summary>
    public float MaxViewPortW { get; set; } = 660;

    public int ItemCountToBeginScroll { get; set; } = 5;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnOk.Clicked += HideThis;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (pool == null)
        {
            pool = new(template, content, ReadyIcons, cache);
            pool.InitializeSync();
        }
        pool.CollectAll();
        if (DataContext is not ClaimedItemData { Items: { Length: > 0 } items }) return;
        foreach (var item in items) pool.ProvideT().SetItem(item);
        controlChildSize.Enabled = items.Length >= ItemCountToBeginScroll;
        if (!controlChildSize.Enabled) content.Rect.SizeDelta = content.Rect.SizeDelta with { X = MaxViewPortW };
        content.Rect.AnchoredPosition = Vector2.Zero;
    }
}
