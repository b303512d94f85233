using System.Diagnostics.CodeAnalysis;

namespace Tolvix.Game;

/// <summary>Dresses the players' characters. An outfit is the ids of its pieces; failures come back as results.</summary>
public interface ISkinManager
{
    /// <inheritdoc cref="DefaultSkins.GetDefault"/>
    int GetDefault(SkinType type);

    int[] GetDefaultSet();

    int[] GetDefaultSetWithClothes();

    /// <inheritdoc cref="ConfigSkin.IsSkinSetValid"/>
    bool IsSkinSetValid(int[]? setIds, [NotNullWhen(true)] out ConfigSkinRecord[]? records, out string? error);

    /// <summary>Loads what an outfit needs, so that <see cref="ShowSkin"/> can put it on at once.</summary>
    /// <param name="checkConstraints">Whether it must be a complete outfit.</param>
    AsyncAction PreloadSetAsync(int[]? set, IProgressReporter? reporter, bool checkConstraints);

    /// <summary>Lets go of everything that was loaded but for these pieces.</summary>
    void UnloadUnusedSkins(int[]? exclusives);

    /// <summary>Loads what is missing and puts it on.</summary>
    AsyncAction ShowSkinAsync(SceneObject? target, int[]? set, IProgressReporter? progress, bool checkConstraints);

    /// <summary>Puts on what is loaded.</summary>
    SyncAction ShowSkin(SceneObject? target, int[]? set, bool checkConstraints);

    /// <summary>Gives the template of a <see cref="CharacterView"/>.</summary>
    AsyncAction GetTemplateCharacterPrefabAsync();

    /// <inheritdoc cref="GetTemplateCharacterPrefabAsync"/>
    SyncAction GetTemplateCharacterPrefab();

    /// <summary>The outfit, if anybody can wear it as it is; otherwise the default one.</summary>
    int[] ValidOrDefault(int[]? set) => IsSkinSetValid(set, out _, out _) ? set! : GetDefaultSet();
}
