/*
 * Draws one reward of the pass and hands presses on. SetData stores the data and sets picture,
 * light, lock and state from it; the button gives the current data to the parent controller's
 * OnClickClaim, which decides what a press does. The view itself changes nothing in the data.
 */
namespace Tolvix.Game;

/// <summary>One gift of the season pass.</summary>
public sealed class ItemRoyalPass : UIResolver
{
    const string STATE_WAITING = "@Waiting";
    const string STATE_CLAIMABLE = "@Claimable";
    const string STATE_CLAIMED = "@Claimed";

    /// <summary>
    /// Null until the first SetData; a press does nothing before that.
    /// </summary>
    ItemRoyalPassData? dataContext;

    [UIOutlet("States")] UIStateCore claimStateManager = null!;
    [UIOutlet("Lock")] SceneObject gaLockIndicator = null!;
    [UIOutlet("Item")] UIItemId itemView = null!;
    [UIOutlet("Press", true)] Button? buttonClaim = null;

    public enum RoyalItemType { Free, Premium, Special }

    /// <summary>Shown behind clothes, avatars and their frames only.</summary>
    public List<SceneObject> SkinFrameAvatarLightObjects { get; set; } = [];

    /// <summary>Where a picture without an amount below it stands.</summary>
    public float LoneY { get; set; }

    public void SetData(ItemRoyalPassData data)
    {
        dataContext = data;
        itemView.SetItem(data.itemId, data.quantity, data.isShowQuantity, data.isShowName);
        itemView.Image?.Rect.AnchoredPosition = new Vector2(0, data.isShowQuantity ? 0 : LoneY);
        var isLit = InventoryConst.IsSkin(data.itemId) || InventoryConst.IsAvatar(data.itemId) || InventoryConst.IsFrameNormal(data.itemId);
        foreach (var light in SkinFrameAvatarLightObjects) light.SetActive(isLit);
        gaLockIndicator.SetActive(data.isLocked);
        // Claimed wins over the rest. A locked gift shows as waiting even when its level is
        // reached, so only one that is neither claimed, waiting nor locked appears claimable.
        claimStateManager.EnableObjectsByState(data.isClaimed ? STATE_CLAIMED : data.isWaiting || data.isLocked ? STATE_WAITING : STATE_CLAIMABLE);
    }

    /// <summary>
    /// The data is read at the press, so this one handler still fits after another SetData.
    /// </summary>
    protected override void OnCreated() => buttonClaim?.Clicked += () => { if (dataContext is { } data) data.parent.OnClickClaim(data); };

    /// <summary>
    /// SetData copies these values into the view once. Later changes to the fields don't show until
    /// it is called again.
    /// </summary>
    public sealed class ItemRoyalPassData(RoyalPassController parent, BattlePassLevelResponse? level, RoyalItemType type)
    {
        public readonly RoyalPassController parent = parent;

        /// <summary>None for the special gift.</summary>
        public readonly BattlePassLevelResponse? level = level;

        public readonly RoyalItemType type = type;
        public int itemId;
        public long quantity;
        public bool isShowQuantity, isShowName;
        public bool isLocked;

        /// <summary>The level isn't reached yet.</summary>
        public bool isWaiting;

        public bool isClaimed;
    }
}
