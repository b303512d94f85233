namespace Tolvix.Engine;

/// <summary>On the words beside a control, or the row that it stands in: a click there is one on the control.</summary>
public sealed class LabelFor : Component, IPressTarget
{
    public Selectable? Control { get; set; }

    public void OnPointerClick(PointerMove pointer)
    {
        if (Control.Exists()) Control.OnPointerClick(pointer);
    }
}
