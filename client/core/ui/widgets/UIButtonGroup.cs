namespace Tolvix.Core;

/// <summary>Buttons that are known by their numbers.</summary>
public sealed class UIButtonGroup : UIResolver
{
    public event Action<int, UIButton>? OnClicked;

    public UIButton[] Buttons { get; set; } = [];

    /// <summary>Whatever the owner wants to remember with the group.</summary>
    [NotAuthored]
    public object? Data { get; set; }

    public void OnSelect(int index) => OnClicked?.Invoke(index, Buttons[index]);

    protected override void OnCreated()
    {
        foreach (var (index, button) in Buttons.Index()) button.OnClick += () => { if (IsActiveAndEnabled) OnSelect(index); };
    }
}
