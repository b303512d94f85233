/*
 * Dresses a character in the season's clothes as the player picks them. OnBeforeAppear takes the
 * clothes from the data context, and the outfit holds the current choice. Picks, resets and a
 * freshly loaded character all end in RefreshCharacter, which marks the cells and dresses the
 * character. The ticket can be bought here too: a purchase refreshes the pass screen behind, while
 * the ticket button follows changes of the season's data as long as this screen is shown.
 */
namespace Tolvix.Game;

/// <param name="selectableItems">The clothes to try on.</param>
/// <param name="defaultCharacterSet">What the character wears below them.</param>
public sealed class RoyalPassSkinPreviewData(int[] selectableItems, int[] defaultCharacterSet, RoyalPassController parent)
{
    public readonly int[] selectableItems = selectableItems;
    public readonly int[] defaultCharacterSet = defaultCharacterSet;

    public RoyalPassController Parent { get; } = parent;
}

/// <summary>Lets the player try on what the season's pass brings, before any of it is theirs.</summary>
public sealed class RoyalPassSkinPreviewController : UIController, IEventListener<PaymentButton.PaymentButtonArgs>
{
    readonly OutfitChoice outfit = new();
    UICellShopSkinItem_RoyalPassData[] items = [];
    bool playedAppearAnimOnStart;

    [UIOutlet("Items")] UICollection collectionItems = null!;
    [UIOutlet("Character")] CharacterViewPlaceholder characterView = null!;
    [UIOutlet("@[Button] Reset")] Button buttonReset = null!;
    [UIOutlet("@[Button] Ticket")] UIButton buttonBuyTicket = null!;
    [UIOutlet("@[Button] Ticket")] PaymentButton ticketPayment = null!;

    public bool IsValid => this.Exists();

    RoyalPassSkinPreviewData? Data => DataContext as RoyalPassSkinPreviewData;

    public void OnInvoke(PaymentButton.PaymentButtonArgs value)
    {
        // The pass screen may have been destroyed since it opened this one.
        if (Data?.Parent is { IsValid: true } parent) parent.Refresh().Forget();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        outfit.Follow(collectionItems, RefreshCharacter);
        outfit.ResetBy(buttonReset, "SHOP_RESET_SKIN_TITLE", "SHOP_RESET_SKIN_CONTENT", RefreshCharacter);
        // The character loads in its own time, so the outfit is put on again once it is there.
        characterView.OnCharacterLoaded += _ => RefreshCharacter(null);
        // Reads the data when asked, because OnCreated runs once while the data context can change
        // later.
        ticketPayment.Condition = () => Data?.Parent.TicketBuyCondition();
        ticketPayment.OnPurchased.AddListener(this);
    }

    protected override void InstallHookOnAppear() => GlobalApp.Resolve<IFeatureDataManager>().OnFeatureDataChanged += Follow;

    protected override void UninstallHookOnDisappear() => GlobalApp.Resolve<IFeatureDataManager>().OnFeatureDataChanged -= Follow;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // The outfit is reloaded first, since the visible set on the next line is read from it.
        outfit.Reload(Data?.defaultCharacterSet ?? []);
        characterView.InitSet = outfit.VisibleSet;
        RoyalPassController.ShowTicket(buttonBuyTicket);
        items = [.. (Data?.selectableItems ?? []).Select(static id => new UICellShopSkinItem_RoyalPassData { itemId = id, IsOwned = InventoryData.I.TryGetInventorySkin(id, out _) })];
        RefreshCharacter(null);
        playedAppearAnimOnStart = false;
    }

    protected override void OnUpdate()
    {
        // Waits for the update in which the character's view exists, then plays the effect once
        // per appearance.
        if (playedAppearAnimOnStart || characterView.View is not { } character) return;
        playedAppearAnimOnStart = true;
        character.PlayForegroundAppearFX(outfit.VisibleSet);
    }

    void Follow(FeatureData feature)
    {
        if (feature is BattlePassData) RoyalPassController.ShowTicket(buttonBuyTicket);
    }

    /// <summary>
    /// The argument is null when nothing was picked, as on appearing or after the character has
    /// loaded.
    /// </summary>
    void RefreshCharacter(int? chosen)
    {
        foreach (var item in items) item.IsSelected = outfit.Contains(item.itemId);
        collectionItems.SetData(items);
        outfit.ShowOn(characterView, chosen);
    }
}
