/*
 * Flips Active on each click that counts and then tells listeners; setting Active from code
 * changes only the look and raises no OnToggleChange.
 */
namespace Tolvix.Core;

/// <summary>A button that every click turns on or off.</summary>
public sealed class UIButtonToggle : UIButton
{
    public event Action<bool>? OnToggleChange;

    public bool Active
    {
        get;
        set
        {
            field = value;
            SetState(value);
        }
    }

    protected override void OnCreated()
    {
        SetState(Active);
        OnClick += Turn;
    }

    void Turn()
    {
        Active = !Active;
        OnToggleChange?.Invoke(Active);
    }
}
