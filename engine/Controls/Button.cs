namespace Tolvix.Engine;

public sealed class Button : Selectable
{
    public event Action? Clicked;

    /// <summary>Does what a click does, even while the button can't be used.</summary>
    public void Click() => Clicked?.Invoke();

    private protected override void OnUsed() => Click();
}
