namespace Tolvix.Engine;

public sealed class Button : Selectable
{
    public event Action? Clicked;

    /// <summary>A second click takes the first one back, so a double click counts once.</summary>
    public bool UndoesItself { get; set; }

    public override void OnPointerClick(PointerMove pointer)
    {
        if (!UndoesItself || !World.Current.Pointer.IsDoubleClick) base.OnPointerClick(pointer);
    }

    /// <summary>Does what a click does, even while the button can't be used.</summary>
    public void Click() => Clicked?.Invoke();

    private protected override void OnUsed() => Click();
}
