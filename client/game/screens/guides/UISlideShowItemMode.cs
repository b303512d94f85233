namespace Tolvix.Game;

/// <summary>A page about one way to play Tien Len. It has a state for each.</summary>
public sealed class UISlideShowItemMode : UISlideShowItem
{
    protected override void Refresh()
    {
        base.Refresh();
        if (DataContext is Model { mode: var mode }) State = $"@[State] {mode}";
    }

    public sealed record Model(GameMode mode);
}
