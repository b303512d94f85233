/*
 * Runs the clothes page of the shop: a list of offers, a character that wears the pieces being
 * tried on, and one button that buys the new ones together. The outfit object decides what is on;
 * the cells' selection, the character and the price are derived from it. DoFilter sets visibility
 * and passes on to DoSort, which orders the list and calls ShowItems; RefreshCharacter follows a
 * change of the outfit and reprices it. AccountCounters tells Refresh when offers and outfit must
 * be loaded anew. Buying and wearing are separate steps, joined in ClickBuy.
 */
namespace Tolvix.Game;

/// <summary>Sells clothes. The player tries on whatever looks good and buys all of it that is new at once.</summary>
public sealed class ShopSkinPanel : UIResolver
{
    readonly OutfitChoice outfit = new();
    /// <summary>
    /// Holds the active skin offers, including those the filter hides. Sorting replaces the list
    /// but keeps the cell objects, so their ownership flags survive.
    /// </summary>
    List<UICellShopSkinItemData> items = [];
    UICellShopSkinItemData? tutorialCell;
    Sort currentSortMode;
    Filter currentFilterMode = Filter.None;

    /// <summary>
    /// DoFilter compares a value without an arm of its own with the slot number of a skin, so the
    /// numbers of slot filters have to equal those in SkinType. The names matter too: KeyOf builds
    /// text keys from them.
    /// </summary>
    public enum Filter
    {
        None = -1,
        SkinColor = 0,
        Hat = 1,
        Hair = 2,
        Face = 3,
        Top = 4,
        Bottom = 5,
        Clothes = 6,
        Shoes = 7,
        Accessory = 8,
        Cards = 9,
        BackPage = 10,
        Glasses = 11,
        Effects = 12,
        Backgrounds = 13,
        Appear = 14,
        Vora = 20,
        Gold = 21,
        Hot = 30,
        Avatar = 40,
        Frame = 41,
    }

    /// <summary>
    /// Next steps by adding one and wraps after PriceDes, so the order of declaration is the order
    /// of presses.
    /// </summary>
    public enum Sort { None, PriceInc, PriceDes }

    /// <summary>The one made last.</summary>
    public static ShopSkinPanel? I { get; private set; }

    [UIOutlet("Items")] public UICollection CollectionItems { get; set; } = null!;

    [UIOutlet("Character")] public CharacterViewPlaceholder CharacterView { get; set; } = null!;

    [UIOutlet("@[Button] Price")] public UIButton ButtonPrice { get; set; } = null!;

    [UIOutlet("@[Button] Reset")] public Button ButtonReset { get; set; } = null!;

    [UIOutlet("@[Button] Sort")] public Button ButtonSort { get; set; } = null!;

    [UIOutlet("@[Text] Category", true)] public Label? TextCategory { get; set; }

    /// <summary>Names what was put on last, or invites to put something on.</summary>
    [UIOutlet("@[Text] Name", true)] public Label? TextName { get; set; }

    public List<ToggleSkinCategory> CategorieToggles { get; set; } = [];

    static ILocalizationManager Texts => LocalizationManager.I!;

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    static bool IsInTutorial => UIManager.I?.IsTutorialProcessing() == true;

    /// <summary>The next of the orders that a press of the sort button goes through.</summary>
    public static Sort Next(Sort mode) => mode == Sort.PriceDes ? Sort.None : mode + 1;

    /// <summary>The text key of a filter's name.</summary>
    public static string KeyOf(Filter mode) => $"SHOP_CATEGORY_{mode}";

    /// <summary>Selects the outfit that the tutorial is about, as if the player had pressed it.</summary>
    public void ImitateSelectSkin()
    {
        if (tutorialCell is { IsSelected: false }) CollectionItems.SelectCell(tutorialCell, true);
    }

    /// <summary>Where that outfit can be seen.</summary>
    public SceneObject? TutorialSkinItem => tutorialCell == null ? null : CollectionItems.ScrollView.GetVisibleCell(tutorialCell)?.Host;

    /// <param name="fetch">Takes over what has changed in the account.</param>
    public void Refresh(bool fetch)
    {
        // Reloading discards what is being tried on, so it happens only when the account has
        // changed since DoFilter last called MarkUpToDate.
        if (fetch && AccountCounters.HasChange(this))
        {
            outfit.Reload();
            items = [.. Config.ConfigShop.Records.Where(static offer => offer.Active && InventoryConst.IsSkin(offer.Id)).Select(static offer => new UICellShopSkinItemData { config = offer })];
            // The cells are new and begin as not owned, so this has to come before anything sorts
            // or prices them.
            ShowOwned();
        }
        DoFilter(currentFilterMode);
        RefreshCharacter(null);
    }

    protected override void OnCreated()
    {
        I = this;
        outfit.Reload();
        CharacterView.InitSet = outfit.VisibleSet;
        // ShowOn does nothing while there is no character, so the current choice is put on it
        // again once it has loaded.
        CharacterView.OnCharacterLoaded += _ => RefreshCharacter(null);
        ToggleSkinCategory.Bind(CategorieToggles, DoFilter);
    }

    protected override void OnStarted()
    {
        // Nobody pays for what they can't put on.
        outfit.Follow(CollectionItems, RefreshCharacter, OutfitChoice.MayWear);
        outfit.ResetBy(ButtonReset, "SHOP_RESET_SKIN_TITLE", "SHOP_RESET_SKIN_CONTENT", RefreshCharacter);
        ButtonSort.Clicked += () => DoSort(Next(currentSortMode));
        ButtonPrice.Buys(ClickBuy);
    }

    protected override void OnActivated()
    {
        currentSortMode = Sort.None;
        if (IsInTutorial)
        {
            foreach (var category in CategorieToggles) category.Toggle.IsOn = category.Filter == Filter.None;
            currentFilterMode = Filter.None;
        }
        Refresh(true);
    }

    void ShowOwned()
    {
        foreach (var cell in items) cell.IsOwned = InventoryData.I.TryGetInventorySkin(cell.Id, out _);
    }

    void DoFilter(Filter mode)
    {
        currentFilterMode = mode;
        if (items.Count > 0)
        {
            TextCategory?.Text = Texts.Get(KeyOf(mode));
            foreach (var cell in items)
                cell.IsCellVisible = mode switch
                {
                    Filter.None => true,
                    Filter.Vora => cell.config!.CurrencyType == PriceType.Vora,
                    Filter.Gold => cell.config!.CurrencyType == PriceType.Gold,
                    Filter.Hot => cell.config!.Tag == ShopTag.Hot,
                    _ => Utils.ExtractSkinId(cell.Id, out var slot, out _) && (int)slot == (int)mode,
                };
            DoSort(currentSortMode);
        }
        AccountCounters.MarkUpToDate(this);
    }

    void DoSort(Sort mode)
    {
        currentSortMode = mode;
        // Take an owned piece at 150 gold and new ones at 100 gold, 200 gold and 5 Vora. PriceInc
        // gives 150, 100, 200, 5 Vora; PriceDes gives 5 Vora, 200, 100, 150; None gives 5 Vora,
        // 100, 150, 200. Equal ones keep their former order.
        items = [.. items.Order(new SkinPriceComparer(mode))];
        if (IsInTutorial)
        {
            var skin = Config.ConfigConstants.GetInt(ConstantEnums.Tutorial_ShopSkinId);
            tutorialCell = items.Find(cell => cell.Id == skin);
            if (tutorialCell != null) items = [tutorialCell, .. items.Where(cell => cell != tutorialCell)];
        }
        ShowItems();
    }

    void ShowItems()
    {
        // Putting on one piece can remove others, as a whole outfit does with top and bottom, so
        // the cells are marked anew from the outfit.
        foreach (var cell in items) cell.IsSelected = outfit.Contains(cell.Id);
        CollectionItems.SetData(items);
    }

    void RefreshCharacter(int? chosen)
    {
        // Has to come before GetPrices, which reads the selected cells back from the collection.
        ShowItems();
        outfit.ShowOn(CharacterView, chosen);
        var price = GetPrices(out var cells);
        // An owned piece just put on does not count as nothing: the button then reads as owned,
        // and the piece's name appears.
        var isNothingChosen = chosen == null && cells.Length == 0;
        if (isNothingChosen) ButtonPrice.ShowNothingToBuy();
        else ButtonPrice.ShowPrice(price);
        TextName?.Text = chosen != null ? Texts.Get($"SKIN_{chosen}") : isNothingChosen ? Texts.Get("SHOP_TRY_ON") : "";
    }

    /// <summary>Of all that is on and not the player's yet.</summary>
    ItemPrice GetPrices(out UICellShopSkinItemData[] forItems)
    {
        forItems = [.. CollectionItems.GetSelectedCells().OfType<UICellShopSkinItemData>().Where(static cell => !cell.IsOwned)];
        return new()
        {
            vora = forItems.Where(static cell => cell.config!.CurrencyType == PriceType.Vora).Sum(static cell => cell.config!.CurrencyAmount),
            gold = forItems.Where(static cell => cell.config!.CurrencyType == PriceType.Gold).Sum(static cell => cell.config!.CurrencyAmount),
        };
    }

    async Task ClickBuy()
    {
        // Price and cells are fixed before the question, so what is bought is what the user was
        // asked about.
        var price = GetPrices(out var cells);
        if (price is { vora: 0, gold: 0 }) return;
        IItem[] bought = [.. cells.Select(static cell => new ApiItem { id = cell.Id, quantity = 1 })];
        // Runs from left to right and stops at the first no, so the purchase is sent only after
        // consent and the balance check; a no at any point abandons the tutorial step.
        if (!await ConfirmPurchasedItemController.Ask(bought, price, "POPUP_BUY_ITEM") || !CanPay(price) || !await DoBuySkin([.. cells.Select(static cell => cell.Id)]))
        {
            TutorialStepBase.Abandon(TutorialCompletionKeys.TUT_CONFIRM_PURCHASE_COMPLETION);
            return;
        }
        TutorialStepBase.InvokeManualCompletionEvent(TutorialCompletionKeys.TUT_CONFIRM_PURCHASE_COMPLETION);
        if (UIManager.I?.Show<UIEquipSkinAlertController>(UIMode.Overlay) is not { } question) return;
        await question.WaitConfirm(bought);
        if (question.Accepted) await outfit.Use();
    }

    /// <summary>Tells people what they lack.</summary>
    internal static bool CanPay(IItemPrice price)
    {
        // An exact balance is enough. Vora is checked first, so a player short of both hears of
        // Vora only.
        var (key, missing) = price.GetVora() > AccountData.I.Vora ? (LangCode.SHOP_VORA_NOT_ENOUGH, price.GetVora())
            : price.GetGold() > AccountData.I.Gold ? (LangCode.SHOP_GOLD_NOT_ENOUGH, price.GetGold())
            : ("", 0);
        if (key != "") UIToast.I?.Show(Texts.Get(key, missing));
        return key == "";
    }

    async Task<bool> DoBuySkin(int[] products)
    {
        var isBought = false;
        var errorKey = "";
        await Busy.While(async () =>
        {
            var purchase = await GlobalApp.Resolve<IPaymentService>().PurchaseInternalBulk(products, true, []);
            // Even when it failed: the answer may have been lost.
            await AccountData.I.RefreshInventory();
            isBought = purchase.IsSuccess;
            errorKey = purchase.GetCodeStrFallback(LangCode.UNKNOWN_ERROR);
        }, "SHOP_INTERNAL_EXCEPTION");
        // The panel may have gone during the wait, and then its views must not be touched.
        if (!this.Exists()) return false;
        // Ownership comes first, because the repricing in Refresh leaves out what is owned.
        // Passing false keeps the pieces being tried on.
        ShowOwned();
        Refresh(false);
        if (!isBought && errorKey != "") UIAlertController.ShowAlert_LOC(LangCode.TITLE_ALERT, errorKey, AlertButton.Ok).Forget();
        return isBought;
    }

    public sealed class SkinPriceComparer(Sort mode) : PriceComparer<UICellShopSkinItemData>(mode)
    {
        protected override Price PriceOf(UICellShopSkinItemData cell) => new(cell.config!.CurrencyType, cell.config.CurrencyAmount, cell.IsOwned);
    }
}
