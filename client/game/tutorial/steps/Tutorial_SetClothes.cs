/*
 * Lets the player dress from a short offer and claims the offered pieces that are worn.
 * OnActivated builds the offer, and each change of outfit redraws cells and character. The finish
 * button starts DoUseSkin, which claims, puts the outfit on and only then sets IsFinished, for
 * which DoRun is waiting. isGiven carries the outcome from the claim to DoRun.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The first clothes: new players choose from a few, and get what they have on.</summary>
public sealed class Tutorial_SetClothes : TutorialStepBase
{
    readonly OutfitChoice outfit = new();

    /// <summary>Those that are given; others are the player's already.</summary>
    HashSet<int> lstConfigEquip = [];

    List<UICellInventoryItemData> items = [];
    bool isGiven;

    [UIOutlet("Items")] public UICollection CollectionItems { get; set; } = null!;

    [UIOutlet("Character")] public CharacterViewPlaceholder CharacterView { get; set; } = null!;

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    protected override void OnCreated()
    {
        outfit.Reload();
        CharacterView.InitSet = outfit.VisibleSet;
        CharacterView.OnCharacterLoaded += _ => RefreshCharacter();
    }

    /// <summary>
    /// The base version is left out on purpose: its handler would set IsFinished at the press,
    /// before the claim is answered.
    /// </summary>
    protected override void OnStarted()
    {
        outfit.Follow(CollectionItems, _ => RefreshCharacter());
        BtnFinish!.Clicked += () => DoUseSkin().Forget();
    }

    protected override void OnActivated()
    {
        outfit.Reload();
        // Starter items without a skin record drop out here.
        ConfigSkinRecord[] offer = [.. StarterInventoryItems.Read(Config.ConfigConstants).Select(static item => Config.ConfigSkin.Map.TryGet(item.id, out var skin) ? skin : null).OfType<ConfigSkinRecord>()];
        // Filled before the fallback to owned skins, so those are shown but never claimed.
        lstConfigEquip = [.. offer.Select(static skin => skin.Id)];
        if (offer.Length == 0) offer = [.. Config.ConfigSkin.Records.Where(static skin => InventoryData.I.TryGetInventorySkin(skin.Id, out _))];
        // Cards are hidden from the choice only; they stay in lstConfigEquip and are claimed if
        // the outfit holds them.
        items = [.. offer.Where(static skin => skin.Type != SkinType.Cards).Select(static skin => new UICellInventoryItemData { config = skin })];
        RefreshCharacter();
    }

    protected override void DoResetStep()
    {
        base.DoResetStep();
        isGiven = false;
    }

    protected override IEnumerator DoRun()
    {
        yield return base.DoRun();
        // The base has just set this to true for any ending, so it must be overwritten afterwards.
        IsFinishedSuccessfully = isGiven;
    }

    void RefreshCharacter()
    {
        foreach (var cell in items) cell.IsSelected = outfit.Contains(cell.config.Id);
        CollectionItems.SetData(items);
        outfit.ShowOn(CharacterView);
    }

    /// <summary>The step ends however this goes. What was not given is offered again.</summary>
    async Task DoUseSkin()
    {
        // With 3, 7 and 9 worn and 3 and 9 on offer, 3 and 9 are sent.
        int[] chosen = [.. outfit.VisibleSet.Where(lstConfigEquip.Contains)];
        await Busy.While(async () =>
        {
            var claim = await GlobalApp.Resolve<GameApiServices>().TutorialClaimDefaultSkinRequest(new() { itemIds = chosen });
            var isNew = claim.TryGet(out _, out var errorKey);
            // An earlier claim counts as success, but only a new one reloads the inventory.
            isGiven = isNew || errorKey == TutorialDirectionController.ClaimedAlready;
            if (isNew) await AccountData.I.RefreshInventory();
            else if (!isGiven) UIToast.I?.Show_LOC(errorKey);
        });
        // After an earlier claim the player may own other pieces than those chosen now, so the
        // outfit is used only if all of it is owned.
        if (isGiven && outfit.VisibleSet.All(static skin => InventoryData.I.TryGetInventorySkin(skin, out _))) await outfit.Use();
        IsFinished = true;
    }
}
