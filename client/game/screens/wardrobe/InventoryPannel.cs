/*
 * Lets the player try on owned clothes in an OutfitChoice and passes the result on when the panel
 * is deactivated. Activation reloads the outfit and gathers the owned skins into items; DoFilter
 * marks the visible ones, and SortAndApplyToScrollView renews the cells' flags and hands them to
 * the collection. Choosing or resetting clothes comes back through RefreshCharacter, which updates
 * cells and figure together. UICellInventoryItem draws a cell from the flags set there.
 */
namespace Tolvix.Game;

/// <summary>The player's own clothes. What is on when the panel closes is worn from then on.</summary>
public sealed class InventoryPannel : UIResolver
{
    /// <summary>Clothes come first, what one is born with comes last.</summary>
    static readonly SkinType[] order =
    [
        SkinType.Clothes, SkinType.Top, SkinType.Bottom, SkinType.Hat, SkinType.Shoes, SkinType.Glasses, SkinType.Accessory, SkinType.BackPage,
        SkinType.Effects, SkinType.Backgrounds, SkinType.Appear, SkinType.Cards, SkinType.Hair, SkinType.Face, SkinType.SkinColor,
    ];

    /// <summary>
    /// Holds what is tried on; the cells take their selection from it and the figure its look.
    /// </summary>
    readonly OutfitChoice outfit = new();
    List<UICellInventoryItemData> items = [];
    /// <summary>
    /// Filter and sort mode are not reset on activation, so the panel opens again as it was left.
    /// </summary>
    ShopSkinPanel.Filter currentFilterMode = ShopSkinPanel.Filter.None;
    InventorySortMode currentSortMode;

    /// <summary>Inc begins with the rarest.</summary>
    public enum InventorySortMode { None, Inc, Des }

    [UIOutlet("Items")] public UICollection CollectionItems { get; set; } = null!;

    [UIOutlet("@[Button] Reset")] public Button ButtonReset { get; set; } = null!;

    [UIOutlet("@[Button] Sort")] public Button ButtonSort { get; set; } = null!;

    [UIOutlet("@[Text] Category")] public Label TextCategory { get; set; } = null!;

    [UIOutlet("Character")] public CharacterViewPlaceholder CharacterView { get; set; } = null!;

    public List<ToggleSkinCategory> CategorieToggles { get; set; } = [];

    protected override void OnCreated()
    {
        // Comes before InitSet, which takes its clothes from the outfit.
        outfit.Reload();
        CharacterView.InitSet = outfit.VisibleSet;
        // The figure loads on its own time, so the outfit is shown on it again once it is there.
        CharacterView.OnCharacterLoaded += _ => RefreshCharacter(null);
        ToggleSkinCategory.Bind(CategorieToggles, DoFilter);
    }

    protected override void OnStarted()
    {
        outfit.Follow(CollectionItems, RefreshCharacter, OutfitChoice.MayWear);
        outfit.ResetBy(ButtonReset, "WARDROBE_RESET_TITLE", "WARDROBE_RESET_MESSAGE", RefreshCharacter);
        ButtonSort.Clicked += OnClickSort;
    }

    protected override void OnActivated()
    {
        // Leaves a mark on an open profile. In that case OnDeactivated does not mark the skins as
        // viewed.
        if (UIManager.I?.GetOnStack<ProfileController>() is { } profile) profile.OpenedInventory = true;
        // Discards what was tried on before and starts from the present outfit.
        outfit.Reload();
        // Skins of one type keep their order from the configuration, as OrderBy is stable. A type
        // missing from the order array gets index -1 and would come before the clothes, so new
        // types need an entry there.
        items = [.. GlobalApp.Resolve<IConfigAll>().ConfigSkin.Records
            .Where(static skin => InventoryData.I.TryGetInventorySkin(skin.Id, out _))
            .OrderBy(static skin => Array.IndexOf(order, skin.Type))
            .Select(static skin => new UICellInventoryItemData { config = skin })];
        DoFilter(currentFilterMode);
        RefreshCharacter(null);
    }

    protected override void OnDeactivated()
    {
        // The way out of the program is no way to dress.
        if (!AccountData.I.IsValid || UIManager.I is not { } screens) return;
        outfit.Use().Forget();
        // The profile does so when it closes; without it, everything has been looked at now.
        if (screens.GetOnStack<ProfileController>() == null) InventoryData.I.MarkAllSkinsAsViewed();
    }

    void DoFilter(ShopSkinPanel.Filter mode)
    {
        currentFilterMode = mode;
        // With nothing owned, only the mode is remembered and the category text stays as it is.
        if (items.Count == 0) return;
        TextCategory.Text = LocalizationManager.I!.Get(ShopSkinPanel.KeyOf(mode));
        // Apart from None and Hot, a mode matches the skin type of the same number, so the values
        // of both enums must agree.
        foreach (var cell in items)
            cell.IsCellVisible = mode switch
            {
                ShopSkinPanel.Filter.None => true,
                ShopSkinPanel.Filter.Hot => cell.config.Tag == ShopTag.Hot,
                _ => (int)cell.config.Type == (int)mode,
            };
        SortAndApplyToScrollView();
    }

    void OnClickSort()
    {
        // Goes from None to Inc to Des and back to None. The step by + 1 relies on the order in
        // which the enum is declared.
        currentSortMode = currentSortMode == InventorySortMode.Des ? InventorySortMode.None : currentSortMode + 1;
        SortAndApplyToScrollView();
    }

    /// <summary>What is new comes first in any order.</summary>
    void SortAndApplyToScrollView()
    {
        // The flags are set anew in each pass, since choosing a piece may change the selection of
        // others.
        var isVip = VIPData.I.HasVipAndActive();
        foreach (var cell in items)
        {
            cell.IsSelected = outfit.Contains(cell.config.Id);
            cell.InActiveByVipMissing = !isVip && VIPData.I.IsVIPSkin(cell.config.Id);
        }
        // The sorted list is a copy; items keeps its order by type, so None can return to it.
        var sorted = currentSortMode == InventorySortMode.None ? items : [.. items.Order(new SkinTypeComparer(currentSortMode))];
        // New pieces are taken in reverse: from A, B, C, D with B and D new, the collection gets
        // D, B, A, C. The reversal applies to sorted lists too, so under Inc the new ones run from
        // the lowest rarity upwards.
        CollectionItems.SetData([.. sorted.Where(IsNew).Reverse(), .. sorted.Where(static cell => !IsNew(cell))]);

        static bool IsNew(UICellInventoryItemData cell) => InventoryData.I.IsNewInInventory(cell.config.Id);
    }

    /// <summary>
    /// The number is the piece just picked; null stands for a redraw without one, as after loading
    /// or activation.
    /// </summary>
    void RefreshCharacter(int? chosen)
    {
        SortAndApplyToScrollView();
        outfit.ShowOn(CharacterView, chosen);
    }

    public sealed class SkinTypeComparer(InventorySortMode mode) : IComparer<UICellInventoryItemData>
    {
        public int Compare(UICellInventoryItemData? x, UICellInventoryItemData? y)
        {
            var order = (x?.config.Rarity ?? 0).CompareTo(y?.config.Rarity ?? 0);
            // For rarities 1 and 3 the comparison gives -1; Inc turns it into 1, which puts the 3
            // first. A missing cell counts as rarity 0.
            return mode == InventorySortMode.Inc ? -order : order;
        }
    }
}

public sealed class UICellInventoryItemData : BaseCellData, ISkinCell
{
    public required ConfigSkinRecord config;

    /// <summary>Only active VIPs may wear it, and the user is none.</summary>
    public bool InActiveByVipMissing;

    int ISkinCell.SkinId => config.Id;
}

/// <summary>A piece of the player's clothes.</summary>
public sealed class UICellInventoryItem : UICell
{
    [UIOutlet("Thumbnail", true)] public Image? Thumbnail { get; set; }

    [UIOutlet("Item", true)] public UIItemId? ItemView { get; set; }

    [UIOutlet("Rarity", true)] public Image? ImgRarity { get; set; }

    [UIOutlet("New")] public SceneObject NewItemIndicator { get; set; } = null!;

    [UIOutlet("VipOnly")] public SceneObject VipInActiveIndicator { get; set; } = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellInventoryItemData { config.Id: var id } data) return;
        // Item view and thumbnail are both optional and are filled only while switched on, so a
        // layout can use either.
        if (ItemView is { Host.ActiveSelf: true }) ItemView.SetItem(id, 1, false);
        if (Thumbnail is { Host.ActiveSelf: true }) Thumbnail.Sprite = AssetSkinThumbnails.GetSkinThumbnail(id);
        ImgRarity?.Color = GlobalApp.Resolve<IConfigAll>().ConfigSkin.GetSkinRarityColor(id);
        NewItemIndicator.SetActive(InventoryData.I.IsNewInInventory(id));
        // The flag dates from the last SortAndApplyToScrollView, whereas the mark for new pieces
        // is looked up at each refresh.
        VipInActiveIndicator.SetActive(data.InActiveByVipMissing);
    }
}
