/*
 * Holds the account's inventory as one array and answers lookups by record id, by item id and by
 * skin. DoFetch hands the downloaded items to SetInventory, which replaces the array and drops the
 * three derived tables; each table is rebuilt from the array when it is next needed. The array
 * must therefore be replaced only through SetInventory, or the tables would answer from old items.
 * The tables refer to the same item objects as the array, so a changed field such as isUsing shows
 * up in all of them without a rebuild.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>A skin that the user owns.</summary>
public sealed record UserInventorySkin(UserInventoryItem Item, SkinType SkinType, int SkinVariant);

/// <summary>Everything the user owns. It keeps its content until newer has arrived.</summary>
public sealed partial class InventoryData : FeatureData
{
    /// <summary>
    /// DoFetch makes one request from offset 0, so this is the most records it asks for.
    /// </summary>
    const int MostItems = 10_000;

    UserInventoryItem[]? inventoryItems;
    Dictionary<string, UserInventoryItem>? inventoryItemMap;
    ILookup<int, UserInventoryItem>? inventoryByItemIdsMap;
    OrderedDictionary<int, UserInventorySkin>? inventorySkinMap;

    public InventoryData() => I = this;

    public static InventoryData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public UserInventoryItem[] GetUserInventory() => FilterInventory(null);

    /// <summary>
    /// A null condition takes everything, and a missing inventory gives an empty array. The array
    /// is new for each call, but its items are the shared objects.
    /// </summary>
    public UserInventoryItem[] FilterInventory(Func<UserInventoryItem, bool>? condition) => [.. (inventoryItems ?? []).Where(condition ?? (static _ => true))];

    /// <summary>
    /// A null condition counts nothing here, whereas FilterInventory takes it as everything.
    /// </summary>
    public int CountFilterInventory(Func<UserInventoryItem, bool>? condition) => condition == null ? 0 : inventoryItems?.Count(condition) ?? 0;

    public UserInventoryItem[] GetAvatars() => FilterInventory(static item => InventoryConst.IsAvatar(item.itemId));

    public UserInventoryItem[] GetFrames() =>
        FilterInventory(static item => InventoryConst.IsFrameRank(item.itemId) || InventoryConst.IsFrameNormal(item.itemId));

    public UserInventoryItem[] GetRankFrames() => FilterInventory(static item => InventoryConst.IsFrameRank(item.itemId));

    public UserInventoryItem[] GetNormalFrames() => FilterInventory(static item => InventoryConst.IsFrameNormal(item.itemId));

    public int GetMyCups() => TryGetFirstItemWithId(ItemIds.Cup, out var cups) ? cups.itemQuantity : 0;

    /// <param name="id">Of the inventory's record, not of the item.</param>
    public bool TryGetInventory(string? id, [NotNullWhen(true)] out UserInventoryItem? output)
    {
        output = null;
        if (inventoryItems == null || id == null) return false;
        if (inventoryItemMap == null)
        {
            // Records without an id share the key "", and of records with equal ids the last one
            // stays.
            inventoryItemMap = [];
            foreach (var item in inventoryItems) inventoryItemMap[item.id ?? ""] = item;
        }
        return inventoryItemMap.TryGetValue(id, out output);
    }

    /// <param name="output">Null only before there is an inventory.</param>
    public bool TryGetInventoryByItemId(int itemId, out UserInventoryItem[]? output)
    {
        // A lookup gives an empty sequence for an unknown key, so an item that is not owned yields
        // an empty array and false, not null.
        output = inventoryItems == null ? null : [.. (inventoryByItemIdsMap ??= inventoryItems.ToLookup(static item => item.itemId))[itemId]];
        return output is { Length: > 0 };
    }

    public bool TryGetFirstItemWithId(int itemId, [NotNullWhen(true)] out UserInventoryItem? output)
    {
        // Scans the array and takes the first match in its order, without building the lookup
        // table.
        output = inventoryItems?.FirstOrDefault(item => item.itemId == itemId);
        return output != null;
    }

    public bool TryGetInventorySkin(int skinId, [NotNullWhen(true)] out UserInventorySkin? output) => Skins().TryGetValue(skinId, out output);

    public UserInventorySkin[] FilterSkin(Func<UserInventorySkin, bool>? condition) => [.. Skins().Values.Where(condition ?? (static _ => true))];

    public void ResetInventoryCache() => SetInventory(null);

    /// <summary>
    /// A null list is stored as an empty one, because null in inventoryItems means that nothing has
    /// been loaded.
    /// </summary>
    protected override IEnumerator DoFetch(AsyncAction callback) =>
        Receive(Api.InventoryRequest(new() { limit = MostItems, offset = 0, sort = "createTime:esc" }), callback, items => SetInventory(items ?? []));

    protected override void DoReset()
    {
        // SetInventory leaves the set of seen items alone, so it is dropped here; LoadViewed then
        // reads it afresh instead of using the one held in memory.
        viewedItems = null;
        ResetInventoryCache();
    }

    void SetInventory(UserInventoryItem[]? items)
    {
        inventoryItems = items;
        inventoryItemMap = null;
        inventoryByItemIdsMap = null;
        inventorySkinMap = null;
    }

    /// <summary>
    /// Items whose id is not that of a skin are left out. If two records have the same item id, the
    /// later one replaces the earlier but keeps its place in the order. Before an inventory has
    /// arrived an empty table is cached, which the next SetInventory discards.
    /// </summary>
    OrderedDictionary<int, UserInventorySkin> Skins()
    {
        if (inventorySkinMap != null) return inventorySkinMap;
        inventorySkinMap = [];
        foreach (var item in inventoryItems ?? [])
            if (Utils.ExtractSkinId(item.itemId, out var type, out var variant)) inventorySkinMap[item.itemId] = new(item, type, variant);
        return inventorySkinMap;
    }
}
