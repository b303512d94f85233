namespace Vostrel.Core;

/// <summary>What the character's animations are called in its skeleton.</summary>
public sealed class ConfigCharacterAnim() : CsvConfigBase<ConfigCharacterAnimRecord>(headerRowCount: 1, requiredColumn: 0, isProtected: true)
{
    /// <summary>The table's first animation stands in for a missing one.</summary>
    public string GetAnim(CharacterAnimType type) =>
        (Records.FirstOrDefault(record => record.Name == type) ?? Records.FirstOrDefault())?.SpineAnim ?? "";

    public void PlayAnim(SkeletonGraphic? graphic, CharacterAnimType type, bool loop)
    {
        if (graphic.Exists()) graphic.Play(GetAnim(type), loop);
    }

    /// <summary>Plays one animation to its end and then another. False without a figure.</summary>
    public bool PlayAnim(SkeletonGraphic? graphic, CharacterAnimType type, CharacterAnimType animAfter, bool isAnimAfterLoop)
    {
        if (!graphic.Exists()) return false;
        graphic.PlayOnce(GetAnim(type), GetAnim(animAfter), isAnimAfterLoop);
        return true;
    }
}

public sealed class ConfigCharacterAnimRecord : CsvConfigRow
{
    [Column(0)] public CharacterAnimType Name;
    [Column(1)] public string SpineAnim = "";
    [Column(2)] public string Description = "";
}
