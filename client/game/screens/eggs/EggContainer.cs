using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// A nest in the basket: an egg, or what was in it. What it plays last counts; when nobody looks it is at the end of that
/// at once.
/// </summary>
public sealed class EggContainer : Component
{
    EggRewardItem? prize;

    [UIOutlet("Press")] Button button = null!;
    [UIOutlet("Egg")] SkeletonGraphic anim = null!;
    [UIOutlet("Glow")] SkeletonGraphic animGlow = null!;
    [UIOutlet("Item")] UIItemId item = null!;

    /// <summary>What the player gets instead of what he has already.</summary>
    [UIOutlet("Duplicate")] Label duplicateIndicator = null!;

    public event Action<EggContainer>? OnClickEgg;

    /// <summary>Its place in the basket.</summary>
    public int Index { get; private set; }

    public string EggColor { get; private set; } = "";

    /// <summary>The egg is open.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Only the picture of an egg: there is none to break.</summary>
    public bool IsEmpty { get; private set; } = true;

    /// <summary>The player has chosen it.</summary>
    public bool IsSelecting { get; private set; }

    EggConfig Config => field.Exists() ? field : field = Host.GetInParent<EggConfig>()!;

    public void Press() => OnClickEgg?.Invoke(this);

    public void Initialize(int index)
    {
        Index = index;
        button.Clicked += Press;
    }

    public void Empty(string color)
    {
        Change(color, isEmpty: true);
        ShowAtRest();
    }

    /// <summary>Lays a new egg into the nest.</summary>
    public AsyncAction Reroll(string color, bool playAppear)
    {
        Change(color, isEmpty: false);
        return Play(playAppear ? Appear() : null);
    }

    /// <summary>False when there was nothing to do.</summary>
    public AsyncAction Select(bool isSelect)
    {
        if (IsBroken || IsSelecting == isSelect) return AsyncAction.FromResult(false);
        IsSelecting = isSelect;
        return Play(isSelect ? Choose() : null);
    }

    /// <summary>Leaves the prize in the nest. Unless that is to be quick, the egg must have been chosen.</summary>
    public AsyncAction Break(EggRewardItem? prize, bool isQuick, Action? onShowItem = null)
    {
        if (IsBroken || !isQuick && !IsSelecting) return AsyncAction.FromResult(false);
        (this.prize, IsBroken, IsSelecting) = (prize, true, false);
        return Play(Open(onShowItem));
    }

    /// <summary>Lets the player see what was in an egg that goes.</summary>
    public AsyncAction ShowMissingItem(EggRewardItem reward)
    {
        (prize, IsBroken, IsSelecting) = (reward, true, false);
        return Play(Disappear());
    }

    protected override void OnActivated() => ShowAtRest();

    void Change(string color, bool isEmpty) => (EggColor, IsEmpty, IsBroken, IsSelecting, prize) = (color, isEmpty, false, false, null);

    AsyncAction Play(IEnumerator? steps)
    {
        StopAllRoutines();
        if (steps != null && Host.ActiveInTree) return ActionRoutine.RunOn(this, steps);
        ShowAtRest();
        return AsyncAction.FromResult(true);
    }

    IEnumerator Appear()
    {
        ShowEgg();
        Utils.PlayAnimOnceControl(anim, Config.Anim_APPEAR, Config.Anim_SLEEP, true, null, true, true);
        yield return Wait.Seconds(anim.DurationOf(Config.Anim_APPEAR));
    }

    IEnumerator Choose()
    {
        Utils.PlayAnimOnceControl(anim, Config.Anim_SELECT, Config.Anim_HOLD, true, null, true, true);
        yield return Wait.Seconds(anim.DurationOf(Config.Anim_SELECT));
    }

    IEnumerator Open(Action? onShowItem)
    {
        ShowGlow();
        yield return Wait.Seconds(Config.timeDelayShowItem);
        ShowPrize();
        onShowItem?.Invoke();
    }

    IEnumerator Disappear()
    {
        ShowEgg();
        Utils.PlayAnimControl(anim, Config.Anim_DISAPPEAR, false, true, true);
        yield return Wait.Seconds(anim.DurationOf(Config.Anim_DISAPPEAR));
        ShowGlow();
        yield return Wait.Seconds(Config.timeDelayShowItem);
        ShowPrize();
        yield return Wait.Seconds(Config.timeShowMissingItem);
    }

    void ShowAtRest()
    {
        if (IsBroken)
        {
            ShowGlow();
            ShowPrize();
            return;
        }
        ShowEgg();
        Utils.PlayAnimControl(anim, IsSelecting ? Config.Anim_HOLD : Config.Anim_SLEEP, true, true, true);
    }

    void ShowEgg()
    {
        animGlow.Host.SetActive(false);
        item.Host.SetActive(false);
        duplicateIndicator.Host.SetActive(false);
        anim.Host.SetActive(EggColor != "");
        anim.InitialSkin = EggColor;
        anim.Color = IsEmpty ? Color.Gray : Color.White;
        anim.Initialize(true);
    }

    void ShowGlow()
    {
        anim.Host.SetActive(false);
        item.Host.SetActive(false);
        duplicateIndicator.Host.SetActive(false);
        animGlow.Host.SetActive(prize != null);
        if (prize == null) return;
        animGlow.InitialSkin = Config.GetFooterSkin(prize);
        animGlow.Initialize(true);
        Utils.PlayAnimControl(animGlow, Config.Anim_FOOTER, true);
    }

    void ShowPrize()
    {
        if (prize == null) return;
        var isDuplicate = prize.alternativeQuantity > 0 && !IsCurrency(prize.id);
        ShowPrize(item, prize, isDuplicate);
        duplicateIndicator.Host.SetActive(isDuplicate);
        if (isDuplicate) duplicateIndicator.Text = LocalizationManager.I!.Get("GACHA_DUPLICATE_CONVERT_TO_GOLD", Utils.FormatMoneyBKM(prize.alternativeQuantity));
    }

    /// <summary>Money with its amount, all else by its name unless that has no room.</summary>
    internal static void ShowPrize(UIItemId item, EggRewardItem prize, bool withoutName = false)
    {
        item.Host.SetActive(true);
        item.SetItem(prize.id, prize.quantity, IsCurrency(prize.id), !IsCurrency(prize.id) && !withoutName, overridedRarity: prize.GetItemRarity());
    }

    static bool IsCurrency(int id) => id is ItemIds.Vora or ItemIds.Gold;
}
