/*
 * Stages the lobby for the gallery in a given state and has the character speak the first
 * configured line for the trigger which that state names.
 */
namespace Tolvix.Game;

static class LobbyEntries
{
    /// <summary>The lobby as it opens, and what the character says on each occasion.</summary>
    [GalleryEntry("lobby", "quiet", nameof(CharacterAnimTrigger.Random), nameof(CharacterAnimTrigger.FirstLogin), nameof(CharacterAnimTrigger.NewItem), nameof(CharacterAnimTrigger.WinWin),
        nameof(CharacterAnimTrigger.Rankup), nameof(CharacterAnimTrigger.Longtimenologin), nameof(CharacterAnimTrigger.Rankdown), nameof(CharacterAnimTrigger.VipUp))]
    static void Show(SceneObject stage, string state)
    {
        BattlePassEntries.ServeSeason("running");
        var lobby = Templates.Instantiate("Lobby", stage);
        SampleApp.OpenUI(stage);
        var character = lobby.Get<LobbyCharacterAutoAnim>()!;
        if (!Enum.TryParse<CharacterAnimTrigger>(state, out var trigger))
        {
            // "quiet" names no trigger, so parsing fails and the character is switched off.
            character.Enabled = false;
            return;
        }
        var reaction = GlobalApp.Resolve<IConfigAll>().ConfigCharacterAutoAnim.Records.First(row => row.Trigger == trigger);
        // Play is called directly, so neither the pending trigger nor the list of lines played
        // today matters.
        lobby.Get<LobbyController>().WaitFor(0.5f, () => character.Play(reaction));
    }
}
