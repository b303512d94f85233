/*
 * Checks that a character ends up in the outfit asked for last when an earlier request finishes
 * later. The test orders two outfits from a fake skin manager, lets the second arrive before the
 * first, and compares what the view believes with what was really put on. Wardrobe holds back each
 * asynchronous request until Bring completes it, which makes the order of arrival certain.
 */
using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Tests;

public sealed class CharacterViewTests : UITest
{
    [Fact]
    public void The_outfit_that_was_chosen_last_stays_on_however_long_another_takes()
    {
        int[] slow = DefaultSkins.GetDefaultSet(), quick = DefaultSkins.GetDefaultSetWithClothes();
        var wardrobe = new Wardrobe();
        Services.Serve<ISkinManager>(wardrobe);
        var character = Templates.Instantiate("TEMPLATE_CharacterView").Get<CharacterView>()!;
        character.SetSkinAsync(slow, true, false);
        character.SetSkinAsync(quick, true, false);
        wardrobe.Bring(quick);
        Play(0.1);
        // This puts the outdated outfit on. Only a later ShowSkin call can turn Worn back to
        // quick, so the check below proves that the view corrects it.
        wardrobe.Bring(slow);
        Play(0.1);
        Assert.Equal((quick, quick), (character.CurrentSet, wardrobe.Worn));
    }

    /// <summary>Loads outfits as slowly as a test wants.</summary>
    sealed class Wardrobe : ISkinManager
    {
        /// <summary>
        /// Arrays are compared by reference as keys, so Bring needs the very array that reached
        /// ShowSkinAsync; an equal copy is not found.
        /// </summary>
        readonly Dictionary<int[], AsyncAction> ordered = [];

        public int[] Worn { get; private set; } = [];

        public void Bring(int[] set)
        {
            // Set before the action completes, so that a ShowSkin call made in answer to it has
            // the last word.
            Worn = set;
            ordered[set].Invoke(true);
        }

        public AsyncAction ShowSkinAsync(SceneObject? target, int[]? set, IProgressReporter? progress, bool checkConstraints) => ordered[set!] = new AsyncAction();

        public SyncAction ShowSkin(SceneObject? target, int[]? set, bool checkConstraints)
        {
            Worn = set!;
            return SyncAction.FromResult(true, "OK");
        }

        public int GetDefault(SkinType type) => DefaultSkins.GetDefault(type);
        public int[] GetDefaultSet() => DefaultSkins.GetDefaultSet();
        public int[] GetDefaultSetWithClothes() => DefaultSkins.GetDefaultSetWithClothes();
        public bool IsSkinSetValid(int[]? setIds, [NotNullWhen(true)] out ConfigSkinRecord[]? records, out string? error) => throw new NotSupportedException();
        public AsyncAction PreloadSetAsync(int[]? set, IProgressReporter? reporter, bool checkConstraints) => throw new NotSupportedException();
        public void UnloadUnusedSkins(int[]? exclusives) => throw new NotSupportedException();
        public AsyncAction GetTemplateCharacterPrefabAsync() => throw new NotSupportedException();
        public SyncAction GetTemplateCharacterPrefab() => throw new NotSupportedException();
    }
}
