/*
 * Shows the player's name and equipped skins for some seconds, or until the finish button is
 * pressed. RunStep calls DoResetStep before DoRun, so both are read afresh at each run.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The player's own character, as it will be seen by everybody.</summary>
public sealed class Tutorial_PresentCharacter : TutorialStepBase
{
    [UIOutlet("Character")] public CharacterViewPlaceholder CharView { get; set; } = null!;

    [UIOutlet("@[Text] Name")] public Label CharName { get; set; } = null!;

    /// <summary>Below 1 the step waits for its button.</summary>
    public int AutoTurnOffInSec { get; set; } = 4;

    protected override void DoResetStep()
    {
        base.DoResetStep();
        CharName.Text = AccountData.I.DisplayName;
        CharView.InitSet = InventoryData.I.GetUserEquipedSkins(false);
        // A character that is already loaded is handed the set directly.
        if (CharView.View is { } character) character.SetSkinAsync(CharView.InitSet, true, true);
    }

    protected override IEnumerator DoRun()
    {
        if (AutoTurnOffInSec < 1)
        {
            yield return base.DoRun();
            yield break;
        }
        // This wait doesn't look at IsFinished, so a press on the button won't shorten it.
        yield return Wait.Seconds(AutoTurnOffInSec);
        IsFinished = IsFinishedSuccessfully = true;
    }
}
