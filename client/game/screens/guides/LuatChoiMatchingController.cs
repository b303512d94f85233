namespace Tolvix.Game;

/// <summary>The rules of the tables that players are led to, one way to play after the other.</summary>
public sealed class LuatChoiMatchingController : UIController
{
    [UIOutlet("Modes")] UISlideShow modes = null!;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        modes.SetData(((GameMode[])[GameMode.CardCount, GameMode.Annihilation, GameMode.NhatAnTat]).Select(static mode => new UISlideShowItemMode.Model(mode)));
    }
}
