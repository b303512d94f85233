/*
 * Turns taps on eggs and presses of the one-egg and five-egg buttons into requests that break
 * eggs. A first tap selects an egg and hangs the hammer over it; a quick second tap or a button
 * leads to BreakEggs when there is an egg to break. BreakEggs checks the hammers, asks the server,
 * stores the new basket and then plays the prizes. isBusy, shared with the reroll code, keeps a
 * second request from starting before the first has ended.
 */
namespace Tolvix.Game;

public sealed partial class EggController
{
    const double DoubleTapSeconds = 0.3;

    /// <summary>Where the hammer waits above an egg.</summary>
    static readonly Vector2 hammerPlace = new(112, 178);

    EggContainer? lastClickEgg;
    double lastClickEggTime;

    /// <summary>Chooses the egg; the second of two quick taps breaks it.</summary>
    void OnClickEgg(EggContainer slot)
    {
        if (isBusy) return;
        if (_currentPack == null)
        {
            FindEggs();
            return;
        }
        if (slot is { IsBroken: false, IsEmpty: false })
        {
            if (!slot.IsSelecting) AssetSounds.Play(SoundNames.EggSelect);
            foreach (var egg in Eggs) egg.Select(egg == slot).Forget();
            // There is one hammer for all eggs, so it moves under the chosen one, and hammerPlace
            // then counts from that egg.
            animLegendHammerBanner.Host.SetParent(slot.Host, false);
            animLegendHammerBanner.Rect.AnchoredPosition = hammerPlace;
        }
        ShowHammer();
        var now = World.Current.Time.Real;
        // Both taps must hit the same egg: taps at 10.0 s and 10.2 s count as double, taps at 10.0
        // s and 10.5 s don't.
        var isDoubleTap = slot == lastClickEgg && now - lastClickEggTime < DoubleTapSeconds;
        (lastClickEgg, lastClickEggTime) = (slot, now);
        if (isDoubleTap) OnClickOneEgg().Forget();
    }

    async Task OnClickOneEgg()
    {
        if (isBusy) return;
        if (_currentPack?.eggs is not { Length: > 0 } || Eggs[0].IsEmpty)
        {
            FindEggs();
            return;
        }
        // Without a chosen egg there are three answers: unbroken eggs remain, so one must be
        // selected; all are broken and no packs are left, so the shop is offered; or packs are
        // left and a toast says that all are opened.
        if (Eggs.Find(static egg => egg is { IsSelecting: true, IsBroken: false, IsEmpty: false }) is not { } chosen)
        {
            if (Eggs.Exists(static egg => !egg.IsBroken)) UIToast.I?.Show_LOC("GACHA_PLEASE_SELECT_EGG");
            else if (EggData.I.GetEggs() == 0) await OpenShopEgg(true);
            else UIToast.I?.Show_LOC("GACHA_ALL_EGGS_ALREADY_OPENED");
            return;
        }
        await BreakEggs([chosen], false);
    }

    async Task OnClickFiveEgg()
    {
        if (isBusy) return;
        if (_currentPack?.eggs is not { Length: > 0 } || Eggs[0].IsEmpty)
        {
            FindEggs();
            return;
        }
        EggContainer[] left = [.. Eggs.Where(static egg => !egg.IsBroken)];
        if (left.Length > 0) await BreakEggs(left, true);
        else if (EggData.I.GetEggs() == 0) await OpenShopEgg(true);
        else if (await RerollRequest(false, false, false)) await OnClickFiveEgg();
    }

    async Task BreakEggs(EggContainer[] eggs, bool isQuick)
    {
        if (GetCurrentHammer() is not { } hammer)
        {
            UIToast.I?.Show_LOC("GACHA_WRONG_SELECT_HAMMER");
            return;
        }
        // One hammer goes with each egg: three eggs and two hammers of the selected kind lead to
        // the shop question, and nothing is sent.
        if (GetCount(hammer) < eggs.Length)
        {
            await OpenShopHammer();
            return;
        }
        isBusy = dirtyMe = true;
        try
        {
            var call = await Busy.While(EggData.I.Break([.. eggs.Select(static egg => egg.Index)], hammer.LegendSetId, hammer.HammerId, !isQuick && IsTutorial));
            // The history has more to tell, perhaps also when the answer got lost.
            AccountData.I.IncCounter();
            if (!this.Exists()) return;
            if (!call.IsSuccess)
            {
                await TellAndCatchUp(call.GetLangCode(LangCode.UNKNOWN_ERROR));
                return;
            }
            SetCurrentPack(EggData.I.GetCurrentPack());
            foreach (var egg in eggs)
            {
                if (PrizeOf(egg) is not { } prize) continue;
                await vfx.Play(egg.EggColor, prize, egg == eggs[^1], true, !isQuick);
                // Skipping drops the remaining prize effects, but the eggs themselves still all
                // break below.
                if (vfx.IsSkip) break;
            }
            if (!this.Exists()) return;
            animLegendHammerBanner.Host.SetActive(false);
            // The sound goes with the first egg alone, so five eggs breaking together play it
            // once.
            await Task.WhenAll(eggs.Select(egg => egg.Break(PrizeOf(egg), isQuick, egg == eggs[0] ? static () => AssetSounds.Play(SoundNames.EggItemAppear) : null).WaitAsync()));
            if (!isQuick) TutorialStepBase.InvokeManualCompletionEvent(TutorialCompletionKeys.TUT_BREAK_ONE_EGG_SELECT_COMPLETION);
        }
        finally
        {
            isBusy = false;
        }
    }

    /// <summary>
    /// Null when the basket has no entry at the egg's index or the entry holds no items.
    /// </summary>
    EggRewardItem? PrizeOf(EggContainer egg) => _currentPack?.eggs is { } eggs && egg.Index < eggs.Length ? eggs[egg.Index].items?.FirstOrDefault() : null;

    /// <summary>Eggs can be bought; but first it must be known that there are none.</summary>
    void FindEggs()
    {
        if (EggData.I.State == DataState.Loaded) OpenShopEgg(true).Forget();
        else InitOrRefreshGacha().Forget();
    }

    void ShowHammer() => animLegendHammerBanner.Host.SetActive(Eggs.Exists(static egg => egg.IsSelecting));
}
