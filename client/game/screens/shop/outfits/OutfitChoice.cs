namespace Tolvix.Game;

/// <summary>Stands for a piece that can be tried on.</summary>
public interface ISkinCell
{
    int SkinId { get; }
}

/// <summary>
/// The clothes that a player puts together before anything is saved. Some slots are never empty, and a top and a bottom
/// take turns with a whole outfit.
/// </summary>
public sealed class OutfitChoice
{
    const int UsualTop = 1040000;
    const int UsualBottom = 1050000;

    int[] defaultSet = InventoryData.GetSkinSlotHolders();
    int[] skinSet = InventoryData.GetSkinSlotHolders();

    static ISkinManager SkinManager => GlobalApp.Resolve<ISkinManager>();

    /// <summary>What is on, without the empty slots.</summary>
    public int[] VisibleSet => [.. skinSet.Where(static skin => skin >= 0)];

    /// <summary>Tells people what they lack.</summary>
    public static bool MayWear(int skinId)
    {
        var isAllowed = VIPData.I.CanShowVIPSkin(skinId);
        if (!isAllowed) UIToast.I?.Show_LOC("SKIN_NOT_EQUIPED_BY_MISSING_VIP");
        return isAllowed;
    }

    public bool Contains(int skinId) => skinSet.Contains(skinId);

    /// <summary>Begins with what the user wears.</summary>
    public void Reload() => Reload(InventoryData.I.GetUserEquipedSkins(false));

    public void Reload(IEnumerable<int> outfit)
    {
        skinSet = InventoryData.FillSkinToSlotHolders(outfit);
        defaultSet = [.. skinSet];
    }

    /// <summary>Back to the beginning, or to what was saved last.</summary>
    public void Reset() => skinSet = [.. defaultSet];

    public void PutOn(int skinId)
    {
        if (!Utils.ExtractSkinId(skinId, out var slot, out _)) return;
        this[slot] = skinId;
        switch (slot)
        {
            case SkinType.Top:
                this[SkinType.Clothes] = -1;
                if (this[SkinType.Bottom] < 0) this[SkinType.Bottom] = UsualBottom;
                break;
            case SkinType.Bottom:
                this[SkinType.Clothes] = -1;
                if (this[SkinType.Top] < 0) this[SkinType.Top] = UsualTop;
                break;
            case SkinType.Clothes:
                this[SkinType.Top] = this[SkinType.Bottom] = -1;
                break;
        }
    }

    public void TakeOff(int skinId)
    {
        if (!Utils.ExtractSkinId(skinId, out var slot, out _)) return;
        switch (slot)
        {
            case SkinType.SkinColor or SkinType.Hair or SkinType.Face or SkinType.Top or SkinType.Bottom or SkinType.Shoes or SkinType.Cards:
                this[slot] = SkinManager.GetDefault(slot);
                break;
            case SkinType.Clothes:
                this[SkinType.Top] = SkinManager.GetDefault(SkinType.Top);
                this[SkinType.Bottom] = SkinManager.GetDefault(SkinType.Bottom);
                this[SkinType.Clothes] = -1;
                break;
            default:
                this[slot] = -1;
                break;
        }
    }

    /// <summary>Lets the player put on and take off what a list offers.</summary>
    /// <param name="refresh">Shows the change; gets what was put on just now, if anything was.</param>
    public void Follow(UICollection list, Action<int?> refresh, Func<int, bool>? mayWear = null)
    {
        list.OnCellSelected += (_, cell) =>
        {
            var skin = ((ISkinCell)cell).SkinId;
            var isAllowed = mayWear?.Invoke(skin) != false;
            if (isAllowed) PutOn(skin);
            refresh(isAllowed ? skin : null);
        };
        list.OnCellUnSelected += (_, cell) =>
        {
            TakeOff(((ISkinCell)cell).SkinId);
            refresh(null);
        };
    }

    /// <summary>A button that asks whether to begin anew, and does so.</summary>
    /// <inheritdoc cref="Follow"/>
    public void ResetBy(Button button, string titleKey, string questionKey, Action<int?> refresh)
    {
        button.Clicked += () => Ask().Forget();

        async Task Ask()
        {
            if (!await UIAlertController.Confirm_LOC(titleKey, questionKey)) return;
            Reset();
            refresh(null);
        }
    }

    /// <summary>Lets a character try it on, if there is one yet.</summary>
    /// <param name="chosen">What was put on just now; an entrance plays.</param>
    public void ShowOn(CharacterViewPlaceholder place, int? chosen = null)
    {
        if (place.View is not { } character) return;
        character.SetSkinAsync(VisibleSet, false, false);
        if (chosen is { } skin && Utils.ExtractSkinId(skin, out var slot, out _) && slot == SkinType.Appear) character.PlayForegroundAppearFX(skin);
    }

    /// <summary>Lets the user wear it from now on, unless that is the case already. People are told when it can't be.</summary>
    public async Task Use()
    {
        var set = VisibleSet;
        if (set.Order().SequenceEqual(InventoryData.I.GetUserEquipedSkins(false).Order())) return;
        if (!SkinManager.IsSkinSetValid(set, out _, out var error))
        {
            UIToast.I?.Show(error);
            return;
        }
        var worn = skinSet;
        var call = await Busy.While(GlobalApp.Resolve<GameApiServices>().EquipSkinRequest(new() { itemsId = set }));
        if (!call.TryGet(out var answer, out var errorKey) || answer is not { success: true })
        {
            UIToast.I?.Show_LOC(errorKey == "" ? "SHOP_FAILED_TO_USE_SKIN" : errorKey);
            return;
        }
        defaultSet = [.. worn];
        InventoryData.I.SetUsedSkins(set, true);
    }

    int this[SkinType slot] { get => skinSet[(int)slot]; set => skinSet[(int)slot] = value; }
}
