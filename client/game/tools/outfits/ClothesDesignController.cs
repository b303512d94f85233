/*
 * Lets staff build, import and export a list of outfits. What the character wears is held in
 * outfit: choosing a design loads it there through Wear, and choosing an item writes it back into
 * the chosen design through KeepDesign. Both then renew the item marks and the character. The list
 * lives in memory, is read anew before each appearance, and is saved on adding, merging and
 * closing.
 */
namespace Tolvix.Game;

/// <summary>Where staff put outfits together. The chosen design follows whatever the character is given to wear.</summary>
public sealed class ClothesDesignController : UIController
{
    readonly OutfitChoice outfit = new();
    List<ClothesSet> clothes = [];
    /// <summary>
    /// Made once in OnCreated. DoFilter rewrites their marks and visibility in place.
    /// </summary>
    UICellShopSkinItemData[] items = [];
    ShopSkinPanel.Filter currentFilterMode = ShopSkinPanel.Filter.None;

    [UIOutlet("Designs")] UICollection clothesCollection = null!;
    [UIOutlet("Items")] UICollection collectionItems = null!;
    [UIOutlet("Character")] CharacterViewPlaceholder characterView = null!;
    [UIOutlet("@[Text] Category")] Label textCategory = null!;
    [UIOutlet("@[Input] Source")] TextInput mergeSource = null!;
    [UIOutlet("@[Toggle] IsCsv")] Toggle toggleIsCsv = null!;

    public List<ToggleSkinCategory> CategorieToggles { get; set; } = [];

    static ISkinManager SkinManager => GlobalApp.Resolve<ISkinManager>();

    UICellClothesData? Chosen => clothesCollection.GetSelectedCell() as UICellClothesData;

    /// <summary>
    /// The new design takes what is on now and becomes the chosen one, so the next item picked
    /// already changes it and not the design it was copied from.
    /// </summary>
    public void DoAddNewClothes()
    {
        var added = new ClothesSet { uuid = $"{Guid.NewGuid()}", set = outfit.VisibleSet };
        clothes.Add(added);
        ShowDesigns(added);
        ClothesSet.Save(clothes);
    }

    /// <summary>The character keeps the clothes on.</summary>
    public void DoDeleteCurrentSelectedClothes()
    {
        if (Chosen is not { } chosen) return;
        // No design is chosen afterwards, so picking items changes only the character until
        // another is selected. The removal is written with the next save, at the latest in
        // OnClosed.
        clothes.RemoveAll(one => one.uuid == chosen.Set.uuid);
        ShowDesigns(null);
    }

    public void ResetAllChoices() => AskToReset().Forget();

    public void DoCopySourceFromClipboard()
    {
        if (Utils.CopyFromClipboard() is { Length: > 0 } text) mergeSource.Text = text;
    }

    /// <summary>Adds what was pasted, except for what nobody could wear and what is there already.</summary>
    public void DoMergeSources()
    {
        if (mergeSource.Text == "")
        {
            UIToast.I?.Show_LOC("STAFF_OUTFIT_NO_SOURCE");
            return;
        }
        // Text that can't be decoded comes back from Read as an empty list, and so ends in the
        // same toast as text without a single usable design.
        var pasted = Array.FindAll(Read(mergeSource.Text, toggleIsCsv.IsOn), static one => one.uuid != "" && SkinManager.IsSkinSetValid(one.set, out _, out _));
        if (pasted.Length == 0)
        {
            UIToast.I?.Show_LOC("STAFF_OUTFIT_BAD_SOURCE");
            return;
        }
        // Remembered as a set and not as a cell, since ShowDesigns makes new cells.
        var chosen = Chosen?.Set;
        // The own designs come first and DistinctBy keeps the first of each uuid, so a pasted one
        // never replaces one that is there: a, b merged with b, c gives a, the own b, and c.
        clothes = [.. clothes.Concat(pasted).DistinctBy(static one => one.uuid)];
        UIToast.I?.Show_LOC("STAFF_OUTFIT_MERGED");
        ShowDesigns(chosen);
        ClothesSet.Save(clothes);
    }

    public void DoExportToCsv() => Copy(static csv => csv);

    public void DoExportBase64() => Copy(Utils.StringToBase64);

    /// <summary>Sends the list to the team's chat, if there is one.</summary>
    public void DoExportDiscord()
    {
        if (HasDesigns()) DiscordAnalytic.SendFileAnalytic("ClothesDesign", ClothesSet.GetCsv(clothes), null);
    }

    /// <summary>
    /// Saves what has no save of its own: deletions and the changes KeepDesign makes.
    /// </summary>
    public override void OnClosed() => ClothesSet.Save(clothes);

    protected override void OnCreated()
    {
        characterView.InitSet = DefaultSkins.GetDefaultSet();
        // The character may finish loading after Wear has run, so it is dressed again then.
        characterView.OnCharacterLoaded += _ => Dress();
        ToggleSkinCategory.Bind(CategorieToggles, DoFilter);
        items = [.. GlobalApp.Resolve<IConfigAll>().ConfigSkin.Records
            .Where(static skin => InventoryConst.IsSkin(skin.Id) && skin.Type is not (SkinType.Cards or SkinType.Effects or SkinType.Backgrounds or SkinType.Appear))
            .Select(static skin => new UICellShopSkinItemData { clothesDesignConfig = skin })];
        // Shows the designs.
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        clothesCollection.OnCellSelected += (_, _) => Wear(Chosen!.Set.set);
        outfit.Follow(collectionItems, _ => KeepDesign());
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        clothes = ClothesSet.Load();
        ShowDesigns(clothes.FirstOrDefault());
        Wear(clothes.FirstOrDefault()?.set ?? []);
    }

    /// <summary>
    /// Only a FormatException, such as Base64ToString may raise on broken Base64, counts as bad
    /// input; other exceptions go on to the caller.
    /// </summary>
    static ClothesSet[] Read(string text, bool isCsv)
    {
        try
        {
            return ClothesSet.FromCsv(isCsv ? text : Utils.Base64ToString(text));
        }
        catch (FormatException)
        {
            return [];
        }
    }

    /// <summary>
    /// The counterpart of Read: encode leaves the CSV as it is or turns it into Base64.
    /// </summary>
    void Copy(Func<string, string> encode)
    {
        if (!HasDesigns()) return;
        Utils.CopyToClipboard(encode(ClothesSet.GetCsv(clothes)));
        UIToast.I?.Show_LOC("STAFF_OUTFIT_COPIED");
    }

    bool HasDesigns()
    {
        if (clothes.Count == 0) UIToast.I?.Show_LOC("STAFF_OUTFIT_EMPTY");
        return clothes.Count > 0;
    }

    async Task AskToReset()
    {
        if (!await UIAlertController.ConfirmLoss_LOC(LangCode.TITLE_ALERT, "STAFF_OUTFIT_ASK_RESET")) return;
        // KeepDesign writes the outfit into the chosen design, so a reset changes that design as
        // well as the character. That is why it asks first.
        outfit.Reset();
        KeepDesign();
    }

    /// <summary>
    /// Ids are places in the list counted from 1, so they shift when a design is removed; the uuid
    /// is what identifies a design. Null chooses none.
    /// </summary>
    void ShowDesigns(ClothesSet? chosen) =>
        clothesCollection.SetData(clothes.Select((one, index) => new UICellClothesData(one) { UniqueId = index + 1, IsSelected = one == chosen }));

    /// <summary>Looking at a design doesn't change it, even when it can't be worn.</summary>
    void Wear(int[] set)
    {
        // Has to come first, as both calls below read outfit.
        outfit.Reload(SkinManager.ValidOrDefault(set));
        DoFilter(currentFilterMode);
        Dress();
    }

    /// <summary>The chosen design follows what is on.</summary>
    void KeepDesign()
    {
        DoFilter(currentFilterMode);
        Dress();
        if (Chosen is not { } chosen) return;
        chosen.Set.set = outfit.VisibleSet;
        // A design scrolled out of sight has no cell to refresh.
        clothesCollection.ScrollView.GetVisibleCell(chosen)?.Refresh();
    }

    void Dress() => outfit.ShowOn(characterView);

    /// <summary>
    /// Also called with an unchanged mode, just to renew which items are marked as worn. Hidden
    /// items stay in the list and keep their marks.
    /// </summary>
    void DoFilter(ShopSkinPanel.Filter mode)
    {
        currentFilterMode = mode;
        textCategory.Text = LocalizationManager.I!.Get(ShopSkinPanel.KeyOf(mode));
        foreach (var cell in items)
        {
            cell.IsSelected = outfit.Contains(cell.Id);
            // Apart from None and Hot, a filter is matched to a skin type by number, so the two
            // enums have to keep the same values for the same type.
            cell.IsCellVisible = mode switch
            {
                ShopSkinPanel.Filter.None => true,
                ShopSkinPanel.Filter.Hot => cell.clothesDesignConfig!.Tag == ShopTag.Hot,
                _ => (int)cell.clothesDesignConfig!.Type == (int)mode,
            };
        }
        collectionItems.SetData(items);
    }
}
