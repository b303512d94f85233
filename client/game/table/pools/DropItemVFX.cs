/*
 * Sends one pooled item down the path that is stored for a seat. The loading step fills the pool,
 * TablePaths enters the paths in Beziers, and PlayDropItem brings the two together.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Lets something that a player has won fall to their seat.</summary>
public sealed class DropItemVFX : LoadingStepComponent
{
    const int ReadyItems = 5;
    const int MadePerFrame = 20;
    const float Speed = 0.85f;

    static readonly float[] scales = [1];

    QuickPool<ItemDropInGame>? pool;

    [UIOutlet("DroppedItem")] public ItemDropInGame ItemTemplate { get; set; } = null!;

    [UIOutlet("DroppedItems")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Cache")] public SceneObject CacheContainer { get; set; } = null!;

    /// <summary>The way to each seat.</summary>
    public BezierStorage Beziers { get; set; } = [];

    /// <summary>A routine that ends when the item has come.</summary>
    public IEnumerator PlayDropItem(PlayerViewBase view, IItem itemData)
    {
        // Without a pool or a path for the seat the routine ends at once: nothing is shown and
        // OnHappy is not passed on.
        if (pool == null || !Beziers.TryGetValue(view, out var path)) yield break;
        yield return path.FlyByChainCoroutine(this, pool, item => item.SetData(itemData.GetId(), itemData.GetQuantity()), 1, 0, Speed, scales, onItemReachTarget: view.OnHappy);
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(1, MakeItems)];

    IEnumerator MakeItems(Action<float> onProgress, Action<string> onError)
    {
        // Running the step again leaves an initialized pool alone, but replaces one that is not
        // initialized yet.
        if (pool is { IsInitialized: true }) yield break;
        pool = new(ItemTemplate, Container, ReadyItems, CacheContainer);
        yield return pool.Initialize(MadePerFrame, onProgress);
    }
}

public sealed class BezierStorage : SerializableDictionary<PlayerViewBase, BezierMoveVFX>;

/// <summary>An item on its way, with how many of it there are.</summary>
public sealed class ItemDropInGame : Component
{
    [UIOutlet("Picture", true)] public Image? IconItem { get; set; }

    [UIOutlet("@[Text] Quantity", true)] public Label? TextQuantity { get; set; }

    public void SetData(int itemId, long itemQuantity)
    {
        // When the picture or the label is null, the right side is not evaluated either, so no
        // sprite is looked up and no text is formatted.
        IconItem?.Sprite = AssetItems.GetAnyItemFromId(itemId);
        TextQuantity?.Text = Utils.FormatItemQuantity(itemId, itemQuantity, "x ");
    }
}
