/*
 * Drives the skeleton of a thrown thing: BeginThrow initializes it, selects the skin that bears
 * the thing's name and starts the flight animation, and ReachTarget later replaces that with the
 * hit animation.
 */
namespace Tolvix.Game;

/// <summary>A thrown thing on its way, and its end.</summary>
public sealed class InGameInteractionFlyItem : UIResolver
{
    [UIOutlet("Thrown")] public SkeletonGraphic Graphic { get; set; } = null!;

    public string FlyAnim { get; set; } = "fly";

    public string HitAnim { get; set; } = "beHit";

    public void BeginThrow(InGameInteraction.InteractionItemStorage thing)
    {
        Graphic.Initialize();
        Graphic.Skeleton?.SetSkin(thing.Name);
        Utils.PlayAnimControl(Graphic, FlyAnim, true);
    }

    public void ReachTarget() => Utils.PlayAnimControl(Graphic, HitAnim, false);
}
