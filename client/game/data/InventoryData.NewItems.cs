/*
 * Remembers on the device which item ids the user has already seen, so that the others can be
 * shown as new. The queries and the marking methods all get the set from LoadViewed, which fills
 * viewedItems once and then reuses it. A marking method changes that set in place and writes it
 * back whole through SaveViewed.
 */
namespace Tolvix.Game;

public sealed partial class InventoryData
{
    const string INVENTORY_VIEWED_STATE_KEY = "INVENTORY_VIEWED_STATE";

    HashSet<int>? viewedItems;

    /// <summary>Whether the user has not looked at the item yet. What was there at the first look on this device is not new.</summary>
    public bool IsNewInInventory(int itemId) => LoadViewed() is { } viewed && !viewed.Contains(itemId);

    public void MarkViewedInInventory(int itemId)
    {
        // Add returns false for an id that is already in the set, so looking again writes nothing.
        if (LoadViewed()?.Add(itemId) == true) SaveViewed();
    }

    public void MarkItemsAsViewed(Func<UserInventoryItem, bool> filter) => MarkItemsAsViewed(FilterInventory(filter));

    public void MarkItemsAsViewed(UserInventoryItem[]? items)
    {
        if (items is not { Length: > 0 } || LoadViewed() is not { } viewed) return;
        viewed.UnionWith(items.Select(static item => item.itemId));
        SaveViewed();
    }

    public void MarkAllSkinsAsViewed() => MarkItemsAsViewed(IsSkin);

    /// <summary>
    /// The inventory cannot be null once LoadViewed has returned a set, as that method checks it
    /// first.
    /// </summary>
    public bool HasNewItems(Func<UserInventoryItem, bool> filter) =>
        LoadViewed() is { } viewed && inventoryItems!.Any(item => !viewed.Contains(item.itemId) && filter(item));

    public bool HasNewSkins() => HasNewItems(IsSkin);

    static bool IsSkin(UserInventoryItem item) => InventoryConst.IsSkin(item.itemId);

    /// <summary>Null while there is nobody, or nothing, to remember anything about.</summary>
    HashSet<int>? LoadViewed()
    {
        // An empty inventory must not reach the seeding below: an empty set would be stored, and
        // each item that arrives later would count as new.
        if (!AccountData.I.IsValid || inventoryItems is not { Length: > 0 }) return null;
        if (viewedItems != null) return viewedItems;
        viewedItems = AuthDeviceViewStatus.Local.Get<HashSet<int>>(INVENTORY_VIEWED_STATE_KEY);
        if (viewedItems != null) return viewedItems;
        // With nothing stored, a user who owns items 5 and 7 starts with both as seen; item 9,
        // gained later, is new.
        viewedItems = [.. inventoryItems.Select(static item => item.itemId)];
        SaveViewed();
        return viewedItems;
    }

    void SaveViewed() => AuthDeviceViewStatus.Local.Set(INVENTORY_VIEWED_STATE_KEY, viewedItems);
}
