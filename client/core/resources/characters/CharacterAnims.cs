namespace Tolvix.Core;

public static class CharacterAnims
{
    public static void PlayAnim(this ConfigCharacterAnim anims, SkeletonGraphic? graphic, CharacterAnimType type, bool loop)
    {
        if (graphic.Exists()) graphic.Play(anims.GetAnim(type), loop);
    }

    /// <summary>Plays one animation to its end and then another. False without a figure.</summary>
    public static bool PlayAnim(this ConfigCharacterAnim anims, SkeletonGraphic? graphic, CharacterAnimType type, CharacterAnimType animAfter, bool isAnimAfterLoop)
    {
        if (!graphic.Exists()) return false;
        graphic.PlayOnce(anims.GetAnim(type), anims.GetAnim(animAfter), isAnimAfterLoop);
        return true;
    }
}
