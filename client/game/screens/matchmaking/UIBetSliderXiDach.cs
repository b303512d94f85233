/*
 * Replaces the Tien Len ranges of the base slider with single stakes, remembered under a fixed
 * name whatever context is passed.
 */
namespace Tolvix.Game;

/// <summary>Chooses the stake of a Xi Dach table.</summary>
public sealed class UIBetSliderXiDach : UIBetSlider
{
    const string Choice = "xd";

    /// <summary>Until the server has named others.</summary>
    long[] localRanges = [3000, 10_000, 100_000];

    public override void OnBeforeAppear(string context) => Prepare().Forget();

    /// <param name="betTier">Decides about the table.</param>
    public void GetXiDachBetLevel(out long betMoney, out int betTier)
    {
        // Tiers count from 1: step 2 of the local stakes gives 100,000 and tier 3. A step beyond
        // the list gives 3000 and tier 1.
        var step = (int)sliderBet.Value;
        (betMoney, betTier) = step < localRanges.Length ? (localRanges[step], step + 1) : (3000, 1);
    }

    protected override void DoOnBetSliderValueChange(float value, bool vibrate)
    {
        var step = (int)value;
        if (step < localRanges.Length) Show(step, vibrate, Choice, step, LocalizationManager.I!.Get($"XIDACH_RANGE_{step}"), Utils.FormatMoneyBKM(localRanges[step]));
    }

    async Task Prepare()
    {
        var levels = XDData.I!.GetManualMatchMakingBets();
        // Shows the stakes at hand while the request runs; a failed one keeps them. The slider may
        // be gone by then, hence the check after the wait.
        if (!levels.IsDone) ShowSteps(localRanges.Length, MatchMakingSaveChoices.I.Get(Choice));
        await levels;
        if (!this.Exists()) return;
        if (levels is { IsSuccess: true, Result: { } known }) localRanges = known;
        ShowSteps(localRanges.Length, MatchMakingSaveChoices.I.Get(Choice));
    }
}
