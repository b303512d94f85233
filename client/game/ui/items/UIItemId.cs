/*
 * SetItem stores what to show and calls Refresh, which also runs at creation for values set
 * before. Refresh lets ShowPicture choose between the avatar frame, a character wearing the skin,
 * and the plain picture, then fills in amount, name and duplicate mark. A medal's skeleton arrives
 * by callback, so each refresh raises a counter that exposes outdated answers. Every outlet is
 * optional, and a template without one lacks just that part.
 */
namespace Tolvix.Game;

/// <summary>
/// Shows so many of an item: avatars and frames as players wear them, medals and some skins moving, all else as a picture.
/// </summary>
public sealed class UIItemId : UIResolver
{
    const string STATE_NORMAL = "@[State] Normal";
    const string STATE_AVATAR_FRAME = "@[State] AvatarFrame";
    const string STATE_SKIN_THUMB = "@[State] SkinSpineThumb";
    const string STATE_DUPLICATE = "@[State] Duplicate";

    /// <summary>
    /// Number of the latest refresh. A medal request remembers it and is ignored once it has moved
    /// on.
    /// </summary>
    long counter;

    [UIOutlet("AvatarFrame", true)] public AvatarPublicController? AvatarFrame { get; set; }

    [UIOutlet("@[Text] Amount", true)] public Label? TextAmount { get; set; }

    [UIOutlet("@[Text] Name", true)] public Label? TextName { get; set; }

    /// <summary>Shows with the amount only.</summary>
    [UIOutlet("AmountBack", true)] public SceneObject? BgAmount { get; set; }

    /// <summary>Shows with the name only.</summary>
    [UIOutlet("NameBack", true)] public SceneObject? BgName { get; set; }

    [UIOutlet("Picture", true)] public Image? Image { get; set; }

    [UIOutlet("Medal", true)] public SkeletonGraphic? Skeleton { get; set; }

    [UIOutlet("SkinThumb", true)] public CharacterViewPlaceholder? SkinThumb { get; set; }

    /// <summary>Marks what the player has already.</summary>
    [UIOutlet("DuplicateMark", true)] public UIResolver? StateManager { get; set; }

    /// <summary>For items that nobody has drawn.</summary>
    public Sprite? DefaultSprite { get; set; }

    /// <summary>
    /// Like the other values here, it redraws nothing when set and takes effect at the next
    /// Refresh.
    /// </summary>
    public int ItemId { get; set; }

    public long Amount { get; set; }

    /// <summary>Larger amounts of money get richer pictures.</summary>
    public bool OverridedCurrencyByRarity { get; set; }

    /// <summary>By item id, for pictures that look too small or too large.</summary>
    public Dictionary<int, float> ItemScaleMap { get; set; } = [];

    public string PrefixQuantity { get; set; } = "x ";

    public string SufixQuantity { get; set; } = "";

    /// <summary>Characters show the skins that have a place in <see cref="VisualConst.skinThumbDefineMap"/>.</summary>
    public bool UseSkinSpineThumbIfCan { get; set; }

    public bool ShowQuantity { get; set; } = true;

    public bool ShowName { get; set; }

    public bool IsDuplicate { get; set; }

    /// <summary>Replaces the item's own name.</summary>
    public string OverridedName { get; set; } = "";

    public ItemRarity? OverridedRarity { get; set; }

    /// <summary>
    /// Leaves the duplicate mark, name and rarity at their defaults, which clears those of the item
    /// shown before.
    /// </summary>
    public void SetItem(IItem item, bool showQuantity = true, bool showName = false) => SetItem(item.GetId(), item.GetQuantity(), showQuantity, showName);

    public void SetItem(int itemId, long amount, bool showQuantity = true, bool showName = false, bool isDuplicate = false, string overridedName = "", ItemRarity? overridedRarity = null)
    {
        (ItemId, Amount, ShowQuantity, ShowName) = (itemId, amount, showQuantity, showName);
        (IsDuplicate, OverridedName, OverridedRarity) = (isDuplicate, overridedName, overridedRarity);
        Refresh();
    }

    /// <summary>
    /// Draws values that were set without SetItem. After an earlier SetItem it repeats the same
    /// drawing.
    /// </summary>
    protected override void OnCreated() => Refresh();

    void Refresh()
    {
        // Must come before ShowPicture, where a medal request takes the new number.
        counter++;
        ShowPicture();
        TextAmount?.Text = ShowQuantity ? PrefixQuantity + Utils.FormatItemQuantity(ItemId, Amount) + SufixQuantity : "";
        BgAmount?.SetActive(ShowQuantity);
        // Without a name label the name stays empty, which hides its background too.
        var name = TextName == null ? "" : FindName();
        TextName?.Text = name;
        BgName?.SetActive(name.Length > 0);
        StateManager?.State = IsDuplicate ? STATE_DUPLICATE : STATE_NORMAL;
        // An item that is not in the map gets 1, which undoes the scale of the previous item. With
        // an empty map the scale is left alone.
        if (ItemScaleMap.Count > 0) Image?.Rect.Scale = new Vector2(ItemScaleMap.GetValueOrDefault(ItemId, 1));
    }

    string FindName()
    {
        // An override wins even when ShowName is false.
        if (OverridedName.Length > 0) return OverridedName;
        // Id 1203 gives SKIN_1203 if it is a skin, otherwise ITEM_NAME_1203.
        var key = InventoryConst.IsSkin(ItemId) ? $"SKIN_{ItemId}" : $"ITEM_NAME_{ItemId}";
        return ShowName && LocalizationManager.I?.TryGet(key, out var name) == true ? name : "";
    }

    /// <summary>
    /// The first match wins: frame, avatar, skin thumb, picture. ApplySkinThumbDefine sets the
    /// state itself when it succeeds, so the last branch runs only if thumbs are off or it returned
    /// false.
    /// </summary>
    void ShowPicture()
    {
        if (AvatarFrame.Exists() && (InventoryConst.IsFrameNormal(ItemId) || InventoryConst.IsFrameRank(ItemId)))
        {
            State = STATE_AVATAR_FRAME;
            AvatarFrame.SetData(null, $"{ItemId}", "");
        }
        else if (AvatarFrame.Exists() && InventoryConst.IsAvatar(ItemId))
        {
            State = STATE_AVATAR_FRAME;
            AvatarFrame.SetData($"{ItemId}", null, "");
        }
        else if (!UseSkinSpineThumbIfCan || !ApplySkinThumbDefine(ItemId))
        {
            State = STATE_NORMAL;
            SetImage();
            // Must follow SetImage, which hides the skeleton and turns the picture on. In the
            // other order it would undo a medal whose callback ran at once.
            if (Skeleton.Exists() && InventoryConst.IsMedal(ItemId)) AskForMedal(Skeleton);
        }
    }

    void SetImage()
    {
        if (Skeleton.Exists()) Skeleton.Host.SetActive(false);
        if (!Image.Exists()) return;
        // A medal shown earlier on this icon has turned the picture off.
        Image.Enabled = true;
        // The picture by rarity comes first if it is wanted. When there is none, the item's own
        // picture is used.
        Image.Sprite = (OverridedCurrencyByRarity ? VisualConst.I?.GetCurrencyIconByRarity(ItemId, Amount, OverridedRarity) : null)
            ?? AssetItems.GetAnyItemFromId(ItemId, DefaultSprite);
    }

    /// <summary>Until it moves, or when it can't, the medal shows as a picture.</summary>
    void AskForMedal(SkeletonGraphic graphic)
    {
        AssetSkinSkeletonBase? medals = InventoryConst.IsMedalNormal(ItemId) ? AssetMedals.I : AssetRankMedals.I;
        var request = counter;
        medals?.Get($"{ItemId}", skeleton =>
        {
            // The icon may be destroyed or show another item by the time the answer comes. If the
            // request was made at counter 3 and SetItem has raised it to 4, the old medal is
            // dropped.
            if (skeleton == null || !this.Exists() || request != counter) return;
            Image?.Enabled = false;
            graphic.Data = skeleton;
            (graphic.InitialSkin, graphic.StartingAnimation) = ($"{ItemId}", "animation");
            // Comes after the data, skin and animation are assigned, so that the graphic is built
            // from them.
            graphic.Initialize(true);
            graphic.Host.SetActive(true);
        });
    }

    bool ApplySkinThumbDefine(int skinId)
    {
        // A false return here or below leaves State untouched, and ShowPicture falls back to the
        // picture.
        if (!SkinThumb.Exists() || !Utils.ExtractSkinId(skinId, out _, out _)) return false;
        if (VisualConst.I?.skinThumbDefineMap.GetValueOrDefault(skinId) is not { } define) return false;
        // Alone it would hang in the air, and now and then blink.
        int[] set = [.. DefaultSkins.GetDefaultSet(), skinId];
        // An existing view changes its skins now. Without one, the set is left in InitSet.
        if (SkinThumb.View.Exists()) SkinThumb.View.SetSkinAsync(set, true, false);
        else SkinThumb.InitSet = set;
        SkinThumb.Rect.AnchoredPosition = define.offset;
        SkinThumb.Rect.Scale = new Vector2(define.scale);
        State = STATE_SKIN_THUMB;
        return true;
    }
}
